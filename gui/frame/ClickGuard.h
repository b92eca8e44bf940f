#pragma once

#include <QObject>
#include <QPoint>
#include <QPointer>

class QMouseEvent;
class QWebView;
class QWindow;

namespace Brenlix::GUI {

/// Keeps clicks from what their user can't have seen yet.
///
/// Two clicks at one place are meant for one thing. The second one does nothing if something else has come
/// there since, such as the next question, or the room whose project was clicked in a list.
class ClickGuard : public QObject {
    Q_OBJECT

public:
    explicit ClickGuard(QObject* owner);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool isUnseen(const QWindow& window, const QMouseEvent& press) const;

    // Of the last press. What it was for stays while others are refused.
    QPointer<const QWindow> m_window;
    bool m_isInPopup = false;
    QPointer<const QWebView> m_page;
    QPoint m_place;    ///< on the screen
    qint64 m_time = 0; ///< in milliseconds

    QPointer<const QObject> m_question; ///< that has come since
    qint64 m_questionCame = 0;
};

} // namespace Brenlix::GUI
