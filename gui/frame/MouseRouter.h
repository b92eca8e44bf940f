#pragma once

#include "gui/frame/KeyPlaces.h"

#include <QAction>
#include <QMouseEvent>
#include <QPointer>
#include <QTimer>
#include <QWindow>

#include <deque>
#include <optional>

class QWidget;

namespace Brenlix::ROZOZODOZERI {
class WebWidget;
}

namespace Brenlix::GUI {

/// Sees to it that the mouse does what was meant, also where a hand is quicker than the program.
///
/// What comes while a drop is answered, or in the first second in which an action keeps the window from
/// working, is done afterwards. Later one has seen the action's dialog. Keys take their turn among that.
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
        qint64 kept;                       ///< when, in milliseconds
        QPointer<QAction> action = {};     ///< instead, if a key was pressed for it
        std::optional<QKeyEvent> key = {}; ///< instead
    };

    const ROZOZODOZERI::WebWidget* pageAt(const QMouseEvent& event) const;
    bool isTooEarly(const QMouseEvent& press) const;
    bool isKept(QWindow& window, const QMouseEvent& event, qint64 time) const;
    void keep(QWindow& window, const QMouseEvent& event);
    bool keep(QKeyEvent& event);                               ///< false unless it has to wait
    void keepPlaceOf(const QKeyEvent& key);                    ///< if it changes the modifiers of a drag
    bool isButtonHeld() const;                                 ///< after all that is kept
    bool giveUpDrag();                                         ///< false if Qt has to end it
    static void redirect(Input& input, const QWidget& target); ///< a window
    QAction* waitingActionOf(const QKeyEvent& event) const;    ///< null if it has none
    void push(const Input& input);
    void forgetClicks();
    void leaveToDialog();
    void deliver(); ///< as far as the window takes input

    QWidget* const m_frame;
    QPointer<const ROZOZODOZERI::WebWidget> m_pressedPage;
    QPoint m_pressedPlace; ///< on the screen
    bool m_isPageHeld = false;
    qint64 m_disabled = 0; ///< when, in milliseconds
    std::deque<Input> m_late;
    KeyPlaces m_keyPlaces;
    QTimer m_delivery;
    /// Sending an input that begins a drag lasts as long as that, whose own event loop sends the rest.
    enum { IDLE, SENDING, DRAGGING, DROPPED } m_delivered = IDLE;
    bool m_isGivenUp = false;  ///< what the button was pressed for, which may still be down
    bool m_isDragging = false; ///< something, in whatever way that began, and it has been over the window
    /// While the view asks the server whether that is welcome. Qt's drag can't go on before that.
    bool m_isDragAnswered = false;
};

} // namespace Brenlix::GUI
