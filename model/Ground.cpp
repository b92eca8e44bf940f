#include "model/Ground.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Ground::ms_kRTTI("Ground", &TopBottomStructure::ms_kRTTI);

Ground::Ground() {
    registerAs(QObject::tr("Boden"));
}

} // namespace Brenlix::MODEL
