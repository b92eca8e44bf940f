#include "manipulation/plan/CoatWallManipulator.h"

#include "base/materials/Material.h"
#include "globals/logging/logging.h"
#include "manipulation/dragData.h"
#include "manipulation/lookup.h"
#include "model/Plane.h"
#include "rozozodozeri/MaterialHandler.h"
#include "workbench/WorkSpace.h"

#include <QDropEvent>
#include <QMouseEvent>

namespace Brenlix::MANIPULATION {

using WORKBENCH::WorkSpace;

CoatWallManipulator::CoatWallManipulator(const std::string& planeId, const QUrl& materialUrl)
    : m_plane(lookUp<MODEL::Plane>(planeId)), m_materialUrl(materialUrl) {}

CoatWallManipulator::~CoatWallManipulator() = default;

bool CoatWallManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_COAT_WALL);
    m_guard.keepSceneMoving();
    const bool isDrop = event->type() == QEvent::Drop;
    const bool prepared = m_plane && (isDrop ? prepareDrop() : prepareReset(*event));
    if (prepared && isDrop) acceptAsCopy(*static_cast<QDropEvent*>(event));
    setManipulationState(prepared ? E_MS_READY : E_MS_CANCELLED);
    return prepared;
}

bool CoatWallManipulator::prepareReset(const QEvent& event) {
    return event.type() == QEvent::MouseButtonPress &&
           static_cast<const QMouseEvent&>(event).button() == Qt::LeftButton &&
           WorkSpace::getActiveWorkspace()->getInputUsageHint() == WorkSpace::E_IU_REMOVE_TEXTURE &&
           m_guard.lock(true);
}

bool CoatWallManipulator::prepareDrop() {
    const auto* const article = ROZOZODOZERI::MaterialHandler().getMaterialMetaData(m_materialUrl);
    if (!article)
        logError("Error while loading model download. Metadata are invalid.");
    else if (article->getVersion() == 0)
        logError("Error while loading model download. Versiondata are invalid.");
    else
        m_material = loadMaterial(*article);
    return bool(m_material);
}

bool CoatWallManipulator::finishManipulation() {
    dress(*m_plane, m_material);
    return true;
}

} // namespace Brenlix::MANIPULATION
