#include "tests/support/legibility.h"

#include "tests/support/OgreScene.h"

#include <QAbstractButton>
#include <QAbstractScrollArea>
#include <QAbstractSpinBox>
#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QStyleOptionComboBox>
#include <QToolButton>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace {

bool isBlank(QWidget& part) {
    constexpr int FRAME = 2, CONTRAST = 16;
    const QImage picture = part.grab(part.rect().adjusted(FRAME, FRAME, -FRAME, -FRAME)).toImage();
    int darkest = 255, lightest = 0;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            darkest = std::min(darkest, qGray(picture.pixel(x, y)));
            lightest = std::max(lightest, qGray(picture.pixel(x, y)));
        }
    }
    return lightest - darkest < CONTRAST;
}

bool mustShowSomething(const QWidget& part) {
    if (qobject_cast<const QAbstractButton*>(&part)) return true;
    const auto* const label = qobject_cast<const QLabel*>(&part);
    return label && label->size() == QSize(30, 25) && label->objectName() != "lbl_color_preview";
}

/// The pixels that its text needs beyond those it has.
int missingWidth(const QWidget& part) {
    constexpr int AROUND_CARET = 4;
    const QFontMetrics font = part.fontMetrics();
    if (const auto* const label = qobject_cast<const QLabel*>(&part))
        return label->wordWrap() ? 0 : font.size(0, label->text()).width() - label->contentsRect().width();
    if (const auto* const tool = qobject_cast<const QToolButton*>(&part))
        if (tool->toolButtonStyle() == Qt::ToolButtonIconOnly && !tool->icon().isNull()) return 0;
    if (const auto* const button = qobject_cast<const QAbstractButton*>(&part))
        return button->text().isEmpty() ? 0 : button->sizeHint().width() - button->width();
    if (const auto* const field = qobject_cast<const QAbstractSpinBox*>(&part)) // other fields may scroll
        return font.horizontalAdvance(field->text()) + AROUND_CARET - field->findChild<QLineEdit*>()->width();
    if (const auto* const box = qobject_cast<const QComboBox*>(&part)) {
        QStyleOptionComboBox option;
        option.initFrom(box);
        return font.horizontalAdvance(box->currentText()) -
               box->style()
                   ->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, box)
                   .width();
    }
    return 0;
}

bool sticksOut(const QWidget& part) {
    if (part.objectName() == "qt_qmainwindow_extended_splitter")
        return false; // invisible, and wider on purpose
    const QWidget* const parent = part.parentWidget();
    if (part.x() < 0 || part.geometry().right() >= parent->width()) return true;
    const bool scrolls = qobject_cast<const QAbstractScrollArea*>(parent->parentWidget());
    return !scrolls && (part.y() < 0 || part.geometry().bottom() >= parent->height());
}

} // namespace

void expectLegible(QWidget& widget, const QString& name) {
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    for (int level = 0; level < 3; ++level) // a layout that has changed tells the one around it
        QCoreApplication::processEvents();
    OgreScene::save(widget.grab().toImage(), name);

    for (QWidget* const part : widget.findChildren<QWidget*>()) {
        if (!part->isVisible() || part->window() != widget.window() || part->size().isEmpty()) continue;
        if (part->visibleRegion().isEmpty() && part->parentWidget()->height() == 0) continue; // folded away
        SCOPED_TRACE(QStringList({name, part->metaObject()->className(), part->objectName(),
                                  part->property("text").toString()})
                         .join(' ')
                         .toStdString());
        EXPECT_LE(missingWidth(*part), 0);
        EXPECT_FALSE(sticksOut(*part));
        EXPECT_FALSE(mustShowSomething(*part) && isBlank(*part));
    }
}

} // namespace Brenlix::TESTS
