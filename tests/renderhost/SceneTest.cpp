#include "tests/support/OgreScene.h"

#include <OgreOverlayManager.h>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace {

const QRgb RED = qRgb(255, 0, 0);

/// With edges of 1 m.
Ogre::Entity* addRedCube(OgreScene& ogre, const Ogre::Vector3& middle) {
    const Ogre::MaterialPtr red =
        Ogre::MaterialManager::getSingleton().create("Red", "Generated_Material_Resource_Group");
    red->getTechnique(0)->getPass(0)->setSelfIllumination(1, 0, 0);
    Ogre::Entity* cube = ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE);
    cube->setMaterial(red);
    ogre.scene.getRootSceneNode()->createChildSceneNode(middle)->attachObject(cube);
    return cube;
}

QRect areaOf(QRgb colour, const QImage& picture) {
    QRect area;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixel(x, y) == colour) area |= QRect(x, y, 1, 1);
    return area;
}

} // namespace

TEST(Scene, KeepsItsProportionsWhenTheViewChangesItsSize) {
    OgreScene ogre;
    addRedCube(ogre, {0, 0, -350}); // its front is 3 m away
    for (const QSize size : {QSize(320, 240), QSize(500, 200), QSize(200, 400)}) {
        SCOPED_TRACE(size.width());
        ogre.resize(size.width(), size.height());
        ogre.save(QString::number(size.width()));
        const QImage picture = ogre.picture();
        ASSERT_EQ(picture.size(), size);

        const QRect cube = areaOf(RED, picture);
        // The picture is 45 degrees high.
        const int edge = static_cast<int>(size.height() * 100 / (2 * 300 * std::tan(M_PI / 8)));
        EXPECT_NEAR(cube.width(), edge, 2);
        EXPECT_NEAR(cube.height(), edge, 2);
        EXPECT_NEAR(cube.center().x(), size.width() / 2, 1);
        EXPECT_NEAR(cube.center().y(), size.height() / 2, 1);
    }
}

TEST(Scene, TextsCanBeMeasuredBeforeTheFirstFrame) {
    const OgreScene ogre;
    EXPECT_EQ(Ogre::OverlayManager::getSingleton().getViewportWidth(), 320);
    EXPECT_EQ(Ogre::OverlayManager::getSingleton().getViewportHeight(), 240);
}

TEST(Scene, CanHaveShadows) {
    OgreScene ogre;
    addRedCube(ogre, {0, 60, 0});
    Ogre::Entity* ground = ogre.scene.createEntity(Ogre::SceneManager::PT_PLANE);
    ground->setCastShadows(false);
    Ogre::SceneNode* node = ogre.scene.getRootSceneNode()->createChildSceneNode();
    node->pitch(Ogre::Degree(-90));
    node->setScale(5, 5, 1);
    node->attachObject(ground);
    ogre.cameraNode.setPosition(0, 500, 500);
    ogre.cameraNode.lookAt(Ogre::Vector3::ZERO, Ogre::Node::TS_WORLD);

    ogre.scene.setShadowTechnique(Ogre::SHADOWTYPE_TEXTURE_MODULATIVE);
    ogre.scene.setShadowColour(Ogre::ColourValue::Black);
    Ogre::Light* sun = ogre.scene.createLight();
    sun->setType(Ogre::Light::LT_DIRECTIONAL);
    Ogre::SceneNode* above = ogre.scene.getRootSceneNode()->createChildSceneNode();
    above->setDirection(1, -1, 0);
    above->attachObject(sun);

    ogre.save("shadow");
    const QImage picture = ogre.picture();
    EXPECT_GT(qGray(picture.pixel(110, 130)), 100) << "towards the sun";
    EXPECT_LT(qGray(picture.pixel(210, 130)), 10) << "behind the cube";
}

} // namespace Brenlix::TESTS
