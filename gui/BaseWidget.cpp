#include "gui/BaseWidget.h"

#include <QCoreApplication>
#include <QEvent>
#include <QPainter>
#include <QStyleOption>
#include <utility>

namespace Brenlix::GUI {

BaseWidget::BaseWidget(QWidget* parent, Qt::WindowFlags flags) : QWidget(parent, flags) {
    setObjectName("wid_base");
}

void BaseWidget::changeSizeAnimated(QSize size, bool restoreMaximum) {
    constexpr int MILLISECONDS_PER_PIXEL = 3;
    m_animation.stop();
    m_animation.disconnect(this);

    const bool changesWidth = size.width() != maximumWidth(),
               changesHeight = size.height() != maximumHeight();
    QSize start = size;
    if (changesWidth && changesHeight) {
        start = this->size();
    } else if (changesHeight) {
        m_savedMaximum.setWidth(maximumWidth());
        start.setHeight(height());
    } else if (size.width() < maximumWidth()) {
        m_savedMaximum.setHeight(maximumHeight());
        start.setWidth(width());
    }
    const QSize way = size - start;
    m_animation.setDuration(MILLISECONDS_PER_PIXEL * std::max(std::abs(way.width()), std::abs(way.height())));
    m_animation.setStartValue(start);
    m_animation.setEndValue(size);
    if (restoreMaximum) {
        show();
        connect(&m_animation, &QPropertyAnimation::finished, this, &BaseWidget::scrollingFinished);
    } else if (size.height() == 0) {
        connect(&m_animation, &QPropertyAnimation::finished, this, &QWidget::hide);
    }
    m_animation.start();
}

void BaseWidget::scrollingFinished() {
    m_animation.disconnect(this);
    setMaximumSize(std::exchange(m_savedMaximum, {QWIDGETSIZE_MAX, QWIDGETSIZE_MAX}));
}

void BaseWidget::translate(const char* text, const std::function<void(const QString&)>& show) {
    m_translations.emplace_back([context = metaObject()->className(), text, show] {
        show(QCoreApplication::translate(context, text));
    })();
}

void BaseWidget::changeEvent(QEvent* event) {
    if (event->type() != QEvent::LanguageChange) return QWidget::changeEvent(event);
    for (const auto& translation : m_translations)
        translation();
    updateLanguage();
}

void BaseWidget::paintEvent(QPaintEvent*) {
    QStyleOption option;
    option.initFrom(this);
    QPainter painter(this);
    style()->drawPrimitive(QStyle::PE_Widget, &option, &painter, this);
}

} // namespace Brenlix::GUI
