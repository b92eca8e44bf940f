#pragma once

#include "base/math/Translation.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "workbench/commands/ProjectCmd.h"
#include "workbench/commands/WallBoards.h"

#include <optional>
#include <vector>

namespace Brenlix::MODEL {
class Floorplan;
class Ground;
class Wall;
} // namespace Brenlix::MODEL

namespace Brenlix::COMMANDS {

/// Switches a wall between two states: with the openings of one door or window, and without them.
///
/// `WORKBENCH::ManipulationHelper` fills the command with what the toolbox has computed and runs `redo`, so
/// that the `redo` of the push finds nothing to do. A command that isn't filled does nothing; one that is
/// undone may be filled again.
class ObjectBreakthroughCmd : public ProjectCmd {
public:
    ~ObjectBreakthroughCmd() override;

    bool isValid() const { return m_valid; }
    bool isChange() override { return isFilled(); }
    /// Of its door or window: a drag that ends where it began has closed and cut the wall for nothing.
    bool isFollower() const override { return true; }

    void setPlanes(const SmartPtr<MODEL::Plane>& parentPlane, const SmartPtr<MODEL::Plane>& oppositePlane);
    void setParentWall(const SmartPtr<MODEL::Wall>& wall);
    /// The faces before `redo`. They are copied, so they may be the planes' own geometries.
    void setOriginalGeoms(const SmartPtr<BASE::Geometry>& parent, const SmartPtr<BASE::Geometry>& opposite);
    void setNewGeoms(const SmartPtr<BASE::Geometry>& parent, const SmartPtr<BASE::Geometry>& opposite);
    void setTranslation(const BASE::Translation& translation); ///< of the object, after `redo`
    void setGround(const SmartPtr<MODEL::Ground>& ground);     ///< the one that lists the wall's boards
    void setFloorplan(const SmartPtr<MODEL::Floorplan>& floorplan);

    /// For the next `redo`, when the toolbox has divided the boards ahead of it.
    void setOriginalBoards(const WallBoards& boards);

    SmartPtr<MODEL::Breakthrough> getBreakthrough() const; ///< the first one, or null

protected:
    bool canApply() override { return isFilled(); }
    void apply(Side side) override;

    /// What `redo` does to the openings.
    enum class Change { CUT, CLOSE };

    /// Not valid without a workspace, and for an object that can't have openings.
    ObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object, Change change);

    bool m_valid;
    SmartPtr<MODEL::BreakthroughObject> m_object;
    SmartPtr<MODEL::Wall> m_parentWall;
    std::vector<SmartPtr<MODEL::Breakthrough>> m_breakthroughs;

private:
    struct State {
        bool hasOpenings;
        SmartPtr<BASE::Geometry> parentGeometry = nullptr;
        SmartPtr<BASE::Geometry> oppositeGeometry = nullptr;
        BASE::Translation translation = {};
    };

    bool isFilled() const;
    WallBoards presentBoards() const;

    /// `replaced` are the boards that the registry knows. The new ones look like `pattern`, if there is one.
    void changeTo(const State& state, const WallBoards& replaced, const WallBoards* pattern);
    void addOpenings(const BASE::Translation& translation);
    void removeOpenings(const BASE::Translation& translation);
    void updateScene();
    void updatePlaneAreas();

    State m_original;
    State m_new;

    SmartPtr<MODEL::Plane> m_parentPlane;
    SmartPtr<MODEL::Plane> m_oppositePlane;
    SmartPtr<MODEL::Ground> m_ground;
    SmartPtr<MODEL::Floorplan> m_floorplan;
    std::optional<WallBoards> m_originalBoards; ///< from `redo`, or just before it, to `undo`
};

} // namespace Brenlix::COMMANDS
