#include "model/FreeActionPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord FreeActionPoint::ms_kRTTI("FreeActionPoint", &ActionPoint::ms_kRTTI);

FreeActionPoint::FreeActionPoint() {
    registerAs(QObject::tr("Freier-Aktionpunkt"));
}

void FreeActionPoint::clear() {
    ActionPoint::clear();
    m_point = {};
}

} // namespace Brenlix::MODEL
