#include "workbench/showroom/cubeCameras.h"

#include "base/math/Translation.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "navigation/Navigation.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/scene/modelQueries.h"
#include "workbench/showroom/standpoint.h"

#include <QtMath>

namespace Brenlix::WORKBENCH {

namespace {

/// From above, of what is in the home and matches.
template<typename Predicate>
std::vector<QRectF> outlinesOf(Predicate matches) {
    std::vector<QRectF> outlines;
    MODEL::ModelParser parser(WorkSpace::getActiveWorkspace()->getProject()->getFloorplan(0));
    for (const SmartPtr<MODEL::Object>& object : parser.parse().getFoundObjects()) {
        if (!matches(*object)) continue;
        const BASE::Vector3 min = object->getWorldMin(), max = object->getWorldMax();
        outlines.emplace_back(QPointF(min.x(), min.z()), QPointF(max.x(), max.z()));
    }
    return outlines;
}

QPolygonF drawnRoom() {
    QPolygonF room;
    for (const BASE::Vector2& corner : ConstructionSpace::getInstance()->getFloorConstruct()->getPositions())
        room.append({corner.x(), corner.y()});
    return room;
}

BASE::Quaternion towards(double yaw) {
    return BASE::Quaternion::fromAxisOrder(E_AO_YXY, -yaw, 0, 0);
}

} // namespace

std::vector<QRectF> obstaclesAt(float height) {
    constexpr float HEAD = 15.0f; // centimetres, up and down
    return outlinesOf([height](MODEL::Object& object) {
        return object.getWorldMin().y() < height + HEAD && object.getWorldMax().y() > height - HEAD;
    });
}

CubeCamera cubeCameraInRoom() {
    constexpr float EYE_HEIGHT = 175.0f, HEADROOM = 20.0f; // centimetres
    const ConstructionSpace& space = *ConstructionSpace::getInstance();
    const float roomHeight = space.getFloorConstruct()->getRoomHeight();
    const float height = roomHeight < HEADROOM ? roomHeight / 2 : std::min(roomHeight - HEADROOM, EYE_HEIGHT);
    const BASE::Vector3 middle = space.getRoomCenter();
    return {{}, {middle.x(), height, middle.z()}};
}

CubeCamera cubeCameraForVisitors(const NAVIGATION::Navigation* navigation) {
    const bool walks = navigation && navigation->getMetapher() == NAVIGATION::E_NM_WALK;
    const SmartPtr<MODEL::Floorplan> home = WorkSpace::getActiveWorkspace()->getProject()->getFloorplan(0);
    if (walks || isNavigationInsideFloorplan(navigation, home)) return *cubeCameraOf(navigation);

    constexpr double SPACE = 80; // centimetres
    const BASE::Vector3 middle = cubeCameraInRoom().position;
    const QPolygonF room = drawnRoom();
    const QPointF place = standpointIn(room, {middle.x(), middle.z()}, obstaclesAt(middle.y()), SPACE);
    const std::vector<QRectF> furniture =
        outlinesOf([](const MODEL::Object& object) { return !MODEL::isOpening(object); });
    const QPointF way = firstLookFrom(place, room, furniture) - place;
    return {towards(qRadiansToDegrees(std::atan2(way.x(), -way.y()))),
            {float(place.x()), middle.y(), float(place.y())}};
}

std::optional<CubeCamera> cubeCameraOf(const NAVIGATION::Navigation* navigation) {
    if (!navigation || navigation->getMetapher() == NAVIGATION::E_NM_SATELLITE) return {};
    const NAVIGATION::AdjustmentSettings view = navigation->getAdjustmentSettings();
    return CubeCamera{towards(view.yaw), BASE::Translation(view.x, view.y, view.z).toVector3()};
}

} // namespace Brenlix::WORKBENCH
