#pragma once

#include "globals/options/ObjectOptions.h"
#include "navigation/AdjustmentSettings.h"
#include "navigation/NavigationMetapher.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/SceneStates.h"
#include "workbench/scene/Selection.h"

#include <optional>

namespace Brenlix::WORKBENCH {

class Environment;

/// True for each axis about which the user may turn objects.
struct RotationAxes {
    bool x = false;
    bool y = false;
    bool z = true;

    bool isFree(E_RotAxisType axis) const {
        return (axis == E_RA_X && x) || (axis == E_RA_Y && y) || (axis == E_RA_Z && z);
    }
};

/// The picture of the building and what the user has in hand there. Whoever changes the building finds here
/// what has to follow, without the workspace that owns it.
struct Scene {
    Scene();
    ~Scene();

    static Scene* getActive() { return s_active; } ///< null before a workspace is active
    void activate() { s_active = this; }

    ModelRegistry registry;
    SceneStates states{registry};
    Selection selection{registry, states};
    SmartPtr<Environment> environment; ///< null before `WorkSpace::initData`
    RotationAxes rotationAxes;
    NAVIGATION::E_NavigationMetapher lastNavigation = NAVIGATION::E_NM_FLIGHT; ///< saved with the project
    /// Of the room. It is kept here while the plan is seen from there, and saved in place of that view.
    std::optional<NAVIGATION::AdjustmentSettings> viewFromAbove;
    bool checksCollisions = true;   ///< whether furniture is kept out of walls
    bool showsLightMarkers = false; ///< by which lamps are moved

private:
    static Scene* s_active;
};

} // namespace Brenlix::WORKBENCH
