#pragma once

#include "base/math/Vector2.h"
#include "base/views/CatalogType.h"

#include <string>
#include <vector>

namespace Brenlix::BASE {

/// One thing to click on in a panorama: an object of the catalog, and where it appears.
/// Places are given as the two angles of the direction in which they are seen.
struct VrItem {
    std::string objectId;
    unsigned int catalogId = 0;
    E_CatalogType catalogType = E_CT_OBJECT;
    float distance = 0.0f; ///< from the camera, 0 to 1

    Vector2 centerAngles;   ///< the object's point whose distance is stored
    Vector2 centroidAngles; ///< the middle of the pixels that show the object
    std::vector<Vector2> cornerAngles = std::vector<Vector2>(8); ///< of the object's box
};

} // namespace Brenlix::BASE
