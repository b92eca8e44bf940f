#pragma once

#include "base/materials/Color.h"

#include <QColor>

namespace Brenlix::WORKBENCH {

inline QColor toQColor(const BASE::Color& color) { ///< opaque
    return QColor(color.red(), color.green(), color.blue());
}

} // namespace Brenlix::WORKBENCH
