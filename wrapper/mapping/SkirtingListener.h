#pragma once

#include "wrapper/picking/SceneEntities.h"

namespace Brenlix::WRAPPER {

/// Hides the faces of skirting boards from whoever stands behind their wall.
///
/// Walls have no backs, so that one can look into a room from outside. The top of a board would be seen from
/// there as well, as a line that floats in front of the furniture.
class SkirtingListener : public SceneEntities::Listener {
public:
    static SkirtingListener& getInstance();

private:
    bool objectRendering(const Ogre::MovableObject* face, const Ogre::Camera* camera) override;
};

} // namespace Brenlix::WRAPPER
