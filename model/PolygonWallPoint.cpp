#include "model/PolygonWallPoint.h"

#include "model/WallPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord PolygonWallPoint::ms_kRTTI("PolygonWallPoint", &PolygonPoint::ms_kRTTI);

BRENLIX_REFERENCE_OF(PolygonWallPoint, MODEL::WallPoint, WallPoint)

PolygonWallPoint::PolygonWallPoint() {
    registerAs(QObject::tr("Wand-Polygonpunkt"));
}

PolygonWallPoint::~PolygonWallPoint() = default;

BASE::Vector2 PolygonWallPoint::getPosition() const {
    return m_WallPoint ? m_WallPoint->getPos() + m_offset : m_offset;
}

void PolygonWallPoint::clear() {
    m_WallPoint = nullptr;
    m_offset = {};
}

} // namespace Brenlix::MODEL
