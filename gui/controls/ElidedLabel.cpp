#include "gui/controls/ElidedLabel.h"

#include <QPainter>
#include <QStyle>
#include <QTextLayout>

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
    style()->drawItemText(&painter, room, int(alignment()), palette(), isEnabled(), cutText(room.size()),
                          foregroundRole());
}

QString ElidedLabel::cutText(const QSize& room) const {
    QString rest = text(), lines;
    const int numLines = wordWrap() ? room.height() / fontMetrics().lineSpacing() : 1;
    QTextLayout layout(rest, font());
    layout.beginLayout();
    for (int number = 1; number < numLines; ++number) {
        QTextLine line = layout.createLine();
        line.setLineWidth(room.width());
        lines += rest.left(line.textLength()) + '\n';
        rest.remove(0, line.textLength());
    }
    layout.endLayout();
    return lines + fontMetrics().elidedText(rest, Qt::ElideRight, room.width());
}

} // namespace Brenlix::GUI
