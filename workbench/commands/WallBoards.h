#pragma once

#include "model/EndStrip.h"
#include "workbench/commands/PlaneAddress.h"
#include "workbench/commands/SurfaceLook.h"

#include <utility>
#include <vector>

namespace Brenlix::WORKBENCH {
class ModelRegistry;
}

namespace Brenlix::COMMANDS {

/// The skirting boards and cover strips on both faces of a wall at one moment, and what they wore. It keeps
/// them alive, also when an opening has taken their place since.
class WallBoards {
public:
    WallBoards(const SmartPtr<MODEL::Plane>& face, const SmartPtr<MODEL::Plane>& oppositeFace);

    void registerWith(WORKBENCH::ModelRegistry& registry) const;
    void unregisterFrom(WORKBENCH::ModelRegistry& registry) const;

    /// Dresses the boards that stand in the same places now. The scene is left to the caller.
    void restoreLooks() const;

private:
    std::vector<SmartPtr<MODEL::EndStrip>> m_boards;
    std::vector<std::pair<PlaneAddress, SurfaceLook>> m_looks;
};

} // namespace Brenlix::COMMANDS
