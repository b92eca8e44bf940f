#include "workbench/floorconstruct/ConstructionSpace.h"

#include "globals/settings/PresetManager.h"
#include "globals/units/MeasurementManager.h"
#include "toolbox/Toolboxhelpers.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"

namespace Brenlix::WORKBENCH {

using namespace FLOORCONSTRUCT;
using namespace WIDGETS;

namespace {

constexpr const char* BOTTOM_LEVEL = "BottomLevel";
constexpr const char* TOP_LEVEL = "TopLevel";

void applyPresets(FloorConstruct& construct) {
    construct.setWallThickness(PresetManager::getPreset(E_PV_WALL_STRENGTH).toFloat());
    construct.setBaseBoardThickness(PresetManager::getPreset(E_PV_ENDSTRIP_STRENGTH).toFloat());
    construct.setBaseBoardHeight(PresetManager::getPreset(E_PV_ENDSTRIP_HEIGHT).toFloat());
    construct.setRoomHeight(PresetManager::getPreset(E_PV_ROOM_HEIGHT).toFloat());
    construct.setBaseBoardsEnabled(PresetManager::getPreset(E_PV_SHOW_ENDSTRIPS).toBool());
    construct.setTopPlanesEnabled(PresetManager::getPreset(E_PV_SHOW_TOP_PLANES).toBool());
}

void addPreviewWidget(const SmartPtr<Widget>& widget, E_WidgetState state) {
    widget->setVisibility(false);
    widget->setState(state);
    WidgetManager::getInstance()->addWidget(widget, true);
}

/// The element factory has registered the label as one of the drawing, which would go with it.
void keepAsPreview(const SmartPtr<OverlayWidget>& label, const char* name) {
    OverlayWidgetManager& overlays = *OverlayWidgetManager::getInstance();
    overlays.removeOverlayWidget(label);
    label->setName(name);
    label->setState(E_WS_SELECTED);
    overlays.addOverlayWidget(label, true);
}

} // namespace

ConstructionSpace* ConstructionSpace::s_instance = nullptr;

ConstructionSpace* ConstructionSpace::getInstance() {
    if (!s_instance) s_instance = new ConstructionSpace;
    return s_instance;
}

ConstructionSpace::ConstructionSpace()
    : m_bottomLevel(new MODEL::Level(0.0, BOTTOM_LEVEL)),
      m_topLevel(new MODEL::Level(PresetManager::getPreset(E_PV_ROOM_HEIGHT).toFloat(), TOP_LEVEL)),
      m_floorConstruct(new FloorConstruct), m_guiStateDelegate(std::make_unique<GuiStateDelegate>()),
      m_updateEventHandler(
          std::make_unique<ConstructionSpaceUpdateEventHandler>(m_staticElements, m_floorConstruct)) {}

ConstructionSpace::~ConstructionSpace() {
    clear();
    s_instance = nullptr;
}

void ConstructionSpace::initialize() {
    clear();
    connect(MeasurementManager::getInstance(), &MeasurementManager::constructionMeasurementUnitChanged, this,
            &ConstructionSpace::updateMeasurementUnit);
    createStaticWidgets();
    m_updateEventHandler->undoRedoTriggered(); // the view may have had its size before
}

void ConstructionSpace::createStaticWidgets() {
    constexpr float PREVIEW_WALL_WIDTH = 8.0f;

    const SmartPtr<WallPointWidget> point = createGuide<WallPointWidget>(E_WT_WALL_POINT);
    point->setName("STATIC_PREVIEW_WALLPOINT_WIDGET");
    addPreviewWidget(point, E_WS_SELECTED);
    m_staticElements.previewPoint = new ConstructPoint({}, nullptr, point, nullptr);

    m_staticElements.markerWallPointWidget = createGuide<WallPointWidget>(E_WT_WALL_POINT);
    addPreviewWidget(m_staticElements.markerWallPointWidget, E_WS_NONE);

    const SmartPtr<AngleOverlayWidget> angle = ElementFactory::createAngleOverlay();
    keepAsPreview(angle, "STATIC_PREVIEW_ANGLE_OVERLAY_WIDGET");
    m_staticElements.previewAnglePoint = new ConstructPoint({}, nullptr, nullptr, angle);

    const SmartPtr<WallLengthOverlayWidget> length = ElementFactory::createWallLengthOverlay();
    keepAsPreview(length, "STATIC_PREVIEW_WALLLENGTH_OVERLAY_WIDGET");
    const SmartPtr<WallWidget> line = createGuide<WallWidget>(E_WT_WALL);
    line->setShape(ElementFactory::createWallShape(PREVIEW_WALL_WIDTH));
    addPreviewWidget(line, E_WS_SELECTED);
    m_staticElements.previewEdge = new ConstructEdge(nullptr, line, nullptr, nullptr, length);
}

void ConstructionSpace::clear() {
    removeFloorConstructElements();
    m_guiStateDelegate->constructVoidSelection();
    if (const SmartPtr<AreaOverlayWidget> area = OverlayWidgetManager::getInstance()->getAreaLabel()) {
        area->setShowArea(false);
        area->setArea(0.0f);
        OverlayWidgetManager::getInstance()->updateOverlayWidget(area);
    }
    m_floorConstruct->clear();
    applyPresets(*m_floorConstruct);
    placeLevels();
    m_guiStateDelegate->isSketchChanged(true);
    m_snappingEnabled = true;
}

void ConstructionSpace::removeFloorConstructElements() {
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints())
        ElementFactory::removeFromScene(*point);
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges())
        ElementFactory::removeFromScene(*edge);
    WidgetManager::getInstance()->removeWidget(m_floorConstruct->getRoomWidget());
}

