#pragma once

#include "globals/logging/Log.h"

#include <QPointer>
#include <QWidget>
#include <string>

namespace Ogre {
class RenderWindow;
}

namespace Brenlix::RENDERHOST {

class EventHandler;

/// The view into the 3D scene: a widget that holds a render window of OGRE and hands its input to an event
/// handler. It draws nothing by itself: whoever listens to `renderFrame` renders.
///
/// OGRE is started once, before the first view, and ended after the last.
class OgreWidget : public QWidget {
    Q_OBJECT

public:
    struct S_GraphicsInfo {
        QString vendor;
        QString device;
        QString version;     ///< of OpenGL
        int mostSamples = 0; ///< for each pixel of an off-screen picture
    };

    static void initOgre(); ///< a failure is logged; `hasOgreRoot` is false then
    static void quitOgre();
    static bool hasOgreRoot();
    static bool hasRenderSystem();
    static S_GraphicsInfo getGraphicsInfo(); ///< empty texts while OGRE isn't started

    /// Where views and OGRE report to from now on; null stands for the active log.
    static void setLog(Log* log);

    /// Samples per pixel of the views that are initialised from now on; 0 for no antialiasing. Of more than
    /// the card has for windows, it gets the next lower number that is on offer.
    static void setSamples(int samples) { s_samples = samplesOnOffer(samples); }
    static int samplesOnOffer(int most); ///< while OGRE is started

    explicit OgreWidget(QWidget* parent = nullptr, Qt::WindowFlags flags = {});
    ~OgreWidget() override;

    /// Creates the render window of that name inside the widget, which has to be on the screen.
    bool initialise(const std::string& windowName);

    /// The one that gets the input from now on, or null. The previous one is told to abort what it is doing.
    void setEventHandler(EventHandler* handler);

    QPaintEngine* paintEngine() const override { return nullptr; } ///< Qt never paints here

Q_SIGNALS:
    void renderFrame(); ///< the view is repainted: time to render, if there is anything new

    /// While the render window takes a new size, and when it has it. Also when the view was hidden or
    /// covered: its picture is lost then and has to be rendered again.
    void resizing(QSize size);
    void resized(QSize size);

    void focusEvent(QFocusEvent* event);

    /// Something that the user has to know.
    void showMessage(QString title, QString text, E_LogLevel level);

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void hideEvent(QHideEvent* event) override;

    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    friend class OgreEngine;
    static void log(E_LogLevel level, const std::string& message);

    Ogre::RenderWindow* renderWindow() const;         ///< null before `initialise` and after OGRE was ended
    QSize renderSize() const;                         ///< in pixels of the screen
    bool attachRenderWindow(const std::string& name); ///< a new one, or its own after a change of the surface
    WId prepareSurface();                             ///< the widget's native window, made fit for GL
    void fitRenderWindow();
    void paintBeneath();

    template<typename Event>
    bool handle(Event* event, bool (EventHandler::*hook)(Event*));
    template<typename Event>
    void handleInput(Event* event, bool (EventHandler::*hook)(Event*));

    static QPointer<Log> s_log;
    static inline int s_samples = 0;

    std::string m_windowName;
    QSize m_paintedBeneath; ///< of the window's picture when that was done
    WId m_surface = 0;      ///< the native window that the render window is attached to
    QPointer<EventHandler> m_handler;
};

} // namespace Brenlix::RENDERHOST
