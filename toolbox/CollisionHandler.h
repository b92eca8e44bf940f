#pragma once

#include "base/scene/Pose.h"
#include "toolbox/CDBox.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace Brenlix::MODEL {
class Ceiling;
class Floorplan;
class Ground;
class Object;
class Plane;
class Wall;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

/// Keeps furniture out of walls, floors and ceilings while the user moves, turns and scales it.
///
/// It knows the registered objects and planes as simple shapes, which have to be updated when their originals
/// change. Each query remembers what the object collides with, and queues the ids of what starts and stops
/// colliding, so that the scene can mark it.
class CollisionHandler {
public:
    static CollisionHandler* getInstance(); ///< the one of the application
    CollisionHandler() = default;
    CollisionHandler(const CollisionHandler&) = delete;
    CollisionHandler& operator=(const CollisionHandler&) = delete;

    /// Registers the grounds, ceilings and inner wall faces, with all that stands on them, and the doors and
    /// windows. False when an object was refused; all others are registered.
    bool addFloorplan(SmartPtr<MODEL::Floorplan> floorplan);

    // These answer false, and change nothing, for null, for what has no geometry, for an object that is added
    // twice, and for what isn't registered when it should be.
    bool addObject(SmartPtr<MODEL::Object> object);
    bool updateObject(SmartPtr<MODEL::Object> object);
    bool removeObject(SmartPtr<MODEL::Object> object);
    bool addPlane(SmartPtr<MODEL::Plane> plane); ///< one that hangs below a floor plan
    bool updatePlane(SmartPtr<MODEL::Plane> plane);
    bool removePlane(SmartPtr<MODEL::Plane> plane);

    /// Of a set or a vector; stops at the first one that is refused.
    template<typename Objects>
    bool addObjects(const Objects& objects) {
        return std::all_of(objects.begin(), objects.end(),
                           [this](const SmartPtr<MODEL::Object>& object) { return addObject(object); });
    }

    void removeAllObjects();
    void removeAllPlanes();
    void clear(); ///< all but `getLastCollidingPlanes`
    void removeAll() { clear(); }

    // Queries. A correction is the translation that takes the object out of what it sinks into. It is in the
    // frame of what the object stands on, as the object's own translation is.

    struct Collision {
        bool hasRoom = true; ///< false when the object fits nowhere; then there is no correction
        BASE::Vector3 correction;
        std::vector<std::string> planeIds; ///< what holds the object back, the one straight ahead first
    };

    /// What an object meets in its room, with all that stands on it. The correction leads to the nearest free
    /// place, whatever lies between: on a level as the crow flies, on a wall along it. Objects that stand on
    /// others meet walls, too; those in a wall meet nothing.
    Collision findCollision(const SmartPtr<MODEL::Object>& object);
    /// The same as if it were there. Nothing is remembered.
    Collision findCollision(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose) const;
    /// Remembers what holds the object back, as a query for its own place does.
    void noteCollision(const SmartPtr<MODEL::Object>& object, const std::vector<std::string>& planeIds);

    struct NearWall {
        BASE::Vector3 normal; ///< into the room
        double width;         ///< with all that go straight on
        double distance;      ///< from the middle of the object's box
        double gap;           ///< from its nearest corner; below 0 when it cuts the wall
    };
    /// The walls that the object would come that close to, or cut; the one nearest to its middle first.
    std::vector<NearWall> findNearWalls(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose,
                                        double gap) const;

    /// Whether one of them would be along its back.
    bool hasBackAtWall(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose, double gap) const;

    struct WallGap {
        std::string planeId;
        double gap;
    };
    /// The wall that furniture touches, or also has close behind it, and in a corner the one at a right angle
    /// to that. Between two walls that face each other it stands at neither, unless its back is at one.
    std::vector<WallGap> findWallsAt(const SmartPtr<MODEL::Object>& object, bool alsoCloseBehind) const;
    /// The translation that brings the object back to these gaps, in the frame of what it stands on.
    BASE::Vector3 findWayToGaps(const SmartPtr<MODEL::Object>& object,
                                const std::vector<WallGap>& walls) const;

    /// These answer whether there is a correction.
    bool collidesObjectPlanes(SmartPtr<MODEL::Object> object, BASE::Vector3& correction);
    bool calculateCollisionForWallObject(SmartPtr<MODEL::Object> object, BASE::Vector3& correction,
                                         CDPlane* own); ///< as if it hung on that wall
    bool calculateCollisionForCeilingGroundObject(SmartPtr<MODEL::Object> object, BASE::Vector3& correction);

    /// Against one plane alone; remembers nothing.
    bool collidesObjectPlane(SmartPtr<MODEL::Object> object, SmartPtr<MODEL::Plane> plane,
                             BASE::Vector3& correction);
    /// Whether the object reaches beyond the plane's bounding rectangle. The correction is in the plane's
    /// frame; the distance is always 0.
    bool keepObjectInPlane(SmartPtr<MODEL::Object> object, SmartPtr<MODEL::Plane> plane, double& distance,
                           BASE::Vector3& correction);

    // In world coordinates.
    static BASE::Vector3 calculateCorrectionWithOnePlanes(CDPlane* plane, CDBox* box);
    static BASE::Vector3 calculateCorrectionWithTwoPlanes(CDPlane* first, CDPlane* second, CDBox* box);

    // What started and stopped colliding since the last call.
    std::vector<std::string> getCollidingObjectIds();
    std::vector<std::string> getCollidingPlaneIds();
    std::vector<std::string> getUnCollidingObjectIds();
    std::vector<std::string> getUnCollidingPlaneIds();
    /// What `getCollidingPlaneIds` returned last.
    std::vector<std::string> getLastCollidingPlanes() const { return m_lastCollidingPlanes; }

