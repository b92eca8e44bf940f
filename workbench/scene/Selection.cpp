#include "workbench/scene/Selection.h"

#include "base/scene/Light.h"
#include "globals/options/Lod.h"
#include "model/Object.h"
#include "rozozodozeri/ModelHandler.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/SceneStates.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/collisionGlow.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/objectState.h"

#include <optional>

namespace Brenlix::WORKBENCH {

using MODEL::Object;

namespace {

void showSelectionGlow(const SmartPtr<Object>& object, bool selected) {
    const auto glow = [selected](const BASE::BaseObjectPtr& target, BASE::E_SystemGlowColor color) {
        WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(target, selected ? color : BASE::E_SG_OFF);
    };
    BASE::BaseObject* parent = object->getParent();
    if (parent && parent->isExactlyClass(Object::getRTTIst())) glow(parent, BASE::E_SG_PARENT);
    glow(object, BASE::E_SG_SELECTED);
    for (const SmartPtr<Object>& child : object->getObjects())
        glow(child, BASE::E_SG_CHILD);
}

/// By this the scene keeps the glow when it maps the object again.
void setSelectedFlag(Object& object, bool selected) {
    BASE::AttributeGroup& state = object[WRAPPER::OBJECT_STATE];
    state.setTransient();
    state[WRAPPER::IS_SELECTED].setNumValue(selected ? 1.0 : 0.0);
}

} // namespace

Selection::Selection(ModelRegistry& registry, SceneStates& states) : m_registry(registry), m_states(states) {}

Selection::~Selection() = default;

bool Selection::select(const BASE::BaseObjectPtr& candidate) {
    const SmartPtr<Object> object = dynamic_cast<Object*>(candidate.get());
    if (!object) return false;
    showSelectionGlow(object, true);
    if (isSelected(candidate)) return true;

    setSelectedFlag(*object, true);
    m_objects.push_back(object);
    announce();
    TOOLBOX::CollisionHandler::getInstance()->clearPlaneIgnoreList();
    updateSymbols(true);
    m_states.restartQuietInterval();
    Q_EMIT editedObjectChanged(object.get());
    m_registry.setObjectGroupPriority(object, ModelRegistry::HIGHEST_PRIORITY, m_states.getObjectPriority(),
                                      FULL);
    return true;
}

bool Selection::deselect(const BASE::BaseObjectPtr& candidate) {
    const auto entry = std::find(m_objects.begin(), m_objects.end(), candidate);
    if (entry == m_objects.end()) return false;
    const SmartPtr<Object> object = *entry;
    m_objects.erase(entry);

    showSelectionGlow(object, false);
    setSelectedFlag(*object, false);
    updateSymbols(false);
    TOOLBOX::CollisionHandler::getInstance()->clearPlaneIgnoreList();
    clearCollisionGlow();
    announce();
    m_registry.restoreObjectGroupPriority(object, ModelRegistry::LOWEST_PRIORITY, FULL);
    m_states.restartQuietInterval();
    Q_EMIT editedObjectChanged(nullptr);
    return true;
}

void Selection::deselectAll() {
    for (const SmartPtr<Object>& object : std::vector(m_objects))
        deselect(object);
}

void Selection::forget() {
    m_objects.clear();
    m_light = nullptr;
    announce();
    Q_EMIT editedObjectChanged(nullptr);
}

void Selection::announce() {
    m_scaleableByCatalogId.clear();
    Q_EMIT selectionChanged(static_cast<int>(m_objects.size()));
}

bool Selection::isSelected(const BASE::BaseObjectPtr& object) const {
    return std::find(m_objects.begin(), m_objects.end(), object) != m_objects.end();
}

BASE::Vector3 Selection::getCenter() const {
    std::optional<BASE::Vector3> min, max;
    for (const SmartPtr<Object>& object : m_objects) {
        if (!object->getGeometry()) continue;
        min = object->getWorldMin().getMinimum(min.value_or(object->getWorldMin()));
        max = object->getWorldMax().getMaximum(max.value_or(object->getWorldMax()));
    }
    return min ? (*min + *max) * 0.5f : BASE::Vector3();
}

void Selection::selectLight(const SmartPtr<BASE::Light>& light) {
    deselectLight(m_light);
    if (!light) return;
    m_light = light;
    markLight(light, true);
}

void Selection::deselectLight(const SmartPtr<BASE::Light>& light) {
    if (!light) return;
    markLight(light, false);
    m_light = nullptr;
}

void Selection::markLight(const SmartPtr<BASE::Light>& light, bool selected) {
    Q_EMIT lightMarked(QString::fromStdString(light->getObjectId()), selected);
    updateLightMarker(light, selected);
}

void Selection::updateLightMarker() {
    if (m_light) updateLightMarker(m_light, true);
}

void Selection::updateLightMarker(const SmartPtr<BASE::Light>& light, bool selected) {
    const SmartPtr<WIDGETS::LightWidget> marker =
        WidgetManager::getInstance()->getLightWidgetFromLight(light);
    if (!marker) return;
    if (selected)
        marker->addState(WIDGETS::E_WS_SELECTED);
    else
        marker->removeState(WIDGETS::E_WS_SELECTED);
    WidgetManager::getInstance()->updateWidget(marker, true);
    m_states.forceViewportUpdate();
}

ObjectProperties Selection::getProperties(const SmartPtr<Object>& object) {
    if (!object || !object->getGeometry()) return {};
    const bool isResizable = isScaleable(object->getCatalogId()); // first: events may run meanwhile
    return describeObject(object, isResizable);
}

bool Selection::isScaleable(const std::string& catalogId) {
    if (catalogId.empty()) return true;
    // Entered before the request, during which a frame may ask again.
    const auto [known, isNew] = m_scaleableByCatalogId.emplace(catalogId, true);
    if (!isNew) return known->second;
    const ROZOZODOZERI::ModelMetaData* article =
        ROZOZODOZERI::ModelHandler().getModelMetaData(QString::fromStdString(catalogId));
    return m_scaleableByCatalogId[catalogId] = !article || article->isScaleable();
}

void Selection::updateProperties() {
    if (!m_objects.empty()) handleObjectUpdate(m_objects.front());
}

void Selection::handleObjectUpdate(BASE::BaseObjectPtr object) {
    if (isSelected(object)) Q_EMIT propertiesChanged(getProperties(dynamic_cast<Object*>(object.get())));
}

} // namespace Brenlix::WORKBENCH