SmartPtr<FloorConstruct> ConstructionSpace::getFloorConstruct() const {
    return m_floorConstruct;
}

SmartPtr<MODEL::Level> ConstructionSpace::getBottomLevel() {
    if (!m_bottomLevel) m_bottomLevel = new MODEL::Level(0.0, BOTTOM_LEVEL);
    return m_bottomLevel;
}

SmartPtr<MODEL::Level> ConstructionSpace::getTopLevel() {
    if (!m_topLevel) m_topLevel = new MODEL::Level(m_floorConstruct->getRoomHeight(), TOP_LEVEL);
    return m_topLevel;
}

void ConstructionSpace::setTopLevel(SmartPtr<MODEL::Level> level) {
    m_topLevel = level;
    if (!level || level->getHeight() == double(m_floorConstruct->getRoomHeight())) return;
    m_floorConstruct->setRoomHeight(float(level->getHeight()));
    m_guiStateDelegate->roomHeightChanged(m_floorConstruct->getRoomHeight());
}

void ConstructionSpace::placeLevels() {
    getBottomLevel()->setHeight(0.0);
    getTopLevel()->setHeight(m_floorConstruct->getRoomHeight());
}

BASE::Vector3 ConstructionSpace::getRoomCenter() const {
    return getRoomCenter(m_floorConstruct->getPositions(), m_floorConstruct->getRoomHeight());
}

BASE::Vector3 ConstructionSpace::getRoomCenter(const std::vector<BASE::Vector2>& corners, double height) {
    if (corners.size() < FloorConstruct::FEWEST_CORNERS) return {};
    const BASE::Vector2 centroid = TOOLBOX::Toolboxhelpers::getPolygonCentroid(corners);
    return {centroid.x(), float(height * 2.0 / 3.0), centroid.y()};
}

void ConstructionSpace::updateGuiData() {
    GuiStateEditor panel(m_floorConstruct);
    unsigned int index = 0;
    if (m_floorConstruct->getSelectedPointIdx(&index)) panel.updateConstructionPointGuiParam(index);
    if (m_floorConstruct->getSelectedEdgeIdx(&index)) panel.updateConstructionEdgeGuiParam(index);
    if (m_floorConstruct->isSelected()) panel.updateConstructionRoomGuiParam();
}

void ConstructionSpace::updateRoomData() {
    m_guiStateDelegate->roomHeightChanged(m_floorConstruct->getRoomHeight());
    m_guiStateDelegate->wallThicknessChanged(m_floorConstruct->getWallThickness());
    m_guiStateDelegate->baseboardEnableChanged(m_floorConstruct->getBaseBoardsEnabled());
    m_guiStateDelegate->isSketchChanged(m_floorConstruct->isSketch());
}

void ConstructionSpace::updateLanguage() {
    if (const SmartPtr<AreaOverlayWidget> area = OverlayWidgetManager::getInstance()->getAreaLabel())
        area->setDynamicText(QObject::tr("Grundfläche: %0"));
    updateMeasurementUnit();
}

void ConstructionSpace::updateMeasurementUnit() {
    // A label writes its text when it is given a value, also the one that it has.
    OverlayWidgetManager& overlays = *OverlayWidgetManager::getInstance();
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints()) {
        point->getAngleOverlay()->setAngle(point->getAngleOverlay()->getAngle());
        overlays.updateOverlayWidget(point->getAngleOverlay());
    }
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges()) {
        edge->getLengthOverlay()->setWallLength(edge->getLengthOverlay()->getWallLength());
        overlays.updateOverlayWidget(edge->getLengthOverlay());
    }
    if (const SmartPtr<AreaOverlayWidget> area = overlays.getAreaLabel()) {
        area->setArea(area->getArea());
        overlays.updateOverlayWidget(area);
    }
    overlays.updateUnitLabel();
}

} // namespace Brenlix::WORKBENCH
