#include "wrapper/materials/MaterialParts.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

std::pair<Ogre::MaterialPtr, bool> takeNamedMaterial(const std::string& name, const std::string& group) {
    const auto [resource, isNew] = Ogre::MaterialManager::getSingleton().createOrRetrieve(name, group);
    return {Ogre::static_pointer_cast<Ogre::Material>(resource), isNew};
}

Ogre::Technique& addTechnique(Ogre::Material& material, const std::string& scheme) {
    Ogre::Technique& technique = *material.createTechnique();
    technique.setSchemeName(scheme);
    technique.setName(scheme);
    return technique;
}

Ogre::TextureUnitState& addTextureUnit(Ogre::Pass& pass, const std::string& name) {
    Ogre::TextureUnitState& unit = *pass.createTextureUnitState();
    unit.setName(name);
    return unit;
}

void addEffectTexture(Ogre::Pass& pass, const std::string& name, const std::string& effect,
                      const std::string& texture) {
    Ogre::TextureUnitState& unit = addTextureUnit(pass, name);
    unit.setContentType(Ogre::TextureUnitState::CONTENT_COMPOSITOR);
    unit.setCompositorReference(effect, texture);
    unit.setTextureAddressingMode(Ogre::TAM_WRAP);
}

void setOwnLight(Ogre::Pass& pass, const BASE::Color& color, double factor) {
    const auto brightness = float(factor);
    pass.setAmbient(Ogre::ColourValue::Black);
    pass.setDiffuse(Ogre::ColourValue::Black);
    pass.setSpecular(Ogre::ColourValue::Black);
    pass.setSelfIllumination(color.redF() * brightness, color.greenF() * brightness,
                             color.blueF() * brightness);
}

} // namespace Brenlix::WRAPPER
