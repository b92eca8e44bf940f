#include "base/materials/Material.h"

#include <QFile>
#include <QFileInfo>
#include <QObject>
#include <cmath>
#include <ctime>

namespace Brenlix::BASE {

const ClassRecord Material::ms_kRTTI("Material", &AttributedBaseObject::ms_kRTTI);

Material::Material() {
    registerAs(QObject::tr("Material"));
}

Material::Material(const Color& ambient, const Color& diffuse, const Color& specular) : Material() {
    m_look.ambientColor = ambient;
    m_look.diffuseColor = diffuse;
    m_look.specularColor = specular;
}

SmartPtr<Material> Material::createCopy() const {
    const SmartPtr<Material> copy(new Material);
    copy->m_look = m_look;
    // A second copy within the same second keeps the name that it has.
    copy->setName("Material_" + std::to_string(std::time(nullptr)));
    if (!m_look.catalogName.empty()) copy->setBaseName(m_look.catalogName);
    return copy;
}

void Material::setMirrorNormal(const Vector3& normal) {
    // Not `normalized`, which takes away the direction of much longer vectors.
    const float length = normal.length();
    if (std::abs(length - 1.0f) < 1e-6f) // to the last bit, so that a loaded normal is the saved one
        m_look.mirrorNormal = normal;
    else if (length >= 1e-10f)
        m_look.mirrorNormal = normal / length;
}

void Material::setTexturePath(const std::string& directory) {
    const QString folder = QFile::decodeName(directory.c_str());
    for (const SmartPtr<Texture>& texture :
         {m_look.diffuseTexture, m_look.specularTexture, m_look.shininessTexture, m_look.normalTexture,
          m_look.heightTexture, m_look.dirtTexture, m_look.anisotropyTexture, m_look.transparencyTexture,
          m_look.glowTexture, m_look.translucentTexture}) {
        if (!texture) continue;
        const QString file = QFileInfo(QFile::decodeName(texture->getFileName().c_str())).fileName();
        texture->setFileName(QFile::encodeName(folder + file).toStdString());
    }
}

} // namespace Brenlix::BASE
