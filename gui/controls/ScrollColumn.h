#pragma once

#include "gui/controls/layouts.h"

#include <QScrollArea>

namespace Brenlix::GUI {

/// The narrow, scrolling column that every panel of the right dock consists of.
class ScrollColumn : public QScrollArea {
    Q_OBJECT

public:
    static constexpr int WIDTH = 266, CONTENT_WIDTH = 245;

    /// Fills `panel`, which must have no layout yet. The cells stand one below the other, a little apart.
    ScrollColumn(QWidget* panel, std::initializer_list<Cell> cells);
};

} // namespace Brenlix::GUI
