#include "manipulation/materials/AddMaterialManipulator.h"

#include "globals/logging/logging.h"
#include "manipulation/dragData.h"
#include "manipulation/lookup.h"
#include "model/EndStrip.h"
#include "model/Plane.h"
#include "model/planeKinds.h"
#include "rozozodozeri/MaterialHandler.h"
#include "workbench/WorkSpace.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QDropEvent>

namespace Brenlix::MANIPULATION {

using namespace MODEL;
using WORKBENCH::WorkSpace;

namespace {

/// The skirting boards of a room glow together.
std::vector<SmartPtr<Plane>> glowingWith(const SmartPtr<Plane>& plane) {
    const auto* const strip = dynamic_cast<EndStrip*>(plane->getParent());
    if (!strip) return {plane};
    std::vector<SmartPtr<Plane>> faces;
    if (strip->getParent())
        for (const SmartPtr<EndStrip>& sibling : strip->getParent()->getEndStrips())
            for (const SmartPtr<Plane>& face : sibling->getPlanes())
                faces.push_back(face);
    return faces;
}

void setGlow(const std::vector<SmartPtr<Plane>>& planes, BASE::E_SystemGlowColor colour) {
    for (const SmartPtr<Plane>& plane : planes)
        WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(plane, colour);
}

} // namespace

AddMaterialManipulator::AddMaterialManipulator() = default;
AddMaterialManipulator::~AddMaterialManipulator() = default;

bool AddMaterialManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_ADD_MATERIAL);
    m_guard.keepSceneMoving();
    if (event->type() == QEvent::DragEnter && handleInitDragEnterEvent(*static_cast<QDropEvent*>(event)))
        return true;
    event->ignore();
    cancel();
    return false;
}

bool AddMaterialManipulator::handleInitDragEnterEvent(QDropEvent& event) {
    focusView();
    if (WorkSpace::getActiveWorkspace()->getWorkingMode() != WorkSpace::E_WM_WALLS_AND_FLOORS) return false;
    const ROZOZODOZERI::MaterialHandler catalog;
    const QList<QUrl> urls = listDraggedUrls(event, HtmlAddress::FIRST);
    for (const QUrl& url : urls) {
        m_metaData = catalog.getMaterialMetaData(url);
        if (!m_metaData) continue;
        catalog.startDownloadMaterial(m_metaData);
        acceptAsCopy(event);
        return true;
    }
    refuseArticle(urls);
    return false;
}

bool AddMaterialManipulator::manipulate(QEvent* event) {
    switch (event->type()) {
    case QEvent::DragEnter:
        acceptAsCopy(*static_cast<QDropEvent*>(event));
        return true;
    case QEvent::DragMove:
        handleDragMove(*static_cast<QDropEvent*>(event));
        return true;
    case QEvent::DragLeave:
        event->ignore();
        cancel();
        return true;
    case QEvent::Drop:
        acceptAsCopy(*static_cast<QDropEvent*>(event));
        setManipulationState(m_dropPlane ? E_MS_READY : E_MS_CANCELLED);
        return true;
    default:
        if (!passesDuringDrag(event->type())) cancel();
        return false;
    }
}

void AddMaterialManipulator::handleDragMove(QDropEvent& event) {
    const WRAPPER::S_RayCastResult hit = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(
        event.pos().x(), event.pos().y(), {}, false, &Plane::ms_kRTTI);
    const PlanePtr plane = hit.className == "Plane" ? lookUp<Plane>(hit.objectId) : nullptr;
    m_dropPlane = plane && canDropMaterial(*plane) ? plane : nullptr;
    highlight(plane, bool(m_dropPlane));
    if (m_dropPlane)
        acceptAsCopy(event);
    else
        event.ignore();
}

bool AddMaterialManipulator::canDropMaterial(const Plane& plane) const {
    if (plane.getPlaneType() == E_PLANE_INNERBOTTOMEXT) return true; // a sill may be of anything
    const PlaneKind kind = kindOf(plane.getPlaneType());
    const E_ValidParent place = kind.finish == PlaneKind::FLOOR     ? E_VP_GROUND
                                : kind.finish == PlaneKind::CEILING ? E_VP_CEILING
                                                                    : E_VP_WALL;
    return kind.canBeDressed() && m_metaData->isParentValid(place);
}

void AddMaterialManipulator::highlight(const PlanePtr& plane, bool accepting) {
    if (plane == m_highlighted) return;
    clearDropModel();
    if (!plane) return;
    m_highlighted = plane;
    m_glowing = glowingWith(plane);
    setGlow(m_glowing, accepting ? BASE::E_SG_MATERIAL_ACCEPTED : BASE::E_SG_MATERIAL_REFUSED);
}

void AddMaterialManipulator::clearDropModel() {
    setGlow(m_glowing, BASE::E_SG_OFF);
    m_glowing.clear();
    m_highlighted = nullptr;
}

bool AddMaterialManipulator::finishManipulation() {
    clearDropModel();
    if (!m_dropPlane) return false;
    if (m_metaData->getVersion() == 0) {
        logError("Error while loading material download. Versiondata are invalid.");
        return false;
    }
    if (const SmartPtr<BASE::Material> material = loadMaterial(*m_metaData))
        dress(*m_dropPlane, material);
    else
        cancel();
    return true;
}

bool AddMaterialManipulator::abort() {
    logStatus("Add Material Manipulator had been aborted");
    clearDropModel();
    return true;
}

} // namespace Brenlix::MANIPULATION
