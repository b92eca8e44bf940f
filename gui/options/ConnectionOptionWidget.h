#pragma once

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

/// The page for options of the connection, of which there are none.
class ConnectionOptionWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit ConnectionOptionWidget(QWidget* parent = nullptr) : BaseWidget(parent) {
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    }
};

} // namespace Brenlix::GUI
