#pragma once

#include <QSlider>

namespace Brenlix::GUI {

/// A horizontal slider whose handle comes to wherever it is pressed, and follows the mouse from there.
class Slider : public QSlider {
    Q_OBJECT

public:
    explicit Slider(QWidget* parent) : QSlider(Qt::Horizontal, parent) {}

protected:
    void mousePressEvent(QMouseEvent* event) override;
};

} // namespace Brenlix::GUI
