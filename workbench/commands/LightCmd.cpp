#include "workbench/commands/LightCmd.h"

#include "model/Floorplan.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/project/Project.h"
#include "workbench/scene/lights.h"

#include <algorithm>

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
    std::vector<SmartPtr<BASE::Light>> lights = floorplan->getLights();
    if (!listed) {
        m_place = size_t(std::find(lights.begin(), lights.end(), m_light) - lights.begin());
        return floorplan->removeLight(m_light);
    }
    lights.insert(lights.begin() + std::ptrdiff_t(std::min(m_place, lights.size())), m_light);
    floorplan->setLights(lights);
    return true;
}

void LightCmd::add() {
    if (!setListed(true)) return;

    Scene& scene = *Scene::getActive();
    if (!WORKBENCH::showLight(scene, m_light)) return;
    scene.states.triggerRendering();
    const QString id = QString::fromStdString(m_light->getObjectId());
    for (const auto& [option, value] : WORKBENCH::listLightOptions(scene, *m_light))
        Q_EMIT commandSetOption(option, id, value);
}

void LightCmd::remove() {
    if (!setListed(false)) return;

    Scene& scene = *Scene::getActive();
    if (scene.selection.getLight() == m_light) scene.selection.deselectLight(m_light);
    if (WORKBENCH::hideLight(m_light)) scene.states.triggerRendering();
    Q_EMIT commandSetOption(E_LO_REMOVE, QString::fromStdString(m_light->getObjectId()), QVariant());
}

} // namespace Brenlix::COMMANDS
