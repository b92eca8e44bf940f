#include "manipulation/ManipulatorFactory.h"

#include "globals/logging/logging.h"
#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/WindowManager.h"
#include "gui/widgetNames.h"
#include "manipulation/lookup.h"
#include "manipulation/materials/AddMaterialManipulator.h"
#include "manipulation/objects/AddObjectManipulator.h"
#include "manipulation/objects/DeleteObjectManipulator.h"
#include "manipulation/objects/MoveLightManipulator.h"
#include "manipulation/objects/MoveObjectKeyManipulator.h"
#include "manipulation/objects/MoveObjectManipulator.h"
#include "manipulation/objects/RotateObjectManipulator.h"
#include "manipulation/objects/ScaleObjectManipulator.h"
#include "manipulation/plan/CoatWallManipulator.h"
#include "manipulation/plan/CreateWallPointManipulator.h"
#include "manipulation/plan/DeleteWallPointManipulator.h"
#include "manipulation/plan/GroundPlotManipulator.h"
#include "manipulation/plan/MoveWallPointManipulator.h"
#include "model/GroundArea.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/WebWidget.h"
#include "widgets/LightWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/ModelQueryManager.h"
#include "workbench/scene/modelQueries.h"

#include <QDropEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QMouseEvent>
#include <algorithm>
#include <map>
#include <set>
#include <utility>

