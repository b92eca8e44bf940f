#pragma once

#include <QPushButton>

namespace Brenlix::GUI {

/// A button that clicks wherever the mouse is released.
class PushButton : public QPushButton {
    Q_OBJECT

public:
    using QPushButton::QPushButton;

    /// The words beside the button: they do what it does.
    void setCaption(QWidget* caption) { caption->installEventFilter(this); }

protected:
    bool eventFilter(QObject* caption, QEvent* event) override;
    bool hitButton(const QPoint&) const override { return true; }
};

} // namespace Brenlix::GUI
