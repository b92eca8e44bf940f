#include "gui/frame/ResizeWidget.h"

#include "gui/frame/desktop.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QScreen>

namespace Brenlix::GUI {

void ResizeWidget::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton) return;
    m_sizeLessCursor = QPoint(parentWidget()->width(), parentWidget()->height()) - event->globalPos();
    m_isTiled = DESKTOP::isTiled(*parentWidget());
    Q_EMIT resizingStarted();
}

void ResizeWidget::mouseMoveEvent(QMouseEvent* event) {
    if (!m_sizeLessCursor) return;
    if (m_isTiled && DESKTOP::takeDrag(*parentWidget(), DESKTOP::RESIZE)) return;
    const QScreen* const underCursor = QGuiApplication::screenAt(event->globalPos());
    const QPoint room =
        (underCursor ? underCursor : screen())->availableGeometry().bottomRight() - parentWidget()->pos();
    const QPoint wanted = *m_sizeLessCursor + event->globalPos();
    parentWidget()->resize(std::min(wanted.x(), room.x()), std::min(wanted.y(), room.y()));
}

void ResizeWidget::mouseReleaseEvent(QMouseEvent* event) {
    if (event->button() != Qt::LeftButton || !m_sizeLessCursor) return;
    m_sizeLessCursor.reset();
    Q_EMIT resizingFinished();
}

} // namespace Brenlix::GUI
