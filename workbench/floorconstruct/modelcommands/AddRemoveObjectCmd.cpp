#include "workbench/floorconstruct/modelcommands/AddRemoveObjectCmd.h"

#include "globals/logging/logging.h"
#include "workbench/scene/objectTree.h"

#include <QObject>

namespace Brenlix::MODELCOMMANDS {

static void fail(const std::string& reason) {
    logError("failure: " + reason);
}

AddRemoveObjectCmd::AddRemoveObjectCmd(SmartPtr<MODEL::Object> object, SmartPtr<BASE::BaseObject> parent,
                                       bool add)
    : m_parent(parent), m_addsNext(add) {
    if (!object) {
        fail("The given object is invalid.");
        return;
    }
    const QString text = add ? QObject::tr("Füge Objekt %1 hinzu.") : QObject::tr("Entferne Objekt %1.");
    setText(text.arg(QString::fromStdString(object->getName())));

    if (!object->getGeometry())
        fail("The geometry of the given object is invalid.");
    else if (!parent)
        fail("The parent of the given object is invalid.");
    else
        m_object = object;
}

bool AddRemoveObjectCmd::isValid() const {
    return m_object && m_object->getGeometry() && m_object->getParent();
}

void AddRemoveObjectCmd::toggle() {
    if (!m_object) return;
    if (!(m_addsNext ? WORKBENCH::attachObject : WORKBENCH::detachObject)(m_object, m_parent.get())) {
        fail("The object " + m_object->getName() +
             (m_addsNext ? " could not be added to scene." : " could not be removed from scene."));
        return;
    }
    m_addsNext = !m_addsNext;
}

} // namespace Brenlix::MODELCOMMANDS
