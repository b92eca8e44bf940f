#pragma once

#include "base/math/Rotation.h"
#include "base/math/Scaling.h"
#include "base/math/Vector3.h"
#include "base/scene/Pose.h"
#include "globals/SmartPtr.h"
#include "model/PlaneType.h"

#include <QString>
#include <optional>
#include <string>
#include <vector>

namespace Brenlix::MODEL {
class Object;
}

/// How furniture, doors and windows stand: on what, how high, and between the walls. Objects must not be
/// null.
namespace Brenlix::WORKBENCH {

struct Placement;

/// The kind of plane that the object stands on, if it stands on one.
std::optional<MODEL::E_PlaneType> surfaceBelow(const MODEL::Object& object);
/// How an object lies on that, before the user turns it.
BASE::Rotation originalRotationOn(const BASE::Node* carrier);
/// Of the object's own geometry, unscaled.
BASE::Vector3 extentOf(const MODEL::Object& object);

/// The gap between the object and the plane or object that it stands on; 0 in a wall.
double getClearance(const SmartPtr<MODEL::Object>& object);
/// How high above the floor another piece carries the object; 0 for what stands, lies or hangs on a surface.
double heightOfCarrier(const SmartPtr<MODEL::Object>& object);
/// Whether a door or window reaches down to the floor.
bool standsOnFloor(const SmartPtr<MODEL::Object>& opening);

enum class Footing {
    FREE,   ///< it stays where it is; always so while the workspace checks no collisions
    PUSHED, ///< it was in the way of something, and stands in the nearest free place now
    NO_ROOM ///< it fits nowhere in its room, and stays where it is
};

/// What is no farther from a table, a wall, a neighbour or a corner is meant to stand there. In centimetres.
constexpr float NEAR = 30;

/// Where an object comes to stand.
struct Stand {
    BASE::Pose pose;
    Footing footing = Footing::FREE;
    std::vector<std::string> heldBackBy; ///< the ids of planes
    QString refusal;                     ///< why it can't stay there, for the user; empty when it can
};

/// Where the object would come to stand from there, out of what it would sink into. With `turnsToWalls` a
/// wall also turns its back to itself, unless the object belongs to a wall already or has no room that way.
Stand findStand(const SmartPtr<MODEL::Object>& object, const BASE::Pose& wanted, bool turnsToWalls);
/// Takes the object there, and lets glow what holds it back. It has that parent already. The scene is left to
/// the caller.
void standAt(const SmartPtr<MODEL::Object>& object, const Stand& stand);
/// Both, from where it is.
Footing settle(const SmartPtr<MODEL::Object>& object, bool turnsToWalls);

/// Turns and resizes an object where it stood at the start of the gesture: it keeps its clearance, and a door
/// or window that stands on the floor stays there. Furniture at a wall stays at it. Then it is pushed out
/// of the walls. Without room between them it stays as it is, the user is told why, and the answer is false.
bool turnAndResize(const SmartPtr<MODEL::Object>& object, const Placement& start, BASE::Rotation rotation,
                   BASE::Scaling scaling);
QString refusalForRoom(); ///< what the user is told then

/// About the vertical of what the object stands on, to the left.
BASE::Rotation turnedBy(BASE::Rotation rotation, double degrees);
/// Turned like that until it faces the direction, which is the world's.
BASE::Rotation facing(const BASE::Pose& pose, const BASE::Vector3& direction);
/// Turns the back of an object on the floor or under the ceiling to that plane. False when it is no inner
/// wall.
bool turnToWall(const SmartPtr<MODEL::Object>& object, const std::string& planeId);

} // namespace Brenlix::WORKBENCH
