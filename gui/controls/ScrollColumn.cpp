#include "gui/controls/ScrollColumn.h"

#include "gui/BaseWidget.h"

#include <QScrollBar>

namespace Brenlix::GUI {

ScrollColumn::ScrollColumn(QWidget* panel, std::initializer_list<Cell> cells) : QScrollArea(panel) {
    constexpr int SPACING = 5;
    setObjectName("scrl_area");
    setFocusPolicy(Qt::NoFocus); // a click beside the controls leaves the keys to the 3D view
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    // The bar keeps its room, so that nothing jumps when a section opens; the skin shows it only while
    // enabled.
    QScrollBar* const bar = verticalScrollBar();
    bar->setEnabled(false);
    connect(bar, &QScrollBar::rangeChanged, bar,
            [bar](int first, int last) { bar->setEnabled(last > first); });
    setFixedWidth(WIDTH);
    setWidgetResizable(true);
    makeRow({this}, panel);

    QBoxLayout* const column = makeColumn(cells);
    column->setSpacing(SPACING);
    auto* const content = new BaseWidget(this);
    content->setFixedWidth(CONTENT_WIDTH);
    makeColumn({column, STRETCH}, content)->setStretch(1, 1); // all spare height stays below the cells
    setWidget(content);
}

} // namespace Brenlix::GUI
