#include "model/Door.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Door::ms_kRTTI("Door", &BreakthroughObject::ms_kRTTI);

Door::Door(const SmartPtr<BASE::BaseObject>& parent) : BreakthroughObject(parent) {
    registerAs(QObject::tr("Tür"));
}

} // namespace Brenlix::MODEL
