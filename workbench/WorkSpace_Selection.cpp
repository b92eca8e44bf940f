#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "rozozodozeri/ModelHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/distances.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/objectTree.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using COMMANDS::findObject;
using MODEL::Object;
using Properties = WorkSpace::S_ObjectProperties;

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
    object["Object_State"]["Selected"].setNumValue(selected ? 1.0 : 0.0);
}

SmartPtr<BASE::Light> findLight(const std::string& id) {
    return dynamic_cast<BASE::Light*>(BASE::BaseRegistry::getInstance()->getObject(id).get());
}

/// The wall, ground or ceiling of a room that has this parent as one of its faces; else the parent itself.
const BASE::BaseObject& structureOf(BASE::BaseObject& parent) {
    const SmartPtr<MODEL::Plane> plane = dynamic_cast<MODEL::Plane*>(&parent);
    const SmartPtr<MODEL::Room> room = plane ? plane->getRoom() : nullptr;
    if (!room) return parent;
    // The faces of ground and ceiling have the room as their parent.
    const SmartPtr<MODEL::RoomStructure> wall = dynamic_cast<MODEL::Wall*>(plane->getParent());
    using Structures = std::initializer_list<SmartPtr<MODEL::RoomStructure>>;
    for (const auto& each : Structures{wall, room->getGround(), room->getCeiling()})
        if (each && each->inList(plane)) return *each;
    return parent;
}

bool readDistances(Object& object, Properties& properties) {
    const std::optional<TOOLBOX::Distances> distances = TOOLBOX::findDistances(object);
    if (!distances) return false;
    properties.distNorth = distances->north;
    properties.distEast = distances->east;
    properties.distSouth = distances->south;
    properties.distWest = distances->west;
    properties.distParent = distances->parent;
    return true;
}

/// Needs the sizes and the distances.
void describePlacement(const SmartPtr<Object>& object, Properties& properties) {
    const bool isInWall = dynamic_cast<MODEL::Wall*>(object->getParent());
    const auto* plane = dynamic_cast<MODEL::Plane*>(object->getParent());
    const bool isUpright = isInWall || (plane && plane->getPlaneType() == MODEL::E_PLANE_INNERWALL);

    double width = 0, length = 0, height = 0;
    if (isInWall) {
        width = properties.sizeX;
        length = properties.sizeY;
    } else if (object->getParent()) {
        TOOLBOX::MeasurementHandler::getInstance()->calculateObjectDimensionOnParent(object, width, length,
                                                                                     height);
    }
    properties.parentKind = isUpright ? "Wall" : "Other";
    properties.objectSizeWestEast = width;
    properties.objectSizeSouthNorth = length;
    properties.parentSizeWestEast = properties.distWest + properties.distEast + (isUpright ? width : 0);
    properties.parentSizeSouthNorth = properties.distSouth + properties.distNorth + (isUpright ? length : 0);
}

} // namespace

bool WorkSpace::select(BASE::BaseObjectPtr candidate) {
    const SmartPtr<Object> object = dynamic_cast<Object*>(candidate.get());
    if (!object) return false;
    showSelectionGlow(object, true);
    if (isSelected(candidate)) return true;

    setSelectedFlag(*object, true);
    m_selectedObjects.push_back(object);
    announceSelection();
    TOOLBOX::CollisionHandler::getInstance()->clearPlaneIgnoreList();
    updateOverlayWidgets(true);
    handleManipulation(true);
    enablePropertiesOf(*object);
    m_modelRegistry->setObjectGroupPriority(object, ModelRegistry::HIGHEST_PRIORITY, m_objectPriority,
                                            m_objectLod);
    return true;
}

bool WorkSpace::select(const std::string& id) {
    return select(findObject(id));
}

bool WorkSpace::deselect(BASE::BaseObjectPtr candidate) {
    const auto entry = std::find(m_selectedObjects.begin(), m_selectedObjects.end(), candidate);
    if (entry == m_selectedObjects.end()) return false;
    const SmartPtr<Object> object = *entry;
    m_selectedObjects.erase(entry);

    showSelectionGlow(object, false);
    setSelectedFlag(*object, false);
    updateOverlayWidgets(false);
    TOOLBOX::CollisionHandler::getInstance()->clearPlaneIgnoreList();
    clearCollisionVisualisation();
    announceSelection();
    m_modelRegistry->restoreObjectGroupPriority(object, m_objectPriority, m_objectLod);
    handleManipulation(true);
    Q_EMIT enableObjectProperties(false, false, false);
    return true;
}

bool WorkSpace::deselect(const std::string& id) {
    return deselect(findObject(id));
}

void WorkSpace::deselectAll() {
    for (const BASE::BaseObjectPtr& object : getAllSelected())
        deselect(object);
}

void WorkSpace::announceSelection() {
    m_scaleableByCatalogId.clear();
    Q_EMIT selectionChanged(static_cast<int>(m_selectedObjects.size()));
}

bool WorkSpace::isSelected(const BASE::BaseObjectPtr& object) const {
    return std::find(m_selectedObjects.begin(), m_selectedObjects.end(), object) != m_selectedObjects.end();
}

