#pragma once

#include <QObject>
#include <QPoint>
#include <QPointer>

class QMouseEvent;
class QWidget;
class QWindow;

namespace Brenlix::GUI {

/// Keeps clicks from what their user can't have seen yet.
///
/// Two clicks at one place are meant for one thing. The second one does nothing if that has gone since, and
/// the next question is there, or the room whose project was clicked in a list.
class ClickGuard : public QObject {
    Q_OBJECT

public:
    explicit ClickGuard(QObject* owner);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool isUnseen(const QWindow& window, const QMouseEvent& press) const;

    // Of the last press that wasn't refused.
    QPointer<const QWidget> m_window;
    QPointer<const QWidget> m_target; ///< in it. A list may replace it by the same at once
    QPoint m_place;                   ///< on the screen
    qint64 m_time = 0;                ///< in milliseconds

    QPointer<const QWindow> m_question; ///< that has come since
    qint64 m_questionCame = 0;          ///< or refused a click
};

} // namespace Brenlix::GUI
