#include "manipulation/plan/GroundPlotManipulator.h"

#include "workbench/commands/TransformGroundPlotCmd.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <algorithm>
#include <cmath>

namespace Brenlix::MANIPULATION {

using BASE::Vector2;

namespace {

constexpr int KEY_TICK_MS = 30;

// Translations count in sizes of the image, scales in sizes of the plane.
constexpr float MOVE_STEP = 0.001f, FAST_MOVE_STEP = 0.004f;
constexpr float SCALE_STEP = 0.005f, FAST_SCALE_STEP = 0.015f;
constexpr double SCALE_PER_PIXEL = 1.001;
constexpr float LARGEST_SCALE = 2.0f;
constexpr float SMALLEST_SIZE = 100.0f; ///< in centimetres
constexpr float LEAST_CHANGE = 1e-6f;

std::optional<Vector2> planPointAt(const QPoint& pixel) {
    const WRAPPER::S_RayCastResult ray = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(
        pixel.x(), pixel.y(), {}, true, nullptr);
    if (!ray.hit) return std::nullopt;
    return Vector2(ray.point.x(), ray.point.z());
}

bool isSteeringKey(int key) {
    static const std::set<int> KEYS = {Qt::Key_Left, Qt::Key_Right, Qt::Key_Up,   Qt::Key_Down,
                                       Qt::Key_Plus, Qt::Key_Minus, Qt::Key_Shift};
    return KEYS.count(key) > 0;
}

bool differ(const Vector2& a, const Vector2& b) {
    return std::abs(a.x() - b.x()) > LEAST_CHANGE || std::abs(a.y() - b.y()) > LEAST_CHANGE;
}

} // namespace

GroundPlotManipulator::GroundPlotManipulator(E_GroundPlotOption option)
    : m_option(option), m_planeSize(m_plot.getAreaSize()), m_initial(m_plot.read()), m_current(m_initial) {
    m_keyTimer.setInterval(KEY_TICK_MS);
    connectTick(m_keyTimer, [this] { handleKeyTimer(); });
}

QString GroundPlotManipulator::getManipulationName() const {
    return moves() ? QObject::tr("Blaupause bewegen.") : QObject::tr("Blaupause skalieren.");
}

bool GroundPlotManipulator::isValid() const {
    return !m_initial.fileName.empty();
}

bool GroundPlotManipulator::initialiseManipulation(QEvent* event) {
    const bool byKey = event->type() == QEvent::KeyPress;
    const bool started = isValid() && m_guard.lock() &&
                         (byKey ? handleKeyEvent(*static_cast<QKeyEvent*>(event))
                                : handleMouseDown(*static_cast<QMouseEvent*>(event)));
    if (!started) {
        cancel();
        return false;
    }
    m_guard.setCode(moves() ? E_PEC_MOVE_GROUND_PLOT : E_PEC_SCALE_GROUND_PLOT);
    if (byKey) {
        if (static_cast<QKeyEvent*>(event)->modifiers().testFlag(Qt::ShiftModifier))
            m_heldKeys.insert(Qt::Key_Shift);
        m_keyTimer.start();
    } else {
        m_guard.setCursor(Qt::ClosedHandCursor);
    }
    return true;
}

bool GroundPlotManipulator::manipulate(QEvent* event) {
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
        return !m_grip || handleMouseEvent(*static_cast<QMouseEvent*>(event));
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        return m_grip || handleKeyEvent(*static_cast<QKeyEvent*>(event));
    default:
        return false;
    }
}

bool GroundPlotManipulator::finishManipulation() {
    pushCommands();
    return true;
}

bool GroundPlotManipulator::abort() {
    if (isValid()) m_plot.show(m_initial);
    return true;
}

bool GroundPlotManipulator::handleMouseDown(const QMouseEvent& event) {
    if (const std::optional<Vector2> hit = planPointAt(event.pos()))
        m_grip = Grip{event.button(), event.pos(), *hit};
    return m_grip.has_value();
}

