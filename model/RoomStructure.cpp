#include "model/RoomStructure.h"

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Plane.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord RoomStructure::ms_kRTTI("RoomStructure", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(RoomStructure, BreakthroughObject, BreakthroughObject, BreakthroughObjects)
BRENLIX_CHILDREN_OF(RoomStructure, Breakthrough, Breakthrough, Breakthroughs)
BRENLIX_CHILDREN_OF(RoomStructure, Plane, Plane, Planes)

RoomStructure::RoomStructure() {
    registerAs(QObject::tr("Raumstruktur"));
}

RoomStructure::~RoomStructure() {
    RoomStructure::clear();
}

std::vector<SmartPtr<Plane>> RoomStructure::getPlanesByType(E_PlaneType type) const {
    std::vector<SmartPtr<Plane>> planes;
    for (const SmartPtr<Plane>& plane : m_Planes)
        if (plane && plane->getPlaneType() == type) planes.push_back(plane);
    return planes;
}

void RoomStructure::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    clearChildren(m_BreakthroughObjects);
    clearChildren(m_Breakthroughs);
    clearChildren(m_Planes);
    m_ghost = false;
}

} // namespace Brenlix::MODEL
