#pragma once

#include "workbench/commands/PlaneAddress.h"
#include "workbench/commands/ProjectCmd.h"
#include "workbench/commands/SurfaceLook.h"

#include <optional>
#include <string>
#include <vector>

namespace Brenlix::COMMANDS {

/// Gives a surface of the building another material.
///
/// A floor takes its skirting boards along, a face of a board the rest of that board, and floors and walls
/// those reveals of doors and windows that follow them.
class ChangePlaneMaterialCmd : public ProjectCmd {
public:
    /// The material is copied. Null stands for the standard material of that kind of surface, if it has one,
    /// and changes nothing where none was chosen.
    ChangePlaneMaterialCmd(const std::string& planeId, const SmartPtr<BASE::Material>& material);

    bool isValid() const { return !m_surfaces.empty(); }
    bool isChange() override { return m_isChange; }

protected:
    bool canApply() override;
    void apply(Side side) override;

private:
    struct Surface {
        PlaneAddress address;
        SmartPtr<BASE::Material> material; ///< its own copy of the new one
        std::optional<SurfaceLook> before; ///< saved by the change
    };

    void addSurface(const SmartPtr<MODEL::Plane>& plane, const BASE::Material& material);
    void addReveals(const SmartPtr<MODEL::Plane>& plane, const BASE::Material& material, bool all);
    void addBoards(const SmartPtr<MODEL::Plane>& plane, const BASE::Material& material);

    std::vector<Surface> m_surfaces; ///< the plane itself comes first
    bool m_isChange = false;         ///< one of them looked different before
};

} // namespace Brenlix::COMMANDS
