#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>

namespace Brenlix::WORKBENCH {

const std::vector<MaterialProperty>& getMaterialProperties() {
    using M = BASE::Material;
    using Purpose = BASE::E_TexturePurpose;
    using Number = MaterialProperty::Field<double>;
    using Flag = MaterialProperty::Field<bool>;
    using Color = MaterialProperty::Field<BASE::Color>;
    using Vector2 = MaterialProperty::Field<BASE::Vector2>;
    using Vector3 = MaterialProperty::Field<BASE::Vector3>;
    using Texture = MaterialProperty::TextureField;

    static const std::vector<MaterialProperty> properties{
        {"AmbientColor", Color{&M::getAmbientColor, &M::setAmbientColor}},
        {"DiffuseColor", Color{&M::getDiffuseColor, &M::setDiffuseColor}},
        {"SpecularColor", Color{&M::getSpecularColor, &M::setSpecularColor}},
        {"Shininess", Number{&M::getShininess, &M::setShininess}},
        {"Roughness", Number{&M::getRoughness, &M::setRoughness}},
        {"DiffuseTexture", Texture{&M::getDiffuseTexture, &M::setDiffuseTexture, Purpose::DIFFUSE}},
        {"DiffuseFactor", Number{&M::getDiffuseFactor, &M::setDiffuseFactor}},
        {"SpecularTexture", Texture{&M::getSpecularTexture, &M::setSpecularTexture, Purpose::SPECULAR}},
        {"SpecularFactor", Number{&M::getSpecularFactor, &M::setSpecularFactor}},
        {"ShininessTexture", Texture{&M::getShininessTexture, &M::setShininessTexture, Purpose::SHININESS}},
        {"NormalTexture", Texture{&M::getNormalTexture, &M::setNormalTexture, {}}},
        {"NormalFactor", Number{&M::getNormalFactor, &M::setNormalFactor}},
        {"HeightTexture", Texture{&M::getHeightTexture, &M::setHeightTexture, Purpose::HEIGHT}},
        {"DirtTexture", Texture{&M::getDirtTexture, &M::setDirtTexture, Purpose::DIRT}},
        {"DirtFactor", Number{&M::getDirtFactor, &M::setDirtFactor}},
        {"EnvironmentFactor", Number{&M::getEnvironmentFactor, &M::setEnvironmentFactor}},
        {"MirrorPlanePoint", Vector3{&M::getMirrorPoint, &M::setMirrorPoint}},
        {"MirrorNormal", Vector3{&M::getMirrorNormal, &M::setMirrorNormal}},
        {"MirrorFactor", Number{&M::getMirroringFactor, &M::setMirroringFactor}},
        {"FresnelFactor", Number{&M::getFresnelFactor, &M::setFresnelFactor}},
        {"AnisotropVector", Vector2{&M::getAnisotropVector, &M::setAnisotropyVector}},
        {"AnistropTexture", Texture{&M::getAnisotropyTexture, &M::setAnisotropyTexture, Purpose::ANISOTROPY}},
        {"AnisotropyFactor", Number{&M::getAnisotropyFactor, &M::setAnisotropyFactor}},
        {"TransparencyTexture",
         Texture{&M::getTransparencyTexture, &M::setTransparencyTexture, Purpose::TRANSPARANCY}},
        {"RefractionIndex", Number{&M::getRefractionIndex, &M::setRefractionIndex}},
        {"TransparencyFactor", Number{&M::getTransparencyFactor, &M::setTransparencyFactor}},
        {"GlowColor", Color{&M::getGlowColor, &M::setGlowColor}},
        {"GlowTexture", Texture{&M::getGlowTexture, &M::setGlowTexture, Purpose::GLOW}},
        {"GlowFactor", Number{&M::getGlowFactor, &M::setGlowFactor}},
        {"TranslucentColor", Color{&M::getTranslucentColor, &M::setTranslucentColor}},
        {"TranslucentTexture",
         Texture{&M::getTranslucentTexture, &M::setTranslucentTexture, Purpose::TRANSLUCENT}},
        {"TranslucentFactor", Number{&M::getTranslucentFactor, &M::setTranslucentFactor}},
        {"ReceiveSunShadow", Flag{&M::getReceiveSunShadow, &M::setReceiveSunShadow}},
        {"ReceiveLightShadow", Flag{&M::getReceiveLightShadow, &M::setReceiveLightShadow}},
    };
    return properties;
}

QString toUpperFileName(QString name) {
    for (QChar& letter : name)
        letter = letter.toUpper();
    return withSlashes(name);
}

QString toLowerFileName(QString name) {
    for (QChar& letter : name)
        letter = letter.toLower();
    return withSlashes(name);
}

QString withSlashes(QString path) {
    return path.replace('\\', '/');
}

bool isMaterialFileName(const QString& path) {
    return QFileInfo(path).suffix().contains("vyc", Qt::CaseInsensitive);
}

} // namespace Brenlix::WORKBENCH
