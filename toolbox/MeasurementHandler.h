#pragma once

#include "base/math/Vector2.h"
#include "globals/SmartPtr.h"

#include <set>
#include <string>
#include <vector>

namespace Brenlix::MODEL {
class Floorplan;
class Object;
class Plane;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

/// Measures objects, the room around them, and areas, in centimetres and square centimetres.
class MeasurementHandler {
public:
    static MeasurementHandler* getInstance();

    /// Measures how far the object is from the edges of what it stands on, and stores that with it, as
    /// `Distances`. False, and no change, for an object that stands on nothing that can be measured.
    bool update(SmartPtr<MODEL::Object> object);

    /// The size of the object's geometry in its own frame. Note the order: z comes before y.
    bool calculateObjectDimension(SmartPtr<MODEL::Object> object, double& x, double& z, double& y);
    /// The size along the axes of what it stands on, with everything that stands on the object.
    bool calculateObjectDimensionOnParent(SmartPtr<MODEL::Object> object, double& x, double& z, double& y);

    double getPlaneArea(SmartPtr<MODEL::Plane> plane);

    /// In whole square centimetres, rounded down.
    double getPathArea(const std::vector<BASE::Vector2>& path);
    /// True when the path runs counter-clockwise and encloses at least one square centimetre.
    bool getPathWinding(const std::vector<BASE::Vector2>& path);

    // The planes that have been announced.
    void addFloorplan(SmartPtr<MODEL::Floorplan> floorplan); ///< the inner faces of its walls
    bool addPlane(SmartPtr<MODEL::Plane> plane); ///< false when it is known, or no plane of a wall
    void clear() { m_planeIds.clear(); }

private:
    MeasurementHandler() = default;

    std::set<std::string> m_planeIds;
};

} // namespace Brenlix::TOOLBOX
