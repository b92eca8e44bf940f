#include "tests/support/OgreScene.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace {

const QRgb RED = qRgb(255, 0, 0);

/// A red cube with edges of 1 m, its front 3 m before the camera.
void addRedCube(OgreScene& ogre) {
    const Ogre::MaterialPtr red =
        Ogre::MaterialManager::getSingleton().create("Red", "Generated_Material_Resource_Group");
    red->getTechnique(0)->getPass(0)->setSelfIllumination(1, 0, 0);
    Ogre::Entity* cube = ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE);
    cube->setMaterial(red);
    ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(0, 0, -350))->attachObject(cube);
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
    addRedCube(ogre);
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

} // namespace Brenlix::TESTS
