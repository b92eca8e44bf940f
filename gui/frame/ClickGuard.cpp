#include "gui/frame/ClickGuard.h"

#include "gui/frame/inputEvents.h"

#include <QCoreApplication>
#include <QWidget>
#include <QWindow>

namespace Brenlix::GUI {

ClickGuard::ClickGuard(QObject* owner) : QObject(owner) {
    qApp->installEventFilter(this);
}

bool ClickGuard::eventFilter(QObject* watched, QEvent* event) {
    if (!watched->isWindowType()) return false;
    const auto& window = *static_cast<const QWindow*>(watched);
    if (event->type() == QEvent::Show && window.isModal()) m_question = &window;
    if (event->type() == QEvent::Expose && &window == m_question) m_questionCame = now();
    if (!isPress(*event)) return false;

    const auto& press = static_cast<const QMouseEvent&>(*event);
    const QWidget* const widget = QWidget::find(window.winId()); // the picture of a drag has none
    if (isMarked(press) || !widget) return false;
    if (isUnseen(window, press)) {
        m_questionCame = timeOf(press); // one more click reads no more
        return true;
    }
    m_question = nullptr;
    m_window = widget->window(); // that of the frame has native windows of its own
    m_target = m_window->childAt(m_window->mapFromGlobal(press.globalPos()));
    m_place = press.globalPos();
    m_time = window.type() == Qt::Popup ? 0 : timeOf(press); // what it covers isn't new
    return false;
}

bool ClickGuard::isUnseen(const QWindow& window, const QMouseEvent& press) const {
    // Milliseconds
    constexpr int TO_READ = 500;
    constexpr int TO_LOOK_ANEW = 1500;
    constexpr int SAME_PLACE = 20; // pixels

    if ((press.globalPos() - m_place).manhattanLength() >= SAME_PLACE) return false;
    const qint64 time = timeOf(press);
    if (&window == m_question) return time < m_questionCame + TO_READ;
    const bool hasGone = !m_window || !m_window->isVisible() || (m_target && !m_target->isVisible());
    return hasGone && time < m_time + TO_LOOK_ANEW;
}

} // namespace Brenlix::GUI