bool WorkSpace::isSelected(const std::string& id) const {
    return std::any_of(m_selectedObjects.begin(), m_selectedObjects.end(),
                       [&id](const SmartPtr<Object>& object) { return object->getObjectId() == id; });
}

std::vector<BASE::BaseObjectPtr> WorkSpace::getAllSelected() const {
    return {m_selectedObjects.begin(), m_selectedObjects.end()};
}

std::vector<std::string> WorkSpace::getAllSelectedIds() const {
    std::vector<std::string> ids;
    for (const SmartPtr<Object>& object : m_selectedObjects)
        ids.push_back(object->getObjectId());
    return ids;
}

std::string WorkSpace::getFirstSelectedName() const {
    return m_selectedObjects.empty() ? std::string() : m_selectedObjects.front()->getName();
}

void WorkSpace::getCenterOfSelection(double& x, double& y, double& z) const {
    std::optional<BASE::Vector3> min, max;
    for (const SmartPtr<Object>& object : m_selectedObjects) {
        if (!object->getGeometry()) continue;
        min = object->getWorldMin().getMinimum(min.value_or(object->getWorldMin()));
        max = object->getWorldMax().getMaximum(max.value_or(object->getWorldMax()));
    }
    const BASE::Vector3 centre = min ? (*min + *max) * 0.5f : BASE::Vector3();
    x = centre.x();
    y = centre.y();
    z = centre.z();
}

void WorkSpace::selectLight(SmartPtr<BASE::Light> light) {
    deselectLight(m_selectedLight);
    if (!light) return;
    m_selectedLight = light;
    markLight(light, true);
}

void WorkSpace::selectLight(const std::string& id) {
    const SmartPtr<BASE::Light> light = findLight(id);
    if (light || id.empty()) selectLight(light);
}

void WorkSpace::deselectLight(SmartPtr<BASE::Light> light) {
    if (!light) return;
    markLight(light, false);
    m_selectedLight = nullptr;
}

void WorkSpace::deselectLight(const std::string& id) {
    deselectLight(findLight(id));
}

void WorkSpace::markLight(const SmartPtr<BASE::Light>& light, bool selected) {
    setOption(E_LO_SELECTED, QString::fromStdString(light->getObjectId()), selected);
    const SmartPtr<WIDGETS::LightWidget> marker =
        WidgetManager::getInstance()->getLightWidgetFromLight(light);
    if (!marker) return;
    if (selected)
        marker->addState(WIDGETS::E_WS_SELECTED);
    else
        marker->removeState(WIDGETS::E_WS_SELECTED);
    WidgetManager::getInstance()->updateWidget(marker, true);
    forceViewportUpdate();
}

bool WorkSpace::isLightSelected(const std::string& id) const {
    return m_selectedLight && m_selectedLight->getObjectId() == id;
}

std::string WorkSpace::getSelectedLight() const {
    return m_selectedLight ? m_selectedLight->getObjectId() : std::string();
}

Properties WorkSpace::getObjectProperties(const std::string& id) {
    const SmartPtr<Object> object = findObject(id);
    if (!object || !object->getGeometry()) return {};

    Properties properties;
    properties.scaleable = isScaleable(object->getCatalogId()); // first: events may run meanwhile
    TOOLBOX::MeasurementHandler* measurement = TOOLBOX::MeasurementHandler::getInstance();
    measurement->update(object);
    if (!readDistances(*object, properties)) {
        logWarning("Attribute left, right, top or bottom doesn't exist.");
        return {};
    }
    properties.objectId = object->getObjectId();
    properties.objectName = object->getName();
    properties.catalogId = object->getCatalogId();
    properties.breakthrough = MODEL::isOpening(*object);
    properties.numChildObjects = static_cast<int>(object->getObjects().size());
    if (BASE::BaseObject* const parent = object->getParent()) {
        properties.parentName = parent->getName();
        properties.structureName = structureOf(*parent).getName();
    }
    measurement->calculateObjectDimension(object, properties.sizeX, properties.sizeZ, properties.sizeY);
    properties.firstRot = object->getRotation().firstRot();
    properties.secondRot = object->getRotation().secondRot();
    properties.thirdRot = object->getRotation().thirdRot();
    describePlacement(object, properties);
    return properties;
}

bool WorkSpace::isScaleable(const std::string& catalogId) {
    if (catalogId.empty()) return true;
    // Entered before the request, during which a frame may ask again.
    const auto [known, isNew] = m_scaleableByCatalogId.emplace(catalogId, true);
    if (!isNew) return known->second;
    const ROZOZODOZERI::ModelMetaData* article =
        ROZOZODOZERI::ModelHandler().getModelMetaData(QString::fromStdString(catalogId));
    return m_scaleableByCatalogId[catalogId] = !article || article->isScaleable();
}

void WorkSpace::updateSelectedObjectProperties() {
    if (!m_selectedObjects.empty()) handleObjectUpdate(m_selectedObjects.front());
}

void WorkSpace::handleObjectUpdate(BASE::BaseObjectPtr object) {
    if (isSelected(object)) Q_EMIT updateSelectedObject(getObjectProperties(object->getObjectId()));
}

} // namespace Brenlix::WORKBENCH
