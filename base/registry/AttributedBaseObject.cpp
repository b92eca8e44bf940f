#include "base/registry/AttributedBaseObject.h"

#include <QObject>

namespace Brenlix::BASE {

const ClassRecord AttributedBaseObject::ms_kRTTI("AttributedBaseObject", &BaseObject::ms_kRTTI);

AttributedBaseObject::AttributedBaseObject() {
    registerAs(QObject::tr("Attributiertes-Basis-Objekt"));
}

void AttributedBaseObject::setAttributeGroups(const std::vector<AttributeGroup>& groups) {
    m_attributeGroups.clear();
    for (const AttributeGroup& group : groups)
        m_attributeGroups.replace(group);
}

} // namespace Brenlix::BASE
