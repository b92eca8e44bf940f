#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/rendering/ReflectionTargetListener.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using WRAPPER::MaterialGenerator;

namespace {

/// A mirror before the camera, and a red cube behind it to the left.
class Mirror : public MappingTest {
protected:
    Mirror() {
        manager.initialize();
        card.m_mirrors = true;
        manager.setSceneState(STILL_STATE);

        glass->addFeature(BASE::MIRRORING);
        glass->setMirrorNormal({0, 1, 0});
        wall->setGeometry(square(glass));
        wall->setScaling({6, 1, 6});
        wall->setRotation({E_AO_XYZ, 90, 0, 0});
        wall->setTranslation({0, 0, -300});
        mapping.mapAndAddNode(wall.get(), ogre.scene.getRootSceneNode(), wall);

        Ogre::Light* const sun = ogre.scene.createLight();
        sun->setType(Ogre::Light::LT_DIRECTIONAL);
        ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(sun);

        const Ogre::MaterialPtr red = Ogre::MaterialManager::getSingleton().create("red", "General");
        red->getTechnique(0)->getPass(0)->setSelfIllumination(1, 0, 0);
        red->getTechnique(0)->getPass(0)->setAmbient(Ogre::ColourValue::Black);
        red->getTechnique(0)->getPass(0)->setDiffuse(Ogre::ColourValue::Black);
        Ogre::Entity* const object = ogre.scene.createEntity(Ogre::SceneManager::PT_CUBE);
        object->setMaterial(red);
        cube.attachObject(object);
    }

    /// The part of the picture that is red, from left to right.
    std::pair<int, int> redPart(const QString& name) {
        ogre.save(name);
        const QImage picture = ogre.picture();
        int first = -1, last = -1;
        for (int x = 0; x < picture.width(); ++x) {
            const QColor color = picture.pixelColor(x, picture.height() / 2);
            if (color.red() < 100 || color.green() > 50) continue;
            if (first < 0) first = x;
            last = x;
        }
        return {first, last};
    }
    void setMirroring(bool isMirror) {
        if (isMirror)
            glass->addFeature(BASE::MIRRORING);
        else
            glass->removeFeatures(BASE::MIRRORING);
        EXPECT_TRUE(MaterialGenerator(glass, false).updateMaterial());
    }

    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
    WRAPPER::RenderCapabilities& card =
        const_cast<WRAPPER::RenderCapabilities&>(manager.getRenderCapabilities());
    const SmartPtr<BASE::Material> glass = material({0.0f, 0.0f, 0.0f, 1.0f});
    const SmartPtr<MODEL::Plane> wall = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL);
    Ogre::SceneNode& cube = *ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(-100, 0, 100));
};

} // namespace

TEST_F(Mirror, ShowsWhatIsBehindTheCamera) {
    // The cube seems to be as far behind the mirror as it is before it. One of its sides can be seen, too.
    const auto expectCube = [this](const QString& name) {
        const float pixels = 120 / std::tan(ogre.camera.getFOVy().valueRadians() / 2);
        const auto [left, right] = redPart(name);
        EXPECT_NEAR(left, 160 - pixels * 150 / 650, 2);
        EXPECT_NEAR(right, 160 - pixels * 50 / 750, 2);
    };
    expectCube("on");
    ogre.camera.setFOVy(Ogre::Degree(70));
    expectCube("wide");
    setMirroring(false);
    EXPECT_EQ(redPart("off").first, -1);
    setMirroring(true);
    expectCube("on-again");
    EXPECT_THAT(messages(), testing::IsEmpty());
}

TEST_F(Mirror, LeavesTheSceneAsItWas) {
    Ogre::SceneNode& mirror = *node("FULL" + wall->getObjectId());
    Ogre::Entity* const hidden = ogre.scene.createEntity(Ogre::SceneManager::PT_SPHERE);
    hidden->setVisible(false);
    mirror.attachObject(hidden);
    ogre.picture();
    EXPECT_FALSE(hidden->getVisible());
    EXPECT_TRUE(entity(*wall)->getVisible());

    // Its texture is still there, and is drawn without it.
    EXPECT_TRUE(manager.removeAllReflectionListener());
    ogre.picture();
    EXPECT_EQ(manager.getReflectionListener("ReflectionListener_" + glass->getObjectId()), nullptr);
    WRAPPER::ReflectionTargetListener* const listener = manager.createNewReflectionListener("mirror");
    EXPECT_EQ(manager.createNewReflectionListener("mirror"), listener);
    EXPECT_TRUE(manager.removeListener("mirror"));
    EXPECT_FALSE(manager.removeListener("mirror"));
}

TEST_F(Mirror, ShowsTheSameWhileTheViewMovesAndWithoutAnyLight) {
    const std::pair<int, int> atRest = redPart("still");
    EXPECT_GT(atRest.first, 0);
    for (const auto& [name, light] : ogre.scene.getMovableObjects("Light"))
        light->setVisible(false);
    setMirroring(false);
    update.changeSceneState(MOVE_STATE);
    setMirroring(true);
    const std::pair<int, int> moving = redPart("moving");
    EXPECT_NEAR(moving.first, atRest.first, 1);
    EXPECT_NEAR(moving.second, atRest.second, 1);
    update.changeSceneState(STILL_STATE);
    EXPECT_EQ(redPart("still-again"), atRest);
}

TEST_F(Mirror, HasSoftEdgesInPhotos) {
    cube.roll(Ogre::Degree(20)); // or its edges would run along the pixels
    const auto countSoftPixels = [this](int samples) {
        card.applyGraphicOptions({{E_GO_OFFSCREEN_AA, samples}});
        const QImage photo =
            manager.getImageRenderer()->getCameraImage(&ogre.camera, 1024, 768, E_OI_COLOR, {});
        ogre.save(photo, QString("photo-%1").arg(samples));
        int count = 0;
        for (int y = 0; y < photo.height(); ++y)
            for (int x = 0; x < photo.width(); ++x)
                count += std::abs(photo.pixelColor(x, y).red() - 128) < 100;
        return count;
    };
    const int hard = countSoftPixels(0);
    EXPECT_GT(countSoftPixels(4), 1.3 * hard);
}

TEST_F(MappingTest, TheSkyIsAroundTheScene) {
    EXPECT_TRUE(MaterialGenerator().updateCubeMapMaterial("gray.bmp", false));
    const auto brightness = [this](const QString& name) {
        ogre.save(name);
        const QColor color = ogre.readPixel(160, 120);
        EXPECT_NEAR(color.red(), color.blue(), 15);
        return color.red();
    };
    const int dusk = brightness("dusk");
    EXPECT_GT(dusk, 30);
    const Ogre::MaterialPtr sky =
        Ogre::MaterialManager::getSingleton().getByName(WRAPPER::SKY_MATERIAL, SCRIPT_GROUP);
    Ogre::TextureUnitState& night = *sky->getTechnique(0)->getPass(0)->getTextureUnitState(1);
    night.setColourOperationEx(Ogre::LBX_BLEND_MANUAL, Ogre::LBS_CURRENT, Ogre::LBS_TEXTURE,
                               Ogre::ColourValue::Black, Ogre::ColourValue::Black, 1);
    EXPECT_TRUE(MaterialGenerator().updateCubeMapMaterial("gray.bmp", false));
    EXPECT_NEAR(brightness("day"), 2 * dusk, 2);
}
