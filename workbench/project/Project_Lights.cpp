#include "workbench/project/Project.h"

#include "base/scene/Light.h"
#include "model/Floorplan.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/scene/lights.h"
#include "workbench/toQColor.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QMessageBox>
#include <algorithm>

namespace Brenlix::WORKBENCH {

SmartPtr<BASE::Light> Project::findLight(const std::string& lightId) const {
    return m_floorplan ? m_floorplan->getLightById(lightId) : nullptr;
}

void Project::addLight(E_LightType type, BASE::Vector3 position) {
    if (!m_floorplan) return;
    if (m_floorplan->getLights().size() >= MAX_LIGHTS) {
        QMessageBox::information(
            nullptr, tr("Information"),
            tr("Mehr als %1 Lichtquellen können nicht im Raum angezeigt werden").arg(MAX_LIGHTS));
        return;
    }
    addLight(createLamp(type, position, E_IT_BULB_200W));
}

void Project::addLight(const SmartPtr<BASE::Light>& light) {
    if (!m_floorplan || !showLight(m_workspace->getScene(), light)) return;
    m_floorplan->addLight(light);
    WRAPPER::SceneRenderingManager::getInstance()->triggerOneFrame();
    announceLight(*light);
}

void Project::announceLight(const BASE::Light& light) const {
    const QString id = QString::fromStdString(light.getObjectId());
    for (const auto& [option, value] : listLightOptions(m_workspace->getScene(), light))
        m_workspace->setOption(option, id, value);
}

void Project::addLightToRoomCenter(E_LightType type) {
    addLight(type, ConstructionSpace::getInstance()->getRoomCenter());
}

void Project::activateLight(const std::string& lightId, bool on) {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    if (!light || light->isVisible() == on) return;
    light->setVisibility(on);
    WRAPPER::UpdateMapping::getInstance()->updateLight(light);
    WRAPPER::SceneRenderingManager::getInstance()->triggerOneFrame();
}

void Project::removeLight(const std::string& lightId) {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    if (!light) return;
    m_floorplan->removeLight(light);
    m_workspace->setOption(E_LO_REMOVE, QString::fromStdString(lightId), {});
    if (hideLight(light)) WRAPPER::SceneRenderingManager::getInstance()->triggerOneFrame();
}

void Project::removeAllLights() {
    if (!m_floorplan) return;
    for (const SmartPtr<BASE::Light>& light : std::vector(m_floorplan->getLights())) {
        WRAPPER::ForwardMapping::getInstance()->removeLight(light->getObjectId());
        m_floorplan->removeLight(light);
        m_workspace->setOption(E_LO_REMOVE, QString::fromStdString(light->getObjectId()), {});
    }
}

bool Project::hasLight(const std::string& lightId) const {
    return bool(findLight(lightId));
}

int Project::getLightIndex(const std::string& lightId) const {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    if (!light) return -1;
    const auto& lights = m_floorplan->getLights();
    return int(std::find(lights.begin(), lights.end(), light) - lights.begin());
}

QColor Project::getLightColor(const std::string& lightId, bool* found) const {
    *found = hasLight(lightId);
    return getLightDiffuseColor(lightId);
}

QColor Project::getLightDiffuseColor(const std::string& lightId) const {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    return light ? toQColor(light->getLightColor(false)) : QColor();
}

QColor Project::getLightSpecularColor(const std::string& lightId) const {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    return light ? toQColor(light->getSpecularColor()) : QColor();
}

QVector3D Project::getPositionOfLight(const std::string& lightId, bool* found) const {
    const SmartPtr<BASE::Light> light = findLight(lightId);
    *found = bool(light);
    const BASE::Vector3 position = light ? light->getPosition() : BASE::Vector3();
    return QVector3D(position.x(), position.y(), position.z());
}

} // namespace Brenlix::WORKBENCH
