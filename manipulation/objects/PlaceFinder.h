#pragma once

#include "base/math/Vector3.h"
#include "base/registry/BaseObject.h"
#include "globals/options/ObjectOptions.h"

#include <QString>
#include <functional>
#include <optional>
#include <set>
#include <vector>

class QPoint;

namespace Brenlix::BASE {
struct Pose;
}
namespace Brenlix::MODEL {
class Floorplan;
class Object;
class Plane;
} // namespace Brenlix::MODEL
namespace Brenlix::WRAPPER {
struct S_RayCastResult;
}

namespace Brenlix::MANIPULATION {

/// Where an object can stand: what a place in the picture means for it, and why it can't be there, for the
/// user.
///
/// Rays pass through what is ignored.
class PlaceFinder {
public:
    using Objects = std::vector<BASE::BaseObjectPtr>;
    /// How the object would come to stand there, once the walls have pushed and turned it.
    using StandFinder = std::function<BASE::Pose(const WRAPPER::S_RayCastResult& floor)>;

    /// The preview of a door or window is one as well. On a wall that is pointed at from above, the object
    /// gets the height that it has now.
    PlaceFinder(const SmartPtr<MODEL::Object>& object, bool isOpening,
                const SmartPtr<MODEL::Floorplan>& floorplan, StandFinder findStand);

    /// Where the object would be put, and on what. An upright face of furniture carries nothing: it means the
    /// top, or else the floor in front. The skirting means the floor at its foot, and the wall behind it for
    /// what belongs there. So does the top of a wall with no other wall behind it.
    WRAPPER::S_RayCastResult pickSurface(const QPoint& pixel, Objects ignored) const;
    /// The floor before the piece at which one points there, or beside it, where the object stands in no
    /// furniture if there is such a place; none where that has no floor before it.
    std::optional<WRAPPER::S_RayCastResult> floorInFront(MODEL::Object& pointedAt, const BASE::Vector3& point,
                                                         const Objects& ignored) const;
    /// For what has its back at a wall, but would stand in its neighbour there: the nearest free place beside
    /// that, in line with it. None where nothing is in the way, or there is no room.
    std::optional<BASE::Pose> placeInRow(const BASE::Pose& pose, const Objects& ignored) const;
    /// The inner wall, or the door in it, that hides the point from the eye. None does from above.
    std::optional<WRAPPER::S_RayCastResult> wallBefore(const BASE::Vector3& eye,
                                                       const BASE::Vector3& point) const;
    /// What lies flat on the floor carries nothing, and may lie there before it is made smaller.
    static bool isRug(MODEL::Object& thing);
    static bool isRug(MODEL::Object& thing, const BASE::Pose& pose); ///< if it were there

    // Refusals. Empty where there is nothing against it.

    QString refusalOf(const BASE::BaseObject* target) const; ///< to stand on that; null: where nothing is
    QString refusalForHeight() const;                        ///< of what is higher than the room
    QString refusalForPlace() const;                         ///< where it has no room
    static QString refusalBeyondCarrier();                   ///< to slide off what carries it

    /// For the user who has laid one where it sticks out through the walls.
    static QString adviceForLargeRug();

private:
    using Pieces = std::set<SmartPtr<MODEL::Object>, Compare<MODEL::Object>>;

    WRAPPER::S_RayCastResult placeAt(MODEL::Object& pointedAt, WRAPPER::S_RayCastResult hit,
                                     const Objects& ignored) const;
    /// On or in front of the furniture that stands below a piece that hangs; none where there is none.
    std::optional<WRAPPER::S_RayCastResult> placeBelow(float foot, const BASE::Vector3& point,
                                                       const Objects& ignored) const;
    /// The floor at the wall behind the piece at which one points, for what would have a place in a row
    /// there.
    std::optional<WRAPPER::S_RayCastResult>
    placeInRowWith(MODEL::Object& pointedAt, WRAPPER::S_RayCastResult floor, const Objects& ignored) const;
    /// All but rugs in which the object would stand there, by some points of its footprint.
    Pieces piecesIn(const BASE::Pose& pose, const Objects& ignored) const;
    SmartPtr<MODEL::Object> pieceAt(const BASE::Vector3& floor, Objects ignored) const;
    std::optional<WRAPPER::S_RayCastResult> floorBelow(const BASE::Vector3& point) const;
    std::optional<WRAPPER::S_RayCastResult> placeOnWallBelow(const MODEL::Plane& top,
                                                             WRAPPER::S_RayCastResult hit) const;
    /// As cupboards do that form a row, and don't stand on each other.
    bool linesUpWith(const MODEL::Object& piece) const;
    BASE::Vector3 uprightSize() const; ///< of the object, before it is turned
    bool fitsOn(E_ValidParent kind) const;

    bool isSeenFromAbove() const;
    QString whereItBelongs() const;                    ///< for what doesn't stand on the floor
    QString refusalBelow(const QString& detail) const; ///< by what lies below; tells also where it belongs
    QString refusalOfPlane(const MODEL::Plane& plane) const;

    const SmartPtr<MODEL::Object> m_object;
    const bool m_isOpening;
    const SmartPtr<MODEL::Floorplan> m_floorplan; ///< null: none
    const StandFinder m_findStand;
    const float m_heightFromAbove; ///< in the world
};

} // namespace Brenlix::MANIPULATION
