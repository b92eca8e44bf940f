#include "manipulation/objects/AddObjectManipulator.h"

#include "globals/logging/logging.h"
#include "manipulation/dragData.h"
#include "manipulation/lookup.h"
#include "manipulation/objects/LocalModelCopy.h"
#include "manipulation/refusals.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/projectfile/ModelFit.h"
#include "workbench/scene/StaticNames.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QDropEvent>
#include <QGuiApplication>
#include <QRandomGenerator>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using ROZOZODOZERI::ModelHandler;
using ROZOZODOZERI::ModelMetaData;

namespace {

// Centimetres
constexpr float UNKNOWN_SIZE = 50; ///< in all three directions

/// Of the middle of what hangs at a wall. What is lower than deep is used from above, like a washbasin, and
/// cupboards leave room for a worktop below them.
float usualHeightOf(const Vector3& size) {
    if (size.y() < size.z()) return 85;
    return size.z() > PlaceFinder::DEEPEST_PICTURE ? 145 + size.y() / 2 : 150;
}

/// A few centimetres more or less, so that the faces of overlapping boxes don't flicker.
float vary(float length) {
    constexpr int MOST = 5;
    QRandomGenerator& random = *QRandomGenerator::global();
    const auto offset = static_cast<float>(random.bounded(1, MOST + 1));
    return offset < length && random.bounded(2) == 0 ? length - offset : length + offset;
}

BASE::Scaling scalingFor(const Vector3& size, BASE::Geometry& cube) {
    const Vector3 own = cube.getMax() - cube.getMin();
    return {size.x() / own.x(), size.y() / own.y(), size.z() / own.z()};
}

} // namespace

AddObjectManipulator::AddObjectManipulator() = default;

AddObjectManipulator::~AddObjectManipulator() = default;

bool AddObjectManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_ADD_OBJECT);
    m_guard.keepSceneMoving();
    auto* const enter = event->type() == QEvent::DragEnter ? static_cast<QDropEvent*>(event) : nullptr;

    // The preview is part of the building while it lasts: the lock keeps it from being saved.
    m_valid = enter && handleInitDragEnterEvent(*enter) && m_guard.lock() && initializePreviewObject();
    if (!m_valid) {
        event->ignore();
        cancel();
        return false;
    }
    asksForCopy(enter->keyboardModifiers()); // a key that is held from the start asks for none
    acceptAsCopy(*enter);
    return true;
}

bool AddObjectManipulator::handleInitDragEnterEvent(const QDropEvent& event) {
    focusView();
    const QList<QUrl> urls = listDraggedUrls(event, HtmlAddress::LAST);
    for (const QUrl& url : urls) {
        m_url = url;
        if (takeWarehouseModel(url) || takeLocalFile(url) || takeCatalogModel(url)) return true;
    }
    if (urls.isEmpty()) return false;
    if (std::all_of(urls.begin(), urls.end(), [](const QUrl& url) { return url.isLocalFile(); })) {
        showRefusal(QObject::tr(
            "Das kann nicht eingefügt werden.::Eigene Modelle brauchen das Format 3DS oder KMZ."));
    } else {
        logError("Error while loading model download. Metadata are invalid.");
        refuseArticle(urls);
    }
    return false;
}

bool AddObjectManipulator::takeWarehouseModel(const QUrl& url) {
    m_modelId = ROZOZODOZERI::UrlManager::getInstance()->getWarehouseModelId(url);
    if (m_modelId.isEmpty()) return false;
    m_kind = E_DMT_WAREHOUSE;
    m_name = QObject::tr("3D-Warehaus-Objekt einladen.");
    m_modelFile = ModelHandler().startDownloadKMZ(m_modelId);
    return true;
}

bool AddObjectManipulator::takeLocalFile(const QUrl& url) {
    if (!LocalModelCopy::isModelFile(url.toLocalFile())) return false;
    m_kind = E_DMT_LOCAL_FILE;
    m_name = QObject::tr("Lokales Objekt einladen.");
    m_modelFile = url.toLocalFile();
    return true;
}

bool AddObjectManipulator::takeCatalogModel(const QUrl& url) {
    m_metaData = ModelHandler().getModelMetaData(url);
    if (!m_metaData) return false;
    m_kind = E_DMT_CATALOG;
    m_name = QObject::tr("Objekt aus dem Katalog einladen.");
    m_modelId = m_metaData->getCatalogId();
    m_modelFile = m_metaData->getLocalPath();

    const ModelMetaData::E_ModelType type = m_metaData->getModelType();
    m_isBreakthrough = type == ModelMetaData::E_MT_WINDOW || type == ModelMetaData::E_MT_DOOR;
    if (m_isBreakthrough) m_guard.setCode(E_PEC_ADD_OPENING);
    if (m_metaData->getVersion() == 0)
        logError("Error while loading model download. Version data are invalid.");
    ModelHandler().startDownloadModel(m_metaData);
    return true;
}

bool AddObjectManipulator::manipulate(QEvent* event) {
    switch (event->type()) {
    case QEvent::DragEnter:
        acceptAsCopy(*static_cast<QDropEvent*>(event));
        return true;
    case QEvent::DragMove:
        handleDragMove(*static_cast<QDropEvent*>(event));
        return true;
    case QEvent::DragLeave:
        // It has been let go, and not cancelled or taken out of the view.
        if (QGuiApplication::mouseButtons() == Qt::NoButton && !m_refusal.isEmpty()) showRefusal(m_refusal);
        event->ignore();
        cancel();
        return true;
    case QEvent::Drop:
        m_dropAllowed ? acceptAsCopy(*static_cast<QDropEvent*>(event)) : event->ignore();
        setManipulationState(m_dropAllowed ? E_MS_READY : E_MS_CANCELLED);
        return true;
    default:
        if (!passesDuringDrag(event->type())) cancel();
        return false;
    }
}

