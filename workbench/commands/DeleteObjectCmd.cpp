#include "workbench/commands/DeleteObjectCmd.h"

#include "globals/logging/logging.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::COMMANDS {

using namespace WORKBENCH;

DeleteObjectCmd::DeleteObjectCmd(const std::string& objectId)
    : ProjectCmd(QObject::tr("Entferne Objekt.")), m_object(findObject(objectId)) {}

void DeleteObjectCmd::apply(Side side) {
    if (side == Side::POST)
        remove();
    else
        putBack();
}

void DeleteObjectCmd::remove() {
    m_parent = m_object->getParent();

    deselectObjectTree(m_scene->selection, m_object);
    if (!detachObject(m_object, m_parent.get())) logUnknownParent();
    WRAPPER::ForwardMapping::getInstance()->removeObject(m_object);
    unregisterObjectTree(m_scene->registry, m_object);
    m_scene->states.restartQuietInterval();
}

void DeleteObjectCmd::putBack() {
    if (!attachObject(m_object, m_parent.get())) logUnknownParent();
    if (!mapObject(m_object, m_parent))
        logError("Could not add object " + m_object->getObjectId() + " to plane " + m_parent->getObjectId());
    registerObjectTree(m_scene->registry, m_object);
    m_parent = nullptr;
    m_scene->states.restartQuietInterval();
}

void DeleteObjectCmd::logUnknownParent() const {
    logError("Could not resolve the parent object " + m_parent->getObjectId() + " from " +
             m_object->getObjectId());
}

} // namespace Brenlix::COMMANDS
