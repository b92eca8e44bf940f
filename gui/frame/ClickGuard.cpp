#include "gui/frame/ClickGuard.h"

#include "globals/inputEvents.h"
#include "gui/frame/TypedAhead.h"
#include "rozozodozeri/WebWidget.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QWidget>
#include <QWindow>

namespace Brenlix::GUI {

namespace {

constexpr int TO_SEE = 1000; // milliseconds

} // namespace

ClickGuard::ClickGuard(QWidget* frame) : QObject(frame) {
    qApp->installEventFilter(this);
}

bool ClickGuard::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (watched == m_owner && type == QEvent::Show) m_hasGone = false;
    const bool hasJustGone = type == QEvent::Hide && watched == m_owner;
    const bool hasWaited = type == QEvent::EnabledChange && watched == parent(); // for a project, say
    const bool isAsked = type == QEvent::Expose && watched == m_question;
    if (hasJustGone) m_hasGone = true;
    if (hasJustGone || hasWaited || isAsked) m_newSince = now();

    if (!watched->isWindowType()) return false;
    auto& window = *static_cast<QWindow*>(watched);
    if (type == QEvent::Show && window.isModal()) {
        m_question = &window;
        m_newSince = now();
    }
    if (type == QEvent::ShortcutOverride || type == QEvent::KeyPress)
        return isTypedOn(window, static_cast<QKeyEvent&>(*event));
    const QWidget* const widget = isPress(*event) ? QWidget::find(window.winId()) : nullptr;
    if (!widget) return false; // as of the picture of a drag

    const auto& press = static_cast<const QMouseEvent&>(*event);
    if (isMarked(press)) return false;
    if (isUnseen(window, press)) {
        if (&window == m_question) m_newSince = timeOf(press); // one more click reads no more
        return true;
    }
    constexpr QPoint TILE(240, 240);               // pixels: one thing is no larger
    const QWidget* const whole = widget->window(); // that of the frame has native windows of its own
    const QWidget* const part = whole->childAt(whole->mapFromGlobal(press.globalPos()));
    const QWidget* const target = part ? part : whole;
    m_place = press.globalPos();
    m_area = QRect(target->mapToGlobal({}), target->size()) & QRect(m_place - TILE, m_place + TILE);
    m_page = qobject_cast<const ROZOZODOZERI::WebWidget*>(target);
    m_owner = part ? part->parentWidget() : whole;     // a list may replace one of its rows
    if (window.type() == Qt::Popup) m_owner = nullptr; // what that covers isn't new
    m_hasGone = false;
    m_question = nullptr;
    return false;
}

/// A letter is enough to answer, and may belong to a name that was being typed when the question came. So may
/// the Return after it.
bool ClickGuard::isTypedOn(const QWindow& window, QKeyEvent& key) {
    constexpr int PAUSE = 500; // milliseconds, between two keys
    if (&window != m_question || key.key() == Qt::Key_Escape || TypedAhead::textDialog()) return false;
    const bool isLetter = !key.text().isEmpty() && key.text().at(0).isPrint() &&
                          !(key.modifiers() & (Qt::AltModifier | Qt::ControlModifier));
    const bool isTooEarly = isLetter && timeOf(key) < m_newSince + TO_SEE;
    if (!isTooEarly && timeOf(key) >= m_typed + PAUSE) return false;
    m_typed = timeOf(key);
    key.accept(); // or Qt looks for the button
    return true;
}

bool ClickGuard::isUnseen(const QWindow& window, const QMouseEvent& press) const {
    constexpr int SAME_PLACE = 20; // pixels
    if (timeOf(press) >= m_newSince + TO_SEE) return false;
    const QPoint place = press.globalPos();
    if (&window == m_question) return (place - m_place).manhattanLength() < SAME_PLACE;
    return m_hasGone && (m_page ? m_page->hasLinkAt(m_page->mapFromGlobal(place)) : m_area.contains(place));
}

} // namespace Brenlix::GUI
