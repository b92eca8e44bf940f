#include "base/materials/Material.h"
#include "tests/wrapper/Rendering.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/ImageRenderer.h"

using namespace Brenlix;

namespace {

/// A white room in even light, with a white box on its floor.
struct Effects : TESTS::Rendering {
    Effects() {
        ogre.scene.setAmbientLight(Ogre::ColourValue::White);
        // What glows by itself is drawn once for the sun, even for a dark one.
        Ogre::Light* const sun = ogre.scene.createLight();
        sun->setType(Ogre::Light::LT_DIRECTIONAL);
        sun->setDiffuseColour(Ogre::ColourValue::Black);
        ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(sun);

        addBox({0, 0, 0}, {-600, -300, -600}, white);
        addBox({-100, -100, -100}, {100, 100, 100}, white);
        ogre.cameraNode.setPosition(150, 50, 250);
        ogre.cameraNode.lookAt({-100, -80, -100}, Ogre::Node::TS_WORLD);
    }

    static SmartPtr<BASE::Material> makeMaterial(const BASE::Color& color) {
        const SmartPtr<BASE::Material> material = new BASE::Material;
        material->setAmbientColor(color);
        material->setDiffuseColor(color);
        return material;
    }

    /// With a negative size it is seen from within.
    void addBox(const Ogre::Vector3& center, const Ogre::Vector3& size,
                const SmartPtr<BASE::Material>& material) {
        Ogre::ManualObject* const box = ogre.scene.createManualObject();
        box->begin(WRAPPER::MaterialGenerator(material, material->getDiffuseColor().alpha() < 255)
                       .createMaterial(false),
                   Ogre::RenderOperation::OT_TRIANGLE_LIST);
        unsigned int first = 0;
        for (int axis = 0; axis < 3; ++axis)
            for (const float side : {-1.0f, 1.0f}) {
                Ogre::Vector3 normal(0.0f), right(0.0f);
                normal[axis] = side;
                right[(axis + 1) % 3] = 1.0f;
                const Ogre::Vector3 up = normal.crossProduct(right);
                for (const Ogre::Vector3& corner : {-right - up, right - up, right + up, up - right}) {
                    box->position(center + (normal + corner) * size / 2);
                    box->normal(normal);
                }
                box->quad(first, first + 1, first + 2, first + 3);
                first += 4;
            }
        box->end();
        ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(box);
    }

    const SmartPtr<BASE::Material> white = makeMaterial({1.0f, 1.0f, 1.0f, 1.0f});
};

} // namespace

TEST_F(Effects, AmbientOcclusionDarkensCorners) {
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, false}});
    const QImage without = ogre.picture();
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}});
    EXPECT_EQ(manager.getSceneState(), AO_STILL_STATE);
    const QImage picture = ogre.picture();
    ogre.save("on");
    const auto openness = [&](int x, int y) {
        return 255 * qRed(picture.pixel(x, y)) / qRed(without.pixel(x, y));
    };
    EXPECT_GT(openness(40, 40), 250) << "in the middle of a wall";
    EXPECT_LT(openness(135, 60), 240) << "where two walls meet";
    EXPECT_LT(openness(300, 135), 240) << "where the floor meets a wall";

    const QImage taken = manager.getImageRenderer()->getCameraImage(&ogre.camera, 320, 240, E_OI_COLOR, {});
    EXPECT_EQ(taken, picture) << "off the screen it looks the same";

    {
        const TESTS::BrokenScene broken(ogre.scene);
        manager.renderFrame(true);
    }
    EXPECT_EQ(ogre.picture(), picture) << "after a frame that failed";

    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, false}});
    EXPECT_EQ(manager.getSceneState(), STILL_STATE);
    EXPECT_EQ(ogre.readPixel(135, 60), QColor(Qt::white));
}

TEST_F(Effects, GlowSurroundsWhatShines) {
    ogre.scene.setAmbientLight(Ogre::ColourValue(0.2f, 0.2f, 0.2f));
    const SmartPtr<BASE::Material> lamp = makeMaterial({1.0f, 0.0f, 0.0f, 1.0f});
    lamp->setGlowColor({1.0f, 0.0f, 0.0f, 1.0f});
    lamp->setGlowFactor(1.0);
    addBox({130, -20, 50}, {30, 30, 30}, lamp);
    addBox({-270, 30, -250}, {30, 30, 30}, lamp);
    manager.setGraphicOptions({{E_GO_GLOW_TEXTURE_ENABLE, true}});
    const QImage picture = ogre.picture();
    ogre.save("on");
    const auto redness = [&](int x, int y) {
        return qRed(picture.pixel(x, y)) - qGreen(picture.pixel(x, y));
    };
    EXPECT_GT(redness(274, 133), 20) << "beside the near lamp";
    EXPECT_LT(redness(105, 43), 10) << "as far from the one at the back";
    EXPECT_GT(redness(114, 43), 20) << "beside that one";
}

TEST_F(Effects, RefractionBendsWhatIsBehind) {
    const SmartPtr<BASE::Material> glass = makeMaterial({0.0f, 1.0f, 0.0f, 0.2f});
    glass->setRefractionIndex(1.5);
    addBox({-70, 30, 0}, {100, 100, 50}, glass);
    addBox({-150, 20, -200}, {50, 50, 50}, makeMaterial({1.0f, 0.0f, 0.0f, 1.0f}));
    const QImage straight = ogre.picture();
    Ogre::CompositorManager::getSingleton()
        .addCompositor(ogre.window.getViewport(0), "refraction")
        ->setEnabled(true);
    const QImage bent = ogre.picture();
    ogre.save("on");
    const QRect seenThroughGlass(137, 30, 36, 40), rest(0, 110, 320, 130);
    EXPECT_NE(bent.copy(seenThroughGlass), straight.copy(seenThroughGlass));
    EXPECT_EQ(bent.copy(rest), straight.copy(rest));
}
