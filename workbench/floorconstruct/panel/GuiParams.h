#pragma once

#include "base/math/Vector2.h"
#include "globals/options/FloorplanOptions.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

#include <QVector2D>
#include <variant>

namespace Brenlix::FLOORCONSTRUCT {

struct ConstructVoidGuiParams {};

struct ConstructPointGuiParams {
    SmartPtr<ConstructPoint> constructPoint;
    BASE::Vector2 position;
};

struct ConstructEdgeGuiParams {
    SmartPtr<ConstructEdge> constructEdge;
    BASE::Vector2 position; ///< of the reference
    float length = 0.0f;
    float angle = 0.0f; ///< in degrees: to the neighbour at the reference, or else to the x axis
    E_ConstructEdgeReference reference = E_CER_CENTER;
    bool isMirrored = false; ///< the angle to the neighbour runs the other way
};

struct ConstructRoomGuiParams {
    float roomHeight;
    float wallThickness;
    float baseBoardThickness;
    float baseBoardHeight;
    bool baseBoardsEnabled;
    bool topPlanesEnabled;
};

/// What the floor-plan panel shows at one moment: what is selected, and its values.
using GuiParams = std::variant<ConstructVoidGuiParams, ConstructPointGuiParams, ConstructEdgeGuiParams,
                               ConstructRoomGuiParams>;

/// A position as the panel takes it.
inline QVector2D toQt(const BASE::Vector2& position) {
    return {position.x(), position.y()};
}

} // namespace Brenlix::FLOORCONSTRUCT
