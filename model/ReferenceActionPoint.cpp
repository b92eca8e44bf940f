#include "model/ReferenceActionPoint.h"

#include "model/chainedPosition.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord ReferenceActionPoint::ms_kRTTI("ReferenceActionPoint", &ActionPoint::ms_kRTTI);

BRENLIX_REFERENCE_OF(ReferenceActionPoint, MODEL::ActionPoint, ActionPoint)

ReferenceActionPoint::ReferenceActionPoint() {
    registerAs(QObject::tr("Referenz-Aktionpunkt"));
}

BASE::Vector3 ReferenceActionPoint::getPosition() const {
    return chainedPosition(this, &ReferenceActionPoint::getActionPoint);
}

void ReferenceActionPoint::clear() {
    MODEL::ActionPoint::clear();
    m_ActionPoint = nullptr;
    m_offset = {};
}

} // namespace Brenlix::MODEL
