#pragma once

#include "gui/ToolBar.h"

class QLabel;

namespace Brenlix::GUI {

/// A tool bar with its title below its buttons.
class TitledToolBar : public ToolBar {
    Q_OBJECT

public:
    explicit TitledToolBar(QWidget* parent = nullptr) : TitledToolBar({}, parent) {}
    explicit TitledToolBar(const QString& title, QWidget* parent = nullptr);

public Q_SLOTS:
    void setWindowTitle(const QString& title);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QLabel* const m_label;
};

} // namespace Brenlix::GUI
