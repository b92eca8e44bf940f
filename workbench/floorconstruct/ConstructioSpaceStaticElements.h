#pragma once

#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

namespace Brenlix::WORKBENCH {

/// What the drawing tools show before the user clicks. These belong to no drawing, and are null until the
/// construction space is initialised.
struct ConstructioSpaceStaticElements {
    SmartPtr<FLOORCONSTRUCT::ConstructPoint> previewPoint;      ///< follows the pointer; has only a marker
    SmartPtr<FLOORCONSTRUCT::ConstructPoint> previewAnglePoint; ///< at the last corner; has only a label
    SmartPtr<FLOORCONSTRUCT::ConstructEdge> previewEdge;        ///< between the two; has a line and a label
    SmartPtr<WIDGETS::WallPointWidget> markerWallPointWidget;
};

} // namespace Brenlix::WORKBENCH
