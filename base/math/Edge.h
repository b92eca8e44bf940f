#pragma once

#include "base/math/EdgeConnectionVertex.h"

namespace Brenlix::BASE {

/// The edges of a wall segment.
enum E_EdgeType : int { E_EDGE_LEFT = 1, E_EDGE_RIGHT = 2, E_EDGE_CONSTRUCTION = 3 };

/// Joins two vertices of a wall's outline, straight or as a curve with control points.
class Edge : public SmartObject {
public:
    /// The creator gives an id that is unique in its floor plan.
    explicit Edge(const unsigned int& id) : m_id(id) {}
    Edge(const unsigned int& id, const int& degree, const std::vector<Vector3>& controlPoints)
        : m_degree(degree), m_controlPoints(controlPoints), m_id(id) {}
    Edge(const unsigned int& id, SmartPtr<EdgeConnectionVertex> start, SmartPtr<EdgeConnectionVertex> end,
         const int& degree)
        : m_start(std::move(start)), m_end(std::move(end)), m_degree(degree), m_id(id) {}

    /// Equal edges join the same vertex objects along the same curve; the ids take no part.
    bool operator==(const Edge& other) const;

    const unsigned int& getId() const { return m_id; }
    SmartPtr<EdgeConnectionVertex> getStartVertex() const { return m_start; }
    SmartPtr<EdgeConnectionVertex> getEndVertex() const { return m_end; }
    const int& getDegree() const { return m_degree; }
    const std::vector<Vector3>& getControlPoints() const { return m_controlPoints; }

    void setStartVertex(SmartPtr<EdgeConnectionVertex> start) { m_start = std::move(start); }
    void setEndVertex(SmartPtr<EdgeConnectionVertex> end) { m_end = std::move(end); }
    void setDegree(const int& degree) { m_degree = degree; }
    void setControlPoints(const std::vector<Vector3>& controlPoints) { m_controlPoints = controlPoints; }

private:
    SmartPtr<EdgeConnectionVertex> m_start;
    SmartPtr<EdgeConnectionVertex> m_end;
    int m_degree = 0; ///< of the curve; 1 is a straight line, 0 when not given
    std::vector<Vector3> m_controlPoints;
    unsigned int m_id;
};

} // namespace Brenlix::BASE
