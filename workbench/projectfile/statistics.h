#pragma once

#include "globals/SmartPtr.h"

#include <QByteArray>

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::WORKBENCH {

/// The XML that tells the server which articles of its catalog a project uses: how many of each object, and
/// how many square centimetres of each material on the building's surfaces.
QByteArray writeStatistics(const SmartPtr<MODEL::Floorplan>& floorplan);

} // namespace Brenlix::WORKBENCH
