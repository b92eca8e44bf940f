#include "workbench/commands/CreateLightCmd.h"

#include "model/Floorplan.h"
#include "model/WallPoint.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/scene/lights.h"

#include <QMessageBox>
#include <cmath>
#include <optional>

namespace Brenlix::COMMANDS {

namespace {

/// Nothing while there is no room.
std::optional<BASE::Vector3> placeForLight(const SmartPtr<MODEL::Floorplan>& floorplan) {
    const double height = WORKBENCH::ManipulationHelper::getRoomHeight(floorplan);
    if (std::isinf(height)) return {};
    std::vector<BASE::Vector2> corners;
    for (const SmartPtr<MODEL::WallPoint>& corner : floorplan->getWallPoints())
        corners.push_back(corner->getPos());
    if (corners.size() < FLOORCONSTRUCT::FloorConstruct::FEWEST_CORNERS) return {};
    return WORKBENCH::ConstructionSpace::getRoomCenter(corners, height);
}

} // namespace

CreateLightCmd::CreateLightCmd(E_LightType type, E_IlluminantType illuminant)
    : LightCmd(tr("Erstelle Licht.")) {
    const SmartPtr<MODEL::Floorplan> floorplan = getFloorplan();
    const std::optional<BASE::Vector3> position = placeForLight(floorplan);
    if (!position) return;

    if (floorplan->getLights().size() >= WORKBENCH::MAX_LIGHTS)
        QMessageBox::information(
            nullptr, tr("Information"),
            tr("Mehr als %1 Lichtquellen können nicht erstellt werden").arg(WORKBENCH::MAX_LIGHTS));
    else
        m_light = WORKBENCH::createLamp(type, *position, illuminant);
}

} // namespace Brenlix::COMMANDS
