#include "wrapper/shadows/DirectionalShadowCameraSetup.h"

#include "base/registry/BaseRegistry.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/OgreValues.h"
#include "wrapper/shadows/ShadowCaster.h"

#include <Ogre.h>
#include <array>
#include <optional>

namespace Brenlix::WRAPPER {

namespace {

using Ogre::Vector3;

// In centimetres
constexpr float VIEW_DEPTH = 2000; ///< how far into the scene shadows are wanted
constexpr float NEAREST = 5;
constexpr float MARGIN = 10; ///< between the camera and what it has to see

bool isAtMost(const Vector3& a, const Vector3& b) {
    return a.x <= b.x && a.y <= b.y && a.z <= b.z;
}

/// A box that grows around what is put into it.
struct Bounds {
    /// Covers nothing that lies within `reach` of the origin.
    explicit Bounds(float reach) : min(reach), max(-reach) {}
    Bounds(const Vector3& min, const Vector3& max) : min(min), max(max) {}

    void add(const Vector3& lower, const Vector3& upper) {
        min.makeFloor(lower);
        max.makeCeil(upper);
    }
    void add(const Vector3& point) { add(point, point); }
    void add(BASE::Node& node) { add(toOgre(node.getWorldMin()), toOgre(node.getWorldMax())); }

    bool contains(const Vector3& point) const { return isAtMost(min, point) && isAtMost(point, max); }
    std::array<Vector3, 8> corners() const {
        return {Vector3(min.x, min.y, min.z), Vector3(min.x, min.y, max.z), Vector3(min.x, max.y, min.z),
                Vector3(min.x, max.y, max.z), Vector3(max.x, min.y, min.z), Vector3(max.x, min.y, max.z),
                Vector3(max.x, max.y, min.z), Vector3(max.x, max.y, max.z)};
    }