    // What collides now, sorted and without duplicates.
    std::vector<std::string> getCurrentCollidingObjectIds() const;
    std::vector<std::string> getCurrentCollidingPlaneIds() const;

    // Ids of what queries treat as not registered.
    std::vector<std::string> getObjectIgnoreList() const { return m_objectIgnoreList; }
    std::vector<std::string> getPlaneIgnoreList() const { return m_planeIgnoreList; }
    void setObjectIgnoreList(const std::vector<std::string>& ids) { m_objectIgnoreList = ids; }
    void setPlaneIgnoreList(const std::vector<std::string>& ids) { m_planeIgnoreList = ids; }
    void clearObjectIgnoreList() { m_objectIgnoreList.clear(); }
    void clearPlaneIgnoreList() { m_planeIgnoreList.clear(); }
    bool removeFromObjectIgnoreList(const std::string& id);
    bool removeFromPlaneIgnoreList(const std::string& id);

protected:
    template<typename T>
    using Set = std::set<SmartPtr<T>, Compare<T>>;

    // Null for what isn't registered or is being ignored.
    CDBox* getCDBoxFromObject(SmartPtr<MODEL::Object> object) const;
    CDBox* getCDBoxFromObject(const std::string& objectId) const;
    CDPlane* getCDPlaneFromPlane(SmartPtr<MODEL::Plane> plane) const;
    CDPlane* getCDPlaneFromPlane(const std::string& planeId) const;

    /// Adding a plane again only widens its neighbourhood.
    bool addPlane(SmartPtr<MODEL::Plane> plane, const Set<MODEL::Plane>& neighbours);
    /// The registered shape of the plane; a new one isn't built yet.
    CDPlane& insertCDPlane(SmartPtr<MODEL::Plane> plane);

    // These leave id and neighbours to the caller.
    static void setupCDBox(CDBox* box, SmartPtr<MODEL::Object> object, SmartPtr<BASE::Geometry> geometry);
    static void setupCDPlane(CDPlane* cdPlane, SmartPtr<MODEL::Plane> plane,
                             SmartPtr<BASE::Geometry> geometry);

    // What can be collided with, and what may collide. Each adds to the set.
    static void getPlanes(SmartPtr<MODEL::Ceiling> ceiling, Set<MODEL::Plane>& planes);
    static void getPlanes(SmartPtr<MODEL::Ground> ground, Set<MODEL::Plane>& planes);
    static void getPlanes(SmartPtr<MODEL::Wall> wall, Set<MODEL::Plane>& planes);
    static void getObjects(SmartPtr<MODEL::Plane> plane, Set<MODEL::Object>& objects);
    static void getObjects(SmartPtr<MODEL::Object> object, Set<MODEL::Object>& objects); ///< at any depth
    static void getBreakthroughObjects(SmartPtr<MODEL::Wall> wall, Set<MODEL::Object>& objects);

    /// Replaces what the box collides with, and queues the changes. Does nothing for a box that has no entry
    /// in `m_boxPlaneCollidingMap`: a query makes one when it finds the first collision.
    void updateBoxPlaneCollidingMap(CDBox* box, std::set<CDPlane*> planes);

    /// Writes the foot and the depth of any point behind the plane, also when it lies beside the polygon.
    static bool isPointBehindPlane(const BASE::Vector3& point, CDPlane* plane, BASE::Vector3& foot,
                                   double& depth, bool checkInside);
    /// Also true for a point straight above or below the polygon.
    static bool isPointInPlane(CDPlane* plane, BASE::Vector3& point);
    static bool pointInsideTriangle(SmartPtr<BASE::Geometry> geometry, BASE::Triangle triangle,
                                    BASE::Vector3 point);

private:
    /// What furniture can collide with, for each room.
    static std::vector<Set<MODEL::Plane>> planesOfRooms(const MODEL::Floorplan& floorplan);

    void forgetCollisions(); ///< with what is queued

    CDPlane* planeBelow(BASE::Node* carrier) const; ///< that carries this, perhaps with others between
    std::vector<CDPlane*> planesAround(CDPlane& plane) const; ///< of its room, with itself
    /// All but the id.
    static CDBox boxAt(BASE::Geometry& geometry, const BASE::Matrix4x4& worldMatrix, BASE::Node* parent);
    static std::array<BASE::Vector3, 8> boxCornersOf(BASE::Geometry& geometry,
                                                     const BASE::Matrix4x4& worldMatrix);
    /// In the world, of the box and of all that stands on the object.
    static std::vector<BASE::Vector3> cornersWithAllOn(const SmartPtr<MODEL::Object>& object,
                                                       const CDBox& box);
    Collision findCollision(const SmartPtr<MODEL::Object>& object, CDPlane* own);
    /// Of what stands `clearance` above its carrier.
    Collision findCollision(const CDBox& box, const std::vector<BASE::Vector3>& corners, double clearance,
                            CDPlane& own) const;

    std::map<std::string, std::unique_ptr<CDPlane>> m_planes; ///< by the plane's id
    std::map<std::string, std::unique_ptr<CDBox>> m_boxes;
    std::map<CDBox*, std::set<CDPlane*>> m_boxPlaneCollidingMap; ///< what collides now; no set is empty

    // Queues; an id may stand in them several times.
    std::vector<std::string> m_collidingPlaneIds;
    std::vector<std::string> m_collidingObjectIds;
    std::vector<std::string> m_unCollidingPlaneIds;
    std::vector<std::string> m_unCollidingObjectIds;

    std::vector<std::string> m_planeIgnoreList;
    std::vector<std::string> m_objectIgnoreList;
    std::vector<std::string> m_lastCollidingPlanes;
};

} // namespace Brenlix::TOOLBOX
