#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/rendering/IndexColors.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// What shows the material in the picture of objects, or null.
Ogre::Pass* findIndexPass(const std::string& name) {
    const Ogre::MaterialPtr material =
        Ogre::MaterialManager::getSingleton().getByName(name, GENERATED_MATERIAL_GROUP);
    const Ogre::Technique* const technique = material ? material->getTechnique(ID_SCHEME) : nullptr;
    return technique && technique->getNumPasses() > 0 ? technique->getPass(0) : nullptr;
}

} // namespace

Ogre::MaterialPtr MaterialGenerator::createGlowMaterialFromColor(std::string name, BASE::Color color) {
    const Ogre::MaterialPtr material = takeNamedMaterial(materialName(name)).first;
    material->removeAllTechniques();
    Ogre::Pass& pass = *material->createTechnique()->createPass();
    pass.setMaxSimultaneousLights(1);
    setOwnLight(pass, color);
    return material;
}

Ogre::MaterialPtr MaterialGenerator::createMaterialFromColor(std::string name, BASE::Color color) {
    constexpr float AMBIENT = 0.333f;
    const Ogre::MaterialPtr material = takeNamedMaterial(materialName(name)).first;
    material->removeAllTechniques();
    for (const Ogre::Light::LightTypes lamp : {Ogre::Light::LT_SPOTLIGHT, Ogre::Light::LT_POINT}) {
        Ogre::Pass& pass = *material->createTechnique()->createPass();
        pass.setIteratePerLight(true, true, lamp);
        setOwnLight(pass, color, 0.0);
        pass.setAmbient(AMBIENT * color.redF(), AMBIENT * color.greenF(), AMBIENT * color.blueF());
        pass.setDiffuse(color.redF(), color.greenF(), color.blueF(), 1.0f);
    }
    return material;
}

Ogre::MaterialPtr MaterialGenerator::createMaterialFromFixedName(std::string name) {
    if (!m_initialized) return {};
    if (const Ogre::MaterialPtr material = m_materialManager->getByName(name, GENERATED_MATERIAL_GROUP))
        return material;
    if (!m_geometry) return {};
    const auto [material, isNew] = takeNamedMaterial(materialName(m_geometry->getObjectId()));
    if (isNew) material->getTechnique(0)->getPass(0)->setDiffuse(Ogre::ColourValue::Red);
    return material;
}

Ogre::MaterialPtr MaterialGenerator::createMaterialFromVertexColor() {
    if (!m_initialized) return {};
    if (takeMaterial()) {
        if (m_capShaders) {
            createTechniques();
        } else {
            createNoShaderTechnique();
            createGlowTechnique();
        }
        reportUnsupported();
    }
    return m_ogreMaterial;
}

bool MaterialGenerator::updateObjectIndexColor(SmartPtr<BASE::Geometry> geometry, BASE::Color color) {
    if (!m_initialized || !geometry) return false;
    m_geometry = geometry;
    m_material = geometry->getMaterial(0);
    // The ground around the building is named by its geometry, whatever material it has.
    const bool isNamedByMaterial = m_material && groundKind(*geometry) != GroundKind::AREA;
    m_materialName = materialName(isNamedByMaterial ? m_material->getObjectId() : geometry->getObjectId());
    m_ogreMaterial = m_materialManager->getByName(m_materialName, GENERATED_MATERIAL_GROUP);

    const Ogre::ColourValue index(color.redF(), color.greenF(), color.blueF());
    const auto keep = [&](Ogre::Pass* pass) {
        if (pass) setIndexColor(*pass, geometry->getObjectId(), index);
    };
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry->getAllMaterialLayer()) // the last one is seen
        if (const SmartPtr<BASE::Material> material = layer->getMaterial())
            keep(findIndexPass(materialName(material->getObjectId())));
    Ogre::Pass* const pass = findIndexPass(m_materialName);
    keep(pass);
    if (!pass) return false;
    pass->setSelfIllumination(index);
    return true;
}

} // namespace Brenlix::WRAPPER