bool GroundPlotManipulator::handleMouseEvent(const QMouseEvent& event) {
    if (event.type() == QEvent::MouseMove) return dragTo(event.pos());
    if (event.type() != QEvent::MouseButtonRelease || event.button() != m_grip->button) return true;
    dragTo(event.pos());
    setManipulationState(E_MS_READY);
    return false;
}

bool GroundPlotManipulator::dragTo(const QPoint& pixel) {
    const std::optional<Vector2> hit = planPointAt(pixel);
    if (!hit) return false;
    if (moves()) {
        // A texture shifts against its coordinates.
        const Vector2 way = *hit - m_grip->hit;
        setTranslation(m_initial.translation - Vector2(way.x() / (m_planeSize.x() * m_initial.scale.x()),
                                                       way.y() / (m_planeSize.y() * m_initial.scale.y())));
    } else {
        const QPoint way = pixel - m_grip->pixel;
        const double alongDiagonal = (way.x() + way.y()) * M_SQRT1_2;
        setScale(m_initial.scale * float(std::pow(SCALE_PER_PIXEL, alongDiagonal)));
    }
    return true;
}

bool GroundPlotManipulator::handleKeyEvent(const QKeyEvent& event) {
    if (!isSteeringKey(event.key())) return false;
    if (event.type() == QEvent::KeyPress) {
        if (m_heldKeys.insert(event.key()).second) m_newKeys.insert(event.key());
    } else {
        if (m_newKeys.count(event.key()) > 0) handleKeyTimer(); // it was but a tap
        m_heldKeys.erase(event.key());
    }
    // Some displays repeat a key by letting it go for a moment.
    if (m_heldKeys.empty())
        getFinishTimer()->start();
    else
        getFinishTimer()->stop();
    return true;
}

void GroundPlotManipulator::handleKeyTimer() {
    m_newKeys.clear();
    const auto held = [this](Qt::Key key) { return float(m_heldKeys.count(key)); };
    const bool fast = m_heldKeys.count(Qt::Key_Shift) > 0;
    const float right = held(Qt::Key_Right) - held(Qt::Key_Left);
    const float up = held(Qt::Key_Up) - held(Qt::Key_Down);
    if (moves()) {
        setTranslation(m_current.translation + Vector2(-right, up) * (fast ? FAST_MOVE_STEP : MOVE_STEP));
    } else {
        const float larger = std::clamp(right + up + held(Qt::Key_Plus) - held(Qt::Key_Minus), -1.0f, 1.0f);
        setScale(m_current.scale * (1.0f + larger * (fast ? FAST_SCALE_STEP : SCALE_STEP)));
    }
}

void GroundPlotManipulator::setTranslation(const Vector2& translation) {
    m_current.translation = translation;
    m_plot.write(m_current);
}

void GroundPlotManipulator::setScale(const Vector2& scale) {
    for (const unsigned int axis : {0, 1})
        if (m_planeSize[axis] * scale[axis] < SMALLEST_SIZE || scale[axis] > LARGEST_SCALE) return;
    m_current.scale = scale;
    // The image keeps its place on the plan.
    setTranslation({m_initial.scale.x() * m_initial.translation.x() / scale.x(),
                    m_initial.scale.y() * m_initial.translation.y() / scale.y()});
}

void GroundPlotManipulator::pushCommands() {
    if (!differ(m_initial.translation, m_current.translation) && !differ(m_initial.scale, m_current.scale))
        return;
    const auto value =
        moves() ? &COMMANDS::GroundPlot::Placement::translation : &COMMANDS::GroundPlot::Placement::scale;

    auto command = std::make_unique<COMMANDS::TransformGroundPlotCmd>(m_option, m_initial.*value,
                                                                      m_current.*value, true);
    command->setText(moves() ? QObject::tr("Verschiebe Hintergrundbild")
                             : QObject::tr("Skaliere Hintergrundbild"));
    m_guard.push(std::move(command));
}

} // namespace Brenlix::MANIPULATION
