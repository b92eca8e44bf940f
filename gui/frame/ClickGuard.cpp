#include "gui/frame/ClickGuard.h"

#include "gui/frame/inputEvents.h"

#include <QCoreApplication>
#include <QWebView>
#include <QWidget>
#include <QWindow>
#include <algorithm>

namespace Brenlix::GUI {

namespace {

const QWebView* pageAt(const QWindow& window, const QMouseEvent& press) {
    const QWidget* const widget = QWidget::find(window.winId());
    return widget ? qobject_cast<const QWebView*>(widget->childAt(press.pos())) : nullptr;
}

} // namespace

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
    if (isMarked(press)) return false;
    const bool isRefused = isUnseen(window, press);
    m_place = press.globalPos();
    m_time = timeOf(press);
    if (isRefused) return true;
    m_question = nullptr;
    m_window = &window;
    m_isInPopup = window.type() == Qt::Popup;
    m_page = pageAt(window, press);
    return false;
}

bool ClickGuard::isUnseen(const QWindow& window, const QMouseEvent& press) const {
    // Milliseconds
    constexpr int TO_READ = 500;
    constexpr int TO_LOOK_ANEW = 1500;
    constexpr int SAME_PLACE = 20; // pixels

    const qint64 time = timeOf(press);
    if ((press.globalPos() - m_place).manhattanLength() >= SAME_PLACE) return false;
    if (&window == m_question) return time < std::max(m_time, m_questionCame) + TO_READ;
    const bool isOther = &window != m_window || pageAt(window, press) != m_page;
    const bool isPopup =
        m_isInPopup || window.type() == Qt::Popup; // which comes under the pointer on purpose
    return isOther && !isPopup && time < m_time + TO_LOOK_ANEW;
}

} // namespace Brenlix::GUI
