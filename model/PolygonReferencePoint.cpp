#include "model/PolygonReferencePoint.h"

#include "model/chainedPosition.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord PolygonReferencePoint::ms_kRTTI("PolygonReferencePoint", &PolygonPoint::ms_kRTTI);

BRENLIX_REFERENCE_OF(PolygonReferencePoint, MODEL::PolygonPoint, PolygonPoint)

PolygonReferencePoint::PolygonReferencePoint() {
    registerAs(QObject::tr("Referenz-Polygonpunkt"));
}

BASE::Vector2 PolygonReferencePoint::getPosition() const {
    return chainedPosition(this, &PolygonReferencePoint::getPolygonPoint);
}

void PolygonReferencePoint::clear() {
    m_PolygonPoint = nullptr;
    m_offset = {};
}

} // namespace Brenlix::MODEL
