#pragma once

#include "base/math/Edge.h"

namespace Brenlix::TOOLBOX {

class OccEdge;
class OccWall;

/// The three edges along a wall: its construction line and its two sides.
class OccSegment {
public:
    OccSegment(OccEdge* constructionEdge, OccEdge* leftEdge, OccEdge* rightEdge, OccWall* wall);
    OccSegment(const OccSegment&) = delete;
    OccSegment& operator=(const OccSegment&) = delete;

    unsigned int getId() const { return m_id; }          ///< unique in this run of the program
    OccEdge* getEdgeByType(BASE::E_EdgeType type) const; ///< null for an unknown type
    OccWall* getWall() const { return m_wall; }

private:
    OccEdge* m_constructionEdge;
    OccEdge* m_leftEdge;
    OccEdge* m_rightEdge;
    OccWall* m_wall;
    unsigned int m_id;
};

} // namespace Brenlix::TOOLBOX
