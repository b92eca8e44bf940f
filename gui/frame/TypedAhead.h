#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QTimer>

#include <deque>
#include <xcb/xproto.h>

namespace Brenlix::GUI {

/// Gives a dialog that asks for a text also what was typed before it was there.
class TypedAhead : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    explicit TypedAhead(QObject* parent);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool nativeEventFilter(const QByteArray& type, void* message, long* result) override;
    void sendOn();

    std::deque<xcb_key_press_event_t> m_keys; ///< that have come, and that Qt hasn't told anybody yet
    QTimer m_afterThem;
};

} // namespace Brenlix::GUI
