#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"
#include "workbench/commands/ProjectCmd.h"

#include <string>

namespace Brenlix::BASE {
class Material;
}

namespace Brenlix::MODEL {
class Plane;
class TextureArea;
} // namespace Brenlix::MODEL

namespace Brenlix::COMMANDS {

/// Lays a rectangle with a material of its own onto a face of a wall, between two points that the user drags.
///
/// Call `setStartPoint`, then `setEndPoint` for every step of the drag. Push the command when `buildCoat` has
/// succeeded; otherwise call `removeCoat`.
class CoatWallCmd : public ProjectCmd {
public:
    /// The number makes no difference.
    CoatWallCmd(unsigned int, const std::string& planeId);
    ~CoatWallCmd() override;

    bool isValid() const { return m_plane != nullptr; }
    bool isChange() override { return true; }

    /// Where the pixel shows a plane, whichever it is; the coats of this one don't hide it.
    void getWorldSpacePoint(const BASE::Vector2& pixel, BASE::Vector3& point, bool& found) const;

    // In the world.
    BASE::Vector3 getStartPoint() const { return m_startPoint; }
    void setStartPoint(const BASE::Vector3& point);
    BASE::Vector3 getEndPoint() const { return m_endPoint; }
    void setEndPoint(const BASE::Vector3& point); ///< beside the plane, the coat stays as it is

    /// Asks the user for a material file. False when there is no rectangle or no material.
    bool buildCoat();
    void removeCoat();

protected:
    bool canApply() override { return m_hasShape; }
    void apply(Side side) override;

private:
    bool buildGeometry();
    bool assignMaterial();
    void fitTextures(const BASE::Material& material) const;

    SmartPtr<MODEL::Plane> m_plane;
    SmartPtr<MODEL::TextureArea> m_textureArea;
    BASE::Vector3 m_startPoint;
    BASE::Vector3 m_endPoint;
    BASE::Vector2 m_coatSize; ///< width and height
    bool m_hasShape = false;
};

} // namespace Brenlix::COMMANDS
