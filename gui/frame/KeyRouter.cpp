#include "gui/frame/KeyRouter.h"

#include "gui/WindowManager.h"
#include "gui/controls/ChooseColorWidget.h"
#include "gui/controls/NumberField.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAbstractSlider>
#include <QApplication>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMainWindow>
#include <QScrollArea>
#include <QTabBar>
#include <QWebView>

namespace Brenlix::GUI {

namespace {

enum Key { LETTER, LETTER_A_TO_F, OTHER_SIGN, SPACE, END_KEY, UNDO_KEY, OTHER_KEY, NUM_KEYS };

enum Receiver {
    /// What has the focus, unless it calls an action of the program, as Delete does outside texts. A
    /// character for which the focused widget has no use goes to the 3D view.
    STAYS,
    /// The 3D view, and with the key the focus. Where it isn't shown, the key stays.
    VIEW,
    /// The same as long as the whole text is selected, as it is until one types. The text never gets it then.
    WALKS,
    /// The key stays, but the 3D view gets the next one.
    ENDS,
    /// The key stays while there is typing to take back, and then undoes the last step of the program.
    UNTYPES,
};

// clang-format off
constexpr Receiver WHO_GETS_IT[][NUM_KEYS] = {
//                     W, S ...  A to F    1 , #     space     Return,   undo,     all others
//                                                             Escape    redo
    /* 3D view     */ {STAYS,    STAYS,    STAYS,    STAYS,    STAYS,    STAYS,    STAYS},
    /* control     */ {VIEW,     VIEW,     VIEW,     STAYS,    STAYS,    STAYS,    STAYS},
    /* number      */ {WALKS,    WALKS,    STAYS,    STAYS,    STAYS,    UNTYPES,  STAYS},
    /* colour code */ {WALKS,    STAYS,    STAYS,    STAYS,    STAYS,    UNTYPES,  STAYS},
    /* text        */ {STAYS,    STAYS,    STAYS,    STAYS,    ENDS,     UNTYPES,  STAYS},
    /* web text    */ {STAYS,    STAYS,    STAYS,    STAYS,    STAYS,    STAYS,    STAYS},
};
// clang-format on
static_assert(std::size(WHO_GETS_IT) == KeyRouter::NUM_FOCUSES);

Key kindOf(const QKeyEvent& press) {
    if (press.matches(QKeySequence::Undo) || press.matches(QKeySequence::Redo)) return UNDO_KEY;
    if (press.key() == Qt::Key_Space) return SPACE;
    if (press.key() == Qt::Key_Return || press.key() == Qt::Key_Enter || press.key() == Qt::Key_Escape)
        return END_KEY;
    const QChar sign = press.text().isEmpty() ? QChar() : press.text().at(0).toLower();
    if (!sign.isPrint() || press.modifiers() & Qt::ControlModifier) return OTHER_KEY;
    if (!sign.isLetter()) return OTHER_SIGN;
    return sign >= 'a' && sign <= 'f' ? LETTER_A_TO_F : LETTER;
}

Receiver receiverOf(KeyRouter::Focus focus, const QKeyEvent& press) {
    return WHO_GETS_IT[focus][kindOf(press)];
}

template<typename... Kinds>
bool isOneOf(const QWidget& widget) {
    return (... || qobject_cast<const Kinds*>(&widget));
}

/// Of a field, or null.
const QLineEdit* textOf(const QWidget& focused) {
    const auto* const edit = qobject_cast<const QLineEdit*>(&focused);
    return edit ? edit : focused.findChild<const QLineEdit*>();
}

bool isWaiting(const QWidget& field) {
    const QLineEdit* const text = textOf(field);
    return text && text->selectedText() == text->text();
}

bool hasTypingFor(const QKeyEvent& undoOrRedo, const QWidget& field) {
    const QLineEdit* const text = textOf(field);
    return text &&
           (undoOrRedo.matches(QKeySequence::Undo) ? text->isUndoAvailable() : text->isRedoAvailable());
}

} // namespace

KeyRouter::KeyRouter(QWidget* window) : QObject(window), m_window(window) {
    qApp->installEventFilter(this);
}

std::optional<KeyRouter::Focus> KeyRouter::focusOf(const QWidget& widget) {
    if (isOneOf<RENDERHOST::OgreWidget>(widget)) return RENDER_VIEW;
    if (isOneOf<NumberField>(widget)) return NUMBER;
    if (isOneOf<QLineEdit>(widget))
        return qobject_cast<const ChooseColorWidget*>(widget.parentWidget()) ? COLOR_CODE : TEXT;
    if (!isOneOf<QAbstractButton, QAbstractItemView, QAbstractSlider, QComboBox, QMainWindow, QScrollArea,
                 QTabBar, QWebView>(widget))
        return {};
    return widget.testAttribute(Qt::WA_InputMethodEnabled) ? PAGE_TEXT : CONTROL;
}

/// The code of a colour is a number like the others once it has been entered.
KeyRouter::Focus KeyRouter::rowOf(const QWidget& focused) const {
    const Focus focus = focusOf(focused).value_or(PAGE_TEXT);
    return focus == COLOR_CODE && m_isEntered ? NUMBER : focus;
}

void KeyRouter::followMouseIntoView() const {
    const QWidget* const focused = m_window->focusWidget();
    if (!focused || focusOf(*focused) == CONTROL || m_isEntered)
        WindowManager::getInstance()->focusRenderView();
}

bool KeyRouter::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::MouseButtonPress) m_isEntered = false;
    if (event->type() == QEvent::Enter && qobject_cast<RENDERHOST::OgreWidget*>(watched))
        followMouseIntoView();
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::ShortcutOverride) return false;
    const auto& press = static_cast<const QKeyEvent&>(*event);
    const QWidget* const focused = m_window->focusWidget();
    const bool isFirst = focused && watched == focused; // what it has no use for goes on to its parents
    if (event->type() == QEvent::KeyPress) return isFirst && route(*focused, press);

    if (isFirst && receiverOf(rowOf(*focused), press) == UNTYPES && !hasTypingFor(press, *focused)) {
        event->ignore(); // a field would claim it all the same
        return true;
    }
    // With other keys than letters, Ctrl belongs to the gestures.
    if (watched == m_window && press.modifiers() & Qt::ControlModifier && press.key() >= Qt::Key_A &&
        press.key() <= Qt::Key_Z) {
        m_isEntered = true;
        Q_EMIT commandPressed();
    }
    return false;
}

