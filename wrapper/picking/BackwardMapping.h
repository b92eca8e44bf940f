#pragma once

#include "base/math/Matrix3x3.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Rotation.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "base/registry/BaseObject.h"
#include "wrapper/scene/SceneLayout.h"

#include <OgreRay.h>
#include <QSize>
#include <optional>
#include <string>
#include <vector>

namespace Ogre {
class OverlayManager;
}

namespace Brenlix::BASE {
class Camera;
}

namespace Brenlix::WRAPPER {

class MeshTriangles;

/// The object that a ray met first.
struct S_RayCastResult {
    S_RayCastResult() = default;
    S_RayCastResult(bool isHit, double hitDistance, const std::string& id, const BASE::Vector3& hitPoint,
                    const std::string& classOfObject)
        : hit(isHit), distance(hitDistance), objectId(id), className(classOfObject), point(hitPoint) {}

    bool hit = false;
    double distance = -1.0; ///< from the ray's origin, in lengths of its direction
    std::string objectId;   ///< as the registry knows it
    std::string className;  ///< "Plane"
    BASE::Vector3 point;    ///< in the scene
};

/// Leads from the picture back to the building: which object is under a pixel, where the camera stands, where
/// a point shows on the screen. For the thread of the user interface only.
///
/// Pixels are the desktop's, as the mouse counts them, from the upper left corner. Angles are degrees.
class BackwardMapping {
public:
    /// The scene has to be there before the first call.
    static BackwardMapping* getInstance();
    BackwardMapping(const BackwardMapping&) = delete;
    BackwardMapping& operator=(const BackwardMapping&) = delete;

    using Objects = std::vector<SmartPtr<BASE::BaseObject>>;

    // The outer faces of walls and ceilings are never hit. Without `exactTriangles`, furniture is hit at its
    // bounding box. A class filter lets only objects of that class pass.
    S_RayCastResult performRayCastFromScreen(unsigned int x, unsigned int y, Objects ignored,
                                             bool exactTriangles, const BASE::ClassRecord* classFilter);
    /// The listed objects are ignored, or the only ones that can be hit.
    S_RayCastResult performRayCastFromScene(BASE::Vector3 origin, BASE::Vector3 direction, bool excludeListed,
                                            Objects objects, bool exactTriangles,
                                            const BASE::ClassRecord* classFilter);
    S_RayCastResult searchIntersectionRayCastFromScreen(unsigned int x, unsigned int y, Objects candidates,
                                                        bool exactTriangles);

    // The main camera; zero vectors while there is none.
    BASE::Vector3 getCameraPosition();
    BASE::Vector3 getCameraDirection();
    BASE::Vector3 getCameraRealUp();
    BASE::Vector3 getCameraRealRight();
    /// Width and height of what it shows in the scene; (-1, -1) for a camera with perspective.
    BASE::Vector2 getCameraOrthoSize();
    BASE::Vector3 getCameraToViewportRay(unsigned int x, unsigned int y);
    BASE::Vector3 getCameraToViewportRayOrgin(unsigned int x, unsigned int y);

    // As OGRE would see the scene through a saved camera.
    BASE::Matrix4x4 getProjectionMatrixFromCamera(const BASE::Camera& camera);
    BASE::Matrix4x4 getViewMatrixFromCamera(const BASE::Camera& camera);

    // The main view, in pixels; -1 while there is none.
    int getScreenWidth();
    int getScreenHeight();
    QSize getDrawnSize(); ///< in the screen's pixels, which are more on a fine one; else empty
    /// From 0 to 1 within the view.
    BASE::Vector2 projectPointOnScreen(BASE::Vector3 point);
    void projectPointOnScreen(BASE::Vector3 point, double& x, double& y); ///< in pixels

    /// In pixels; (-1, -1) for an unknown font.
    BASE::Vector2 getTextSize(std::string text, std::string fontName, unsigned int characterHeight);

    // Scene nodes by name. Without such a node, values stay as they are.
    bool getFullTransMatrix(std::string nodeName, BASE::Matrix4x4& matrix);
    std::vector<BASE::Vector3> getObjectPoints(std::string nodeName);
    BASE::Vector3 transformByNodeInformation(std::string nodeName, BASE::Vector3 point);
    void transformSceneCoordinatesToWorld(double& x, double& y, double& z, std::string nodeName);
    void transformSceneVectorToWorld(BASE::Vector3& point, std::string nodeName);
    void transformWorldCoordinatesToScene(double& x, double& y, double& z, std::string nodeName);
    void transformWorldVectorToScene(BASE::Vector3& point, std::string nodeName);

    BASE::Matrix4x4 convertFromOgreIntoBase(const Ogre::Matrix4& matrix);
    BASE::Vector3 convertFromOgreIntoBase(const Ogre::Vector3& vector);

    /// How far the matrix turns the view about each axis by itself: together they are the same rotation only
    /// for a turn about one axis, by less than 90 degrees.
    BASE::Rotation getRotationFromMatrix(const BASE::Matrix3x3& matrix);
    BASE::Rotation getRotationFromMatrix(const BASE::Matrix4x4& matrix);
    void getRotationFromMatrix(BASE::Matrix3x3 matrix, double* pitch, double* yaw, double* roll);
    /// Turns -z onto the vector.
    BASE::Rotation getRotationFromVector(BASE::Vector3 vector);
    void getRotationFromVector(BASE::Vector3 vector, double* pitch, double* yaw, double* roll);

protected:
    BackwardMapping() = default;

    S_RayCastResult performRayCast(Ogre::Ray ray, bool excludeListed, Objects objects, bool exactTriangles,
                                   const BASE::ClassRecord* classFilter);
    S_RayCastResult renameRayCastResult(S_RayCastResult result);
    std::string translateNodeName(std::string nodeName);
    /// The caller deletes both arrays.
    void getMeshInformation(const Ogre::MeshPtr mesh, size_t& vertexCount, Ogre::Vector3*& vertices,
                            size_t& indexCount, unsigned long*& indices, const Ogre::Vector3& position,
                            const Ogre::Quaternion& orientation, const Ogre::Vector3& scale);
    void convertBaseCameraToOgreCamera(const BASE::Camera& source, Ogre::Camera* target);

private:
    // These log what is missing.
    Ogre::Camera* findCamera() const;
    Ogre::Viewport* findView() const; ///< the one that shows the scene in the main window
    /// The ray of the main camera through a pixel of the picture that has so many on the screen; none beyond
    /// it.
    std::optional<Ogre::Ray> rayThrough(unsigned int x, unsigned int y, unsigned int width,
                                        unsigned int height) const;
    std::optional<Ogre::Ray> rayThroughView(unsigned int x, unsigned int y) const;

    /// In pixels; while there is none, that of the labels' last picture.
    Ogre::Vector2 viewSize() const;

    Ogre::SceneNode* findNode(const std::string& name) const; ///< null when there is none
    const MeshTriangles& trianglesOf(Ogre::Entity& entity);

    SceneLayout m_layout;
};

} // namespace Brenlix::WRAPPER
