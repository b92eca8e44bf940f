#pragma once

#include <QBoxLayout>
#include <QStyle>
#include <QWidget>
#include <variant>

namespace Brenlix::GUI {

/// A box layout without margins and gaps: the skin makes those.
template<typename Layout>
Layout* tightLayout(QWidget* owner = nullptr, Qt::Alignment alignment = {}) {
    auto* const layout = new Layout(owner);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setAlignment(alignment);
    return layout;
}

/// What stands in a row or column: a widget, another layout, a gap in pixels, or `STRETCH`.
using Cell = std::variant<QWidget*, QLayout*, int>;
constexpr int STRETCH = -1;

/// Tight layouts of the cells; with an `owner` they become its layout.
QBoxLayout* makeRow(std::initializer_list<Cell> cells, QWidget* owner = nullptr);
QBoxLayout* makeColumn(std::initializer_list<Cell> cells, QWidget* owner = nullptr);

/// A new widget with the name that the skin knows it by. A size of 0 leaves that direction free.
template<typename Widget>
Widget* makeNamed(QWidget* parent, const QString& name, int width = 0, int height = 0) {
    auto* const widget = new Widget(parent);
    widget->setObjectName(name);
    if (width > 0) widget->setFixedWidth(width);
    if (height > 0) widget->setFixedHeight(height);
    return widget;
}

/// Gives a widget another name and with it another look: Qt does not do the second by itself.
inline void restyle(QWidget* widget, const QString& name) {
    if (widget->objectName() == name) return;
    widget->setObjectName(name);
    widget->style()->unpolish(widget);
    widget->style()->polish(widget);
    widget->update();
}

/// A name as the text of a button or tab, where "&" would mark a shortcut.
inline QString asCaption(QString name) {
    return name.replace('&', "&&");
}

} // namespace Brenlix::GUI
