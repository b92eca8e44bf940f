#pragma once

#include <QSlider>

namespace Brenlix::GUI {

/// A horizontal slider whose handle comes to wherever it is pressed, and follows the mouse from there.
/// A click on the handle leaves it alone.
class Slider : public QSlider {
    Q_OBJECT

public:
    explicit Slider(QWidget* parent) : QSlider(Qt::Horizontal, parent) {}

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    int m_pressX = 0;
    bool m_isDragged = false;
};

} // namespace Brenlix::GUI
