#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"

#include <vector>

namespace Brenlix::BASE {

class Edge;

/// A point of a wall's outline and the edges that meet there.
///
/// Vertices and edges hold each other. Whoever drops an outline empties the neighbour lists of its
/// vertices with `setNeighbours({})`; otherwise it stays in memory.
class EdgeConnectionVertex : public SmartObject {
public:
    using Neighbours = std::vector<SmartPtr<Edge>>;

    /// The creator gives an id that is unique in its floor plan.
    explicit EdgeConnectionVertex(const unsigned int& id, const Vector3& coordinates = Vector3());
    EdgeConnectionVertex(const EdgeConnectionVertex& other);
    EdgeConnectionVertex& operator=(const EdgeConnectionVertex& other);
    ~EdgeConnectionVertex() override;

    /// Compares the coordinates only.
    bool operator==(const EdgeConnectionVertex& other) const { return m_coordinates == other.m_coordinates; }

    const unsigned int& getId() const { return m_id; }
    const Vector3& getCoordinates() const { return m_coordinates; }
    const Neighbours& getNeighbours() const { return m_neighbours; }

    void setCoordinates(const Vector3& coordinates) { m_coordinates = coordinates; }
    void addNeighbour(SmartPtr<Edge> edge);
    void addNeighbours(SmartPtr<Edge> first, SmartPtr<Edge> second);
    void setNeighbours(SmartPtr<Edge> first, SmartPtr<Edge> second); ///< adds, like `addNeighbours`
    void setNeighbours(const Neighbours& neighbours);                ///< replaces

private:
    Vector3 m_coordinates;
    Neighbours m_neighbours;
    unsigned int m_id;
};

} // namespace Brenlix::BASE
