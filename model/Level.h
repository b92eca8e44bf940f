#pragma once

#include "base/registry/AttributedBaseObject.h"

namespace Brenlix::MODEL {

/// A named height that walls, floors, ceilings and grounds refer to. Projects refer to it by its display
/// name.
class Level : public BASE::AttributedBaseObject {
    BRENLIX_OBJECT
public:
    Level();

    /// A name that is empty or taken leaves the generated one.
    Level(double height, std::string name);

    double getHeight() const { return m_height; } ///< in centimetres
    void setHeight(double height) { m_height = height; }

    void clear() override;

private:
    double m_height = 0.0;
};

} // namespace Brenlix::MODEL
