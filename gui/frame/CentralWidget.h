#pragma once

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

/// The middle of the main window, which tells when the docks around it have made it move.
class CentralWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit CentralWidget(QWidget* parent) : BaseWidget(parent) {}

Q_SIGNALS:
    void widgetUpdated();

protected:
    void moveEvent(QMoveEvent*) override { Q_EMIT widgetUpdated(); }
    void resizeEvent(QResizeEvent*) override { Q_EMIT widgetUpdated(); }
};

} // namespace Brenlix::GUI
