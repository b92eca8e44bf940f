#pragma once

#include <QObject>

class QLineEdit;
class QMouseEvent;

namespace Brenlix::GUI {

/// Makes a line edit or spin box select its text when it gets the focus, so that typing replaces the value.
/// So does a click, unless it drags over a part of the text. Once one types, a click leads to its place
/// again; and in texts without a validator, such as names, already the second click does. On Escape a line
/// edit takes back what was typed since it was last entered, but in dialogs, which close.
class InputFocusEventFilter : public QObject {
    Q_OBJECT

public:
    explicit InputFocusEventFilter(QWidget* field);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void selectAll() const;
    bool followClick(const QLineEdit& text, const QMouseEvent& event);

    bool m_isNewlyClicked = false; ///< it has got the focus by the press that comes next
    bool m_selectsAll = false;     ///< the click that is under way
    int m_pressX = 0;
};

} // namespace Brenlix::GUI
