#include "workbench/floorconstruct/FloorConstruct.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "widgets/RoomWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

#include <algorithm>

namespace Brenlix::FLOORCONSTRUCT {

namespace {

template<typename List, typename Predicate>
bool findIndex(const List& list, unsigned int* index, Predicate matches) {
    const auto found = std::find_if(list.begin(), list.end(), matches);
    if (found == list.end()) return false;
    if (index) *index = static_cast<unsigned int>(found - list.begin());
    return true;
}

template<typename List, typename Function>
auto collect(const List& list, Function get) {
    std::vector<decltype(get(list.front()))> result;
    result.reserve(list.size());
    for (const auto& element : list)
        result.push_back(get(element));
    return result;
}

} // namespace

FloorConstruct::FloorConstruct() = default;
FloorConstruct::~FloorConstruct() = default;

void FloorConstruct::clear() {
    m_constructPoints.clear();
    m_constructEdges.clear();
    m_roomWidget = nullptr;
    m_values = Values();
}

void FloorConstruct::exchange(FloorConstruct& other) {
    std::swap(m_constructPoints, other.m_constructPoints);
    std::swap(m_constructEdges, other.m_constructEdges);
    std::swap(m_roomWidget, other.m_roomWidget);
    std::swap(m_values, other.m_values);
}

SmartPtr<ConstructPoint> FloorConstruct::getConstructPoint(unsigned int index) const {
    return m_constructPoints[index];
}

void FloorConstruct::insertConstructPoint(SmartPtr<ConstructPoint> point, unsigned int index) {
    m_constructPoints.insert(m_constructPoints.begin() + index, std::move(point));
}

void FloorConstruct::removeConstructPoint(unsigned int index) {
    m_constructPoints.erase(m_constructPoints.begin() + index);
}

void FloorConstruct::setConstructPoints(const Points& points) {
    m_constructPoints = points;
}

std::vector<SmartPtr<MODEL::WallPoint>> FloorConstruct::getWallPoints() const {
    return collect(m_constructPoints, [](const auto& point) { return point->getWallPoint(); });
}

std::vector<BASE::Vector2> FloorConstruct::getPositions() const {
    return collect(m_constructPoints, [](const auto& point) { return point->getConstructionPoint(); });
}

SmartPtr<ConstructEdge> FloorConstruct::getConstructEdge(unsigned int index) const {
    return m_constructEdges[index];
}

unsigned int FloorConstruct::getNumConstructEdges() const {
    const unsigned int points = getNumConstructPoints();
    return points == 1 || points == 2 ? points - 1 : points;
}

void FloorConstruct::insertConstructEdge(SmartPtr<ConstructEdge> edge, unsigned int index) {
    m_constructEdges.insert(m_constructEdges.begin() + index, std::move(edge));
}

void FloorConstruct::removeConstructEdge(unsigned int index) {
    m_constructEdges.erase(m_constructEdges.begin() + index);
}

void FloorConstruct::setConstructEdge(const Edges& edges) {
    m_constructEdges = edges;
}

std::vector<SmartPtr<MODEL::Wall>> FloorConstruct::getWalls() const {
    return collect(m_constructEdges, [](const auto& edge) { return edge->getWall(); });
}

unsigned int FloorConstruct::step(unsigned int index, int steps) const {
    const int count = static_cast<int>(getNumConstructPoints());
    return static_cast<unsigned int>((static_cast<int>(index) + steps % count + count) % count);
}

bool FloorConstruct::isHiddenEdge(unsigned int index) const {
    return isSketch() && index + 1 == getNumConstructPoints();
}

SmartPtr<ConstructPoint> FloorConstruct::getReferencePoint(unsigned int edgeIndex) const {
    switch (m_constructEdges[edgeIndex]->getReference()) {
    case E_CER_LEFT:
        return m_constructPoints[edgeIndex];
    case E_CER_RIGHT:
        return m_constructPoints[step(edgeIndex, 1)];
    default:
        return nullptr;
    }
}

std::optional<unsigned int> FloorConstruct::getReferenceNeighbour(unsigned int edgeIndex) const {
    const E_ConstructEdgeReference reference = m_constructEdges[edgeIndex]->getReference();
    if (reference != E_CER_LEFT && reference != E_CER_RIGHT) return std::nullopt;
    const bool isBefore = reference == E_CER_LEFT;
    if (isHiddenEdge(step(edgeIndex, isBefore ? -1 : 1))) return std::nullopt;
    return step(edgeIndex, isBefore ? -1 : 2);
}

void FloorConstruct::turnRound() {
    std::reverse(m_constructPoints.begin(), m_constructPoints.end());
    std::reverse(m_constructEdges.begin(), m_constructEdges.end() - 1);
    for (const SmartPtr<ConstructEdge>& edge : m_constructEdges) {
        edge->getWall()->invertWall();
        if (edge->getReference() != E_CER_CENTER)
            edge->setReference(edge->getReference() == E_CER_LEFT ? E_CER_RIGHT : E_CER_LEFT);
    }
}

bool FloorConstruct::getIndexFromConstructPoint(const SmartPtr<ConstructPoint>& point,
                                                unsigned int* index) const {
    return findIndex(m_constructPoints, index, [&point](const auto& other) { return other == point; });
}

bool FloorConstruct::getIndexFromConstructEdge(const SmartPtr<ConstructEdge>& edge,
                                               unsigned int* index) const {
    return findIndex(m_constructEdges, index, [&edge](const auto& other) { return other == edge; });
}

bool FloorConstruct::getSelectedPointIdx(unsigned int* index) const {
    return findIndex(m_constructPoints, index, [](const auto& point) { return point->isSelected(); });
}

bool FloorConstruct::getSelectedEdgeIdx(unsigned int* index) const {
    return findIndex(m_constructEdges, index, [](const auto& edge) { return edge->isSelected(); });
}

bool FloorConstruct::containsWallPointWidget(const std::string& objectId, unsigned int* index) const {
    return findIndex(m_constructPoints, index, [&objectId](const auto& point) {
        return point->getWallPointWidget()->getObjectId() == objectId;
    });
}

bool FloorConstruct::containsWallWidget(const std::string& objectId, unsigned int* index) const {
    return findIndex(m_constructEdges, index, [&objectId](const auto& edge) {
        return edge->getWallWidget()->getObjectId() == objectId ||
               edge->getWallLineWidget()->getObjectId() == objectId ||
               edge->getBaseBoardWidget()->getObjectId() == objectId;
    });
}

bool FloorConstruct::containsRoomWidget(const std::string& objectId) const {
    return m_roomWidget && m_roomWidget->getObjectId() == objectId;
}

SmartPtr<WIDGETS::RoomWidget> FloorConstruct::getRoomWidget() const {
    return m_roomWidget;
}

void FloorConstruct::setRoomWidget(SmartPtr<WIDGETS::RoomWidget> widget) {
    m_roomWidget = std::move(widget);
}

} // namespace Brenlix::FLOORCONSTRUCT
