#pragma once

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/EndStrip.h"
#include "model/Plane.h"
#include "workbench/projectfile/converters/ModelConverterBase.h"

namespace Brenlix::WORKBENCH {

/// Takes the building from world coordinates into frames: each wall gets one, and each plane one in that of
/// its wall. Planes are meshed anew and keep what they wear and carry; doors and windows go from the inner
/// faces to the walls, with new openings; strips become base boards. A plan without a room stays as it is.
class ModelConverter_1_1_To_1_3 : public ModelConverterBase {
public:
    ModelConverter_1_1_To_1_3() : ModelConverterBase("1.1", "1.3.0") {}

protected:
    bool convert() override;

private:
    /// The corners of a wall's foot in its own frame: x runs from its start to its end, z into the room.
    struct Footprint {
        BASE::Vector3 innerStart, outerStart, outerEnd, innerEnd;
    };

    // ModelConverter_1_1_To_1_3.cpp
    bool convertFloorplan();
    bool convertLevels(double& ceilingHeight);
    bool convertWall(MODEL::Wall& wall, const SmartPtr<MODEL::Room>& room);
    bool convertGroundAndCeiling(const MODEL::Room& room, double ceilingHeight);

    // ModelConverter_1_1_To_1_3_Walls.cpp
    static bool placeWall(MODEL::Wall& wall, Footprint& footprint);
    static bool convertWallSidePlanes(MODEL::Wall& wall, const Footprint& footprint);
    static bool convertTopBottomPlanes(MODEL::Wall& wall);
    static bool convertCaps(const MODEL::Wall& wall, const Footprint& footprint);

    // ModelConverter_1_1_To_1_3_Openings.cpp
    bool convertOpeningObjects(MODEL::Wall& wall, MODEL::Plane& innerFace);
    static bool convertFillPlanes(const MODEL::Breakthrough& old,
                                  const SmartPtr<MODEL::Breakthrough>& opening, const BASE::Vector3& size);

    // ModelConverter_1_1_To_1_3_Boards.cpp
    bool convertEndStrips(MODEL::Wall& wall, MODEL::Plane& innerFace);
    void convertSplits(MODEL::Plane& innerFace,
                       const MODEL::Plane::SplitMap<MODEL::Plane::S_BaseBoardSplit>& old);
    static bool isEndStripLeftOfBreakthrough(const MODEL::Breakthrough& opening,
                                             const MODEL::EndStrip& strip);

    // ModelConverter_1_1_To_1_3_Objects.cpp
    void convertObjects();
    std::vector<SmartPtr<MODEL::Object>> collectObjects() const; ///< each before those that stand on it
    static void fitGeometriesToCatalog(const std::vector<SmartPtr<MODEL::Object>>& objects);

    std::vector<SmartPtr<MODEL::EndStrip>> m_newEndStrips; ///< of all walls, for the ground
    /// The old ones are only keys: a strip that ends clears the openings that it lists.
    MODEL::Plane::SplitMap<SmartPtr<MODEL::Breakthrough>> m_newBreakthroughsByOld;
};

} // namespace Brenlix::WORKBENCH
