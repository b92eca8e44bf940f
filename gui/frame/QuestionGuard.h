#pragma once

#include <QObject>
#include <QPoint>
#include <QPointer>

class QMouseEvent;

namespace Brenlix::GUI {

/// Lets no click answer a question that nobody can have read.
///
/// The second click of a double click goes nowhere else than the first: it would answer the next question,
/// which has come to the same place. Nor does a slower one answer it, unless there was time to read.
class QuestionGuard : public QObject {
    Q_OBJECT

public:
    explicit QuestionGuard(QObject* owner);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool isUnread(const QObject& window, const QMouseEvent& press); ///< to be asked once for each

    QPointer<QObject> m_pressed; ///< the window of the last press
    QPoint m_pressedPlace;       ///< on the screen
    bool m_isPopupPressed = false;
    QPointer<const QObject> m_unread; ///< the dialog that has come since then
    qint64 m_unreadSince = 0;         ///< its coming or the last click that it refused, in milliseconds
};

} // namespace Brenlix::GUI
