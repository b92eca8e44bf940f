#include "model/ActionPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord ActionPoint::ms_kRTTI("ActionPoint", &BASE::AttributedBaseObject::ms_kRTTI);

ActionPoint::ActionPoint() {
    registerAs(QObject::tr("Aktionpunkt"));
}

} // namespace Brenlix::MODEL
