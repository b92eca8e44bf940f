#include "base/math/EdgeConnectionVertex.h"

#include "base/math/Edge.h"

namespace Brenlix::BASE {

EdgeConnectionVertex::EdgeConnectionVertex(const unsigned int& id, const Vector3& coordinates)
    : m_coordinates(coordinates), m_id(id) {}
EdgeConnectionVertex::EdgeConnectionVertex(const EdgeConnectionVertex& other) = default;
EdgeConnectionVertex& EdgeConnectionVertex::operator=(const EdgeConnectionVertex& other) = default;
EdgeConnectionVertex::~EdgeConnectionVertex() = default;

void EdgeConnectionVertex::addNeighbour(SmartPtr<Edge> edge) {
    m_neighbours.push_back(std::move(edge));
}

void EdgeConnectionVertex::addNeighbours(SmartPtr<Edge> first, SmartPtr<Edge> second) {
    addNeighbour(std::move(first));
    addNeighbour(std::move(second));
}

void EdgeConnectionVertex::setNeighbours(SmartPtr<Edge> first, SmartPtr<Edge> second) {
    addNeighbours(std::move(first), std::move(second));
}

void EdgeConnectionVertex::setNeighbours(const Neighbours& neighbours) {
    Neighbours old(neighbours);
    m_neighbours.swap(old);
    // The old edges are released last: one of them may hold the last pointer to this vertex.
}

} // namespace Brenlix::BASE
