#include "model/Breakthrough.h"

#include "base/scene/Geometry.h"
#include "model/Plane.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Breakthrough::ms_kRTTI("Breakthrough", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_REFERENCE_OF(Breakthrough, Plane, FrontPlane)
BRENLIX_REFERENCE_OF(Breakthrough, Plane, BackPlane)
BRENLIX_REFERENCE_OF(Breakthrough, BASE::Geometry, FrontHoleGeometry)
BRENLIX_REFERENCE_OF(Breakthrough, BASE::Geometry, BackHoleGeometry)
BRENLIX_CHILDREN_OF(Breakthrough, Plane, FillPlane, FillPlanes)

Breakthrough::Breakthrough(BASE::BaseObject* parent, const SmartPtr<Plane>& frontPlane,
                           const SmartPtr<Plane>& backPlane)
    : m_FrontPlane(frontPlane), m_BackPlane(backPlane), m_parent(parent) {
    registerAs(QObject::tr("Durchbruch"));
}

Breakthrough::~Breakthrough() {
    Breakthrough::clear();
}

void Breakthrough::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    m_parent = nullptr;
    m_FrontPlane = nullptr;
    m_BackPlane = nullptr;
    clearChildren(m_FillPlanes);
}

} // namespace Brenlix::MODEL
