#include "toolbox/BreakthroughCollisionHandler.h"

#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "toolbox/EndstripHelper.h"
#include "toolbox/FaceBox.h"

#include <algorithm>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;

namespace {

/// With a margin that keeps others away from its sides. Above and below, where z runs the other way, they may
/// touch it.
SmartPtr<BASE::BoundingBox2> widened(const std::optional<BASE::BoundingBox2>& box) {
    constexpr float MARGIN = 0.05f;
    if (!box) return nullptr;
    const Vector2 margin(MARGIN, MARGIN);
    return new BASE::BoundingBox2(box->getMinimum() - margin, box->getMaximum() + margin);
}

using EndStrips = std::vector<SmartPtr<MODEL::EndStrip>>;

void replaceStrips(MODEL::Ground& ground, const EndStrips& old, const SmartPtr<MODEL::EndStrip>& added) {
    EndStrips strips;
    for (const SmartPtr<MODEL::EndStrip>& strip : ground.getEndStrips())
        if (!MODEL::isListed(old, strip)) strips.push_back(strip);
    if (added) strips.push_back(added);
    ground.setEndStrips(strips);
}

/// In the records of the openings to whose left the old board lies.
void replaceLeftBoard(MODEL::Plane& face, const SmartPtr<MODEL::BaseBoard>& old,
                      const SmartPtr<MODEL::BaseBoard>& board) {
    auto splits = face.getBaseBoardSplits();
    for (auto& [opening, split] : splits)
        if (split.left == old) split.left = board;
    face.setBaseBoardSplits(splits);
}

} // namespace

BreakthroughCollisionHandler::BreakthroughCollisionHandler() = default;
BreakthroughCollisionHandler::~BreakthroughCollisionHandler() = default;

BreakthroughCollisionHandler* BreakthroughCollisionHandler::getInstance() {
    static auto* const instance = new BreakthroughCollisionHandler;
    return instance;
}

void BreakthroughCollisionHandler::clear() {
    m_openings.clear();
    m_endStrips.clear();
}

bool BreakthroughCollisionHandler::collides(SmartPtr<BASE::BoundingBox2> a, SmartPtr<BASE::BoundingBox2> b) {
    constexpr double TOLERANCE = 0.01; // boxes that touch collide
    const auto overlap = [&](unsigned int axis) {
        const auto [low, high] = std::minmax({a->getMinimum()[axis], a->getMaximum()[axis]});
        const auto [otherLow, otherHigh] = std::minmax({b->getMinimum()[axis], b->getMaximum()[axis]});
        return low < otherHigh + TOLERANCE && otherLow < high + TOLERANCE;
    };
    return overlap(0) && overlap(1);
}

void BreakthroughCollisionHandler::addFloorplan(SmartPtr<MODEL::Floorplan> floorplan) {
    if (!floorplan || floorplan->getRooms().empty()) return;
    const SmartPtr<MODEL::Ground> ground = floorplan->getRooms().front()->getGround();
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls()) {
        // Openings come first: the boards have been divided for them already.
        for (const SmartPtr<MODEL::Breakthrough>& opening : wall->getBreakthroughs())
            addBreakthrough(opening, ground);
        for (const SmartPtr<MODEL::BreakthroughObject>& object : wall->getBreakthroughObjects())
            for (const SmartPtr<MODEL::Breakthrough>& opening : object->getBreakthroughs())
                addBreakthrough(opening, ground);
        for (const SmartPtr<MODEL::Plane>& face : wall->getPlanesByType(MODEL::E_PLANE_INNERWALL))
            for (const SmartPtr<MODEL::EndStrip>& strip : face->getEndStrips())
                addEndStrip(strip);
    }
}

bool BreakthroughCollisionHandler::addEndStrip(SmartPtr<MODEL::EndStrip> endStrip) {
    if (!endStrip) return false;
    const auto refuse = [](const char* reason) {
        logWarning(reason);
        return false;
    };
    if (!endStrip->getParent()) return refuse("Parent of endstrip is null!");
    const std::string id = endStrip->getObjectId();
    if (m_endStrips.count(id)) return false;
    const auto fronts = endStrip->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP);
    if (fronts.size() != 1) return refuse("EndStrip has no planes!");
    if (!fronts.front()->getGeometry()) return refuse("Geometry of an endstrip plane is null.");
    m_endStrips[id] = {new BASE::BoundingBox2(boxOnFace(*endStrip, *fronts.front())),
                       endStrip->getParent()->getObjectId()};
    return true;
}

bool BreakthroughCollisionHandler::removeEndStrip(SmartPtr<MODEL::EndStrip> endStrip) {
    if (!endStrip) return false;
    if (m_endStrips.erase(endStrip->getObjectId())) return true;
    logWarning("Could not find the endstrip to delete in breakthroughcollisionhandler");
    return false;
}

bool BreakthroughCollisionHandler::isTaken(MODEL::Object& door, const BASE::Pose& pose,
                                           MODEL::Plane& face) const {
    return meetsOpening({widened(boxOnFace(door, pose, face)), face.getObjectId()});
}

bool BreakthroughCollisionHandler::meet(const Entry& a, const Entry& b) {
    return a.planeId == b.planeId && collides(a.box, b.box);
}

bool BreakthroughCollisionHandler::meetsOpening(const Entry& entry) const {
    return std::any_of(m_openings.begin(), m_openings.end(),
                       [&entry](const auto& opening) { return meet(entry, opening.second); });
}

