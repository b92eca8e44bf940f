#pragma once

#include "server/Language.h"

namespace Brenlix::SERVER {

bool isUnit(const QString& name); ///< "mm", "cm", "m", "in" or "ft"

/// With its unit; in centimetres when `unit` is none.
QString lengthText(int millimetres, const QString& unit, Language language);

} // namespace Brenlix::SERVER
