#pragma once

#include "workbench/projectfile/converters/ModelConverterBase.h"

namespace Brenlix::MODEL {
class Ceiling;
class Ground;
} // namespace Brenlix::MODEL

namespace Brenlix::WORKBENCH {

/// Turns the frames of the walls' planes so that all of them face along +y, makes a slab of the ceiling, and
/// builds the base boards anew. A plan without a room stays as it is.
class ModelConverter_1_3_1_To_1_4 : public ModelConverterBase {
public:
    ModelConverter_1_3_1_To_1_4() : ModelConverterBase("1.3.1", "1.4.0") {}

protected:
    bool convert() override;

private:
    // ModelConverter_1_3_1_To_1_4.cpp
    static bool convertGroundAndCeiling(MODEL::Ground& ground, MODEL::Ceiling& ceiling);
    static bool createWallCeilingPlanes(MODEL::Wall& wall, const SmartPtr<MODEL::Ceiling>& ceiling);
    bool createTopCeilingPlane(const SmartPtr<MODEL::Room>& room) const;

    // ModelConverter_1_3_1_To_1_4_Walls.cpp
    static bool convertWallPlanes(const MODEL::Wall& wall);
    static bool rebuildBaseBoard(const SmartPtr<MODEL::Wall>& wall, const SmartPtr<MODEL::Ground>& ground);
};

} // namespace Brenlix::WORKBENCH
