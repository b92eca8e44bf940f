#include "gui/frame/QuestionGuard.h"

#include "gui/frame/inputEvents.h"

#include <QCoreApplication>
#include <QWindow>
#include <utility>

namespace Brenlix::GUI {

QuestionGuard::QuestionGuard(QObject* owner) : QObject(owner) {
    qApp->installEventFilter(this);
}

bool QuestionGuard::eventFilter(QObject* watched, QEvent* event) {
    if (!watched->isWindowType()) return false;
    const auto& window = *static_cast<const QWindow*>(watched);
    if (event->type() == QEvent::Show && window.isModal()) m_unread = watched;
    if (event->type() == QEvent::Expose && watched == m_unread)
        m_unreadSince = now(); // it can be seen from now on
    if (!isPress(*event)) return false;

    const auto& press = static_cast<const QMouseEvent&>(*event);
    if (isMarked(press)) return false;
    // A popup also gets the presses beside it.
    const bool wasPopup = std::exchange(m_isPopupPressed, window.type() == Qt::Popup);
    const bool isElsewhere = std::exchange(m_pressed, watched) != watched && !wasPopup && !m_isPopupPressed;
    return isUnread(window, press) || (press.type() == QEvent::MouseButtonDblClick && isElsewhere);
}

/// Who goes to another place has seen what is there.
bool QuestionGuard::isUnread(const QObject& window, const QMouseEvent& press) {
    constexpr int UNREAD = 500;    // milliseconds
    constexpr int SAME_PLACE = 20; // pixels
    const QPoint way = press.globalPos() - std::exchange(m_pressedPlace, press.globalPos());
    const qint64 time = timeOf(press);
    const bool isUnread =
        m_unread == &window && way.manhattanLength() < SAME_PLACE && time < m_unreadSince + UNREAD;
    m_unread = isUnread ? &window : nullptr;
    m_unreadSince = time; // one more click reads no more
    return isUnread;
}

} // namespace Brenlix::GUI
