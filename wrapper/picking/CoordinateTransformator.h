#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

#include <OgrePrerequisites.h>

namespace Brenlix::WRAPPER {

/// Where the point shows in the camera's picture, from 0 to 1 and from the upper left corner. Points outside
/// the picture lie beyond that; those behind the camera are mirrored.
BASE::Vector2 projectPoint(const Ogre::Camera& camera, const BASE::Vector3& point);

/// Leads between the scene, the main camera and its pixels. Without a main camera at its construction it
/// answers zero vectors, and (-1, -1) for pixels.
class CoordinateTransformator {
public:
    CoordinateTransformator();

    /// The point at a distance along the ray through a pixel.
    BASE::Vector3 transformViewportToScene(unsigned int x, unsigned int y, double depth);
    BASE::Vector3 transformWorldToCam(BASE::Vector3 vector);
    /// In whole pixels; (-1, -1) for a point that isn't in front of the camera.
    BASE::Vector2 transformWorldToViewport(BASE::Vector3 point);

private:
    Ogre::Root* m_root;
    Ogre::SceneManager* m_scene = nullptr;
    Ogre::Camera* m_camera = nullptr;
};

} // namespace Brenlix::WRAPPER
