#pragma once

#include "globals/SmartPtr.h"

#include <string>

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::WORKBENCH {

/// What the property panel shows of one object. Lengths are centimetres, angles degrees.
struct ObjectProperties {
    std::string objectId;
    std::string objectName;
    std::string parentName;
    std::string structureName; ///< of the wall, ground or ceiling that owns the parent; else the parent's
    std::string parentKind;    ///< "Wall" or "Other"
    std::string catalogId;
    bool scaleable = true;
    bool breakthrough = false; ///< a door, a window or another opening
    int numChildObjects = 0;
    double sizeX = 0;
    double sizeY = 0;
    double sizeZ = 0;
    double firstRot = 0;
    double secondRot = 0;
    double thirdRot = 0;
    double distNorth = 0;
    double distEast = 0;
    double distSouth = 0;
    double distWest = 0;
    double distParent = 0;
    double parentSizeWestEast = 0;
    double parentSizeSouthNorth = 0;
    double objectSizeWestEast = 0;
    double objectSizeSouthNorth = 0;
};

/// Measures the object anew; the defaults when that fails. The catalog knows whether it is scaleable.
ObjectProperties describeObject(const SmartPtr<MODEL::Object>& object, bool isScaleable);

} // namespace Brenlix::WORKBENCH
