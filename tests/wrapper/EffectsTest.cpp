#include "tests/wrapper/Rendering.h"
#include "wrapper/ImageRenderer.h"

#include <OgreHighLevelGpuProgramManager.h>

using namespace Brenlix;

namespace {

/// A white room without any light, with a white box on its floor. Its materials have what the effects ask
/// for.
struct Effects : TESTS::Rendering {
    Effects() {
        addProgram(Ogre::GPT_VERTEX_PROGRAM, "surface", R"(
            uniform mat4 to_picture; uniform mat4 to_eye; attribute vec4 vertex; attribute vec3 normal;
            varying vec3 place; varying vec3 direction;
            void main() { gl_Position = to_picture * vertex; place = (to_eye * vertex).xyz; direction = normal; })");
        addProgram(Ogre::GPT_FRAGMENT_PROGRAM, "position", R"(
            varying vec3 place; void main() { gl_FragColor = vec4(place, 1.0); })");
        addProgram(Ogre::GPT_FRAGMENT_PROGRAM, "normals", R"(
            varying vec3 direction; void main() { gl_FragColor = vec4(direction * 0.5 + 0.5, 1.0); })");
        addProgram(Ogre::GPT_FRAGMENT_PROGRAM, "AO_STILL_STATE", R"(
            uniform sampler2D openness; uniform vec4 picture_size;
            void main() { gl_FragColor = texture2D(openness, gl_FragCoord.xy * picture_size.zw); })");

        makeMaterial("dark", Ogre::ColourValue(0.2f, 0.2f, 0.2f));
        addBox({0, 0, 0}, {-600, -300, -600}, "dark");
        addBox({-100, -100, -100}, {100, 100, 100}, "dark");
        ogre.cameraNode.setPosition(150, 50, 250);
        ogre.cameraNode.lookAt({-100, -80, -100}, Ogre::Node::TS_WORLD);
    }

    static void addProgram(Ogre::GpuProgramType type, const std::string& name, const std::string& source) {
        Ogre::HighLevelGpuProgramManager::getSingleton()
            .createProgram(name, Ogre::RGN_DEFAULT, "glsl", type)
            ->setSource("#version 120\n" + source);
    }

    static Ogre::MaterialPtr makeMaterial(const std::string& name, const Ogre::ColourValue& color) {
        const Ogre::MaterialPtr material =
            Ogre::MaterialManager::getSingleton().create(name, Ogre::RGN_DEFAULT);
        material->removeAllTechniques();
        addPass(material, Ogre::MaterialManager::DEFAULT_SCHEME_NAME).setSelfIllumination(color);
        addProgramPass(material, "position");
        addProgramPass(material, "normals");
        addProgramPass(material, "AO_STILL_STATE", "ssao_v3", "tex_ssao");
        return material;
    }

    static Ogre::Pass& addPass(const Ogre::MaterialPtr& material, const std::string& scheme) {
        Ogre::Technique* const technique = material->createTechnique();
        technique->setSchemeName(scheme);
        return *technique->createPass();
    }

    /// With the fragment program that is named like the scheme, and a texture of an effect for it.
    static void addProgramPass(const Ogre::MaterialPtr& material, const std::string& scheme,
                               const std::string& compositor = "", const std::string& texture = "") {
        using Ogre::GpuProgramParameters;
        Ogre::Pass& pass = addPass(material, scheme);
        pass.setVertexProgram("surface");
        pass.setFragmentProgram(scheme);
        const auto parameters = pass.getVertexProgramParameters();
        parameters->setNamedAutoConstant("to_picture", GpuProgramParameters::ACT_WORLDVIEWPROJ_MATRIX);
        parameters->setNamedAutoConstant("to_eye", GpuProgramParameters::ACT_WORLDVIEW_MATRIX);
        if (compositor.empty()) return;
        pass.getFragmentProgramParameters()->setNamedAutoConstant("picture_size",
                                                                  GpuProgramParameters::ACT_VIEWPORT_SIZE);
        Ogre::TextureUnitState* const unit = pass.createTextureUnitState();
        unit->setCompositorReference(compositor, texture);
        unit->setContentType(Ogre::TextureUnitState::CONTENT_COMPOSITOR);
    }

    /// With a negative size it is seen from within.
    void addBox(const Ogre::Vector3& center, const Ogre::Vector3& size, const std::string& material) {
        Ogre::ManualObject* const box = ogre.scene.createManualObject();
        box->begin(material, Ogre::RenderOperation::OT_TRIANGLE_LIST);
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
};

} // namespace

TEST_F(Effects, AmbientOcclusionDarkensCorners) {
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}});
    EXPECT_EQ(manager.getSceneState(), AO_STILL_STATE);
    const QImage picture = ogre.picture();
    ogre.save("on");
    const auto openness = [&](int x, int y) { return qRed(picture.pixel(x, y)); };
    EXPECT_GT(openness(40, 40), 250) << "in the middle of a wall";
    EXPECT_LT(openness(135, 60), 200) << "where two walls meet";
    EXPECT_LT(openness(300, 135), 200) << "where the floor meets a wall";

    const QImage taken = manager.getImageRenderer()->getCameraImage(&ogre.camera, 320, 240, E_OI_COLOR, {});
    EXPECT_EQ(taken, picture) << "off the screen it looks the same";

    {
        const TESTS::BrokenScene broken(ogre.scene);
        manager.renderFrame(true);
    }
    EXPECT_EQ(ogre.picture(), picture) << "after a frame that failed";

    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, false}});
    EXPECT_EQ(manager.getSceneState(), STILL_STATE);
    EXPECT_EQ(ogre.readPixel(40, 40), QColor(51, 51, 51));
}

TEST_F(Effects, GlowSurroundsWhatShines) {
    const Ogre::MaterialPtr lamp = makeMaterial("lamp", Ogre::ColourValue::Red);
    addPass(lamp, "GLOW").setSelfIllumination(Ogre::ColourValue::Red);
    addBox({130, -20, 50}, {30, 30, 30}, "lamp");
    addBox({-270, 30, -250}, {30, 30, 30}, "lamp");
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
    addProgram(Ogre::GPT_FRAGMENT_PROGRAM, "refraction", R"(
        uniform sampler2D background; uniform vec4 picture_size;
        void main() { gl_FragColor = texture2D(background, gl_FragCoord.xy * picture_size.zw + vec2(0.2, 0.0)); })");
    addProgramPass(makeMaterial("glass", Ogre::ColourValue::Green), "refraction", "refraction",
                   "tex_background_rgb");
    addBox({-70, 30, 0}, {50, 50, 50}, "glass");
    makeMaterial("red", Ogre::ColourValue::Red);
    addBox({60, 30, 0}, {50, 50, 50}, "red");
    Ogre::CompositorManager::getSingleton()
        .addCompositor(ogre.window.getViewport(0), "refraction")
        ->setEnabled(true);
    ogre.save("on");
    EXPECT_EQ(ogre.readPixel(145, 54), QColor(Qt::red)) << "what stands to the right of the glass";
    EXPECT_EQ(ogre.readPixel(111, 54), QColor(51, 51, 51)) << "the wall behind it";
}
