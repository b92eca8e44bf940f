#include "globals/logging/LogManager.h"
#include "renderhost/EventHandler.h"
#include "renderhost/ResourceLoader.h"
#include "renderhost/SceneBuilder.h"
#include "tests/support/OgreScene.h"

#include <QApplication>
#include <QDragEnterEvent>
#include <QElapsedTimer>
#include <QMimeData>
#include <QScreen>
#include <QVBoxLayout>
#include <QWindow>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {

using RENDERHOST::EventHandler;
using RENDERHOST::OgreWidget;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Notes what it is asked to handle, and uses all of it or nothing.
struct Recorder : EventHandler {
    std::vector<std::string> calls;
    bool uses = true;

    bool note(const char* call) {
        calls.push_back(call);
        return uses;
    }
    std::vector<std::string> takeCalls() { return std::exchange(calls, {}); }

    bool onKeyPress(QKeyEvent*) override { return note("key press"); }
    bool onKeyRelease(QKeyEvent*) override { return note("key release"); }
    bool onMousePress(QMouseEvent*) override { return note("press"); }
    bool onMouseRelease(QMouseEvent*) override { return note("release"); }
    bool onMouseDoubleClick(QMouseEvent*) override { return note("double click"); }
    bool onMouseMove(QMouseEvent*) override { return note("move"); }
    bool onWheel(QWheelEvent*) override { return note("wheel"); }
    bool onEnterLeaveEvent(QEvent* event) override {
        return note(event->type() == QEvent::Enter ? "enter" : "leave");
    }
    bool onFocusEvent(QFocusEvent* event) override {
        return note(event->gotFocus() ? "focus" : "focus lost");
    }
    bool onDragEnter(QDragEnterEvent* event) override {
        event->acceptProposedAction();
        return note("drag enter");
    }
    bool onDragMove(QDragMoveEvent*) override { return note("drag"); }
    bool onDragLeave(QDragLeaveEvent*) override { return note("drag leave"); }
    bool onDrop(QDropEvent*) override { return note("drop"); }
    void abort(QEvent*) override { note("abort"); }
};

bool waitFor(const std::function<bool()>& condition) {
    QElapsedTimer time;
    for (time.start(); !condition() && time.elapsed() < 10000;)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 20);
    return condition();
}

/// The colour that a person sees in the middle of the widget.
QColor shownColour(const QWidget& widget) {
    const QPoint middle = widget.mapToGlobal(widget.rect().center());
    return QGuiApplication::primaryScreen()
        ->grabWindow(0, middle.x(), middle.y(), 1, 1)
        .toImage()
        .pixelColor(0, 0);
}

/// Has the whole view show one colour whenever it is repainted.
void fill(OgreScene& ogre, const Ogre::ColourValue& colour) {
    ogre.window.getViewport(0)->setBackgroundColour(colour);
    QObject::connect(&ogre.view, &OgreWidget::renderFrame, &ogre.view,
                     [] { Ogre::Root::getSingleton().renderOneFrame(); });
}

bool shows(OgreWidget& view, QColor colour) {
    return waitFor([&] {
        view.update();
        return shownColour(view) == colour;
    });
}

} // namespace

