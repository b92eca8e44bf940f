#include "workbench/showroom/cubeCameras.h"

#include "base/math/Translation.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "navigation/Navigation.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/showroom/standpoint.h"

namespace Brenlix::WORKBENCH {

std::vector<QRectF> obstaclesAt(float height) {
    constexpr float HEAD = 15.0f; // centimetres, up and down
    std::vector<QRectF> obstacles;
    MODEL::ModelParser parser(WorkSpace::getActiveWorkspace()->getProject()->getFloorplan(0));
    for (const SmartPtr<MODEL::Object>& object : parser.parse().getFoundObjects()) {
        const BASE::Vector3 min = object->getWorldMin(), max = object->getWorldMax();
        if (min.y() < height + HEAD && max.y() > height - HEAD)
            obstacles.emplace_back(QPointF(min.x(), min.z()), QPointF(max.x(), max.z()));
    }
    return obstacles;
}

CubeCamera cubeCameraInRoom() {
    constexpr float EYE_HEIGHT = 175.0f, HEADROOM = 20.0f; // centimetres
    const ConstructionSpace& space = *ConstructionSpace::getInstance();
    const FLOORCONSTRUCT::FloorConstruct& plan = *space.getFloorConstruct();
    const float roomHeight = plan.getRoomHeight();
    const float height = roomHeight < HEADROOM ? roomHeight / 2 : std::min(roomHeight - HEADROOM, EYE_HEIGHT);

    QPolygonF room;
    for (const BASE::Vector2& corner : plan.getPositions())
        room.append({corner.x(), corner.y()});
    const BASE::Vector3 middle = space.getRoomCenter();
    const QPointF place = standpointIn(room, {middle.x(), middle.z()}, obstaclesAt(height));
    return {{}, {float(place.x()), height, float(place.y())}};
}

std::optional<CubeCamera> cubeCameraOf(const NAVIGATION::Navigation* navigation) {
    if (!navigation || navigation->getMetapher() == NAVIGATION::E_NM_SATELLITE) return {};
    const NAVIGATION::AdjustmentSettings view = navigation->getAdjustmentSettings();
    return CubeCamera{BASE::Quaternion::fromAxisOrder(E_AO_YXY, -view.yaw, 0, 0),
                      BASE::Translation(view.x, view.y, view.z).toVector3()};
}

} // namespace Brenlix::WORKBENCH
