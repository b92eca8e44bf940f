#pragma once

#include "base/math/Edge.h"
#include "globals/SmartPtr.h"
#include "model/PlaneType.h"

#include <map>
#include <memory>
#include <vector>

namespace Brenlix::BASE {
class BoundingBox3;
}

namespace Brenlix::MODEL {
class Level;
class Wall;
class WallPoint;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

class OccEdge;
class OccWall;

using EdgeList = std::vector<SmartPtr<BASE::Edge>>;

/// Gives walls of the building what makes them solid: an outline that can be joined with others (`OccWall`),
/// its mirror in the building's own edges, and six planes.
///
/// Edges and their vertices carry the ids of those of the outline. The lists of edges that callers pass are
/// those of the wall's floor.
class WallHandler {
public:
    WallHandler();
    ~WallHandler();
    WallHandler(const WallHandler&) = delete;
    WallHandler& operator=(const WallHandler&) = delete;

    void clear(); ///< forgets all walls and destroys their outlines; the walls themselves stay as they are

    SmartPtr<MODEL::WallPoint> createWallPoint(double x, double y, double z); ///< on no level; z is not used

    /// Null when one of the points is not on the bottom level.
    SmartPtr<MODEL::Wall> createWall(EdgeList& edges, SmartPtr<MODEL::WallPoint> startPoint,
                                     SmartPtr<MODEL::WallPoint> endPoint, SmartPtr<MODEL::Level> bottomLevel,
                                     SmartPtr<MODEL::Level> topLevel, double leftThickness,
                                     double rightThickness, double bottomLevelOffset, double topLevelOffset);

    /// Outline, edges and box of a wall, and planes that are still empty. A wall that has been built before
    /// is built anew. False, and no box, for a wall without length, thickness or levels.
    bool createOccWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall);

    void deleteWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall); ///< its caps stay listed

    SmartPtr<MODEL::Wall> getCorrespondingModelWall(OccWall* occWall) const; ///< or null
    OccWall* getCorrespondingOCCWall(SmartPtr<MODEL::Wall> wall) const;      ///< or null

    /// Brings the walls of these outlines in step with them: edges, boxes and planes.
    void changeWallModel(std::vector<OccWall*> occWalls, EdgeList edges, std::vector<OccEdge*> occEdges);

    /// Brings one edge of a wall's segment in step with the outline's.
    void changeEdgeConnectionVertexData(OccEdge* occEdge, unsigned int segmentId, BASE::E_EdgeType type,
                                        SmartPtr<MODEL::Wall> wall, const EdgeList& edges,
                                        const std::vector<OccEdge*>& occEdges);

    void createAllPlanes(SmartPtr<MODEL::Wall> wall); ///< empty, in their first places
    void updateAllPlanes(SmartPtr<MODEL::Wall> wall); ///< meshed anew, without materials and holes

    /// Announces a wall that will be joined with others. Those are meshed once all walls that they meet have
    /// come or been given up.
    void expectWall(const SmartPtr<MODEL::Wall>& wall);
    void giveUpWall(const SmartPtr<MODEL::Wall>& wall);

private:
    struct Record {
        OccWall* outline = nullptr;
        SmartPtr<BASE::BoundingBox3> meshedBox; ///< the wall's when its planes were last meshed, or null
    };

    void forget(const SmartPtr<MODEL::Wall>& wall);
    void meshStaleWalls();

    std::vector<std::unique_ptr<OccWall>> m_outlines; ///< all that were made since the last `clear`
    std::map<SmartPtr<MODEL::Wall>, Record, Compare<MODEL::Wall>> m_walls;
    std::map<OccWall*, SmartPtr<MODEL::Wall>> m_wallsByOutline;
    std::vector<SmartPtr<MODEL::Wall>> m_expectedWalls;
    std::vector<SmartPtr<MODEL::Wall>> m_staleWalls; ///< whose planes lag behind their outline
};

} // namespace Brenlix::TOOLBOX
