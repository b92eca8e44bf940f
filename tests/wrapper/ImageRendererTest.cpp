#include "wrapper/rendering/ImageRenderer.h"
#include "base/views/Camera.h"
#include "tests/wrapper/Rendering.h"

using namespace Brenlix;
using WRAPPER::ImageRenderer;

namespace {

/// A red cube of 1 m that shines by itself, and a camera 3 m before it.
struct Images : TESTS::Rendering {
    Images() {
        const Ogre::MaterialPtr red = Ogre::MaterialManager::getSingleton().create("red", Ogre::RGN_DEFAULT);
        red->getTechnique(0)->getPass(0)->setAmbient(0, 0, 0);
        red->getTechnique(0)->getPass(0)->setSelfIllumination(Ogre::ColourValue::Red);
        Ogre::Entity* const cube = ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE);
        cube->setMaterial(red);
        ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(1000, 0, 0))->attachObject(cube);

        camera.setPositon({1000, 0, 300});
        camera.setDirection({0, 0, -1});
        camera.setAspectRatio(2.0);
    }

    QImage take(unsigned int width, unsigned int height, const ImageRenderer::Values& values = {}) {
        return images.getCameraImage(&camera, width, height, E_OI_COLOR, values);
    }

    BASE::Camera camera;
    const ImageRenderer& images = *manager.getImageRenderer();
};

} // namespace

TEST_F(Images, ShowWhatAStoredViewSaw) {
    const QImage image = images.getCameraImage(&camera, 200, E_OI_COLOR, {});
    EXPECT_EQ(image.size(), QSize(200, 100));
    EXPECT_EQ(image.pixelColor(100, 50), QColor(Qt::red));
    EXPECT_EQ(image.pixelColor(5, 5), QColor(Qt::white));

    // Seen from above, 500 cm wide: the cube takes a fifth of the width.
    camera.setPositon({1000, 500, 0});
    camera.setDirection({0, -1, 0});
    camera.setUp({0, 0, -1});
    camera.setOrthographic(true);
    camera.setOrthographicSize({500, 500});
    const QImage plan = take(100, 100);
    EXPECT_EQ(plan.pixelColor(42, 42), QColor(Qt::red));
    EXPECT_EQ(plan.pixelColor(38, 50), QColor(Qt::white));
    EXPECT_EQ(plan.pixelColor(50, 62), QColor(Qt::white));
}

TEST_F(Images, FitIntoTheLargestTexture) {
    const std::pair<QSize, QSize> cases[] = {
        {{2048, 2048}, {2048, 2048}},
        {{4096, 1024}, {2048, 512}},
        {{1000, 3000}, {683, 2048}},
        {{3000, 4000}, {1536, 2048}},
        {{6000, 1}, {2048, 1}},
        {{1, 6000}, {1, 2048}},
        {{0, 10}, {0, 0}},
        {{10, 0}, {0, 0}},
    };
    for (const auto& [wanted, given] : cases)
        EXPECT_EQ(
            take(unsigned(wanted.width()), unsigned(wanted.height()), {{E_OV_STILL_QUALITY, false}}).size(),
            given)
            << wanted.width() << " x " << wanted.height();
}

TEST_F(Images, AreNoSmallerThanALargeWindow) {
    ogre.resize(2600, 300);
    EXPECT_EQ(take(2600, 300).size(), QSize(2600, 300));
    EXPECT_EQ(take(5200, 600).size(), QSize(2600, 300));
    EXPECT_EQ(take(1000, 3000).size(), QSize(683, 2048));
}

TEST_F(Images, LookLikeTheSceneState) {
    manager.setSceneState(POLYGON_VIEW_STATE);
    const QImage wires = take(200, 200);
    EXPECT_EQ(wires.pixelColor(5, 5), QColor(Qt::black));
    EXPECT_EQ(wires.pixelColor(90, 105), QColor(Qt::black)) << "between the edges";
    manager.setSceneState(MOVE_STATE);
    EXPECT_EQ(take(200, 200).pixelColor(90, 105), QColor(Qt::red));
}

TEST_F(Images, SucceedAgainAfterOneThatFailed) {
    {
        const TESTS::BrokenScene broken(ogre.scene);
        EXPECT_TRUE(take(100, 100).isNull());
    }
    EXPECT_EQ(take(100, 100).pixelColor(50, 50), QColor(Qt::red));

    // The main camera is still shown where it was.
    images.getCameraImage(&ogre.camera, 50, 50, E_OI_COLOR, {});
    EXPECT_EQ(ogre.camera.getViewport(), ogre.window.getViewport(0));
}