void AddObjectManipulator::handleDragMove(QDropEvent& event) {
    if (asksForCopy(event.keyboardModifiers()) && m_dropAllowed) {
        queuePlacement();
        leavePreviewCopy();
    }

    WRAPPER::BackwardMapping::Objects ignored(m_copies.begin(), m_copies.end());
    ignored.push_back(m_object);
    const std::optional<Stand> place = m_places->placeAt(event.pos(), ignored);
    m_refusal = place ? place->refusal : m_places->refusalOf(nullptr);
    m_dropAllowed = m_refusal.isEmpty();
    if (m_dropAllowed) {
        putTo(*place);
        m_isTooLarge = place->footing == WORKBENCH::Footing::NO_ROOM;
        acceptAsCopy(event);
    } else {
        m_object->setVisibility(false);
        if (m_object->getParent()) WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
        event.ignore();
    }
    highlight(m_dropAllowed ? m_parentObject : nullptr);
}

void AddObjectManipulator::highlight(const ObjectPtr& carrier) {
    if (carrier == m_highlighted) return;
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    if (m_highlighted) mapping.updateSystemGlow(m_highlighted, BASE::E_SG_OFF);
    if (carrier) mapping.updateSystemGlow(carrier, BASE::E_SG_DROP_PARENT);
    m_highlighted = carrier;
}

// The preview

bool AddObjectManipulator::initializePreviewObject() {
    const BASE::BaseObjectPtr found =
        BASE::BaseRegistry::getInstance()->getObjectByName(WORKBENCH::STATIC_PREVIEW_CUBE);
    auto* const cube = dynamic_cast<BASE::Geometry*>(found.get());
    if (!cube) return false;
    m_object = new MODEL::Object;
    m_object->setGeometry(cube->createCopy());
    m_object->setScaling(scalingFor(previewSize(), *cube));
    m_object->setVisibility(false);
    m_object->setValidParents(m_metaData ? m_metaData->getValidParents()
                                         : std::vector{E_VP_GROUND, E_VP_CEILING, E_VP_WALL});
    const SmartPtr<MODEL::Floorplan> plan = m_workSpace->getProject()->getFloorplan(m_guard.token());
    const float floor = plan ? float(plan->getTranslation().yTrans()) : 0;
    m_object->setTranslation(Vector3(0, floor + usualHeightOf(previewSize()), 0));
    const bool isDoor = m_metaData && m_metaData->getModelType() == ModelMetaData::E_MT_DOOR;
    m_places.emplace(m_object, m_isBreakthrough, plan,
                     isDoor ? std::optional(floor + previewSize().y() / 2) : std::nullopt);
    TOOLBOX::CollisionHandler::getInstance()->addObject(m_object);
    return true;
}

Vector3 AddObjectManipulator::previewSize() const {
    return m_metaData ? WORKBENCH::catalogSizeOf(*m_metaData)
                      : Vector3(UNKNOWN_SIZE, UNKNOWN_SIZE, UNKNOWN_SIZE);
}

void AddObjectManipulator::queuePlacement() {
    auto* const wall = m_isBreakthrough ? dynamic_cast<MODEL::Wall*>(m_parentPlane->getParent()) : nullptr;
    if (!wall) {
        m_placements.push_back({m_object->getParent(), m_object->getTranslation(), m_object->getRotation()});
        return;
    }
    const Vector3 centre = m_parentPlane->getWorldMatrix() * m_object->getTranslation().toVector3();
    m_placements.push_back({wall, wall->getWorldMatrix().inverted() * centre, {}});
}

void AddObjectManipulator::leavePreviewCopy() {
    Vector3 size = previewSize();
    if (WORKBENCH::surfaceBelow(*m_object) == MODEL::E_PLANE_INNERWALL)
        size.setZ(vary(size.z())); // what hangs beside it takes its height
    else
        size.setY(vary(size.y()));
    const ObjectPtr copy = copyObject();
    copy->setScaling(scalingFor(size, *copy->getGeometry()));
    WORKBENCH::attachObject(copy, copy->getParent()); // what comes next goes beside it
    WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(copy, copy->getParent());
}

void AddObjectManipulator::removePreview() {
    m_workSpace->deselectAll();
    if (!m_object) return;
    highlight(nullptr);
    m_workSpace->clearCollisionVisualisation();
    TOOLBOX::CollisionHandler::getInstance()->removeObject(m_object);

    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    for (const ObjectPtr& copy : m_copies)
        if (WORKBENCH::detachObject(copy, copy->getParent())) mapping.removeObject(copy);
    if (WORKBENCH::detachObject(m_object, m_object->getParent())) mapping.removeObject(m_object);
    m_copies.clear();
    m_places.reset();
    m_object = nullptr;
}

// The end

bool AddObjectManipulator::finishManipulation() {
    queuePlacement();
    removePreview();
    if (!drop()) {
        cancel();
        return true;
    }
    withdrawLastRefusal();
    if (m_isTooLarge) showRefusal(PlaceFinder::adviceForLargeRug(), E_ST_INFO);
    return true;
}

bool AddObjectManipulator::abort() {
    logStatus("Add Object Manipulator had been aborted");
    removePreview();
    return true;
}

} // namespace Brenlix::MANIPULATION
