#include "workbench/commands/RenameObjectCmd.h"

#include "workbench/scene/Scene.h"

#include <QObject>

namespace Brenlix::COMMANDS {

RenameObjectCmd::RenameObjectCmd(const SmartPtr<BASE::BaseObject>& object, const std::string& oldName)
    : ProjectCmd(QObject::tr("Objekt umbenennen."), true), m_object(object), m_name(object->getName()) {
    m_name.pre = oldName;
}

void RenameObjectCmd::apply(Side side) {
    m_object->setName(m_name[side]);
    if (m_scene) m_scene->selection.updateProperties();
}

} // namespace Brenlix::COMMANDS
