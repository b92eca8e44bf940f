#include "model/PolygonPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord PolygonPoint::ms_kRTTI("PolygonPoint", &BASE::BaseObject::ms_kRTTI);

PolygonPoint::PolygonPoint() {
    registerAs(QObject::tr("Polygonpunkt"));
}

} // namespace Brenlix::MODEL
