#include "workbench/commands/CreateLightCmd.h"

#include "model/Floorplan.h"
#include "model/WallPoint.h"
#include "toolbox/ModelHelper.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/scene/lights.h"

#include <QMessageBox>
#include <algorithm>
#include <cmath>
#include <optional>

namespace Brenlix::COMMANDS {

namespace {

/// The middle, or while a light hangs there, the nearest free place of a grid around it.
BASE::Vector3 freePlace(const SmartPtr<MODEL::Floorplan>& floorplan, const BASE::Vector3& middle) {
    constexpr float STEP = 40; // centimetres
    constexpr std::pair<int, int> STEPS[] = {{1, 0}, {-1, 0}, {0, 1},  {0, -1},
                                             {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
    const auto isFree = [&](const BASE::Vector3& place) {
        const auto& lights = floorplan->getLights();
        return std::none_of(lights.begin(), lights.end(), [&](const SmartPtr<BASE::Light>& light) {
            return light->getPosition().distance(place) < STEP / 2;
        });
    };
    if (isFree(middle)) return middle;
    for (const auto& [x, z] : STEPS) {
        const BASE::Vector3 place = middle + BASE::Vector3(float(x) * STEP, 0, float(z) * STEP);
        if (isFree(place) && TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan, place)) return place;
    }
    return middle;
}

/// Nothing while there is no room.
std::optional<BASE::Vector3> placeForLight(const SmartPtr<MODEL::Floorplan>& floorplan) {
    const double height = WORKBENCH::ManipulationHelper::getRoomHeight(floorplan);
    if (std::isinf(height)) return {};
    std::vector<BASE::Vector2> corners;
    for (const SmartPtr<MODEL::WallPoint>& corner : floorplan->getWallPoints())
        corners.push_back(corner->getPos());
    if (corners.size() < FLOORCONSTRUCT::FloorConstruct::FEWEST_CORNERS) return {};
    return freePlace(floorplan, WORKBENCH::ConstructionSpace::getRoomCenter(corners, height));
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