bool BreakthroughCollisionHandler::addBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                   SmartPtr<MODEL::Ground> ground) {
    if (!breakthrough || !ground || !breakthrough->getFrontPlane() || !breakthrough->getParent())
        return false;
    const std::string id = breakthrough->getObjectId();
    const Entry opening{widened(boxOnFace(*breakthrough, *breakthrough->getFrontPlane())),
                        breakthrough->getFrontPlane()->getObjectId()};
    if (!opening.box || m_openings.count(id)) return false;
    if (meetsOpening(opening)) return true;

    std::vector<std::string> stripIds; // dividing strips changes the map
    for (const auto& strip : m_endStrips)
        if (meet(opening, strip.second)) stripIds.push_back(strip.first);
    MODEL::Plane::S_BaseBoardSplit split;
    for (const std::string& stripId : stripIds) {
        const SmartPtr<MODEL::EndStrip> strip =
            dynamic_cast<MODEL::EndStrip*>(BASE::BaseRegistry::getInstance()->getObject(stripId).get());
        if (!strip) {
            logWarning("Cannot add breakthrough to collision handler because endstrip is NULl");
            return false;
        }
        divideEndStrip(breakthrough, *ground, strip, split);
    }
    m_openings[id] = opening;
    return false;
}

void BreakthroughCollisionHandler::divideEndStrip(const SmartPtr<MODEL::Breakthrough>& breakthrough,
                                                  MODEL::Ground& ground,
                                                  const SmartPtr<MODEL::EndStrip>& strip,
                                                  MODEL::Plane::S_BaseBoardSplit& split) {
    EndstripHelper* const helper = EndstripHelper::getInstance();
    std::vector<BASE::Vector3> points;
    helper->getBreakthroughEndStripIntersectPoints(breakthrough, strip, points);
    if (points.size() != 2) {
        logError(
            QString("There are %1 intersection points when trying to divide endstrips").arg(points.size()));
        return;
    }
    SmartPtr<MODEL::BaseBoard> newBoard = new MODEL::BaseBoard;
    bool noLeft = false, noRight = false;
    const bool divided = helper->divideEndStrip(strip, newBoard, points, noLeft, noRight);
    if (!divided && !(noLeft && noRight)) {
        logError("Could not divide an endstrip: it stays whole");
        return;
    }

    const SmartPtr<MODEL::Plane> face = breakthrough->getFrontPlane();
    const SmartPtr<MODEL::BaseBoard> board = dynamic_cast<MODEL::BaseBoard*>(strip.get());
    removeEndStrip(strip);
    if (noLeft && noRight) {
        face->removeEndStrip(strip);
        replaceStrips(ground, {strip}, nullptr);
    } else {
        addPiece(strip);
    }
    if (!noLeft) split.left = board;
    if (!noRight) split.right = noLeft ? board : newBoard;
    if (!noLeft && !noRight) {
        newBoard->setParent(face.get());
        replaceStrips(ground, {}, newBoard);
        face->addEndStrip(newBoard);
        addPiece(newBoard);
        adaptStructurAfterEndstripDivision(breakthrough, {board, newBoard});
    }
    face->setBaseBoardSplit(breakthrough, split);
}

void BreakthroughCollisionHandler::addPiece(const SmartPtr<MODEL::EndStrip>& strip) {
    if (!addEndStrip(strip)) logWarning("Adding an endstrip caused a collision");
}

bool BreakthroughCollisionHandler::removeBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                      SmartPtr<MODEL::Ground> ground) {
    if (!breakthrough || !ground) return false;
    if (!m_openings.erase(breakthrough->getObjectId())) {
        logWarning("Could not find the breakthrough to delete in breakthroughcollisionhandler");
        return false;
    }
    const SmartPtr<MODEL::Plane> face = breakthrough->getFrontPlane();
    if (!face || !face->getBaseBoardSplits().count(breakthrough)) return true;

    // The record goes in any case: it would keep the opening alive, and be stored with the project.
    const MODEL::Plane::S_BaseBoardSplit split = face->getBaseBoardSplit(breakthrough);
    face->removeBaseBoardSplit(breakthrough);
    const SmartPtr<MODEL::BaseBoard> board =
        EndstripHelper::getInstance()->uniteEndStrips(breakthrough, split, ground);
    if (!board) return false;

    for (const SmartPtr<MODEL::BaseBoard>& piece : {split.left, split.right})
        if (piece) removeEndStrip(piece);
    addEndStrip(board);
    if (split.left && split.right) {
        replaceStrips(*ground, {split.left, split.right}, board);
        face->removeEndStrip(split.right);
        adaptStructurAfterEndstripUnion(breakthrough, split);
    } else if (!split.left && !split.right) {
        replaceStrips(*ground, {}, board);
    }
    return true;
}

void BreakthroughCollisionHandler::adaptStructurAfterEndstripDivision(
    SmartPtr<MODEL::Breakthrough> breakthrough, MODEL::Plane::S_BaseBoardSplit split) {
    if (!split.left && !split.right)
        logWarning("Both endstrips to remember are null");
    else if (split.left && split.right)
        replaceLeftBoard(*breakthrough->getFrontPlane(), split.left, split.right);
}

void BreakthroughCollisionHandler::adaptStructurAfterEndstripUnion(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                                   MODEL::Plane::S_BaseBoardSplit split) {
    if (split.left && split.right) replaceLeftBoard(*breakthrough->getFrontPlane(), split.right, split.left);
}

} // namespace Brenlix::TOOLBOX
