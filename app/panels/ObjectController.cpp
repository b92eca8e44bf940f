#include "app/panels/ObjectController.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/panels/ObjectPropertiesWidget.h"
#include "gui/widgetNames.h"
#include "model/Object.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/WebWidget.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/objectTree.h"

#include <cmath>
#include <utility>

namespace Brenlix {

using WORKBENCH::ManipulationHelper;
using WORKBENCH::WorkSpace;
using Panel = GUI::ObjectPropertiesWidget;

void ObjectController::initGui() {
    m_panel = new Panel(nullptr);
    addPage(GUI::OBJECT_PAGE, m_panel);
    showProperties({});
    showEnabledSections();
    showRotationAxes();
    connect(m_panel, &Panel::changeStarted, this, &ObjectController::startChange);
    connect(m_panel, &Panel::widgetSetOption, this, &ObjectController::setOption);
    connect(m_panel, &Panel::changeFinished, this, &ObjectController::finishChange);

    const WorkSpace* const space = &workSpace();
    connect(space, &WorkSpace::updateSelectedObject, this, &ObjectController::showProperties);
    connect(space, &WorkSpace::rotationAxisSetupChanged, this, &ObjectController::showRotationAxes);
    connect(space, &WorkSpace::selectionChanged, this, [this] {
        m_hasSelectionChanged = true;
        followSoon();
    });
    connect(space, &WorkSpace::enableObjectProperties, this, [this](bool move, bool rotate, bool scale) {
        m_mayMove = move;
        m_mayRotate = rotate;
        m_mayScale = scale;
        followSoon();
    });
    connect(space, &WorkSpace::lockReleased, this, [this] {
        if (m_awaitsLock) finishChange();
    });
}

void ObjectController::updateLanguage() {
    m_shownSubject.clear(); // the dock has emptied the page
    showCatalogPage();
}

// From the workspace to the panel

void ObjectController::followSoon() {
    if (!std::exchange(m_isFollowing, true))
        QMetaObject::invokeMethod(this, &ObjectController::follow, Qt::QueuedConnection);
}

void ObjectController::follow() {
    m_isFollowing = false;
    if (std::exchange(m_hasSelectionChanged, false)) {
        if (workSpace().getNumAllSelected() == 0) showProperties({});
        workSpace().updateSelectedObjectProperties();
    }
    showEnabledSections();
}

void ObjectController::showProperties(const Properties& object) {
    if (object.scaleable != m_object.scaleable) m_panel->setObjectScaleable(object.scaleable);
    m_object = object;
    m_panel->setCurrentObjectName(QString::fromStdString(object.objectName));
    m_panel->setParentName(QString::fromStdString(object.structureName));
    m_panel->setChildObjects(object.objectId.empty() ? QString() : QString::number(object.numChildObjects));
    m_panel->setCurrentSize(object.sizeX, E_AT_WIDTH);
    m_panel->setCurrentSize(object.sizeY, E_AT_HEIGHT);
    m_panel->setCurrentSize(object.sizeZ, E_AT_DEPTH);
    m_panel->setCurrentRotation(object.firstRot, E_RA_X);
    m_panel->setCurrentRotation(object.secondRot, E_RA_Y);
    m_panel->setCurrentRotation(object.thirdRot, E_RA_Z);
    showPlacement(object);
    showCatalogPage();
}

void ObjectController::showPlacement(const Properties& object) {
    m_panel->setObjectSize(object.objectSizeWestEast, object.objectSizeSouthNorth);
    m_panel->showDistance(!object.breakthrough);
    m_panel->setCurrentDistance(object.distParent, E_DT_PARENT);

    // Floors and ceilings have no four edges to measure from.
    const bool hasEdges =
        std::isfinite(object.distNorth + object.distEast + object.distSouth + object.distWest);
    m_panel->showParentPosition(hasEdges);
    if (!hasEdges) return;
    if (object.parentKind == "Wall")
        m_panel->setWallParent();
    else
        m_panel->setOtherParent();
    m_panel->setParentSize(object.parentSizeWestEast, object.parentSizeSouthNorth);
    m_panel->setCurrentDistance(object.distNorth, sideOnPlan(E_DT_NORTH));
    m_panel->setCurrentDistance(object.distEast, E_DT_EAST);
    m_panel->setCurrentDistance(object.distSouth, sideOnPlan(E_DT_SOUTH));
    m_panel->setCurrentDistance(object.distWest, E_DT_WEST);
}

E_DirectionType ObjectController::sideOnPlan(E_DirectionType direction) const {
    if (m_object.parentKind == "Wall") return direction;
    if (direction == E_DT_NORTH) return E_DT_SOUTH;
    return direction == E_DT_SOUTH ? E_DT_NORTH : direction;
}

void ObjectController::showEnabledSections() {
    m_panel->enablePositionWidget(m_mayMove);
    m_panel->enableRotationWidget(m_mayRotate);
    m_panel->enableDimensionWidget(m_mayScale);
}

void ObjectController::showRotationAxes() {
    for (const E_RotAxisType axis : {E_RA_X, E_RA_Y, E_RA_Z})
        m_panel->setRotationAxisState(axis, !workSpace().isRotationAxisLocked(axis));
}

bool ObjectController::isResized() const {
    constexpr double NOTICEABLE = 5e-4; // a millimetre of two metres
    const SmartPtr<MODEL::Object> object = WORKBENCH::findObject(m_object.objectId);
    const auto differs = [&object](unsigned int axis) {
        return std::abs(object->getScaling()[axis] - 1) > NOTICEABLE;
    };
    return object && (differs(0) || differs(1) || differs(2));
}

void ObjectController::showCatalogPage() {
    using ROZOZODOZERI::UrlManager;
    const auto* const browser =
        qobject_cast<GUI::BrowserWidget*>(rightDock()->getWidget(GUI::OBJECT_INFO_PAGE));
    // What is not from the catalog has only its name to be told by.
    const auto encode = [](const std::string& text) {
        return QString(QUrl::toPercentEncoding(QString::fromStdString(text)));
    };
    const QString subject = m_object.catalogId.empty() && !m_object.objectName.empty()
                                ? "?name=" + encode(m_object.objectName)
                                : encode(m_object.catalogId) + (isResized() ? "?resized" : "");
    if (!browser || std::exchange(m_shownSubject, subject) == subject) return;
    browser->getWebWidget()->load(UrlManager::getInstance()->getUrl(UrlManager::E_UT_MODEL_PAGE) + '/' +
                                  subject);
}

// From the panel to the workspace

void ObjectController::startChange() {
    if (workSpace().isLocked()) return;
    workSpace().enableAutomaticSceneStateSwitch(false);
    showChange();
}

void ObjectController::finishChange() {
    m_awaitsLock = workSpace().isLocked();
    if (m_awaitsLock) return;
    workSpace().finishObjectChanges();
    if (workSpace().getWorkingMode() != WorkSpace::E_WM_FLOORPLAN)
        workSpace().enableAutomaticSceneStateSwitch(true);
}

void ObjectController::setOption(E_ObjectOption option, const QVariant& value1, const QVariant& value2) {
    const PECScopedPusher setting(E_PEC_SET_OBJECT_OPTION);
    if (option == E_OO_ROTATION_AXIS)
        return workSpace().setRotationAxisLocked(!value2.toBool(), E_RotAxisType(value1.toInt()));
    if (!workSpace().isSelected(m_object.objectId)) return showProperties({});
    if (!workSpace().isLocked()) edit(option, value1, value2);
    workSpace().updateSelectedObjectProperties(); // also in place of a value that was refused
}

void ObjectController::edit(E_ObjectOption option, const QVariant& value1, const QVariant& value2) {
    const std::string id = m_object.objectId;
    double x = 0, y = 0, z = 0;
    switch (option) {
    case E_OO_NAME:
        if (const std::string name = value1.toString().trimmed().toStdString();
            !name.empty() && name != m_object.objectName)
            workSpace().changeObjectName(id, name);
        break;
    case E_OO_SIZE:
        resize(E_AxisType(value1.toInt()), value2.toDouble());
        break;
    case E_OO_RESET_SIZE:
        workSpace().scaleObject(id, 1, 1, 1, false, true);
        break;
    case E_OO_ROTATION:
        rotate(E_RotAxisType(value1.toInt()), value2.toDouble());
        break;
    case E_OO_RESET_ROTATION:
        ManipulationHelper::getOriginalRotation(id, x, y, z);
        workSpace().rotateObject(id, x, y, z, false, true);
        break;
    case E_OO_DISTANCE:
        workSpace().setObjectDist(sideOnPlan(E_DirectionType(value1.toInt())), value2.toDouble(), true);
        break;
    case E_OO_CENTER_CAMERA:
        workSpace().getCenterOfSelection(x, y, z);
        NAVIGATION::NavigationHandler::getInstance()->centerCameraToPoint(x, y, z);
        break;
    case E_OO_UPDATE:
    case E_OO_ROTATION_AXIS:
        break;
    }
}

void ObjectController::resize(E_AxisType axis, double size) {
    double sizes[] = {m_object.sizeX, m_object.sizeY, m_object.sizeZ};
    double& edited = sizes[axis - E_AT_WIDTH];
    if (size <= 0 || edited <= 0) return;
    const double factor = size / edited;
    for (double& each : sizes)
        if (&each == &edited || m_panel->transfromUniform()) each *= factor;

    const std::string id = m_object.objectId;
    if (double x, y, z; ManipulationHelper::calculateScalingTo(id, sizes[0], sizes[1], sizes[2], x, y, z))
        workSpace().scaleObject(id, x, y, z, true, true);
}

void ObjectController::rotate(E_RotAxisType axis, double degrees) {
    double angles[] = {m_object.firstRot, m_object.secondRot, m_object.thirdRot};
    angles[axis - E_RA_X] = degrees;
    workSpace().rotateObject(std::string(m_object.objectId), angles[0], angles[1], angles[2], true, false);
}

} // namespace Brenlix
