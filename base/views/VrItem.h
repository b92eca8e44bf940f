#pragma once

#include "base/math/Vector2.h"
#include "base/views/CatalogType.h"
#include "base/views/CubeMap.h"

#include <string>
#include <vector>

namespace Brenlix::BASE {

/// One thing to click on in a panorama: an object of the catalog, and where it appears.
///
/// Places on the panorama are given twice: as a face of the cube map with the position on it, from 0 to 1,
/// and as the two angles of the direction in which they are seen.
struct VrItem {
    std::string objectId;
    unsigned int catalogId = 0;
    E_CatalogType catalogType = E_CT_OBJECT;
    float distance = 0.0f; ///< from the camera, 0 to 1

    // The object's point whose distance is stored.
    E_CubeSide centerSide = E_CS_NONE;
    Vector2 centerUV;
    Vector2 centerAngles;

    // The middle of the pixels that show the object.
    E_CubeSide centroidSide = E_CS_NONE;
    Vector2 centroidUV;
    Vector2 centroidAngles;

    // The eight corners of the object's box.
    std::vector<unsigned int> cornerSides = std::vector<unsigned int>(8);
    std::vector<Vector2> cornerUVs = std::vector<Vector2>(8);
    std::vector<Vector2> cornerAngles = std::vector<Vector2>(8);
};

} // namespace Brenlix::BASE
