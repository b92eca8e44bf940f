#pragma once

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

/// A panel that says that nothing is selected.
class NoSelectionWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit NoSelectionWidget(QWidget* parent);
};

} // namespace Brenlix::GUI
