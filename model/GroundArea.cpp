#include "model/GroundArea.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord GroundArea::ms_kRTTI("GroundArea", &BASE::BaseObject::ms_kRTTI);

GroundArea::GroundArea() {
    registerAs(QObject::tr("Grundfläche"));
}

} // namespace Brenlix::MODEL
