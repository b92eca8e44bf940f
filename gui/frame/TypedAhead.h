#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QTimer>

#include <deque>
#include <xcb/xproto.h>

class QWidget;

namespace Brenlix::GUI {

/// Gives a dialog that asks for a text also what was typed before it was there.
class TypedAhead : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    explicit TypedAhead(QObject* parent);

    static QWidget* textDialog(); ///< that is open; null if there is none

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool nativeEventFilter(const QByteArray& type, void* message, long* result) override;
    QWidget* dialogForThem() const; ///< the first keys; may be null
    void sendOn();

    std::deque<xcb_key_press_event_t> m_keys; ///< that have come, and that Qt hasn't told anybody yet
    QTimer m_afterThem;
    int m_numSent = 0; ///< to the dialog, where they haven't arrived yet
};

} // namespace Brenlix::GUI
