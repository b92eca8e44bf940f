#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/scene/groundNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// The plan of the plot under the drawing, where the user has placed it. Outside the image the ground is
/// white.
void addGroundPlot(Ogre::Pass& pass, BASE::AttributeGroup& information) {
    const auto find = [&information](const char* name) {
        return information.existAttribute(name) ? information.getAttribute(name) : BASE::Attribute();
    };
    const auto number = [&find](const char* name) { return float(find(name).getNumValue()); };
    const std::string fileName = find(PLOT_FILE_NAME).getTextValue();
    if (fileName.empty()) return;

    Ogre::TextureUnitState& unit = addTextureUnit(pass, "GroundPlotTexture");
    unit.setTextureName(fileName, Ogre::TEX_TYPE_2D);
    constexpr float BRIGHTNESS = 0.75f; // 0.5 would leave the image as it is
    unit.setColourOperationEx(Ogre::LBX_ADD_SIGNED, Ogre::LBS_MANUAL, Ogre::LBS_TEXTURE,
                              Ogre::ColourValue(BRIGHTNESS, BRIGHTNESS, BRIGHTNESS),
                              Ogre::ColourValue::White);
    unit.setTextureAddressingMode(Ogre::TAM_BORDER);
    unit.setTextureBorderColour(Ogre::ColourValue::White);
    unit.setTextureFiltering(Ogre::TFO_BILINEAR);
    unit.setTextureScale(number(PLOT_SCALE_U), number(PLOT_SCALE_V));
    unit.setTextureScroll(number(PLOT_TRANSLATION_U), number(PLOT_TRANSLATION_V));
    unit.setTextureRotate(Ogre::Radian(number(PLOT_ROTATION)));
}

} // namespace

Ogre::MaterialPtr MaterialGenerator::createConstructionPlaneMaterial() {
    const SmartPtr<BASE::Material> source = m_geometry ? m_geometry->getMaterial(0) : nullptr;
    if (!source) return {};
    const auto [material, isNew] = takeNamedMaterial(materialName(source->getObjectId()), Ogre::RGN_DEFAULT);
    if (isNew) buildConstructionPlane(*material, *source);
    return material;
}

bool MaterialGenerator::updateConstructionPlaneMaterial() {
    const Ogre::MaterialPtr material = createConstructionPlaneMaterial();
    if (material) buildConstructionPlane(*material, *m_geometry->getMaterial(0));
    return material != nullptr;
}

void MaterialGenerator::buildConstructionPlane(Ogre::Material& material, const BASE::Material& source) {
    material.removeAllTechniques();
    Ogre::Pass& pass = *material.createTechnique()->createPass();
    pass.setAmbient(toOgre(source.getAmbientColor()));
    pass.setDiffuse(toOgre(source.getDiffuseColor()));
    if (groundKind(*m_geometry) == GroundKind::CONSTRUCTION)
        addGroundPlot(pass, m_geometry->getAttributeGroup(GROUND_INFORMATION));
    if (m_capDiffuseTextures && source.getDiffuseTexture())
        addMaterialTexture(pass, "DiffuseTexture", source.getDiffuseTexture());
}

Ogre::MaterialPtr MaterialGenerator::createGroundPlaneMaterial() {
    if (!m_initialized) return {};
    m_receiveShadows = false;
    if (m_capShaders) {
        m_ogreMaterial = takeNamedMaterial(m_materialName, Ogre::RGN_DEFAULT).first;
        m_ogreMaterial->removeAllTechniques();
        if (m_useMirroring) createOgreMirroringEnvironement();
        if (m_normalTexturePurpose == BASE::TEXTURES::BUMP) convertBumpTextureToNormalTexture();
        createTechniques();
    } else {
        createNoShaderTechnique();
    }
    reportUnsupported();
    return m_ogreMaterial;
}

} // namespace Brenlix::WRAPPER
