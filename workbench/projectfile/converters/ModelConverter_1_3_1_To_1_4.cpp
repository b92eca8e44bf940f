#include "workbench/projectfile/converters/ModelConverter_1_3_1_To_1_4.h"

#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/roomPlanes.h"
#include "workbench/projectfile/converters/converting.h"
#include "workbench/scene/StaticNames.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

bool isAtIdentity(const Node& node) {
    return node.getTranslation() == Translation() && node.getRotation() == Rotation();
}

void keepOnlyPoints(Geometry& geometry) {
    std::vector<Vertex> vertices = geometry.getVertexDataRef().getVertices();
    for (Vertex& vertex : vertices)
        vertex = Vertex(vertex.getPoint());
    geometry.getVertexDataRef().setVertices(vertices);
}

/// The new planes of the ceiling face outwards, and are hidden so that the room can be looked into.
void finishCeilingPlane(Plane& plane, const char* material) {
    applyStandardMaterial(plane, material);
    plane.setVisibility(false);
}

} // namespace

bool ModelConverter_1_3_1_To_1_4::convert() {
    if (m_floorplan->getRooms().empty()) return true;
    if (m_floorplan->getRooms().size() > 1) return fail("There are more or less than 1 rooms to convert");
    const SmartPtr<Room> room = m_floorplan->getRooms().front();
    const SmartPtr<Ground> ground = room->getGround();
    const SmartPtr<MODEL::Ceiling> ceiling = room->getCeiling();
    if (!ground) fail("Ground to convert to 1.4 is null");
    if (!ceiling) fail("Ceiling to convert to 1.4 is null");
    if (!ground || !ceiling || !convertGroundAndCeiling(*ground, *ceiling)) return false;

    const std::vector<SmartPtr<Wall>>& walls = m_floorplan->getWalls();
    if (walls.empty()) return fail("The room to convert to 1.4 has no walls");
    for (const SmartPtr<Wall>& wall : walls) {
        if (!convertWallPlanes(*wall) || !createWallCeilingPlanes(*wall, ceiling)) return false;
        wall->setVisibility(true);
        measurePlanes(*wall);
    }
    ceiling->setThickness(thicknessOf(*walls.front()));
    if (!createTopCeilingPlane(room)) return false;
    measurePlanes(*ground);
    measurePlanes(*ceiling);

    ground->setEndStrips({});
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear(); // ids of an earlier plan would be refused
    return std::all_of(walls.begin(), walls.end(),
                       [&](const SmartPtr<Wall>& wall) { return rebuildBaseBoard(wall, ground); });
}

/// Leaves the ceiling's node with the height, and its plane with the rest of the placement. Before, either
/// the structures or their planes had all of it.
bool ModelConverter_1_3_1_To_1_4::convertGroundAndCeiling(Ground& ground, MODEL::Ceiling& ceiling) {
    const std::vector<SmartPtr<Plane>> floors = ground.getPlanesByType(E_PLANE_GROUND);
    if (floors.empty()) return fail("There is no ground plane to convert to 1.4.");
    const std::vector<SmartPtr<Plane>> undersides = ceiling.getPlanesByType(E_PLANE_BOTTOMCEILING);
    if (undersides.empty()) return fail("There is no bottom ceiling plane to convert to 1.4");
    Plane& underside = *undersides.front();

    const bool planesArePlaced = isAtIdentity(ground) && isAtIdentity(ceiling);
    if (!planesArePlaced && !(isAtIdentity(*floors.front()) && isAtIdentity(underside)))
        return fail("Could not convert ground and ceiling because there is a trans or rot that might not has "
                    "been respected when converting to 1.4");

    const Node& placed = planesArePlaced ? static_cast<Node&>(underside) : ceiling;
    const Translation translation = placed.getTranslation();
    const Rotation rotation = placed.getRotation();
    ceiling.setTranslation({0, translation.yTrans(), 0});
    ceiling.setRotation({});
    underside.setTranslation({translation.xTrans(), 0, translation.zTrans()});
    underside.setRotation(rotation);
    return true;
}

bool ModelConverter_1_3_1_To_1_4::createWallCeilingPlanes(Wall& wall,
                                                          const SmartPtr<MODEL::Ceiling>& ceiling) {
    const std::optional<TOOLBOX::CeilingEdge> edge = TOOLBOX::addEdgeAbove(wall, ceiling, thicknessOf(wall));
    if (!edge) return false;
    keepOnlyPoints(*edge->overhang->getGeometry());
    finishCeilingPlane(*edge->side, DEFAULT_OUTER_WALL_MATERIAL);
    finishCeilingPlane(*edge->overhang, DEFAULT_TOP_WALL_MATERIAL);
    return true;
}

bool ModelConverter_1_3_1_To_1_4::createTopCeilingPlane(const SmartPtr<Room>& room) const {
    Outline outline;
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        outline.push_back(cornerOf(*wall, E_BB3_BOTTOM_UPPER_RIGHT));
        outline.back().setY(static_cast<float>(room->getCeiling()->getThickness()));
    }
    const SmartPtr<Plane> top = TOOLBOX::createPlane(room, E_PLANE_TOPCEILING, outline, Rotation());
    if (!top) return false;
    room->getCeiling()->addPlane(top);
    finishCeilingPlane(*top, DEFAULT_TOP_WALL_MATERIAL);
    return true;
}

} // namespace Brenlix::WORKBENCH
