#pragma once

#include "base/math/Vector2.h"
#include "model/GroundArea.h"

#include <QPolygonF>
#include <string>

namespace Brenlix::COMMANDS {

/// The background image from which walls are traced. It lives in attributes of the construction area's
/// geometry, and is not saved with the project.
class GroundPlot {
public:
    /// The numbers are those of a texture that covers the whole area.
    struct Placement {
        std::string fileName; ///< empty when there is no image
        BASE::Vector2 translation{0.0f, 0.0f};
        BASE::Vector2 scale{1.0f, 1.0f};
        double rotation = 0.0; ///< in radians
    };

    GroundPlot(); ///< finds the construction area

    bool isValid() const { return m_geometry != nullptr; } ///< whether there is one

    BASE::Vector2 getAreaSize() const; ///< in centimetres; 0 where the area doesn't tell

    /// What has no attribute keeps its default.
    Placement read() const;
    /// The corners of the image on the plan (x and z of the scene), if there is one.
    QPolygonF getOutline() const;
    /// Sets the attributes that exist and updates the scene, without asking for a frame. False, and no
    /// change, when the area has none.
    bool write(const Placement& placement) const;
    bool show(const Placement& placement) const; ///< the same, with a frame

private:
    BASE::AttributeGroup* findGroup() const;
    BASE::Attribute* findAttribute(const char* name) const;
    BASE::Vector2 getPair(const char* first, const char* second, BASE::Vector2 otherwise) const;

    SmartPtr<MODEL::GroundArea> m_area;
    SmartPtr<BASE::Geometry> m_geometry;
};

} // namespace Brenlix::COMMANDS
