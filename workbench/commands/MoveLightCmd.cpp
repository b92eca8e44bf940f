#include "workbench/commands/MoveLightCmd.h"

#include "widgets/LightWidget.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::COMMANDS {

MoveLightCmd::MoveLightCmd(const SmartPtr<BASE::Light>& light, const BASE::Vector3& oldPosition,
                           const BASE::Vector3& newPosition)
    : ProjectCmd(QObject::tr("Bewege Licht."), true), m_light(light), m_oldPosition(oldPosition),
      m_newPosition(newPosition) {}

void MoveLightCmd::apply(Side side) {
    const BASE::Vector3& position = side == Side::POST ? m_newPosition : m_oldPosition;
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    m_light->setPosition(position);
    mapping.updateLight(m_light);
    if (const auto marker = WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(m_light)) {
        marker->setTranslation(position);
        mapping.updateWidget(marker, false);
    }
    m_scene->states.triggerRendering();
}

} // namespace Brenlix::COMMANDS
