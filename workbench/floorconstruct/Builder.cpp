#include "workbench/floorconstruct/Builder.h"

#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"
#include "workbench/floorconstruct/modelcommands/WallCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

using Point = SmartPtr<ConstructPoint>;
using Edge = SmartPtr<ConstructEdge>;

Builder::Builder(SmartPtr<FloorConstruct> construct) : m_construct(std::move(construct)) {}

Builder::~Builder() = default;

void Builder::addPoint(unsigned int index, Point point, Edge edge1, Edge edge2) {
    switch (m_construct->getNumConstructPoints()) {
    case 0:
        insert({point, index, nullptr});
        break;
    case 1:
        insert({point, index, edge1, 0});
        connectWall(0);
        break;
    case 2:
        addThirdPoint(index, point, edge1, edge2);
        break;
    default:
        insert({point, index, edge1, index});
        connectWall(m_construct->step(index, -1));
        connectWall(index);
    }
}

void Builder::addThirdPoint(unsigned int index, const Point& point, const Edge& edge1, const Edge& edge2) {
    // The second edge always leaves the new point.
    const bool isLast = index >= 2;
    insert({point, index, nullptr});
    insert({nullptr, 0, isLast ? edge1 : edge2, isLast ? 1 : index});
    insert({nullptr, 0, isLast ? edge2 : edge1, 2});
    for (const unsigned int edgeIndex : {0, 1, 2})
        connectWall(edgeIndex);
}

void Builder::addEdge(unsigned int index, Point point1, Point point2, Edge edge1, Edge edge2, Edge edge3) {
    const unsigned int count = m_construct->getNumConstructPoints();
    // Beyond the end, the new edge is the one that closes the ring.
    const unsigned int first = std::min(index, count);
    const unsigned int second = index <= count ? index + 1 : 0;

    addPoint(first, point1, edge1, edge2);
    if (count == 0)
        addPoint(second, point2, edge1, nullptr);
    else
        addPoint(second, point2, count == 2 ? edge3 : edge2, edge3);
}

void Builder::removePoint(unsigned int index) {
    const unsigned int count = m_construct->getNumConstructPoints();
    const Point point = m_construct->getConstructPoint(index);
    if (count == 1) return remove({point, index, nullptr});
    if (count == 3) return removeThirdPoint(index);

    const unsigned int edgeIndex = count == 2 ? 0 : index;
    const Edge edge = m_construct->getConstructEdge(edgeIndex);
    remove({point, index, edge, edgeIndex});
    setWallEnds(*edge, nullptr, nullptr);
    if (count > 3) connectWall(m_construct->step(index, -1));
}

void Builder::removeThirdPoint(unsigned int index) {
    const unsigned int arriving = m_construct->step(index, -1);
    remove({m_construct->getConstructPoint(index), index, nullptr});
    for (const unsigned int edgeIndex : {std::max(index, arriving), std::min(index, arriving)}) {
        const Edge edge = m_construct->getConstructEdge(edgeIndex);
        remove({nullptr, 0, edge, edgeIndex});
        setWallEnds(*edge, nullptr, nullptr);
    }
    // The edge that is left then runs from the last point to the first.
    if (index == 1) swapLastTwoPoints();
}

void Builder::swapLastTwoPoints() {
    const Point first = m_construct->getConstructPoint(0);
    const Point second = m_construct->getConstructPoint(1);
    remove({second, 1, nullptr}, E_UOT_REBUILD);
    remove({first, 0, nullptr}, E_UOT_REBUILD);
    insert({first, 0, nullptr}, E_UOT_REBUILD);
    insert({second, 0, nullptr}, E_UOT_REBUILD);
}

void Builder::removeEdge(unsigned int index) {
    const unsigned int count = m_construct->getNumConstructPoints();
    // The second index counts in the list that the first removal leaves.
    const auto removeBoth = [this](unsigned int first, unsigned int second) {
        removePoint(first);
        removePoint(second);
    };
    if (count == 2)
        removeBoth(1, 0);
    else if (count == 3)
        removeBoth(index, 0);
    else if (index + 1 < count)
        removeBoth(index + 1, index);
    else
        removeBoth(0, index - 1);
}

void Builder::insert(const Elements& elements, E_UpdateOperationType kind) {
    change(elements, true, kind);
}

void Builder::remove(const Elements& elements, E_UpdateOperationType kind) {
    change(elements, false, kind);
}

void Builder::change(const Elements& elements, bool inserts, E_UpdateOperationType kind) {
    auto cmd = std::make_unique<MODELCOMMANDS::FloorConstructCmd>(m_construct, inserts);
    cmd->setConstructPoint(elements.point);
    cmd->setConstructPointIndex(elements.pointIndex);
    cmd->setConstructEdge(elements.edge);
    cmd->setConstructEdgeIndex(elements.edgeIndex);
    if (inserts)
        cmd->insert();
    else
        cmd->remove();
    m_floorConstructCmds.add(std::move(cmd), kind);
}

void Builder::connectWall(unsigned int edgeIndex) {
    setWallEnds(*m_construct->getConstructEdge(edgeIndex),
                m_construct->getConstructPoint(edgeIndex)->getWallPoint(),
                m_construct->getConstructPoint(m_construct->step(edgeIndex, 1))->getWallPoint());
}

void Builder::setWallEnds(const ConstructEdge& edge, SmartPtr<MODEL::WallPoint> start,
                          SmartPtr<MODEL::WallPoint> end) {
    const SmartPtr<MODEL::Wall> wall = edge.getWall();
    MODELCOMMANDS::WallCmd& cmd = m_wallCmds.record(wall);
    cmd.setStartWallPointOld(wall->getStartPoint());
    cmd.setStartWallPointNew(start);
    cmd.setEndWallPointOld(wall->getEndPoint());
    cmd.setEndWallPointNew(end);
    wall->setStartPoint(start);
    wall->setEndPoint(end);
}

} // namespace Brenlix::FLOORCONSTRUCT
