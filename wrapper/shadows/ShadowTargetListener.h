#pragma once

#include "globals/SmartPtr.h"

#include <OgreSceneManager.h>
#include <map>
#include <set>
#include <string>

namespace Brenlix::MODEL {
class Plane;
}

namespace Brenlix::WRAPPER {

class UpdateMapping;

/// Lets the surfaces of the building cast their shadows also while the view hides them: shows them before the
/// shadow textures are drawn and hides them again afterwards.
class ShadowTargetListener : public Ogre::SceneManager::Listener {
public:
    ShadowTargetListener();
    ~ShadowTargetListener() override;

    void addPlane(SmartPtr<MODEL::Plane> plane); ///< ignores the kinds that never cast a shadow
    void removePlane(SmartPtr<MODEL::Plane> plane);
    void removePlaneById(std::string id);
    void clear();

    void shadowTexturesUpdated(size_t numberOfShadowTextures) override;
    void shadowTextureCasterPreViewProj(Ogre::Light* light, Ogre::Camera* camera, size_t iteration) override;

protected:
    using Planes = std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>>;

    UpdateMapping* m_updateMapping;
    Planes m_registeredPlanes;
    std::map<std::string, SmartPtr<MODEL::Plane>> m_planesById;
    Planes m_switchedPlanes;                ///< shown, or hidden, for the shadow textures only
    bool m_casterVisibilityApplied = false; ///< between the first shadow texture of a frame and the last

private:
    void switchPlanes();
};

} // namespace Brenlix::WRAPPER
