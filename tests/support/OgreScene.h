#pragma once

#include "renderhost/OgreWidget.h"

#include <Ogre.h>
#include <QImage>

namespace Brenlix::TESTS {

/// A scene on the screen for tests that draw: the window "ogre_Render_Window" with the scene manager
/// "root_SceneManager", seen by "main_Camera" on its node, and all resource groups.
///
/// The first one of a process starts the renderer, which then runs until all tests are done. Every later one
/// is another handle on the same scene, with what was left in it.
class OgreScene {
public:
    OgreScene();

    /// Ends the renderer. Test programs do it by themselves.
    static void close();

    RENDERHOST::OgreWidget& view;
    Ogre::RenderWindow& window;
    Ogre::SceneManager& scene;
    Ogre::SceneNode& cameraNode;
    Ogre::Camera& camera;

    /// Changes the size of the view, 320 × 240 at first, and waits until the window has it.
    void resize(int width, int height);

    /// Renders one frame and gives what the window shows.
    QImage picture();

    /// The colour at a pixel of a new frame, counted from the upper left corner.
    QColor readPixel(int x, int y) { return picture().pixelColor(x, y); }

    /// Renders one frame into "pictures/Suite.Test-name.png" in the build folder, to be looked at.
    QImage save(const QString& name) { return save(picture(), name); }
    static QImage save(const QImage& picture, const QString& name);
};

} // namespace Brenlix::TESTS
