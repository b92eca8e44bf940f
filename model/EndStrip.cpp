#include "model/EndStrip.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord EndStrip::ms_kRTTI("EndStrip", &RoomStructure::ms_kRTTI);

EndStrip::EndStrip() {
    registerAs(QObject::tr("Abschlussleiste"));
}

} // namespace Brenlix::MODEL
