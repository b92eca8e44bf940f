#include "tests/support/OgreScene.h"

#include "renderhost/ResourceLoader.h"
#include "renderhost/SceneBuilder.h"

#include <QDir>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
/// Keeps OGRE's plug-ins to the end: the sanitizer can't name what an absent library lost.
extern "C" int dlclose(void*) {
    return 0;
}
#endif

namespace Brenlix::TESTS {

namespace {

constexpr const char* WINDOW = "ogre_Render_Window";

/// What the handles share.
struct Renderer {
    RENDERHOST::OgreWidget view;
    std::unique_ptr<RENDERHOST::SceneBuilder> scene;

    Renderer() {
        RENDERHOST::OgreWidget::initOgre();
        view.resize(320, 240);
        view.show();
        if (!view.initialise(WINDOW) || !RENDERHOST::ResourceLoader().loadResources())
            qFatal("The renderer does not start.");
        scene = std::make_unique<RENDERHOST::SceneBuilder>(WINDOW);
        QGuiApplication::sync();
        QCoreApplication::processEvents();
    }
    ~Renderer() {
        scene.reset();
        RENDERHOST::OgreWidget::quitOgre();
    }
};

std::unique_ptr<Renderer> renderer;

class EndOfRenderer : public testing::Environment {
    void TearDown() override { OgreScene::close(); }
};
const testing::Environment* const end = testing::AddGlobalTestEnvironment(new EndOfRenderer);

Renderer& startedRenderer() {
    if (!renderer) renderer = std::make_unique<Renderer>();
    return *renderer;
}

} // namespace

OgreScene::OgreScene()
    : view(startedRenderer().view),
      window(static_cast<Ogre::RenderWindow&>(*Ogre::Root::getSingleton().getRenderTarget(WINDOW))),
      scene(*Ogre::Root::getSingleton().getSceneManager("root_SceneManager")),
      cameraNode(*scene.getSceneNode("main_CameraScene")), camera(*scene.getCamera("main_Camera")) {}

void OgreScene::close() {
    renderer.reset();
}

void OgreScene::resize(int width, int height) {
    view.resize(width, height);
    // The window system answers late, and first to what was asked before.
    QElapsedTimer time;
    time.start();
    do {
        QGuiApplication::sync();
        QCoreApplication::processEvents();
    } while (view.size() != QSize(width, height) && time.elapsed() < 10000);
    window.swapBuffers(); // the software renderer looks at the size only then
}

QImage OgreScene::picture() {
    // Once the buffers of the window are swapped, what was drawn can't be read any more.
    struct Reader : Ogre::FrameListener {
        explicit Reader(Ogre::RenderWindow& shown)
            : window(shown), picture(static_cast<int>(shown.getWidth()), static_cast<int>(shown.getHeight()),
                                     QImage::Format_RGB32) {}

        bool frameRenderingQueued(const Ogre::FrameEvent&) override {
            const Ogre::Box all(0, 0, window.getWidth(), window.getHeight());
            window.copyContentsToMemory(all, Ogre::PixelBox(all, Ogre::PF_X8R8G8B8, picture.bits()));
            return true;
        }

        Ogre::RenderWindow& window;
        QImage picture;
    } reader(window);

    Ogre::Root::getSingleton().addFrameListener(&reader);
    Ogre::Root::getSingleton().renderOneFrame();
    Ogre::Root::getSingleton().removeFrameListener(&reader);
    return reader.picture;
}

QImage OgreScene::save(const QImage& picture, const QString& name) {
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    QDir folder(BRENLIX_PICTURES);
    folder.mkpath(".");
    const QString file =
        QString("%1.%2-%3.png").arg(test->test_suite_name(), test->name(), name).replace('/', '-');
    if (!picture.save(folder.filePath(file))) ADD_FAILURE() << "could not write " << file.toStdString();
    return picture;
}

} // namespace Brenlix::TESTS
