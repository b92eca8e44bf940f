#pragma once

#include "gui/BaseWidget.h"

#include <optional>

namespace Brenlix::GUI {

/// The grip by which its parent, a window without a frame, is resized.
class ResizeWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit ResizeWidget(QWidget* parent) : BaseWidget(parent) {}

Q_SIGNALS:
    void resizingStarted();
    void resizingFinished();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    std::optional<QPoint> m_sizeLessCursor; ///< while the button is held
    bool m_isTiled = false;
};

} // namespace Brenlix::GUI
