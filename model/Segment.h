#pragma once

#include "base/math/Edge.h"
#include "base/registry/BaseObject.h"
#include "model/Children.h"

namespace Brenlix::MODEL {

class Wall;

/// One piece of a wall's outline: an edge on the construction line, and the outline's edges beside it.
///
/// A wall and its segments hold each other until the wall is cleared.
class Segment : public BASE::BaseObject {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Wall, ParentWall)

public:
    Segment(SmartPtr<BASE::Edge> constructionEdge, SmartPtr<BASE::Edge> leftEdge,
            SmartPtr<BASE::Edge> rightEdge, SmartPtr<Wall> parentWall, int id);
    ~Segment() override;

    SmartPtr<BASE::Edge> getEdgeByType(BASE::E_EdgeType type) const; ///< null for an unknown type
    void setEdgeByType(SmartPtr<BASE::Edge> edge, BASE::E_EdgeType type);

    int getId() const { return m_id; } ///< the builder's own number, not the object's id

private:
    SmartPtr<BASE::Edge> m_constructionEdge;
    SmartPtr<BASE::Edge> m_leftEdge;
    SmartPtr<BASE::Edge> m_rightEdge;
    int m_id;
};

} // namespace Brenlix::MODEL
