// The least that a program of this kind does: a window with a 3D view, which draws a frame, and a web page.

#include "renderhost/OgreWidget.h"
#include "tests/journeys/Desktop.h"

#include <Ogre.h>
#include <QApplication>
#include <QHBoxLayout>
#include <QWebView>

int main(int argc, char** argv) {
    const QApplication application(argc, argv);
    QWidget window;
    window.setWindowTitle(Brenlix::TESTS::Desktop::MAIN_TITLE);
    window.resize(1280, 800);
    auto* const view = new Brenlix::RENDERHOST::OgreWidget;
    auto* const page = new QWebView;
    page->setHtml("<h1>Brenlix</h1>");
    auto* const row = new QHBoxLayout(&window);
    row->addWidget(view, 3);
    row->addWidget(page, 1);

    Brenlix::RENDERHOST::OgreWidget::initOgre();
    view->initialise("view");
    Ogre::Root& ogre = Ogre::Root::getSingleton();
    Ogre::SceneManager& scene = *ogre.createSceneManager();
    Ogre::Camera* const camera = scene.createCamera("camera");
    scene.getRootSceneNode()->attachObject(camera);
    ogre.getRenderTarget("view")->addViewport(camera)->setBackgroundColour(Ogre::ColourValue::Blue);
    QObject::connect(view, &Brenlix::RENDERHOST::OgreWidget::resized, [&ogre] { ogre.renderOneFrame(); });
    view->show(); // giving it a surface for OGRE has hidden it
    window.show();
    return QApplication::exec();
}