    Vector3 min, max;
};

template<typename Object>
std::vector<BASE::BaseObject*> all() {
    return BASE::BaseRegistry::getInstance()->getObjectsByRTTI(Object::getRTTIst());
}

/// What the camera sees, up to the depth in which shadows are wanted. A view without perspective shows the
/// ground alike from any distance, so it always reaches down to there.
Bounds boundsOfView(const Ogre::Camera& camera, const Ogre::Plane& ground) {
    Bounds bounds(10000);
    const Vector3& place = camera.getDerivedPosition();
    const Vector3 ahead = camera.getDerivedDirection().normalisedCopy();
    const bool isPerspective = camera.getProjectionType() == Ogre::PT_PERSPECTIVE;
    if (isPerspective) bounds.add(place);
    const Vector3* const corners = camera.getWorldSpaceCorners();
    for (const Vector3* corner = corners; corner < corners + 4; ++corner) { // those of the near plane
        const float depth = (*corner - place).dotProduct(ahead);
        if (isPerspective) {
            bounds.add(place + (*corner - place) * (VIEW_DEPTH / depth));
        } else {
            const auto [hitsGround, distance] = Ogre::Ray(*corner, ahead).intersects(ground);
            bounds.add(*corner);
            bounds.add(*corner + ahead * std::max(VIEW_DEPTH - depth, hitsGround ? distance + MARGIN : 0));
        }
    }
    return bounds;
}

Bounds boundsOfCeilings() {
    const std::vector<BASE::BaseObject*> ceilings = all<MODEL::Ceiling>();
    if (ceilings.empty()) return {Vector3(-0.5f), Vector3(0.5f)};
    Bounds bounds(10000);
    for (BASE::BaseObject* const ceiling : ceilings)
        for (const SmartPtr<MODEL::Plane>& plane : static_cast<MODEL::Ceiling*>(ceiling)->getPlanes())
            if (plane) bounds.add(*plane);
    return bounds;
}

bool hasVertices(const SmartPtr<BASE::Geometry>& geometry) {
    return geometry && geometry->getVertexDataRef().getNumVertices() > 0;
}

/// Whether light that comes through the wall leaves it on that face.
bool isLitFromBehind(MODEL::Plane& plane, const Vector3& sunlight) {
    const SmartPtr<BASE::Geometry> geometry = plane.getGeometry();
    if (!hasVertices(geometry)) return false;
    const BASE::VertexRef vertex = geometry->getVertexDataRef().getVertexRef(0);
    return vertex.hasNormal() &&
           toOgre(plane.getWorldMatrix().normalMatrix3x3() * vertex.getNormal()).dotProduct(sunlight) >= 0;
}

/// Of a hole in a wall through which the sun shines in.
std::optional<Bounds> boundsOfOpening(MODEL::Breakthrough& opening, const Vector3& sunlight) {
    if (!opening.getVisibility()) return {};
    const SmartPtr<MODEL::Plane> front = opening.getFrontPlane();
    if (!front || !isLitFromBehind(*front, sunlight)) return {};
    Bounds bounds(Ogre::Math::POS_INFINITY);
    for (const SmartPtr<MODEL::Plane>& plane : opening.getFillPlanes())
        if (plane) bounds.add(*plane);
    if (isAtMost(bounds.max, bounds.min)) return {};
    return bounds;
}

std::vector<Bounds> boundsOfOpenings(const Vector3& sunlight) {
    std::vector<Bounds> openings;
    for (BASE::BaseObject* const room : all<MODEL::Room>())
        for (const SmartPtr<MODEL::Wall>& wall : static_cast<MODEL::Room*>(room)->getWalls()) {
            if (!wall) continue;
            for (const SmartPtr<MODEL::BreakthroughObject>& object : wall->getBreakthroughObjects()) {
                if (!object) continue;
                for (const SmartPtr<MODEL::Breakthrough>& opening : object->getBreakthroughs())
                    if (const auto bounds = opening ? boundsOfOpening(*opening, sunlight) : std::nullopt)
                        openings.push_back(*bounds);
            }
        }
    return openings;
}

std::optional<Ogre::Plane> findGround() {
    const std::vector<BASE::BaseObject*> grounds = all<MODEL::Ground>();
    if (grounds.empty()) return {};
    const auto& planes = static_cast<MODEL::Ground*>(grounds.front())->getPlanes();
    if (planes.empty()) return {};
    const SmartPtr<BASE::Geometry> geometry = planes.front()->getGeometry();
    if (!hasVertices(geometry)) return {};
    const BASE::VertexRef vertex = geometry->getVertexDataRef().getVertexRef(0);
    return Ogre::Plane(toOgre(vertex.getNormal()), toOgre(vertex.getPoint()));
}

/// Of the openings whose light falls on ground that is in view.
std::optional<Bounds> boundsOfSunlitOpenings(const Ogre::Camera& camera, const Vector3& sunlight) {
    const std::vector<Bounds> openings = boundsOfOpenings(sunlight);
    const std::optional<Ogre::Plane> ground = findGround();
    if (openings.empty() || !ground) return {};

    const Bounds view = boundsOfView(camera, *ground);
    const auto shinesIntoView = [&](const Vector3& corner) {
        const Ogre::Ray ray(corner, sunlight);
        const auto [hitsGround, distance] = ray.intersects(*ground);
        return hitsGround && view.contains(ray.getPoint(distance));
    };
    std::optional<Bounds> sunlit;
    for (const Bounds& opening : openings) {
        const auto corners = opening.corners();
        if (std::none_of(corners.begin(), corners.end(), shinesIntoView)) continue;
        if (!sunlit) sunlit = opening;
        sunlit->add(opening.min, opening.max);
    }
    return sunlit;
}

struct Placement {
    Vector3 position, direction;
    float size; ///< of the square window
};

/// Where the light comes through none of the openings in view: up into the sky, where no shadow is.
Placement lookAway() {
    return {{100000, boundsOfCeilings().max.y - MARGIN, 100000}, Vector3::UNIT_Y, 10};
}

/// The smallest square around the openings as the sun sees them, from above the ceilings.
Placement frame(const Bounds& openings, const Vector3& sunlight) {
    // Seen from the sun, only the place across its light counts; the depth is that of the foremost corner.
    std::array<Vector3, 8> corners = openings.corners();
    const auto depth = [&sunlight](const Vector3& point) { return point.dotProduct(sunlight); };
    float foremost = depth(corners[0]);
    for (const Vector3& corner : corners)
        foremost = std::min(foremost, depth(corner));
    Vector3 centre = Vector3::ZERO;
    for (Vector3& corner : corners) {
        corner -= (depth(corner) - foremost) * sunlight;
        centre += corner / 8;
    }
    float radius = 0;
    for (const Vector3& corner : corners)
        radius = std::max(radius, centre.distance(corner));

    float distance = 0;
    for (const Vector3& corner : boundsOfCeilings().corners())
        distance = std::max(distance, depth(centre - corner));
    return {centre - (distance + MARGIN) * sunlight, sunlight, 2 * radius};
}

void place(Ogre::Camera& camera, const Placement& placement) {
    // A lamp may have used it before.
    camera.setCustomViewMatrix(false);
    camera.setCustomProjectionMatrix(false);
    camera.setNearClipDistance(NEAREST);
    camera.setFarClipDistance(0); // none
    camera.setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    camera.setOrthoWindow(placement.size, placement.size);

    Ogre::SceneNode& node = nodeOf(camera);
    node.setPosition(placement.position);
    const float height = placement.direction.y;
    node.setFixedYawAxis(true, std::abs(height) == 1 ? height * Vector3::UNIT_Z : Vector3::UNIT_Y);
    node.setDirection(placement.direction, Ogre::Node::TS_WORLD);
}

} // namespace

void DirectionalShadowCameraSetup::getShadowCamera(const Ogre::SceneManager*, const Ogre::Camera* camera,
                                                   const Ogre::Viewport*, const Ogre::Light* light,
                                                   Ogre::Camera* textureCamera, size_t) const {
    const PECScopedPusher placing(E_PEC_SUN_SHADOW_CAMERA);
    setShadowCasterRange(0, 0);
    const Vector3 sunlight = light->getDerivedDirection().normalisedCopy();
    const std::optional<Bounds> openings = boundsOfSunlitOpenings(*camera, sunlight);
    place(*textureCamera, openings ? frame(*openings, sunlight) : lookAway());
}

} // namespace Brenlix::WRAPPER
