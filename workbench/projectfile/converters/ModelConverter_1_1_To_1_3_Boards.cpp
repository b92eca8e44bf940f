#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"

#include "toolbox/EndstripHelper.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

using Splits = Plane::SplitMap<Plane::S_BaseBoardSplit>;

// In centimetres.
constexpr double BOARD_HEIGHT = 5.0, BOARD_STRENGTH = 1.5;
constexpr float SHORTEST_STRIP = 0.05f;

/// What a strip of version 1.1 tells. Its planes are its back, its front, its top, and perhaps two ends.
struct OldStrip {
    Vector3 backStart, backEnd, frontStart, frontEnd; ///< at its foot, in the wall's frame
    SmartPtr<MaterialLayer> frontLayer, topLayer;
};

bool survey(const EndStrip& strip, Wall& wall, OldStrip& result) {
    const std::vector<SmartPtr<Plane>>& planes = strip.getPlanes();
    if (planes.size() < 3 || planes.size() > 5)
        return fail("There is an incorrect number of planes per endstrip to convert");
    const SmartPtr<Geometry> back = planes[0]->getGeometry(), front = planes[1]->getGeometry(),
                             top = planes[2]->getGeometry();
    if (!back || back->getVertexDataRef().getNumVertices() < 4 || !front ||
        front->getVertexDataRef().getNumVertices() < 2)
        return fail("The geometry of an endstrip to convert is incomplete");

    const auto corner = [&wall](const SmartPtr<Geometry>& geometry, unsigned int index) {
        return transformWorldToNodeCoordinates(geometry->getVertexDataRef().getVertex(index).getPoint(),
                                               &wall);
    };
    result = {corner(back, 0),
              corner(back, 3),
              corner(front, 0),
              corner(front, 1),
              front->getMaterialLayer(0),
              top ? top->getMaterialLayer(0) : nullptr};
    return true;
}

/// Null when the toolbox can't build it.
SmartPtr<BaseBoard> createBoard(const OldStrip& old, Plane& innerFace) {
    const SmartPtr<BaseBoard> board = new BaseBoard;
    if (!TOOLBOX::EndstripHelper::getInstance()->createEndstrip(
            board, BOARD_HEIGHT, BOARD_STRENGTH, old.frontStart.distance(old.frontEnd),
            old.frontStart.x() - old.backStart.x(), old.backEnd.x() - old.frontEnd.x(), old.frontLayer,
            old.topLayer))
        return nullptr;
    board->setRotation({E_AO_XYZ, 90, 0, 0});
    board->setTranslation(innerFace.getNodeMatrix().inverted() * old.backStart);
    board->setParent(&innerFace);
    return board;
}

/// On the first side that is free; which is which is settled later.
void noteBeside(Plane::S_BaseBoardSplit& split, const SmartPtr<BaseBoard>& board) {
    if (split.right)
        warn("Cannot adapt endstrip structure because there are too much endstrips for one breakthrough");
    else
        (split.left ? split.right : split.left) = board;
}

} // namespace

bool ModelConverter_1_1_To_1_3::convertEndStrips(Wall& wall, Plane& innerFace) {
    const std::vector<SmartPtr<EndStrip>> strips = innerFace.getEndStrips();
    std::vector<SmartPtr<EndStrip>> boards;
    Splits splits;
    bool allWereStumps = true;
    for (const SmartPtr<EndStrip>& strip : strips) {
        OldStrip old;
        if (!survey(*strip, wall, old)) return false;
        if (std::abs(old.backEnd.x() - old.backStart.x()) < SHORTEST_STRIP) continue;
        allWereStumps = false;

        const SmartPtr<BaseBoard> board = createBoard(old, innerFace);
        if (!board) {
            warn("The endstrip " + strip->getName() + " can't be built and is left out.");
            continue;
        }
        board->setVisibility(strip->getVisibility());
        boards.push_back(board);
        for (const SmartPtr<Breakthrough>& opening : strip->getBreakthroughs())
            noteBeside(splits[opening], board);
    }

    // A door as wide as its wall leaves one or two stumps. Its split brings the board back when it goes.
    if (boards.empty() && (strips.size() == 1 || strips.size() == 2)) {
        const std::vector<SmartPtr<Breakthrough>>& openings = strips.front()->getBreakthroughs();
        if (openings.size() == 1)
            splits[openings.front()] = {};
        else if (allWereStumps)
            return fail("There is a wrong number of breakthroughs in endstrip " + strips.front()->getName() +
                        " to convert");
    }
    innerFace.setEndStrips(boards);
    m_newEndStrips.insert(m_newEndStrips.end(), boards.begin(), boards.end());
    convertSplits(innerFace, splits);
    return true;
}

void ModelConverter_1_1_To_1_3::convertSplits(Plane& innerFace, const Splits& old) {
    Splits splits;
    for (auto [oldOpening, split] : old) {
        const auto found = m_newBreakthroughsByOld.find(oldOpening);
        if (found == m_newBreakthroughsByOld.end()) {
            warn("Found no corresponding new breakthrough");
            continue;
        }
        const SmartPtr<Breakthrough> opening = found->second;
        if (split.left && !isEndStripLeftOfBreakthrough(*opening, *split.left))
            std::swap(split.left, split.right);
        splits.emplace(opening, split);
    }
    innerFace.setBaseBoardSplits(splits);
}

/// For a new opening and a new board: whether the board ends nearer to it than it starts.
bool ModelConverter_1_1_To_1_3::isEndStripLeftOfBreakthrough(const Breakthrough& opening,
                                                             const EndStrip& strip) {
    auto& object = static_cast<BreakthroughObject&>(*opening.getParent());
    const Vector3 corner = object.getWorldMatrix() * object.getGeometry()->getMin();
    const SmartPtr<Plane> front = onlyPlane(strip, E_PLANE_INNERENDSTRIP);
    const auto distanceTo = [&](unsigned int index) {
        Vector3 end =
            front->getWorldMatrix() * front->getGeometry()->getVertexDataRef().getVertex(index).getPoint();
        end.setY(corner.y());
        return corner.distance(end);
    };
    return distanceTo(0) > distanceTo(1);
}

} // namespace Brenlix::WORKBENCH
