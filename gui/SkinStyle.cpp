#include "gui/SkinStyle.h"

#include <QAbstractButton>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QEvent>
#include <QPainter>
#include <QScrollBar>
#include <QStyleOptionSlider>

namespace Brenlix::GUI {

namespace {

/// One that goes all the way round: it begins at the bottom and turns as its mouse handling does, clockwise
/// unless it's inverted.
void drawDial(const QStyleOptionSlider& dial, QPainter& painter) {
    constexpr int TICKS = 8;
    constexpr double MARGIN = 4, TICK_LENGTH = 4, MARK_RADIUS = 4.5, HUB_RADIUS = 2;
    const double radius = std::min(dial.rect.width(), dial.rect.height()) / 2.0 - MARGIN - MARK_RADIUS / 2;
    const QColor rim = dial.palette.color(QPalette::AlternateBase),
                 mark = dial.palette.color(QPalette::Highlight);

    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(QRectF(dial.rect).center());
    painter.setPen(QPen(rim, 1.5));
    painter.setBrush(dial.palette.button());
    painter.drawEllipse(QPointF(), radius, radius);
    for (int tick = 0; tick < TICKS; ++tick) {
        painter.drawLine(QLineF(0, radius - TICK_LENGTH, 0, radius));
        painter.rotate(360.0 / TICKS);
    }

    const double turn = 360.0 * (dial.sliderPosition - dial.minimum) / (dial.maximum - dial.minimum + 1);
    painter.rotate(dial.upsideDown ? turn : -turn);
    painter.setPen(QPen(mark, 1.5));
    painter.setBrush(mark);
    painter.drawLine(QLineF(0, 0, 0, radius));
    painter.drawEllipse(QPointF(), HUB_RADIUS, HUB_RADIUS);
    if (!(dial.state & (QStyle::State_MouseOver | QStyle::State_HasFocus)))
        painter.setBrush(dial.palette.button());
    painter.drawEllipse(QPointF(0, radius), MARK_RADIUS, MARK_RADIUS);
}

bool changesByWheel(const QWidget* widget) {
    return qobject_cast<const QAbstractSpinBox*>(widget) || qobject_cast<const QComboBox*>(widget) ||
           (qobject_cast<const QAbstractSlider*>(widget) && !qobject_cast<const QScrollBar*>(widget));
}

/// The open one of a box.
bool isList(const QObject& widget) {
    return widget.inherits("QComboBoxPrivateContainer");
}

bool isToolTip(const QObject& widget) {
    return widget.inherits("QTipLabel");
}

} // namespace

void SkinStyle::polish(QWidget* widget) {
    QProxyStyle::polish(widget);
    if (qobject_cast<QAbstractButton*>(widget) && widget->focusPolicy() == Qt::StrongFocus)
        widget->setFocusPolicy(Qt::TabFocus);
    // Who scrolls through a page or a list goes on with the keys where they were.
    if (widget->focusPolicy() == Qt::WheelFocus) widget->setFocusPolicy(Qt::StrongFocus);
    if (changesByWheel(widget) || isList(*widget) || isToolTip(*widget)) widget->installEventFilter(this);
}

bool SkinStyle::eventFilter(QObject* watched, QEvent* event) {
    // Of the click that has opened it. A late one would close it again.
    if (isList(*watched)) return event->type() == QEvent::MouseButtonRelease;
    // The click that follows is for what it covers.
    if (isToolTip(*watched) && event->type() == QEvent::Enter) static_cast<QWidget*>(watched)->hide();
    const auto takesWheel = [watched] {
        return static_cast<QWidget*>(watched)->hasFocus() && !qobject_cast<QComboBox*>(watched);
    };
    if (event->type() != QEvent::Wheel || takesWheel()) return QProxyStyle::eventFilter(watched, event);
    event->ignore();
    return true;
}

int SkinStyle::styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                         QStyleHintReturn* result) const {
    if (hint == SH_Slider_AbsoluteSetButtons) return Qt::LeftButton;
    return QProxyStyle::styleHint(hint, option, widget, result);
}

void SkinStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex* option,
                                   QPainter* painter, const QWidget* widget) const {
    const auto* const dial = qstyleoption_cast<const QStyleOptionSlider*>(option);
    if (control != CC_Dial || !dial || !dial->dialWrapping)
        return QProxyStyle::drawComplexControl(control, option, painter, widget);
    painter->save();
    drawDial(*dial, *painter);
    painter->restore();
}

} // namespace Brenlix::GUI
