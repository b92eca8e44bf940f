#include "gui/frame/MouseRouter.h"

#include "globals/inputEvents.h"
#include "globals/tremble.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/frame/TypedAhead.h"
#include "rozozodozeri/WebWidget.h"

#include <QAction>
#include <QApplication>
#include <QScopedValueRollback>
#include <QThread>
#include <QWidget>
#include <algorithm>
#include <utility>

namespace Brenlix::GUI {

using ROZOZODOZERI::WebWidget;

namespace {

// Milliseconds
constexpr int UNNOTICED = 1000;
constexpr int LONGEST_LOAD = 5000; ///< of a page, before a click takes it as it is

/// A tool tip covers what is meant, and so does the picture of Qt's drag, which has the mouse until the drop
/// has been answered.
bool isCover(const QWindow& window) {
    return window.type() == Qt::ToolTip || window.inherits("QShapedPixmapWindow");
}

QWidget* widgetOf(const QWindow& window) {
    return window.handle() ? QWidget::find(window.winId()) : nullptr;
}

bool isWaitingDialog(const QWindow& window) {
    return qobject_cast<const BrenlixWaitingWidget*>(widgetOf(window));
}

/// Something else has come in its place since, such as another tool bar, or a page below a view.
bool isPastIt(const QWindow& window, const QMouseEvent& event) {
    const bool isBeside = isPress(event) && !QRect({}, window.size()).contains(event.pos());
    return isBeside || !window.isVisible();
}

} // namespace

MouseRouter::MouseRouter(QWidget* frame) : QObject(frame), m_frame(frame) {
    constexpr int MOMENT = 10; // milliseconds: an action may go on, and disable the window again
    m_delivery.setSingleShot(true);
    m_delivery.setInterval(MOMENT);
    connect(&m_delivery, &QTimer::timeout, this, &MouseRouter::deliver);
    qApp->installEventFilter(this);
}

bool MouseRouter::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (m_delivered == SENDING && thread()->loopLevel() > 1) m_delivered = DRAGGING;
    if (watched == m_frame && type == QEvent::EnabledChange) {
        if (!m_frame->isEnabled()) m_disabled = now();
        m_delivery.start();
    }
    if (type == QEvent::WindowBlocked) m_delivery.start();
    if (type == QEvent::WindowActivate && watched == QApplication::activeModalWidget()) leaveToDialog();
    // A page takes it for the end of a press, and begins no drag.
    const bool mayMiss = !m_late.empty() || (m_isPageHeld && m_delivered != DRAGGING);
    if (type == QEvent::Leave && mayMiss && qobject_cast<WebWidget*>(watched)) return true;
    if (!watched->isWindowType()) return false;
    if (type == QEvent::DragEnter) {
        m_isDragging = true;
        qApp->installEventFilter(this); // ahead of the drag, which takes all input
    }
    if ((type == QEvent::DragEnter || type == QEvent::DragMove) && !m_isDragAnswered) {
        const QScopedValueRollback answering(m_isDragAnswered, true);
        QCoreApplication::sendEvent(watched, event);
        return true;
    }
    if (type == QEvent::ShortcutOverride || type == QEvent::KeyPress || type == QEvent::KeyRelease)
        return (watched == m_frame->windowHandle() || isWaitingDialog(*static_cast<QWindow*>(watched))) &&
               keep(*static_cast<QKeyEvent*>(event));
    if (!isPress(*event) && type != QEvent::MouseButtonRelease && type != QEvent::MouseMove) return false;

    auto& window = *static_cast<QWindow*>(watched);
    const auto& mouse = static_cast<const QMouseEvent&>(*event);
    const qint64 time = timeOf(mouse);
    if (m_isGivenUp && mouse.spontaneous()) {
        if (type == QEvent::MouseMove && mouse.buttons() != Qt::NoButton) return true;
        m_isGivenUp = false;
        if (type == QEvent::MouseButtonRelease && !m_isPageHeld) return true; // nothing knows of the press
    }
    QWidget* const question = QApplication::activeModalWidget();
    if (question && isCover(window)) {
        Input input{&window, mouse, time};
        redirect(input, *question);
        if (input.window) QCoreApplication::sendEvent(input.window, &input.event);
        return true;
    }
    // One that begins a drag mustn't come from Qt itself, which would hold the release back until after that.
    const bool mayDrag = m_isPageHeld && m_delivered == IDLE;
    const bool isOfClick = isPress(mouse) || !m_late.empty() || mayDrag;
    if (isOfClick && mouse.spontaneous() && isKept(window, mouse, time)) {
        keep(window, mouse);
        return true;
    }
    if (type == QEvent::MouseButtonRelease && std::exchange(m_isDragging, false)) {
        // Qt drops where the last move has led. The one that began the drag has led nowhere.
        QMouseEvent move(QEvent::MouseMove, mouse.localPos(), mouse.screenPos(), Qt::NoButton, Qt::LeftButton,
                         mouse.modifiers());
        QCoreApplication::sendEvent(&window, &move);
    }
    if (type == QEvent::MouseButtonRelease) {
        m_isPageHeld = false;
        if (m_delivered == DRAGGING) m_delivered = DROPPED;
    }
    if (!isPress(mouse) || isMarked(mouse)) return false;
    if (!m_frame->isEnabled()) forgetClicks(); // who has seen that it takes time has thought again
    // What was clicked just before comes to its end first, in panels and layouts alike.
    const QPointer<QWindow> target = &window;
    for (const QEvent::Type pending : {QEvent::MetaCall, QEvent::LayoutRequest})
        QCoreApplication::sendPostedEvents(nullptr, pending);
    if (!target) return true;
    m_pressedPage = pageAt(mouse);
    m_pressedPlace = mouse.globalPos();
    m_isPageHeld = m_pressedPage;
    return false;
}

