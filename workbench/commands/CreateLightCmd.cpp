#include "workbench/commands/CreateLightCmd.h"

#include "model/Ceiling.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/WallPoint.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/project/lights.h"

#include <QMessageBox>
#include <optional>

namespace Brenlix::COMMANDS {

namespace {

std::optional<double> heightOf(const SmartPtr<MODEL::TopBottomStructure>& structure) {
    if (!structure || !structure->getLevel()) return {};
    return structure->getLevel()->getHeight();
}

/// Nothing while there is no room.
std::optional<BASE::Vector3> placeForLight(const MODEL::Floorplan& floorplan) {
    const SmartPtr<MODEL::Room> room = floorplan.getRooms().empty() ? nullptr : floorplan.getRooms().front();
    if (!room || floorplan.getWallPoints().size() < 3) return {};
    const std::optional<double> top = heightOf(room->getCeiling()), bottom = heightOf(room->getGround());
    if (!top || !bottom) return {};

    std::vector<BASE::Vector2> outline;
    for (const SmartPtr<MODEL::WallPoint>& corner : floorplan.getWallPoints())
        outline.push_back(corner->getPos());
    const BASE::Vector2 centre = TOOLBOX::Toolboxhelpers::getPolygonCentroid(outline);
    return BASE::Vector3(centre.x(), static_cast<float>((*top - *bottom) * 2 / 3), centre.y());
}

} // namespace

CreateLightCmd::CreateLightCmd(E_LightType type, E_IlluminantType illuminant)
    : LightCmd(tr("Erstelle Licht.")) {
    const SmartPtr<MODEL::Floorplan> floorplan = getFloorplan();
    const std::optional<BASE::Vector3> position = floorplan ? placeForLight(*floorplan) : std::nullopt;
    if (!position) return;

    if (floorplan->getLights().size() >= WORKBENCH::MAX_LIGHTS)
        QMessageBox::information(nullptr, tr("Information"),
                                 tr("Mehr als 7 Lichtquellen können nicht erstellt werden"));
    else
        m_light = WORKBENCH::createLamp(type, *position, illuminant);
}

} // namespace Brenlix::COMMANDS
