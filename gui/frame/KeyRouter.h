#pragma once

#include <QObject>

#include <optional>

class QKeyEvent;
class QWidget;

namespace Brenlix::GUI {

/// Decides who gets a key that is pressed in the window, by what has the focus there. The table in the source
/// file tells it all.
class KeyRouter : public QObject {
    Q_OBJECT

public:
    /// What can have the focus.
    enum Focus {
        RENDER_VIEW,
        CONTROL, ///< in which nothing is typed: a button, a slider, a list, a page
        NUMBER,
        COLOR_CODE,
        TEXT,      ///< of any other field
        PAGE_TEXT, ///< in a field of a page
        NUM_FOCUSES
    };

    explicit KeyRouter(QWidget* window);

    /// Nothing for a kind of widget that isn't known here. It keeps all its keys.
    static std::optional<Focus> focusOf(const QWidget& widget);

    void handleUnused(const QKeyEvent& press); ///< which what has the focus has no use for

Q_SIGNALS:
    void commandPressed(); ///< Ctrl and a letter, which the focused widget has left to the program's actions

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    Focus rowOf(const QWidget& focused) const;
    void followMouseIntoView() const; ///< with the focus, unless a field waits for typing
    bool route(const QWidget& focused, const QKeyEvent& press);
    static bool passToRenderView(const QKeyEvent& press);

    QWidget* const m_window;
    bool m_isEntered = false; ///< what stands in the focused field, and nothing new is begun there yet
};

} // namespace Brenlix::GUI