bool MouseRouter::isKept(QWindow& window, const QMouseEvent& event, qint64 time) const {
    if (isCover(window)) return true;
    const QWidget* const widget = widgetOf(window);
    const bool isDialog = isWaitingDialog(window);
    if (!widget || (widget->window() != m_frame && !isDialog)) return false;
    const bool isUnnoticed = time < m_disabled + UNNOTICED;
    const bool isPast = isPastIt(window, event);
    if (isPast && !isDialog) return true;
    if (isPast && isPress(event)) return isUnnoticed; // meant for what the dialog had covered
    const bool mayBeginDrag = !isPress(event);
    if (m_frame->isEnabled()) return !m_late.empty() || mayBeginDrag || isTooEarly(event);
    const bool isWithinClick = !m_late.empty() && m_late.back().event.buttons() != Qt::NoButton;
    return isWithinClick || isUnnoticed;
}

const WebWidget* MouseRouter::pageAt(const QMouseEvent& event) const {
    return qobject_cast<const WebWidget*>(m_frame->childAt(m_frame->mapFromGlobal(event.globalPos())));
}

/// A page doesn't know its buttons yet while it comes, be it with the mode or the link that was clicked
/// before. Who clicks that once more is only impatient.
bool MouseRouter::isTooEarly(const QMouseEvent& press) const {
    const WebWidget* const page = pageAt(press);
    const bool isRepeated = page == m_pressedPage && isTremble(press.globalPos() - m_pressedPlace);
    return page && !isRepeated && !page->isReady();
}

void MouseRouter::keep(QWindow& window, const QMouseEvent& event) {
    const bool isElsewhere = isCover(window) || isWaitingDialog(window);
    push({isElsewhere ? nullptr : &window, event, now()});
}

/// What has come in the place of its window gets it. A double click was meant for the old one.
void MouseRouter::redirect(Input& input, const QWidget& target) {
    const QMouseEvent old = input.event;
    const bool isSecond = isMarked(old) || old.type() == QEvent::MouseButtonDblClick;
    input.window = isSecond ? nullptr : target.windowHandle();
    input.event = {old.type(),      target.mapFromGlobal(old.globalPos()),
                   old.screenPos(), old.button(),
                   old.buttons(),   old.modifiers()};
    input.event.setTimestamp(old.timestamp());
}

void MouseRouter::keepPlaceOf(const QKeyEvent& key) {
    const std::optional<QPoint> place = m_keyPlaces.take(key, *m_frame->windowHandle()->screen());
    if (!place) return;
    const Qt::KeyboardModifiers before = QGuiApplication::keyboardModifiers();
    if (key.modifiers() == before || !isButtonHeld()) return;
    QMouseEvent move(QEvent::MouseMove, m_frame->mapFromGlobal(*place), *place, Qt::NoButton, Qt::LeftButton,
                     before);
    move.setTimestamp(key.timestamp());
    const Input input{m_frame->windowHandle(), move, now()};
    push(input); // may begin the drag, and leads nowhere then
    push(input);
}

bool MouseRouter::isButtonHeld() const {
    if (m_late.empty()) return m_isPageHeld && QGuiApplication::mouseButtons() != Qt::NoButton;
    return m_late.back().event.buttons() != Qt::NoButton;
}

bool MouseRouter::giveUpDrag() {
    while (!m_late.empty() && isButtonHeld())
        m_late.pop_back();
    m_isGivenUp = true;
    return !m_late.empty() || m_delivered != DRAGGING;
}

