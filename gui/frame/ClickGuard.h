#pragma once

#include <QObject>
#include <QPointer>
#include <QRect>

class QKeyEvent;
class QMouseEvent;
class QWidget;
class QWindow;

namespace Brenlix::ROZOZODOZERI {
class WebWidget;
}

namespace Brenlix::GUI {

/// Keeps clicks and keys from what their user can't have seen yet.
///
/// Whoever clicks twice means one thing. The second click does nothing if that has gone since, and the next
/// question is there, or the room whose project was clicked in a list.
class ClickGuard : public QObject {
    Q_OBJECT

public:
    explicit ClickGuard(QWidget* frame);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool isTypedOn(const QWindow& window, QKeyEvent& key);
    bool isUnseen(const QWindow& window, const QMouseEvent& press) const;

    // Of the last press that wasn't refused, on the screen.
    QPoint m_place;
    QRect m_area;                                   ///< of what was pressed there
    QPointer<const ROZOZODOZERI::WebWidget> m_page; ///< that was; any of its links may have been meant next
    QPointer<const QWidget> m_owner;                ///< of that
    bool m_hasGone = false;

    QPointer<const QWindow> m_question; ///< that has come since
    qint64 m_typed = 0;                 ///< the last key that was refused there; in milliseconds
    qint64 m_newSince = 0;              ///< or what the main window shows after waiting; in milliseconds
};

} // namespace Brenlix::GUI
