#pragma once

#include "globals/SmartPtr.h"

#include <string>

namespace Brenlix::BASE {
class Camera;
}

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::NAVIGATION {
class Navigation;
}

/// Small questions about the building. What is null or unknown gives false.
namespace Brenlix::WORKBENCH {

// A view without perspective is never inside.
bool isCameraInsideFloorplan(const BASE::Camera* camera, const SmartPtr<MODEL::Floorplan>& floorplan);
bool isNavigationInsideFloorplan(const NAVIGATION::Navigation* navigation,
                                 const SmartPtr<MODEL::Floorplan>& floorplan);

// By display name, not by id.
bool isCeilingPlane(const std::string& planeName);
bool isGroundPlane(const std::string& planeName);
bool isInnerPlane(const std::string& planeName);

bool isObjectDerivedFrom(const std::string& objectId, const std::string& className);

} // namespace Brenlix::WORKBENCH
