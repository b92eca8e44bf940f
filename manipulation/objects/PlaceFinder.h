#pragma once

#include "base/math/Vector3.h"
#include "base/registry/BaseObject.h"
#include "globals/options/ObjectOptions.h"
#include "workbench/commands/footing.h"

#include <QString>
#include <optional>
#include <vector>

class QPoint;

namespace Brenlix::MODEL {
class Floorplan;
class Object;
class Plane;
} // namespace Brenlix::MODEL
namespace Brenlix::WRAPPER {
struct S_RayCastResult;
}

namespace Brenlix::MANIPULATION {

/// Where an object comes to stand that is dragged, and why it can't be there, for the user.
///
/// What is let go onto the floor follows four rules, which `arranged` tells in their order. They depend on
/// nothing but the place and on how the object was turned when it was picked up.
class PlaceFinder {
public:
    using Objects = std::vector<BASE::BaseObjectPtr>;
    using Stand = WORKBENCH::Stand;

    static constexpr float DEEPEST_PICTURE = 10; ///< centimetres; unlike a cupboard, it hangs for itself

    /// The object is as it was picked up. The preview of a door or window is an opening as well. A height in
    /// the world keeps a door on the floor wherever one points.
    PlaceFinder(const SmartPtr<MODEL::Object>& object, bool isOpening,
                const SmartPtr<MODEL::Floorplan>& floorplan, std::optional<float> height = {});
    ~PlaceFinder();

    void pickUpAgain(); ///< as the object is now

    /// If it is let go over that pixel: on nothing if it can't be there at all, and none over the open sky.
    /// Rays pass through what is ignored.
    std::optional<Stand> placeAt(const QPoint& pixel, const Objects& ignored) const;
    /// If it is let go there.
    Stand letGo(const BASE::Pose& pose) const;
    /// If it slides to that point of the world on what carries it.
    Stand placeOn(BASE::Node& carrier, const BASE::Vector3& point) const;

    /// Whether its middle would still be on the furniture that carries it; true on a plane.
    bool staysOnCarrier(const BASE::Pose& pose) const;
    /// The inner wall, or the door in it, that hides the point from the eye. None does from above.
    std::optional<WRAPPER::S_RayCastResult> wallBefore(const BASE::Vector3& eye,
                                                       const BASE::Vector3& point) const;
    /// What lies flat on the floor carries nothing, and may lie there before it is made smaller.
    static bool isRug(MODEL::Object& thing);

    // Refusals. Empty where there is nothing against it.

    QString refusalOf(const BASE::BaseObject* target) const; ///< to stand on that; null: where nothing is
    static QString refusalBeyondCarrier();                   ///< to slide off what carries it

    /// For the user who has laid one where it sticks out through the walls.
    static QString adviceForLargeRug();

private:
    using ObjectPtr = SmartPtr<MODEL::Object>;

    // The surface that is meant: PlaceFinder_Surfaces.cpp

    WRAPPER::S_RayCastResult pickSurface(const QPoint& pixel, Objects ignored) const;
    std::optional<WRAPPER::S_RayCastResult> placeOnWallBelow(const MODEL::Plane& top,
                                                             WRAPPER::S_RayCastResult hit) const;
    Objects innerWalls() const;
    std::optional<WRAPPER::S_RayCastResult> wallBetween(const BASE::Vector3& from,
                                                        const BASE::Vector3& to) const;
    std::optional<WRAPPER::S_RayCastResult> floorBelow(const BASE::Vector3& point) const;

    /// Small things stand on the piece. What it can't carry stands below it if it hangs, beside it at a wall,
    /// and else before its nearest side.
    Stand placeAtPiece(MODEL::Object& piece, const BASE::Vector3& point, const Objects& ignored) const;
    Stand placeBefore(MODEL::Object& piece, const BASE::Vector3& point) const;
    std::optional<BASE::Vector3> placeOnTop(MODEL::Object& piece, const BASE::Vector3& point,
                                            const Objects& ignored) const;
    bool standsIn(MODEL::Object& piece, const BASE::Pose& pose) const;

    // The rules

    BASE::Pose poseOn(BASE::Node& carrier, BASE::Vector3 point) const; ///< with its foot there
    BASE::Pose arranged(const BASE::Pose& pose) const;
    std::optional<BASE::Pose> facingTable(const BASE::Pose& pose) const;
    std::optional<BASE::Pose> atWall(const BASE::Pose& pose) const;
    struct PlaceInRow {
        BASE::Pose pose;
        bool isFree, hasNeighbour;
    };
    std::vector<BASE::Vector3> waysToNextWalls(const BASE::Pose& pose, float gap) const;
    BASE::Pose shifted(const BASE::Pose& pose, const BASE::Vector3& way) const; ///< in its own frame
    bool fitsIn(const BASE::Pose& pose) const;                                  ///< between the walls
    PlaceInRow besideNeighbours(const BASE::Pose& pose) const;
    BASE::Pose facingUser(const BASE::Pose& pose) const;
    Stand pushedByWalls(const BASE::Pose& pose) const;

    /// On that surface, or at all walls if it is one; neither rugs nor the object itself.
    std::vector<ObjectPtr> piecesAround(BASE::Node* surface) const;
    BASE::Vector3 size() const; ///< upright, in centimetres
    bool isFlat() const { return size().y() < LOWEST; }
    bool isChair() const;

    // PlaceFinder_Refusals.cpp

    QString refusalForHeight() const; ///< of what is higher than the room
    QString refusalForPlace() const;  ///< where it has no room
    bool fitsOn(E_ValidParent kind) const;
    double ceilingLevel() const; ///< in the world
    bool isSeenFromAbove() const;
    QString whereItBelongs() const;                    ///< for what doesn't stand on the floor
    QString refusalBelow(const QString& detail) const; ///< by what lies below; tells also where it belongs
    QString refusalOfPlane(const MODEL::Plane& plane) const;

    static constexpr float LOWEST = 3; ///< centimetres; lower things lie on the floor like a rug

    const ObjectPtr m_object;
    const bool m_isOpening;
    const SmartPtr<MODEL::Floorplan> m_floorplan; ///< null: none
    BASE::Pose m_start;                           ///< where it was picked up
    const std::optional<float> m_height;
    const float m_heightFromAbove; ///< in the world, on a wall whose top is pointed at
};

} // namespace Brenlix::MANIPULATION
