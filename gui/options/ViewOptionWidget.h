#pragma once

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

/// The page for options of the view, of which there are none.
class ViewOptionWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit ViewOptionWidget(QWidget* parent = nullptr) : BaseWidget(parent) {
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    }
};

} // namespace Brenlix::GUI
