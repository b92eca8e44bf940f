#include "gui/controls/ElidedLabel.h"

#include <QPainter>
#include <QStyle>

namespace Brenlix::GUI {

ElidedLabel::ElidedLabel(QWidget* parent) : QLabel(parent) {
    setTextFormat(Qt::PlainText);
}

void ElidedLabel::paintEvent(QPaintEvent* event) {
    const QRect room = contentsRect();
    const bool fitsWrapped =
        wordWrap() && room.contains(fontMetrics().boundingRect(room, Qt::TextWordWrap, text()));
    if (fitsWrapped || fontMetrics().horizontalAdvance(text()) <= room.width())
        return QLabel::paintEvent(event);
    QPainter painter(this);
    drawFrame(&painter);
    style()->drawItemText(&painter, room, int(alignment()), palette(), isEnabled(),
                          fontMetrics().elidedText(text(), Qt::ElideRight, room.width()), foregroundRole());
}

} // namespace Brenlix::GUI
