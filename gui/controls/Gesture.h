#pragma once

#include <QObject>
#include <QPointer>
#include <QTimer>

class QWidget;

namespace Brenlix::GUI {

/// Puts what the user does with one control between `started` and `finished`, which makes it one undo step.
///
/// Gestures never overlap, not even those of different panels. One ends when its control is released, has
/// finished editing, loses the focus or is hidden; when another control is used; and after a pause, unless a
/// slider is still held.
class Gesture : public QObject {
    Q_OBJECT

public:
    static constexpr int PAUSE_MS = 500;
    static constexpr int TYPING_PAUSE_MS = 3000; ///< while one types what counts letter by letter

    explicit Gesture(int pauseMs = PAUSE_MS);

    /// Runs `send` within the gesture of `control`, which begins now unless it is open already. Without a
    /// control, only `finish`, the next gesture and a pause end it.
    template<typename Send>
    void change(QWidget* control, Send send) {
        if (!isOpenFor(control)) start(control);
        m_pause.stop(); // a receiver may run the event loop
        send();
        if (isOpen()) startPause();
    }

    /// Runs `send` as a whole gesture: a click, a choice.
    template<typename Send>
    void once(Send send) {
        start(nullptr);
        send();
        finish();
    }

    bool isOpen() const { return s_open == this; }
    bool isOpenFor(const QWidget* control) const;
    void finish();            ///< does nothing unless it is open
    void takeBack();          ///< the same, but the user wants all to be as it was before
    static void finishOpen(); ///< of whichever panel
    static bool isAnyOpen() { return s_open; }
    static bool isTakenBack() { return s_isTakenBack; } ///< for the receivers of `finished`

Q_SIGNALS:
    void started();
    void finished();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void start(QWidget* control);
    void startPause();
    void finishUnlessHeld();

    static QPointer<Gesture> s_open;
    static inline bool s_isTakenBack = false;

    QPointer<QWidget> m_control;      ///< of the open gesture
    QMetaObject::Connection m_ending; ///< to the signal by which that control ends it
    const int m_pauseMs;
    QTimer m_pause;
};

} // namespace Brenlix::GUI
