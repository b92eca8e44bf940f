#include "model/Polygon.h"

#include "model/PolygonPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Polygon::ms_kRTTI("Polygon", &BASE::BaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(Polygon, PolygonPoint, PolygonPoint, PolygonPoints)

Polygon::Polygon() {
    registerAs(QObject::tr("Polygon"));
}

Polygon::~Polygon() = default;

void Polygon::clear() {
    clearChildren(m_PolygonPoints);
}

} // namespace Brenlix::MODEL
