#include "gui/controls/layouts.h"

namespace Brenlix::GUI {

namespace {

QBoxLayout* fill(QBoxLayout* layout, std::initializer_list<Cell> cells) {
    for (const Cell& cell : cells) {
        if (const auto widget = std::get_if<QWidget*>(&cell))
            layout->addWidget(*widget);
        else if (const auto inner = std::get_if<QLayout*>(&cell))
            layout->addLayout(*inner);
        else if (const int gap = std::get<int>(cell); gap != STRETCH)
            layout->addSpacing(gap);
        else
            layout->addStretch();
    }
    return layout;
}

} // namespace

QBoxLayout* makeRow(std::initializer_list<Cell> cells, QWidget* owner) {
    return fill(tightLayout<QHBoxLayout>(owner), cells);
}

QBoxLayout* makeColumn(std::initializer_list<Cell> cells, QWidget* owner) {
    return fill(tightLayout<QVBoxLayout>(owner), cells);
}

} // namespace Brenlix::GUI
