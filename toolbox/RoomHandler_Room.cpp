#include "model/Room.h"
#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/RoomHandler.h"
#include "toolbox/roomPlanes.h"

namespace Brenlix::TOOLBOX {

using BASE::Rotation;
using BASE::Vector3;
using MODEL::Plane;

namespace {

void showProgress(const QString& text) {
    if (ProgressStep* step = StateHandler::getInstance()->getActiveStep()) step->setProgressStepText(text);
}

} // namespace

SmartPtr<MODEL::Room> RoomHandler::createRoomByGivenWalls(SmartPtr<MODEL::Level> bottomLevel,
                                                          SmartPtr<MODEL::Level> topLevel, double, double,
                                                          double, double) {
    if (m_walls.empty()) return nullptr;
    for (const SmartPtr<MODEL::Wall>& wall : m_walls)
        m_wallHandler.giveUpWall(wall); // what has not come by now won't

    const SmartPtr<MODEL::Room> room = new MODEL::Room;
    const SmartPtr<MODEL::Ceiling> ceiling = new MODEL::Ceiling;
    ceiling->setTranslation({0, topLevel->getHeight(), 0});
    ceiling->setLevel(topLevel);
    ceiling->setThickness(m_walls.back()->getLeftThickness() + m_walls.back()->getRightThickness());

    std::vector<Vector3> groundOutline, topOutline;
    for (auto wall = m_walls.rbegin(); wall != m_walls.rend(); ++wall) {
        const SmartPtr<BASE::BoundingBox3> box = (*wall)->getBoundingBox();
        if (!box) {
            logError("A wall of the room has not been built");
            return nullptr;
        }
        const Vector3 inner = box->getVertex(BASE::E_BB3_BOTTOM_LOWER_RIGHT);
        const Vector3 outer = box->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT);
        groundOutline.push_back(inner);
        topOutline.emplace_back(outer.x(), static_cast<float>(ceiling->getThickness()), outer.z());
        if (!addEdgeAbove(**wall, ceiling, ceiling->getThickness())) return nullptr;
    }

    showProgress(QObject::tr("Boden"));
    const SmartPtr<Plane> floor = createPlane(room, MODEL::E_PLANE_GROUND, groundOutline, Rotation());
    if (!floor) return nullptr;
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    ground->setLevel(bottomLevel);
    ground->addPlane(floor);

    showProgress(QObject::tr("Decke"));
    const SmartPtr<Plane> underside = new Plane(room, MODEL::E_PLANE_BOTTOMCEILING);
    underside->setRotation(Rotation(E_AO_XYZ, 0, 0, -180));
    underside->setTranslation({floor->getTranslation().xTrans(), 0, floor->getTranslation().zTrans()});
    underside->setGeometry(turnedOver(*floor->getGeometry()));
    underside->setArea(floor->getArea());
    ceiling->addPlane(underside);
    const SmartPtr<Plane> top = createPlane(room, MODEL::E_PLANE_TOPCEILING, topOutline, Rotation());
    if (!top) return nullptr;
    ceiling->addPlane(top);

    room->setGround(ground);
    room->setCeiling(ceiling);
    for (auto wall = m_walls.rbegin(); wall != m_walls.rend(); ++wall)
        room->addWall(*wall);
    return room;
}

} // namespace Brenlix::TOOLBOX
