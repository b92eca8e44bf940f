#include "workbench/commands/MoveLightCmd.h"

#include "widgets/LightWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::COMMANDS {

MoveLightCmd::MoveLightCmd(const SmartPtr<BASE::Light>& light, const BASE::Vector3& oldPosition,
                           const BASE::Vector3& newPosition)
    : QUndoCommand(QObject::tr("Bewege Licht.")), m_light(light), m_oldPosition(oldPosition),
      m_newPosition(newPosition) {}

void MoveLightCmd::redo() {
    if (m_wasUndone) translate(m_newPosition);
}

void MoveLightCmd::undo() {
    m_wasUndone = true;
    translate(m_oldPosition);
}

void MoveLightCmd::translate(const BASE::Vector3& position) {
    const auto workspace = WORKBENCH::WorkSpace::getActiveWorkspace();
    if (!workspace || !m_light) return;
    const auto lock = WORKBENCH::WorkSpaceLock::take(*workspace); // its holder may undo, too

    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    m_light->setPosition(position);
    mapping.updateLight(m_light);
    if (const auto marker = WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(m_light)) {
        marker->setTranslation(position);
        mapping.updateWidget(marker, false);
    }
    workspace->triggerRendering();
}

} // namespace Brenlix::COMMANDS
