#include "model/PolygonFreePoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord PolygonFreePoint::ms_kRTTI("PolygonFreePoint", &PolygonPoint::ms_kRTTI);

PolygonFreePoint::PolygonFreePoint() {
    registerAs(QObject::tr("Freier-Polygonpunkt"));
}

} // namespace Brenlix::MODEL
