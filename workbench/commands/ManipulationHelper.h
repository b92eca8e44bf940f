#pragma once

#include "base/math/Rotation.h"
#include "base/math/Scaling.h"
#include "base/math/Translation.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"
#include "globals/options/ObjectOptions.h"

#include <string>
#include <vector>

namespace Brenlix::MODEL {
class Floorplan;
class Object;
} // namespace Brenlix::MODEL

namespace Brenlix::COMMANDS {
class BuildObjectBreakthroughCmd;
class DeleteObjectBreakthroughCmd;
} // namespace Brenlix::COMMANDS

namespace Brenlix::WORKBENCH {

/// Turns drags and typed values into places, rotations and sizes of objects, keeps furniture out of the
/// walls, and opens and closes walls for doors and windows.
///
/// Angles are degrees; pixels count from the upper left corner of the view. Objects must not be null.
class ManipulationHelper {
public:
    using ObjectPtr = SmartPtr<MODEL::Object>;

    // Turning

    /// Adds the angle from `reference` to the vector from the start to the pointer, about every axis that the
    /// workspace hasn't locked. Always true.
    static bool calculateRotation(const ObjectPtr& object, unsigned int startX, unsigned int startY,
                                  unsigned int x, unsigned int y, const BASE::Vector3& reference, bool snap,
                                  const BASE::Rotation& start, BASE::Rotation& result);
    static double setRotationTo45DegreeStep(double angle); ///< away from zero; beyond a full turn it stays
    /// Takes whole turns away. The signs stay.
    static void setSmallerThan360DegAndBiggerThan0(double& first, double& second, double& third);

    /// How the object lies on its kind of surface before the user turns it.
    static BASE::Rotation getOriginalRotation(const std::string& objectId);
    static void getOriginalRotation(const std::string& objectId, double& first, double& second,
                                    double& third);

    // Resizing

    /// Dragging right or down enlarges; doors and windows keep their depth. False when the object would get
    /// too tall.
    static bool calculateScaling(const ObjectPtr& object, const BASE::Scaling& start, unsigned int startX,
                                 unsigned int startY, unsigned int x, unsigned int y, bool fine,
                                 BASE::Scaling& result, double wallHeight);
    /// The scaling with the first axis raised that would get too thin; the present one when the object would
    /// get too small to be grabbed.
    static BASE::Scaling checkDimensionTooSmall(const ObjectPtr& object, const BASE::Scaling& scaling);
    /// From the floor to the ceiling of the first room; infinite where there is none.
    static double getRoomHeight(const SmartPtr<MODEL::Floorplan>& floorplan);
    /// Counted from what carries it. Tells the user when it is.
    static bool isObjectBiggerThanWallHeight(const ObjectPtr& object, const BASE::Scaling& scaling,
                                             double wallHeight);
    /// The factors that give the object this size. Along an axis on which it is flat, it keeps its factor.
    static bool calculateScalingTo(const std::string& objectId, double width, double height, double depth,
                                   double& x, double& y, double& z);

    // Placing

    /// The translation that brings the object's lowest point to this height. The scaling makes no difference.
    static BASE::Translation checkObjectTooDeep(const ObjectPtr& object, const BASE::Scaling&, double height);
    /// The translation at which the object has this distance; the present one where none can be measured.
    static BASE::Translation calculateTranslationByParam(const ObjectPtr& object, E_DirectionType direction,
                                                         double distance);

    // Grabbing. Points and offsets are in the frame of the object's parent; false when the pixel misses that.

    static bool calculateStartPoint(const ObjectPtr& object, unsigned int x, unsigned int y,
                                    BASE::Vector3& point);
    /// From the object's origin to that point.
    static bool calculateOffset(const ObjectPtr& object, unsigned int x, unsigned int y,
                                BASE::Vector3& offset);
    /// What keeps a dragged object where it was grabbed: the pixels from the point where it touches its
    /// parent to the pointer, and the offset of that point.
    static bool calculateGhostOffsets(const ObjectPtr& object, double x, double y,
                                      BASE::Vector2& screenOffset, BASE::Vector3& surfaceOffset);

    static void checkAndSetObjectSelection(const std::string& objectId); ///< afterwards it alone is selected

    // Openings. These fill the command and run it; it stays the caller's, who pushes it. After false it is as
    // it was. `token` is that of the workspace lock, if the caller holds it.

    /// The reveals take the materials of the opening that `previous` has closed, which may be null. With
    /// `moveIntoWall` the object goes to its place within the wall.
    static bool buildObjectBreakthrough(const ObjectPtr& object,
                                        COMMANDS::BuildObjectBreakthroughCmd* command,
                                        COMMANDS::DeleteObjectBreakthroughCmd* previous, unsigned int token,
                                        bool moveIntoWall);
    /// Moves the object into the wall, and tells where that is.
    static bool buildObjectBreakthrough(const ObjectPtr& object,
                                        COMMANDS::BuildObjectBreakthroughCmd* command,
                                        COMMANDS::DeleteObjectBreakthroughCmd* previous, unsigned int token,
                                        BASE::Translation& translation);
    /// With `moveOutOfWall` the object goes in front of the wall.
    static bool deleteObjectBreakthrough(const ObjectPtr& object,
                                         COMMANDS::DeleteObjectBreakthroughCmd* command, unsigned int token,
                                         bool moveOutOfWall);

    // Collisions: `footing.h` does the work. The scene is left to the caller.

    /// Like `settle`; true when it was pushed.
    static bool checkCollisionAndTranslateAndRotateIfNecessary(const ObjectPtr& object, bool adjustRotation);
    /// Turns an object on the floor or under the ceiling to the first inner wall among these planes.
    static void adjustRotationAfterCollisionWithInnerPlane(const ObjectPtr& object,
                                                           const std::vector<std::string>& planeIds);
};

} // namespace Brenlix::WORKBENCH
