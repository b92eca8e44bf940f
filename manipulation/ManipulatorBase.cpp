#include "manipulation/ManipulatorBase.h"

#include "manipulation/ManipulatorDriver.h"

#include <QEvent>
#include <utility>

namespace Brenlix::MANIPULATION {

namespace {

constexpr int FINISH_DELAY_MS = 200;

} // namespace

ManipulatorBase::ManipulatorBase() {
    m_finishTimer.setInterval(FINISH_DELAY_MS);
    m_finishTimer.setSingleShot(true);
}

bool ManipulatorBase::init(QEvent* event) {
    m_state = E_MS_RUNNING;
    return initialiseManipulation(event);
}

bool ManipulatorBase::handle(QEvent* event) {
    const bool used = manipulate(event);
    // The release of what is held goes to another window.
    if (event->type() == QEvent::FocusOut && m_state == E_MS_RUNNING) m_state = E_MS_READY;
    return used;
}

template<typename Finish>
bool ManipulatorBase::finishBy(Finish finishing) {
    m_finishTimer.stop();
    m_state = E_MS_FINISHED;
    const bool finished = !m_ended && finishing();
    m_ended = true;
    m_guard.release();
    if (!finished) m_state = E_MS_FAILED;
    return finished;
}

bool ManipulatorBase::finish() {
    return finishBy([this] { return finishManipulation(); });
}

bool ManipulatorBase::finish(QEvent* event) {
    return finishBy([this, event] { return finishManipulation(event); });
}

bool ManipulatorBase::cancel() {
    m_state = E_MS_CANCELLED;
    const bool aborted = abortOnce();
    if (!aborted) m_state = E_MS_FAILED;
    return aborted;
}

bool ManipulatorBase::abortOnce() {
    if (std::exchange(m_ended, true)) return true;
    const bool aborted = abort();
    m_guard.release();
    return aborted;
}

void ManipulatorBase::pause() {
    if (followsOutsideChanges()) pauseManipulation();
}

void ManipulatorBase::update() {
    if (followsOutsideChanges()) updateManipulation();
}

bool ManipulatorBase::followsOutsideChanges() const {
    return m_state == E_MS_CREATED || m_state == E_MS_RUNNING || m_state == E_MS_FAILED;
}

bool ManipulatorBase::valid() {
    return m_state != E_MS_FINISHED && m_state != E_MS_FAILED && isValid();
}

void ManipulatorBase::setManipulationState(E_ManipulationState state) {
    if (state == m_state || state < E_MS_CREATED || state > E_MS_FAILED) return;
    if (state == E_MS_CANCELLED) cancel();
    m_state = state;
}

void ManipulatorBase::runTick(const std::function<void()>& tick) {
    if (m_ended) return;
    if (m_driver)
        m_driver->runTick(tick);
    else
        tick();
}

void ManipulatorBase::connectTick(QTimer& timer, std::function<void()> tick) {
    QObject::connect(&timer, &QTimer::timeout, &m_finishTimer,
                     [this, tick = std::move(tick)] { runTick(tick); });
}

} // namespace Brenlix::MANIPULATION
