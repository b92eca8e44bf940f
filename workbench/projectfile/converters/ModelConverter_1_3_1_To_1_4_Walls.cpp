#include "workbench/projectfile/converters/ModelConverter_1_3_1_To_1_4.h"

#include "model/BreakthroughObject.h"
#include "model/CoverStrip.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

enum class Looks { KEPT, DROPPED }; ///< the colours and texture coordinates of a mesh

/// Gives a plane that faced along -y a new rotation, which has to be the old one after half a turn about x.
/// The surface and all on it stay where they are.
void turnFrameOver(Plane& plane, const Rotation& rotation, Looks looks) {
    const SmartPtr<Geometry> geometry = plane.getGeometry();
    std::vector<Vertex> vertices = geometry->getVertexDataRef().getVertices();
    for (Vertex& vertex : vertices) {
        const Vector3 point = vertex.getPoint();
        if (looks == Looks::DROPPED) vertex = Vertex();
        vertex.setPoint({point.x(), point.y(), -point.z()});
        vertex.setNormal({0, 1, 0});
    }
    geometry->getVertexDataRef().setVertices(vertices);
    plane.setRotation(rotation);
    if (const SmartPtr<MaterialLayer> layer = geometry->getMaterialLayer(0); layer && looks == Looks::KEPT)
        TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry,
                                                                                 layer->getMaterial());

    for (Node* const node : allOn(plane)) {
        const Translation place = node->getTranslation();
        turnNode(*node, Rotation(E_AO_XYZ, -180, 0, 0));
        node->setTranslation({place.xTrans(), -place.yTrans(), -place.zTrans()});
    }
}

} // namespace

/// The old strips are left as they are: `rebuildBaseBoard` replaces all of them.
bool ModelConverter_1_3_1_To_1_4::convertWallPlanes(const Wall& wall) {
    const SmartPtr<Plane> inner = onlyPlane(wall, E_PLANE_INNERWALL);
    if (!inner) return fail("More ore less than one inner plane to convert to 1.4");
    if (!inner->getGeometry()) return fail("Geometry of inner plane to convert to 1.4 is null");
    turnFrameOver(*inner, {E_AO_YXY, 0, 90, 0}, Looks::KEPT);

    const SmartPtr<Plane> bottom = onlyPlane(wall, E_PLANE_BOTTOMWALL);
    if (!bottom) return fail("Wall has more or less than one bottom plane to convert to 1_4");
    if (!bottom->getGeometry()) return fail("Bottom geometry to convert to 1_4 is null");
    turnFrameOver(*bottom, {E_AO_YXY, 0, 180, 0}, Looks::DROPPED);

    const SmartPtr<Plane> cap = onlyPlane(wall, E_PLANE_CAPBACK);
    if (!cap) return fail("Wall has more or less than one cap back plane to convert to 1_4");
    if (!cap->getGeometry()) return fail("Cap back plane geometry to convert to 1_4 is null");
    // Only in this order is the second angle the one by which the cap was stood up.
    Rotation rotation = cap->getRotation();
    if (rotation.getAxisOrder() != E_AO_YXY) rotation.convertToAxisOrder(E_AO_YXY);
    rotation.setSecondRot(-rotation.secondRot());
    turnFrameOver(*cap, rotation, Looks::KEPT);
    return true;
}

/// One board along the whole wall, like its first strip and in the floor's material, cut by its doors.
bool ModelConverter_1_3_1_To_1_4::rebuildBaseBoard(const SmartPtr<Wall>& wall,
                                                   const SmartPtr<Ground>& ground) {
    const SmartPtr<Plane> face = onlyPlane(*wall, E_PLANE_INNERWALL);
    if (face->getEndStrips().empty()) return true;
    const SmartPtr<EndStrip> old = face->getEndStrips().front();
    const SmartPtr<Geometry> floor = ground->getPlanesByType(E_PLANE_GROUND).front()->getGeometry();
    if (!floor) return fail("Geometry of ground plane to convert to 1.4 is null");
    const SmartPtr<MaterialLayer> layer = floor->getNumMaterialLayer() > 0
                                              ? floor->getAllMaterialLayer().front()
                                              : new MaterialLayer(new Material, 0);

    face->setEndStrips({});
    face->setBaseBoardSplits({});
    face->setCoverStripSplits({});
    const SmartPtr<BaseBoard> board = TOOLBOX::EndstripHelper::getInstance()->createAndAddEndstrip(
        wall, old->getHeight(), old->getStrength(), layer);
    if (!board) {
        warn("The base board of " + wall->getName() + " can't be built and is left out.");
        return true;
    }
    board->setVisibility(old->getVisibility());

    // Cutting hands the visibility on to the pieces, and may take the board from the ground's list.
    std::vector<SmartPtr<EndStrip>> boards = ground->getEndStrips();
    boards.push_back(board);
    ground->setEndStrips(boards);
    TOOLBOX::BreakthroughCollisionHandler& cutter = *TOOLBOX::BreakthroughCollisionHandler::getInstance();
    if (!cutter.addEndStrip(board)) return false;
    for (const SmartPtr<BreakthroughObject>& object : wall->getBreakthroughObjects())
        for (const SmartPtr<Breakthrough>& opening : object->getBreakthroughs())
            cutter.addBreakthrough(opening, ground);
    return true;
}

} // namespace Brenlix::WORKBENCH
