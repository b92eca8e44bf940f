#include "model/BreakthroughObject.h"

#include "model/ActionPoint.h"
#include "model/Breakthrough.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord BreakthroughObject::ms_kRTTI("BreakthroughObject", &Object::ms_kRTTI);

BRENLIX_CHILDREN_OF(BreakthroughObject, Breakthrough, Breakthrough, Breakthroughs)

BreakthroughObject::BreakthroughObject(const SmartPtr<BASE::BaseObject>& parent) : Object(parent) {
    registerAs(QObject::tr("Durchbruchobjekt"));
}

BreakthroughObject::~BreakthroughObject() {
    BreakthroughObject::clear();
}

void BreakthroughObject::clear() {
    Object::clear();
    clearChildren(m_Breakthroughs);
}

} // namespace Brenlix::MODEL
