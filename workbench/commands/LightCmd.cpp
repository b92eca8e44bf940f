#include "workbench/commands/LightCmd.h"

#include "model/Floorplan.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/project/Project.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/lights.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::COMMANDS {

using WORKBENCH::Scene, WORKBENCH::WorkSpace;

SmartPtr<MODEL::Floorplan> LightCmd::getFloorplan() {
    const SmartPtr<WorkSpace> workspace = WorkSpace::getActiveWorkspace();
    return workspace ? workspace->getProject()->getFloorplan(0) : nullptr;
}

bool LightCmd::setListed(bool listed) {
    const SmartPtr<MODEL::Floorplan> floorplan = getFloorplan();
    if (!m_light || !floorplan || floorplan->inList(m_light) == listed) return false;

    const auto lock = WORKBENCH::WorkSpaceLock::take(*WorkSpace::getActiveWorkspace());
    return listed ? floorplan->addLight(m_light) : floorplan->removeLight(m_light);
}

void LightCmd::add() {
    if (!setListed(true) || !WRAPPER::ForwardMapping::getInstance()->mapAndAddLight(m_light)) return;

    Scene& scene = *Scene::getActive();
    WORKBENCH::addLightMarker(scene, m_light);
    scene.states.triggerRendering();
    const QString id = QString::fromStdString(m_light->getObjectId());
    for (const auto& [option, value] : WORKBENCH::listLightOptions(scene, *m_light))
        Q_EMIT commandSetOption(option, id, value);
}

void LightCmd::remove() {
    if (!setListed(false)) return;

    Scene& scene = *Scene::getActive();
    if (scene.selection.getLight() == m_light) scene.selection.deselectLight(m_light);
    const std::string id = m_light->getObjectId();
    const bool wasLit = WRAPPER::ForwardMapping::getInstance()->removeLight(id);
    const bool wasMarked = WORKBENCH::WidgetManager::getInstance()->removeLightWidget(m_light);
    if (wasLit || wasMarked) scene.states.triggerRendering();
    Q_EMIT commandSetOption(E_LO_REMOVE, QString::fromStdString(id), QVariant());
}

} // namespace Brenlix::COMMANDS
