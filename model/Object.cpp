#include "model/Object.h"

#include "model/ActionPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Object::ms_kRTTI("Object", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(Object, Object, Object, Objects)
BRENLIX_CHILDREN_OF(Object, ActionPoint, ActionPoint, ActionPoints)

Object::Object(const SmartPtr<BASE::BaseObject>& parent)
    : m_parent(parent.get()), m_validParents{E_VP_GROUND, E_VP_CEILING, E_VP_WALL} {
    registerAs(QObject::tr("Objekt"));
}

Object::~Object() {
    Object::clear();
}

void Object::setFilename(const std::string& filename) {
    m_filename = filename;
    if (!filename.empty()) m_loadedFromFile = true;
}

void Object::clearFilename() {
    m_filename.clear();
    m_loadedFromFile = false;
}

bool Object::isParentValid(E_ValidParent parent) const {
    return std::find(m_validParents.begin(), m_validParents.end(), parent) != m_validParents.end();
}

void Object::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    m_parent = nullptr;
    m_catalogId.clear();
    m_catalogName.clear();
    setDescriptionIds({});
    clearFilename();
    m_Objects.clear();
    m_ActionPoints.clear();
}

} // namespace Brenlix::MODEL
