#include "manipulation/objects/ScaleObjectManipulator.h"

#include "manipulation/KeyHelper.h"
#include "manipulation/objects/LiftedOpening.h"
#include "manipulation/refusals.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/ScaleObjectCmd.h"

#include <QMouseEvent>

namespace Brenlix::MANIPULATION {

using COMMANDS::ScaleObjectCmd;
using MODEL::isOpening;
using WORKBENCH::ManipulationHelper;

namespace {

class ScaleObjectKeyHelper : public KeyHelper {
public:
    ScaleObjectKeyHelper(const SmartPtr<MODEL::Object>& object, const WORKBENCH::Placement& start,
                         ScaleObjectCmd& command, double wallHeight)
        : KeyHelper(object, STEP, FAST_STEP), m_start(start), m_command(command), m_wallHeight(wallHeight) {}

private:
    static constexpr double STEP = 0.1, FAST_STEP = 0.4;
    static constexpr double NO_SIZE = 1e-10;

    void doStep(Direction direction, double step) override {
        const bool grows = direction == UP || direction == RIGHT || direction == PLUS;
        const auto changed = [&](double factor) {
            if (grows) return factor + step;
            return factor - step > NO_SIZE ? factor - step : factor;
        };
        const BASE::Scaling present = m_object->getScaling();
        const BASE::Scaling scaling(changed(present.xScale()), changed(present.yScale()),
                                    isOpening(*m_object) ? present.zScale() : changed(present.zScale()));
        // What is too tall already gets smaller step by step.
        if (!grows || !ManipulationHelper::isObjectBiggerThanWallHeight(m_object, scaling, m_wallHeight))
            m_command.scale(ManipulationHelper::checkDimensionTooSmall(m_object, scaling), m_start);
    }

    const WORKBENCH::Placement& m_start;
    ScaleObjectCmd& m_command;
    const double m_wallHeight;
};

} // namespace

ScaleObjectManipulator::ScaleObjectManipulator(const std::string& objectId)
    : BaseTransformObjectManipulator(objectId) {}

ScaleObjectManipulator::~ScaleObjectManipulator() = default;

QString ScaleObjectManipulator::getManipulationName() const {
    return QObject::tr("Objekt skalieren.");
}

bool ScaleObjectManipulator::begin(Input input) {
    if (isOpening(*m_object))
        m_guard.setCode(input == Input::MOUSE ? E_PEC_SCALE_OPENING_MOUSE : E_PEC_SCALE_OPENING_KEY);
    else
        m_guard.setCode(input == Input::MOUSE ? E_PEC_SCALE_OBJECT_MOUSE : E_PEC_SCALE_OBJECT_KEY);
    ManipulationHelper::checkAndSetObjectSelection(m_object->getObjectId());
    if (!m_workSpace->isScaleable(m_object->getCatalogId())) {
        showRefusal(QObject::tr("Objekt gesperrt::Das gewählte Objekt kann nicht skaliert werden."),
                    E_ST_INFO);
        return false;
    }
    if (!m_guard.lock()) return false;

    m_wallHeight =
        ManipulationHelper::getRoomHeight(m_workSpace->getProject()->getFloorplan(m_guard.token()));
    m_command = std::make_unique<ScaleObjectCmd>(m_object);
    if (!isOpening(*m_object)) return true;
    m_opening = LiftedOpening::lift(m_object, m_guard);
    return bool(m_opening);
}

std::unique_ptr<KeyHelper> ScaleObjectManipulator::createKeyHelper() {
    return std::make_unique<ScaleObjectKeyHelper>(m_object, *m_start, *m_command, m_wallHeight);
}

void ScaleObjectManipulator::followMouse(const QMouseEvent& move) {
    BASE::Scaling scaling;
    if (ManipulationHelper::calculateScaling(m_object, m_start->scaling, m_pressPosition.x(),
                                             m_pressPosition.y(), move.x(), move.y(),
                                             move.modifiers() == Qt::ShiftModifier, scaling, m_wallHeight))
        m_command->scale(scaling, *m_start);
}

bool ScaleObjectManipulator::finishManipulation() {
    if (!m_command) return false;
    if (!m_opening)
        m_guard.push(std::move(m_command));
    else if (!recordWithOpening())
        resetToInitialState();
    showResult();
    return true;
}

bool ScaleObjectManipulator::recordWithOpening() {
    if (!m_opening->lower()) return false;
    m_command->scale(m_object->getScaling()); // so far it knows the place on the wall's face
    if (!m_opening->cut()) return false;
    m_opening->record(QObject::tr("Objekt skalieren."), std::move(m_command));
    return true;
}

bool ScaleObjectManipulator::abort() {
    if (!m_command) return true;
    resetToInitialState();
    showResult();
    return true;
}

void ScaleObjectManipulator::resetToInitialState() {
    if (m_opening) m_opening->lower(); // the command has started from a place in the wall
    m_command->undo();
    if (m_opening) m_opening->restore();
}

void ScaleObjectManipulator::showResult() {
    m_workSpace->select(m_object);
    m_workSpace->updateObjectCollisionVisulisation();
    m_workSpace->disableCollisionVisualisation();
    m_workSpace->updateScaleOverlayWidget(true);
    m_workSpace->updateSelectedObjectProperties();
}

} // namespace Brenlix::MANIPULATION
