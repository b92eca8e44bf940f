#pragma once

#include "tests/support/TestHome.h"

#include <QImage>
#include <functional>
#include <optional>

struct _XDisplay;

namespace Brenlix::TESTS {

/// Asks until the answer is yes. Throws, naming what was expected, when that takes minutes.
void waitFor(const QString& what, const std::function<bool()>& isThere);

/// A screen with a window manager, a mouse and a keyboard that no other test uses.
///
/// Points count from the corner of the program's main window, in the pixels of `places.h`: on a fine screen
/// the desktop enlarges all windows, and here only this class knows of it. The mouse is in a person's hand:
/// it glides, and a press lasts and trembles. Every input returns once the program has taken it.
class Desktop {
public:
    static constexpr char MAIN_TITLE[] = "brenlix";

    static constexpr int USUAL_DPI = 96;

    Desktop(int dpi, const QStringList& windowManager); ///< its program and what that is told
    ~Desktop();

    bool hasMainWindow() const { return mainWindow() != 0; }
    QString activeTitle() const; ///< of the window that has the keyboard
    QString frontTitle() const;  ///< of the window that no other covers
    QImage picture() const;      ///< of the main window and what covers it; without one, of the screen

    void moveTo(QPoint point);
    void click(QPoint point);
    void drag(QPoint from, QPoint to);
    void pressButton() { send({"mousedown", "1"}); }
    void releaseButton() { send({"mouseup", "1"}); }
    void dragWithKey(QPoint from, QPoint over, const QString& key, QPoint to); ///< pressed over that point
    void key(const QString& key) { send({"key", key}); }
    /// Lets go of what it drags. A moment later it presses those keys, and clicks there.
    void releaseAndGoOn(const QStringList& keys, std::optional<QPoint> click = {});
    void enter(const QString& text); ///< types it and presses Return
    void send(const QStringList& xdotoolArguments);

private:
    using WindowId = unsigned long;

    WindowId mainWindow() const; ///< 0 while there is none
    QRect mainArea() const;
    QPoint onScreen(QPoint point) const { return point * m_scale + mainArea().topLeft(); }
    QStringList glide(QPoint from, QPoint to, const char* pause) const; ///< between the moves, in seconds
    QStringList clickOn(QPoint point);
    void waitForProgram();

    QByteArray property(WindowId window, const char* name) const;
    QByteArray titleOf(WindowId window) const { return property(window, "_NET_WM_NAME"); }
    std::vector<WindowId> windowsIn(const char* rootProperty) const;

    const double m_scale; ///< pixels of the screen for each of `places.h`
    std::optional<TestScreen> m_screen;
    _XDisplay* m_display = nullptr;
    WindowId m_root = 0;
    QProcess m_windowManager;
    QPoint m_pointer;
    bool m_isSteady = false;
    long m_numPings = 0;
};

} // namespace Brenlix::TESTS