namespace Brenlix::MANIPULATION {

using ROZOZODOZERI::UrlManager;
using WORKBENCH::WorkSpace;

namespace {

constexpr int HOLD_TO_MOVE_MS = 750;

GUI::DockContainerWidget* findInfoDock() {
    if (!GUI::WindowManager::hasInstance()) return nullptr;
    return qobject_cast<GUI::DockContainerWidget*>(
        GUI::WindowManager::getInstance()->getWidget(GUI::RIGHT_DOCK));
}

/// Shows a page of the right-hand dock.
void showInfoWidget(const QString& page, bool openDock) {
    GUI::DockContainerWidget* const dock = findInfoDock();
    if (!dock) return;
    GUI::WindowManager* const windows = GUI::WindowManager::getInstance();
    if (openDock && !windows->isDockPanelVisible(Qt::RightDockWidgetArea))
        windows->toggleDockAreaButton(Qt::RightDockWidgetArea);
    dock->showWidget(page);
}

/// The keys that start a gesture, by working mode.
std::map<int, std::set<int>> defineValidKeys() {
    return {{WorkSpace::E_WM_FLOORPLAN,
             {Qt::Key_Down, Qt::Key_Up, Qt::Key_Left, Qt::Key_Right, Qt::Key_Plus, Qt::Key_Minus,
              Qt::Key_Delete, Qt::Key_Backspace}},
            {WorkSpace::E_WM_OBJECTS,
             {Qt::Key_Down, Qt::Key_Up, Qt::Key_Left, Qt::Key_Right, Qt::Key_Plus, Qt::Key_Minus,
              Qt::Key_Asterisk, Qt::Key_Underscore}}};
}

bool reportMiss(bool hit) {
    if (!hit) logError("A query could not be performed.");
    return hit;
}

} // namespace

ManipulatorFactory::ManipulatorFactory() = default;
ManipulatorFactory::~ManipulatorFactory() = default;

ManipulatorPtr ManipulatorFactory::createManipulator(QEvent* event) {
    if (!reinit()) return nullptr;
    switch (event->type()) {
    case QEvent::MouseButtonPress:
        return createMouseButtonPressedManipulator(*static_cast<QMouseEvent*>(event));
    case QEvent::MouseMove:
        return createMouseMoveManipulator(*static_cast<QMouseEvent*>(event));
    case QEvent::KeyPress:
        return createKeyPressManipulator(static_cast<QKeyEvent*>(event)->key());
    case QEvent::DragEnter:
        return createDragEnterManipulator();
    case QEvent::Drop:
        return createDropManipulator(*static_cast<QDropEvent*>(event));
    case QEvent::MouseButtonRelease:
        m_held.reset();
        selectClicked(*static_cast<QMouseEvent*>(event));
        return nullptr;
    case QEvent::MouseButtonDblClick:
        handleDoubleClick(*static_cast<QMouseEvent*>(event));
        return nullptr;
    default:
        return nullptr;
    }
}

bool ManipulatorFactory::reinit() {
    m_workSpace = WorkSpace::getActiveWorkspace();
    if (!m_workSpace || m_workSpace->isLocked()) {
        logWarning(m_workSpace ? "The workspace is locked." : "The workspace is NULL.");
        return false;
    }
    m_query = m_workSpace->getQueryManager(0);
    if (!m_query) logError("Could not resolve query manager.");
    return m_query;
}

ManipulatorPtr ManipulatorFactory::createMouseButtonPressedManipulator(const QMouseEvent& event) {
    const WorkSpace::E_WorkingMode mode = m_workSpace->getWorkingMode();
    const bool takesMiddleButton = event.button() == Qt::MiddleButton && mode == WorkSpace::E_WM_FLOORPLAN;
    if (!takesMiddleButton && (event.button() != Qt::LeftButton || !reportMiss(pickForPress(event))))
        return nullptr;
    if (m_workSpace->getInputUsageHint() == WorkSpace::E_IU_MOVE_LIGHT)
        pickLightNearby(event.pos());
    else
        leaveLight();

    switch (mode) {
    case WorkSpace::E_WM_FLOORPLAN:
        if (ManipulatorPtr tool = createGroundPlotTool()) return tool;
        return createWallTool();
    case WorkSpace::E_WM_WALLS_AND_FLOORS:
        return createLeftMouseButtonPressedWMPlanesManipulator();
    case WorkSpace::E_WM_OBJECTS:
        return createLeftMouseButtonPressedWMObjectsManipulator(event);
    default:
        return nullptr;
    }
}

ManipulatorPtr ManipulatorFactory::createLeftMouseButtonPressedWMPlanesManipulator() {
    if (isPicked(WIDGETS::LightWidget::ms_kRTTI)) return createLightTool();
    if (!isPicked(MODEL::Plane::ms_kRTTI) ||
        m_workSpace->getInputUsageHint() != WorkSpace::E_IU_REMOVE_TEXTURE)
        return nullptr;
    return new CoatWallManipulator(m_query->getResultObjectId());
}

ManipulatorPtr
ManipulatorFactory::createLeftMouseButtonPressedWMObjectsManipulator(const QMouseEvent& event) {
    if (isPicked(WIDGETS::LightWidget::ms_kRTTI)) return createLightTool();
    if (!isPicked(MODEL::Object::ms_kRTTI)) {
        m_workSpace->deselectAll();
        return nullptr;
    }
    const std::string id = m_query->getResultObjectId();
    switch (m_workSpace->getInputUsageHint()) {
    case WorkSpace::E_IU_SELECT_OBJECT:
        m_held.emplace(event);
        selectObject();
        showInfoWidget(GUI::OBJECT_INFO_PAGE, false);
        return nullptr;
    case WorkSpace::E_IU_MOVE_OBJECT:
        return new MoveObjectManipulator(id);
    case WorkSpace::E_IU_DELETE_OBJECT:
        return new DeleteObjectManipulator(id);
    default:
        return createObjectTool(id);
    }
}

ManipulatorPtr ManipulatorFactory::createMouseMoveManipulator(const QMouseEvent& event) {
    if (m_workSpace->getWorkingMode() == WorkSpace::E_WM_FLOORPLAN) return createWallTool();

    // The release may have come while the workspace was locked.
    if (!event.buttons().testFlag(Qt::LeftButton)) m_held.reset();
    if (m_workSpace->getWorkingMode() != WorkSpace::E_WM_OBJECTS || !m_held ||
        m_held->heldUntil(event) < HOLD_TO_MOVE_MS || m_workSpace->getNumAllSelected() == 0)
        return nullptr;
    const QPoint position = m_held->position();
    m_held.reset();
    m_workSpace->setInputUsageHint(WorkSpace::E_IU_MOVE_OBJECT);
    return new MoveObjectManipulator(m_workSpace->getAllSelectedIds().front(), position);
}

ManipulatorPtr ManipulatorFactory::createKeyPressManipulator(int key) {
    if (!isKeyValid(key)) return nullptr;
    const WorkSpace::E_InputUsage tool = m_workSpace->getInputUsageHint();
    if (m_workSpace->getWorkingMode() == WorkSpace::E_WM_FLOORPLAN)
        return tool == WorkSpace::E_IU_SELECT_WALL_POINT ? createWallTool() : createGroundPlotTool();

    const std::vector<std::string> selected = m_workSpace->getAllSelectedIds();
    if (selected.size() != 1 || !lookUp<MODEL::Object>(selected.front())) return nullptr;
    if (tool == WorkSpace::E_IU_MOVE_OBJECT) return new MoveObjectKeyManipulator(selected.front());
    return createObjectTool(selected.front());
}

/// Delete, pressed next, is not meant for it.
void ManipulatorFactory::leaveLight() {
    m_workSpace->selectLight(std::string());
}

ManipulatorPtr ManipulatorFactory::createDragEnterManipulator() {
    leaveLight();
    if (m_workSpace->getWorkingMode() == WorkSpace::E_WM_OBJECTS) return new AddObjectManipulator;
    if (m_workSpace->getWorkingMode() == WorkSpace::E_WM_WALLS_AND_FLOORS) return new AddMaterialManipulator;
    return nullptr;
}

ManipulatorPtr ManipulatorFactory::createDropManipulator(const QDropEvent& event) {
    if (m_workSpace->getWorkingMode() != WorkSpace::E_WM_WALLS_AND_FLOORS || !event.mimeData() ||
        event.mimeData()->urls().isEmpty())
        return nullptr;
    if (!reportMiss(m_query->performQuery(event.pos().x(), event.pos().y(), true, {})) ||
        !isPicked(MODEL::Plane::ms_kRTTI))
        return nullptr;
    return new CoatWallManipulator(m_query->getResultObjectId(), event.mimeData()->urls().front());
}

ManipulatorPtr ManipulatorFactory::createWallTool() {
    switch (m_workSpace->getInputUsageHint()) {
    case WorkSpace::E_IU_CREATE_WALL_POINT:
        return new CreateWallPointManipulator;
    case WorkSpace::E_IU_SELECT_WALL_POINT:
        return new MoveWallPointManipulator;
    case WorkSpace::E_IU_DELETE_WALL_POINT:
        return new DeleteWallPointManipulator;
    default:
        return nullptr;
    }
}

ManipulatorPtr ManipulatorFactory::createGroundPlotTool() {
    switch (m_workSpace->getInputUsageHint()) {
    case WorkSpace::E_IU_MOVE_GROUND_PLOT:
        return new GroundPlotManipulator(E_GPO_TRANSLATE);
    case WorkSpace::E_IU_SCALE_GROUND_PLOT:
        return new GroundPlotManipulator(E_GPO_SCALE);
    default:
        return nullptr;
    }
}

ManipulatorPtr ManipulatorFactory::createLightTool() {
    if (m_workSpace->getInputUsageHint() != WorkSpace::E_IU_MOVE_LIGHT) return nullptr;
    return new MoveLightManipulator(m_query->getResultObjectId());
}

ManipulatorPtr ManipulatorFactory::createObjectTool(const std::string& objectId) {
    switch (m_workSpace->getInputUsageHint()) {
    case WorkSpace::E_IU_ROTATE_OBJECT:
        return new RotateObjectManipulator(objectId);
    case WorkSpace::E_IU_SCALE_OBJECT:
        return new ScaleObjectManipulator(objectId);
    default:
        return nullptr;
    }
}

void ManipulatorFactory::handleDoubleClick(const QMouseEvent& event) {
    if (event.button() != Qt::LeftButton || !pickForDoubleClick(event)) return;
    const WorkSpace::E_WorkingMode mode = m_workSpace->getWorkingMode();
    const bool outdoors = !m_query->isResultValid() || isPicked(MODEL::GroundArea::ms_kRTTI);

    if (mode == WorkSpace::E_WM_NONE) return;
    if (mode == WorkSpace::E_WM_FLOORPLAN) {
        if (outdoors || isPicked(WIDGETS::WallWidget::ms_kRTTI) ||
            isPicked(WIDGETS::WallPointWidget::ms_kRTTI) || isPicked(WIDGETS::RoomWidget::ms_kRTTI))
            showInfoWidget(GUI::FLOORPLAN_PAGE, true);
    } else if (outdoors) {
        showInfoWidget(GUI::SUN_PAGE, true);
    } else if (isPicked(WIDGETS::LightWidget::ms_kRTTI)) {
        showInfoWidget(GUI::LIGHT_PAGE, true);
    } else if (mode == WorkSpace::E_WM_WALLS_AND_FLOORS) {
        showPickedMaterial();
    } else if (isPicked(MODEL::Object::ms_kRTTI)) {
        if (m_workSpace->getInputUsageHint() == WorkSpace::E_IU_SELECT_OBJECT) m_held.emplace(event);
        selectObject();
        showInfoWidget(GUI::OBJECT_PAGE, true);
    }
}

void ManipulatorFactory::showPickedMaterial() {
    const SmartPtr<MODEL::Plane> plane = lookUp<MODEL::Plane>(m_query->getResultObjectId());
    if (!plane || !plane->getGeometry()) return;
    const auto layer = plane->getGeometry()->getMaterialLayer(0);
    GUI::DockContainerWidget* const dock = findInfoDock();
    auto* const browser =
        dock ? qobject_cast<GUI::BrowserWidget*>(dock->getWidget(GUI::MATERIAL_INFO_PAGE)) : nullptr;
    if (!layer || !layer->getMaterial() || !browser) return;

    // What isn't from the catalog calls for no page, but one that shows must not go on telling of another.
    const BASE::Material& material = *layer->getMaterial();
    const bool isArticle = !material.getCatalogId().empty();
    browser->getWebWidget()->load(UrlManager::getInstance()->getUrl(
        UrlManager::E_UT_MATERIAL_PAGE,
        QString::fromStdString(isArticle ? material.getCatalogId() : material.getName())));
    if (isArticle) showInfoWidget(GUI::MATERIAL_INFO_PAGE, true);
}

bool ManipulatorFactory::pickForPress(const QMouseEvent& event) {
    const Qt::KeyboardModifiers modifiers = event.modifiers();
    const bool byBoxes = modifiers == (Qt::ControlModifier | Qt::ShiftModifier);
    m_clicked.reset();
    if (byBoxes || modifiers == Qt::ControlModifier || modifiers == Qt::ShiftModifier) {
        const bool hit = pickBehindSelection(event, !byBoxes);
        if (!dragsObjects()) return hit;
        if (hit && !isPicked(WIDGETS::LightWidget::ms_kRTTI))
            m_clicked.emplace(Clicked{Press(event), m_query->getResultObjectId()});
    }
    if (m_workSpace->getWorkingMode() == WorkSpace::E_WM_WALLS_AND_FLOORS &&
        m_workSpace->getInputUsageHint() == WorkSpace::E_IU_REMOVE_TEXTURE)
        return m_query->searchObject(event.x(), event.y(), &MODEL::Plane::ms_kRTTI, true, {});
    return m_query->performQuery(event.x(), event.y(), true, {});
}

bool ManipulatorFactory::pickBehindSelection(const QMouseEvent& event, bool exactTriangles) {
    const std::vector<std::string> selected = m_workSpace->getAllSelectedIds();
    const auto pickBehind = [&](const std::vector<std::string>& passed) {
        return m_query->performQueryFilterID(event.x(), event.y(), exactTriangles, passed);
    };
    std::vector<std::string> passed;
    bool isBehind = false;
    while (pickBehind(passed) && isPicked(MODEL::Object::ms_kRTTI)) {
        passed.push_back(m_query->getResultObjectId());
        const bool isSelected = std::count(selected.begin(), selected.end(), passed.back()) > 0;
        if (isBehind && !isSelected) return true;
        isBehind |= isSelected;
    }
    return pickBehind(selected); // from the front again
}

/// From above, its marker is tiny.
void ManipulatorFactory::pickLightNearby(const QPoint& pixel) {
    const auto isLight = [this] { return isPicked(WIDGETS::LightWidget::ms_kRTTI); };
    if (isLight()) return;
    for (const QPoint& place : pixelsAround(pixel))
        if (m_query->performQuery(place.x(), place.y(), true, {}) && isLight()) return;
    m_query->performQuery(pixel.x(), pixel.y(), true, {});
}

bool ManipulatorFactory::pickForDoubleClick(const QMouseEvent& event) {
    const Qt::KeyboardModifiers modifiers = event.modifiers();
    const bool byBoxes = modifiers == (Qt::ControlModifier | Qt::AltModifier);
    if (byBoxes || modifiers == Qt::ControlModifier)
        return reportMiss(
            m_query->performQueryFilterID(event.x(), event.y(), !byBoxes, m_workSpace->getAllSelectedIds()));
    if (modifiers == Qt::AltModifier)
        return reportMiss(m_query->performQuery(event.x(), event.y(), false, {}));
    m_query->performQuery(event.x(), event.y(), true, {});
    return true; // a miss is the sky
}

bool ManipulatorFactory::isPicked(const BASE::ClassRecord& kind) const {
    return WORKBENCH::isObjectDerivedFrom(m_query->getResultObjectId(), kind.getName());
}

bool ManipulatorFactory::isKeyValid(int key) const {
    static const std::map<int, std::set<int>> validKeys = defineValidKeys();
    const auto keys = validKeys.find(m_workSpace->getWorkingMode());
    return keys != validKeys.end() && keys->second.count(key) > 0;
}

bool ManipulatorFactory::dragsObjects() const {
    const WorkSpace::E_InputUsage tool = m_workSpace->getInputUsageHint();
    return tool == WorkSpace::E_IU_MOVE_OBJECT || tool == WorkSpace::E_IU_ROTATE_OBJECT ||
           tool == WorkSpace::E_IU_SCALE_OBJECT;
}

void ManipulatorFactory::selectClicked(const QMouseEvent& release) {
    const auto clicked = std::exchange(m_clicked, std::nullopt);
    if (clicked && clicked->press.isClick(release))
        WORKBENCH::ManipulationHelper::checkAndSetObjectSelection(clicked->id);
}

void ManipulatorFactory::selectObject() {
    WORKBENCH::ManipulationHelper::checkAndSetObjectSelection(m_query->getResultObjectId());
}

} // namespace Brenlix::MANIPULATION