TEST(OgreWidget, HandsItsInputToTheHandler) {
    OgreScene ogre;
    Recorder handler;
    ogre.view.setEventHandler(&handler);

    QMimeData data;
    const QPointF place(10, 10);
    const auto mouse = [&](QEvent::Type type) {
        return new QMouseEvent(type, place, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
    };
    const std::pair<QEvent*, const char*> events[] = {
        {new QKeyEvent(QEvent::KeyPress, Qt::Key_W, Qt::NoModifier), "key press"},
        {new QKeyEvent(QEvent::KeyRelease, Qt::Key_W, Qt::NoModifier), "key release"},
        {mouse(QEvent::MouseButtonPress), "press"},
        {mouse(QEvent::MouseButtonRelease), "release"},
        {mouse(QEvent::MouseButtonDblClick), "double click"},
        {mouse(QEvent::MouseMove), "move"},
        {new QWheelEvent(place, place, {}, {0, 120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false),
         "wheel"},
    };
    for (const bool uses : {true, false}) {
        handler.uses = uses;
        for (const auto& [event, call] : events) {
            QCoreApplication::sendEvent(&ogre.view, event);
            EXPECT_THAT(handler.takeCalls(), ElementsAre(call));
            EXPECT_EQ(event->isAccepted(), uses) << call; // what isn't used is offered to the parent
        }
    }
    for (const auto& [event, call] : events)
        delete event;

    QDragEnterEvent drag(QPoint(5, 5), Qt::CopyAction, &data, Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&ogre.view, &drag);
    EXPECT_TRUE(drag.isAccepted()) << "the handler has the say";
    EXPECT_THAT(handler.takeCalls(), ElementsAre("drag enter"));
    ogre.view.setEventHandler(nullptr);
    QKeyEvent key(QEvent::KeyPress, Qt::Key_W, Qt::NoModifier);
    QCoreApplication::sendEvent(&ogre.view, &key);
    EXPECT_FALSE(key.isAccepted());
}

TEST(OgreWidget, NoticesThePointerAndTheFocus) {
    OgreScene ogre;
    Recorder handler;
    QCursor::setPos(ogre.view.geometry().bottomRight() + QPoint(50, 50));
    ogre.view.setEventHandler(&handler);
    int focusEvents = 0;
    QObject::connect(&ogre.view, &OgreWidget::focusEvent, [&] { ++focusEvents; });

    QCursor::setPos(ogre.view.mapToGlobal(QPoint(100, 100)));
    EXPECT_TRUE(waitFor([&] { return handler.calls.size() >= 2; }));
    EXPECT_THAT(handler.takeCalls(), ElementsAre("enter", "move"));
    QCursor::setPos(ogre.view.geometry().bottomRight() + QPoint(50, 50));
    EXPECT_TRUE(waitFor([&] { return !handler.calls.empty(); }));
    EXPECT_THAT(handler.takeCalls(), ElementsAre("leave"));

    ogre.view.activateWindow();
    ogre.view.setFocus();
    EXPECT_TRUE(waitFor([&] { return ogre.view.hasFocus(); }));
    ogre.view.clearFocus();
    EXPECT_THAT(handler.takeCalls(), ElementsAre("focus", "focus lost"));
    EXPECT_EQ(focusEvents, 2);
    ogre.view.setEventHandler(nullptr);
}

TEST(OgreWidget, TellsItsHandlerToAbortWhenNoMoreInputWillCome) {
    OgreScene ogre;
    Recorder first, second;
    ogre.view.setEventHandler(&first);
    ogre.view.setEventHandler(&first);
    EXPECT_THAT(first.takeCalls(), IsEmpty());
    ogre.view.setEventHandler(&second);
    EXPECT_THAT(first.takeCalls(), ElementsAre("abort"));
    ogre.view.hide();
    EXPECT_THAT(second.calls, testing::Contains("abort"));

    {
        Recorder shortLived;
        ogre.view.setEventHandler(&shortLived);
    }
    QKeyEvent key(QEvent::KeyPress, Qt::Key_W, Qt::NoModifier);
    QCoreApplication::sendEvent(&ogre.view, &key);
}

TEST(OgreWidget, ShowsThePictureOnTheScreenWhereverItIsMoved) {
    OgreScene ogre;
    fill(ogre, Ogre::ColourValue::Green);
    EXPECT_TRUE(shows(ogre.view, Qt::green));

    QWidget window;
    window.setGeometry(400, 300, 500, 400);
    QVBoxLayout layout(&window);
    layout.addWidget(&ogre.view);
    window.show();
    EXPECT_TRUE(shows(ogre.view, Qt::green));
    EXPECT_EQ(QSize(ogre.window.getWidth(), ogre.window.getHeight()), ogre.view.size());

    // The system may take the native windows away and give new ones.
    const WId before = ogre.view.winId();
    window.windowHandle()->destroy();
    window.windowHandle()->create();
    window.windowHandle()->show();
    EXPECT_NE(ogre.view.winId(), before);
    EXPECT_TRUE(shows(ogre.view, Qt::green));

    ogre.view.setParent(nullptr);
    ogre.view.show();
    EXPECT_TRUE(shows(ogre.view, Qt::green));
}

TEST(OgreWidget, AsksForANewPictureAfterItWasCovered) {
    OgreScene ogre;
    fill(ogre, Ogre::ColourValue::Green);
    EXPECT_TRUE(shows(ogre.view, Qt::green));
    std::vector<std::pair<QString, QSize>> notices;
    const auto note = [&](const char* name) {
        return [&, name](QSize size) { notices.emplace_back(name, size); };
    };
    QObject::connect(&ogre.view, &OgreWidget::resizing, note("resizing"));
    QObject::connect(&ogre.view, &OgreWidget::resized, note("resized"));

    QWidget cover(nullptr, Qt::X11BypassWindowManagerHint);
    cover.setGeometry(ogre.view.geometry());
    cover.show();
    EXPECT_TRUE(waitFor([&] { return shownColour(ogre.view) != QColor(Qt::green); }));
    EXPECT_THAT(notices, IsEmpty());
    cover.hide();
    EXPECT_TRUE(waitFor([&] { return notices.size() >= 2; }));
    EXPECT_EQ(notices[0], std::make_pair(QString("resizing"), ogre.view.size()));
    EXPECT_EQ(notices[1], std::make_pair(QString("resized"), ogre.view.size()));
}

TEST(OgreWidget, HasASecondBufferAlsoWhenMoreSamplesAreWantedThanThereAre) {
    OgreWidget::initOgre();
    OgreWidget::setSamples(64);
    OgreWidget view;
    view.show();
    ASSERT_TRUE(view.initialise("ogre_Render_Window"));
    const QSurfaceFormat format = view.windowHandle()->format();
    EXPECT_EQ(format.swapBehavior(), QSurfaceFormat::DoubleBuffer) << "or it flickers";
    EXPECT_EQ(format.samples(), OgreWidget::getGraphicsInfo().mostSamples);
}

TEST(OgreWidget, OgreCanBeStartedAgainAfterItsEnd) {
    Log log("renderer", true);
    LogManager::getInstance()->setActiveLog(&log);
    OgreWidget view;
    view.show();
    EXPECT_FALSE(view.initialise("ogre_Render_Window")) << "before OGRE is started";
    EXPECT_EQ(log.getNumEntries(), 1u);

    for (int start = 0; start < 2; ++start) {
        EXPECT_FALSE(OgreWidget::hasOgreRoot());
        OgreWidget::initOgre();
        EXPECT_TRUE(OgreWidget::hasOgreRoot() && OgreWidget::hasRenderSystem());
        EXPECT_FALSE(OgreWidget::getGraphicsInfo().device.isEmpty()) << "known before there is a window";

        EXPECT_TRUE(view.initialise("ogre_Render_Window"));
        EXPECT_TRUE(RENDERHOST::ResourceLoader().loadResources());
        {
            const RENDERHOST::SceneBuilder scene("ogre_Render_Window");
            Ogre::RenderTarget* window = Ogre::Root::getSingleton().getRenderTarget("ogre_Render_Window");
            ASSERT_EQ(window->getNumViewports(), 1u);
            EXPECT_EQ(window->getViewport(0)->getCamera()->getName(), "main_Camera");
            EXPECT_TRUE(Ogre::Root::getSingleton().renderOneFrame());
        }
        RENDERHOST::ResourceLoader().unloadResources();
        OgreWidget::quitOgre();
        view.repaint();
        view.resize(100 + start, 100);
    }
    EXPECT_EQ(log.getNumEntries(), 1u) << log.getEntries().back()->getMessage();
}

} // namespace Brenlix::TESTS
