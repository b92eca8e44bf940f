#include "model/ExtrusionObject.h"

#include "model/Plane.h"
#include "model/Polygon.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord ExtrusionObject::ms_kRTTI("ExtrusionObject", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_REFERENCE_OF(ExtrusionObject, MODEL::Polygon, Polygon)
BRENLIX_CHILDREN_OF(ExtrusionObject, Plane, Plane, Planes)

ExtrusionObject::ExtrusionObject() {
    registerAs(QObject::tr("Extrusionsobjekt"));
}

ExtrusionObject::~ExtrusionObject() {
    ExtrusionObject::clear();
}

void ExtrusionObject::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    m_parent = nullptr;
    clearChild(m_Polygon);
    m_direction = {};
    m_thickness = 0.0;
    clearChildren(m_Planes);
}

} // namespace Brenlix::MODEL
