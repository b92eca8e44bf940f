#pragma once

#include <QObject>
#include <QPointer>
#include <QWidget>

namespace Brenlix::GUI {

/// Drops what a hand does that is quicker than the eye, where it would do something else than was meant.
class StrayInput : public QObject {
public:
    explicit StrayInput(QObject* parent);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QPointer<QWidget> m_pressedWindow;
};

} // namespace Brenlix::GUI
