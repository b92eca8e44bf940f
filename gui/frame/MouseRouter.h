#pragma once

#include <QMouseEvent>
#include <QPointer>
#include <QTimer>
#include <QWindow>

#include <deque>
#include <limits>

class QWidget;

namespace Brenlix::GUI {

/// Sees to it that the mouse does what was meant, also where a hand is quicker than the program.
///
/// What comes while a drop is answered, or in the first second in which an action keeps the window from
/// working, is done afterwards. Later one has seen the action's dialog. And the second click of a double
/// click goes nowhere else than the first: it would answer the next question, which has come to the same
/// place.
class MouseRouter : public QObject {
    Q_OBJECT

public:
    explicit MouseRouter(QWidget* frame);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    struct Input {
        QPointer<QWindow> window;
        QMouseEvent event;
    };

    bool isKept(QWindow& window, const QMouseEvent& event) const;
    void keep(QWindow& window, const QMouseEvent& event);
    void deliver(); ///< as far as the window takes input

    QWidget* const m_frame;
    QPointer<QObject> m_pressed; ///< the window of the last press
    bool m_isPopupPressed = false;
    bool m_isDragEntering = false;
    qint64 m_disabled = 0;                                    ///< when, in milliseconds
    qint64 m_clockAhead = std::numeric_limits<qint64>::max(); ///< of the events', which tells when they came
    std::deque<Input> m_late;
    QTimer m_delivery;
};

} // namespace Brenlix::GUI