bool MouseRouter::keep(QKeyEvent& event) {
    if (event.type() != QEvent::ShortcutOverride) keepPlaceOf(event);
    if (event.spontaneous() && event.key() == Qt::Key_Escape && isButtonHeld()) {
        event.accept();
        return event.type() != QEvent::KeyPress || giveUpDrag();
    }
    // Qt finds no action for a key that comes before its window is active again.
    const bool isReady = m_frame->isEnabled() && m_frame->isActiveWindow();
    if (!event.spontaneous() || (isReady && m_late.empty())) return false;
    const QMouseEvent held(QEvent::None, {}, Qt::NoButton, QGuiApplication::mouseButtons(), {});
    QAction* const action = event.type() == QEvent::KeyRelease ? nullptr : waitingActionOf(event);
    if (action) {
        event.accept(); // or Qt looks for the action now
        if (event.type() == QEvent::KeyPress) push({nullptr, held, now(), action});
        return true;
    }
    // What is typed waits for the clicks before it, or the drop. Escape ends the wait itself.
    const bool isUnnoticed = !m_frame->isEnabled() && timeOf(event) < m_disabled + UNNOTICED;
    if ((m_late.empty() && !isUnnoticed) || event.key() == Qt::Key_Escape) return false;
    event.accept();
    if (event.type() == QEvent::ShortcutOverride) return true;
    if (m_late.empty() || m_late.back().event.type() == QEvent::None ||
        m_late.back().event.buttons() == Qt::NoButton) {
        push({nullptr, held, now(), nullptr, event});
    } else { // a drag heeds the modifiers only
        const Input& last = m_late.back();
        QMouseEvent move(QEvent::MouseMove, last.event.localPos(), last.event.screenPos(), Qt::NoButton,
                         last.event.buttons(), event.modifiers());
        move.setTimestamp(event.timestamp());
        push({last.window, move, now()});
    }
    return true;
}

QAction* MouseRouter::waitingActionOf(const QKeyEvent& event) const {
    const QKeySequence keys(event.key() | int(event.modifiers()));
    QList<QWidget*> widgets = m_frame->findChildren<QWidget*>();
    widgets.prepend(m_frame); // whose actions work in every view
    for (const QWidget* const widget : widgets)
        for (QAction* const action : widget->actions())
            if (action->shortcut() == keys && widget->isVisible()) return action;
    return nullptr;
}

void MouseRouter::push(const Input& input) {
    m_late.push_back(input);
    if (!m_delivery.isActive()) m_delivery.start(); // the mouse may go on without a pause
}

void MouseRouter::forgetClicks() {
    const auto isClick = [](const Input& input) { return !input.action; };
    m_late.erase(std::remove_if(m_late.begin(), m_late.end(), isClick), m_late.end());
}

/// There is a question first. If it asks for a text, that may have been typed already.
void MouseRouter::leaveToDialog() {
    const QWidget* const dialog = TypedAhead::textDialog();
    for (Input& input : std::exchange(m_late, {}))
        if (dialog && input.key) QCoreApplication::sendEvent(dialog->windowHandle(), &*input.key);
}

void MouseRouter::deliver() {
    if (QApplication::activeModalWidget()) leaveToDialog();
    while (!m_late.empty() && m_frame->isEnabled()) {
        const bool isInDrag = m_delivered == DRAGGING;
        const bool isFree = isInDrag ? !m_isDragAnswered : m_delivered == IDLE;
        if (!isFree || thread()->loopLevel() > (isInDrag ? 2 : 1)) return m_delivery.start();
        Input& first = m_late.front();
        const bool isEarly =
            first.key ? !m_frame->isActiveWindow() : isPress(first.event) && isTooEarly(first.event);
        if (isEarly && now() < first.kept + LONGEST_LOAD) return m_delivery.start();
        Input next = std::move(first);
        m_late.pop_front();
        if (!m_late.empty()) m_delivery.start();
        if (!isInDrag) m_delivered = SENDING;
        const bool isClick = next.event.type() != QEvent::None;
        if (isClick && (!next.window || isPastIt(*next.window, next.event))) redirect(next, *m_frame);
        if (next.action && next.action->isEnabled()) next.action->trigger();
        if (next.key) QCoreApplication::sendEvent(m_frame->windowHandle(), &*next.key);
        if (next.window && next.window->isVisible()) QCoreApplication::sendEvent(next.window, &next.event);
        if (isInDrag) continue;
        // After a drag, Qt has a release to send, which would end the next one. What a click has caused comes
        // to its end first, too.
        const bool isOver = next.event.type() == QEvent::MouseButtonRelease;
        if (std::exchange(m_delivered, IDLE) != SENDING || isOver) return;
    }
}

} // namespace Brenlix::GUI