/// Before the control gets the key: a list would search its entries for the character.
bool KeyRouter::route(const QWidget& focused, const QKeyEvent& press) {
    const Receiver receiver = receiverOf(rowOf(focused), press);
    if (receiver == VIEW) return passToRenderView(press);
    if (receiver == WALKS && isWaiting(focused)) {
        passToRenderView(press);
        return true;
    }
    const bool edits = !press.text().isEmpty() && !(press.modifiers() & Qt::ControlModifier);
    if (edits) m_isEntered = kindOf(press) == END_KEY;
    return false;
}

void KeyRouter::handleUnused(const QKeyEvent& press) {
    const QWidget* const focused = m_window->focusWidget();
    const bool isCharacter = !press.text().isEmpty() && press.text().at(0).isPrint();
    if (focused && receiverOf(rowOf(*focused), press) == ENDS)
        WindowManager::getInstance()->focusRenderView();
    else if (isCharacter)
        passToRenderView(press);
}

bool KeyRouter::passToRenderView(const QKeyEvent& press) {
    WindowManager& window = *WindowManager::getInstance();
    // Not `hasFocus`, which is false until the window is active.
    const auto hasKeys = [&] { return window.getMainWidget()->focusWidget() == window.getRenderWidget(); };
    if (hasKeys()) return false;
    window.focusRenderView();
    if (!hasKeys()) return false;
    QKeyEvent passed(press);
    QCoreApplication::sendEvent(window.getRenderWidget(), &passed);
    return true;
}

} // namespace Brenlix::GUI
