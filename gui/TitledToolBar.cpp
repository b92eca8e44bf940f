#include "gui/TitledToolBar.h"

#include <QLabel>

namespace Brenlix::GUI {

namespace {

constexpr int TITLE_HEIGHT = 14, MARGIN = 2;

} // namespace

TitledToolBar::TitledToolBar(const QString& title, QWidget* parent)
    : ToolBar(title, parent), m_label(new QLabel(this)) {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    setRoom(2 * MARGIN, MARGIN);
    setContentsMargins(0, 0, 0, TITLE_HEIGHT - MARGIN);
    setIconSize({32, 32});
    m_label->setAlignment(Qt::AlignCenter);
    setWindowTitle(title);
}

void TitledToolBar::setWindowTitle(const QString& title) {
    constexpr int ONE_BUTTON = 42, AROUND_TITLE = 28;
    QWidget::setWindowTitle(title);
    m_label->setText(title);
    const int titleWidth = m_label->sizeHint().width();
    setMinimumWidth(titleWidth > ONE_BUTTON ? titleWidth + AROUND_TITLE : ONE_BUTTON);
}

void TitledToolBar::paintEvent(QPaintEvent* event) {
    constexpr int HANDLE = 10;
    ToolBar::paintEvent(event);

    const QSize preferred = sizeHint();
    if (orientation() == Qt::Vertical) {
        m_label->setGeometry(MARGIN, preferred.height() - TITLE_HEIGHT - MARGIN,
                             preferred.width() - 2 * MARGIN, TITLE_HEIGHT);
        return;
    }
    const int left = MARGIN + (isMovable() ? HANDLE : 0), unusable = left + MARGIN + 1;
    const int forTitle = m_label->sizeHint().width() + 2 * MARGIN,
              belowButtons = preferred.width() - unusable;
    const int labelWidth = width() >= preferred.width() && forTitle >= belowButtons ? forTitle
                           : width() - unusable < preferred.width()                 ? width() - unusable
                                                                                    : belowButtons;
    m_label->setGeometry(left, height() - TITLE_HEIGHT - MARGIN, labelWidth, TITLE_HEIGHT);
}

} // namespace Brenlix::GUI
