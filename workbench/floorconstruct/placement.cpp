#include "workbench/floorconstruct/placement.h"

#include "base/scene/Node.h"
#include "workbench/floorconstruct/angles.h"

#include <QtMath>

namespace Brenlix::FLOORCONSTRUCT {

void placeAlongLine(BASE::Node& node, const BASE::Vector2& start, const BASE::Vector2& end) {
    const BASE::Vector2 direction = end - start;
    const double degrees = qRadiansToDegrees(getAngle({1.0f, 0.0f}, direction));
    node.setOperationStatus(toScene(start), BASE::Scaling(direction.length(), 1.0, 1.0),
                            BASE::Rotation(E_AO_YXY, degrees, 0.0, 0.0));
}

void resetPlacement(BASE::Node& node) {
    node.setOperationStatus(BASE::Translation(), BASE::Scaling(), BASE::Rotation());
}

} // namespace Brenlix::FLOORCONSTRUCT
