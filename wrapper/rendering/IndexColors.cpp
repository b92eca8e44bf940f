#include "wrapper/rendering/IndexColors.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// The id of the geometry that a part of a mesh was made from, which is the name of the part.
std::string geometryOf(const Ogre::Renderable& renderable) {
    const auto* const part = dynamic_cast<const Ogre::SubEntity*>(&renderable);
    if (!part) return {};
    const Ogre::SubMesh* const subMesh = const_cast<Ogre::SubEntity*>(part)->getSubMesh();
    for (const auto& [name, index] : subMesh->parent->getSubMeshNameMap())
        if (subMesh->parent->getSubMesh(index) == subMesh) return name;
    return {};
}

} // namespace

void setIndexColor(Ogre::Pass& pass, const std::string& geometryId, const Ogre::ColourValue& color) {
    pass.getUserObjectBindings().setUserAny(geometryId, Ogre::Any(color));
}

IndexColors::IndexColors(Ogre::SceneManager& scene) : m_scene(scene) {
    m_scene.addRenderObjectListener(this);
}

IndexColors::~IndexColors() {
    m_scene.removeRenderObjectListener(this);
    for (const auto& [pass, color] : m_before)
        pass->setSelfIllumination(color);
}

void IndexColors::notifyRenderSingleObject(Ogre::Renderable* part, const Ogre::Pass* drawn,
                                           const Ogre::AutoParamDataSource*, const Ogre::LightList*, bool) {
    Ogre::Pass* const pass = drawn->getParent()->getPass(drawn->getIndex());
    const Ogre::ColourValue usual = m_before.emplace(pass, pass->getSelfIllumination()).first->second;
    const Ogre::Any& own = pass->getUserObjectBindings().getUserAny(geometryOf(*part));
    pass->setSelfIllumination(own.has_value() ? Ogre::any_cast<Ogre::ColourValue>(own) : usual);
    m_scene._markGpuParamsDirty(Ogre::GPV_GLOBAL); // else the colour counts from the next pass on
}

} // namespace Brenlix::WRAPPER
