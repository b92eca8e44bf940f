#include "tests/support/TodaysRoom.h"

#include "model/Door.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/EndstripHelper.h"

#include <stdexcept>

namespace Brenlix::TESTS {

namespace {

std::vector<BASE::Vector2> cornersOf(const OldHome& home) {
    std::vector<BASE::Vector2> corners;
    for (const OldHome::Wall& each : home.walls)
        corners.emplace_back(each.start.x(), each.start.y());
    return corners;
}

} // namespace

TodaysRoom::TodaysRoom(const OldHome& home) : ReferenceRoom(cornersOf(home)) {
    bool differs = false;
    for (size_t i = 0; i < home.walls.size(); ++i) {
        differs |= wall(i)->getLeftThickness() != home.walls[i].left ||
                   wall(i)->getRightThickness() != home.walls[i].right;
        wall(i)->setThickness(home.walls[i].left, home.walls[i].right);
    }
    if (differs) build();

    TOOLBOX::BreakthroughCollisionHandler& registry = *TOOLBOX::BreakthroughCollisionHandler::getInstance();
    registry.clear();
    for (const SmartPtr<MODEL::Wall>& each : floorplan->getWalls())
        registry.addEndStrip(TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
            each, OldHome::BOARD_HEIGHT, OldHome::BOARD_STRENGTH, nullptr));
    for (const OldHome::Opening& opening : home.openings)
        cut(opening);
    registry.clear();
}

void TodaysRoom::cut(const OldHome::Opening& opening) {
    const QVector3D half = opening.model.size / 2, scale = opening.model.scale;
    const SmartPtr<MODEL::Door> door = new MODEL::Door(wall(opening.wall));
    door->setGeometry(new BASE::Geometry);
    door->getGeometry()->getVertexDataRef().setVertices(
        {BASE::Vertex({-half.x(), -half.y(), -half.z()}), BASE::Vertex({half.x(), half.y(), half.z()})});
    door->setScaling({scale.x(), scale.y(), scale.z()});
    door->setTranslation({opening.along, opening.sill + half.y() * scale.y(), 0});
    wall(opening.wall)->addBreakthroughObject(door);

    TOOLBOX::BuildBreakthroughHelper helper(door);
    if (!helper.validate(room->getGround()) || !helper.calculate()) throw std::runtime_error("No opening.");
    door->addBreakthrough(helper.getBreakthrough());
    helper.getParentPlane()->setGeometry(helper.getNewParentGeom());
    helper.getOppositePlane()->setGeometry(helper.getNewOppositeGeom());
}

} // namespace Brenlix::TESTS
