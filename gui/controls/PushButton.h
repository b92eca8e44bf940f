#pragma once

#include <QPushButton>

namespace Brenlix::GUI {

/// A button that clicks wherever the mouse is released.
class PushButton : public QPushButton {
    Q_OBJECT

public:
    using QPushButton::QPushButton;

protected:
    bool hitButton(const QPoint&) const override { return true; }
};

} // namespace Brenlix::GUI
