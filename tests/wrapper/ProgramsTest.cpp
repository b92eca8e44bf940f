#include "base/materials/Material.h"
#include "base/materials/Texture.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "tests/support/OgreScene.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/shadows/CubicShadowCameraSetup.h"
#include "wrapper/shadows/DirectionalShadowCameraSetup.h"

#include <QLibrary>
#include <gmock/gmock.h>
#include <set>

using namespace Brenlix;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* GROUP = "Generated_Material_Resource_Group";

SmartPtr<BASE::Texture> makeTexture(float scale, float offset) {
    const SmartPtr<BASE::Texture> texture = new BASE::Texture;
    texture->setUVScale({scale, scale + 1});
    texture->setUVOffset({offset, 0});
    return texture;
}

/// A generator whose flags are set as the test needs them.
struct Generator : MaterialGenerator {
    Generator() {
        m_material = new BASE::Material;
        m_material->setDiffuseTexture(makeTexture(1, 0));
        m_material->setNormalTexture(makeTexture(1, 0));
        m_material->setSpecularTexture(makeTexture(1, 0));
    }

    /// Textures by their letters in the names of programs, `a`mbient occlusion and `s`hadows.
    void use(const std::string& features) {
        const auto has = [&features](char letter) { return features.find(letter) != std::string::npos; };
        m_useDiffuseTexture = has('D');
        m_useNormalTexture = has('N');
        m_useSpecularTexture = has('S');
        m_useAmbientOcclusion = has('a');
        m_receiveShadows = has('s');
    }

    using MaterialGenerator::createAmbientFragmentShader;
    using MaterialGenerator::createAmbientVertexShader;
    using MaterialGenerator::createFragmentShader;
    using MaterialGenerator::createVertexShader;
    using MaterialGenerator::fillShaderMirrorTextureParameter;
    using MaterialGenerator::fillShaderRefractionParameter;
    using MaterialGenerator::fillShaderRoughnessParameter;
    using MaterialGenerator::loadShader;
    using MaterialGenerator::m_groundArea;
    using MaterialGenerator::m_material;
    using MaterialGenerator::m_renderCapabilities;
};

class Programs : public testing::Test {
protected:
    Programs() { LogManager::getInstance()->setActiveLog(&log); }

    static Ogre::Pass* makePass(const std::string& name) {
        static int number = 0;
        const Ogre::MaterialPtr material =
            Ogre::MaterialManager::getSingleton().create("Programs" + std::to_string(++number), GROUP);
        Ogre::Pass* pass = material->getTechnique(0)->getPass(0);
        pass->setName(name);
        return pass;
    }

    std::vector<std::string> messages() const {
        std::vector<std::string> all;
        for (const LogEntry* entry : log.getEntries())
            all.push_back(entry->getMessage());
        return all;
    }

    TESTS::OgreScene ogre;
    Generator generator;
    Log log{"programs", true};
};

std::vector<float> valueOf(const Ogre::GpuProgramParametersSharedPtr& parameters, const char* name) {
    const Ogre::GpuConstantDefinition* constant = parameters->_findNamedConstantDefinition(name, false);
    if (!constant) return {};
    const float* value = parameters->getFloatPointer(constant->physicalIndex);
    return {value, value + constant->elementSize};
}

} // namespace

TEST_F(Programs, AreNamedByTheFeaturesOfTheMaterial) {
    const struct {
        const char* features;
        BASE::E_ShadingModel model;
        std::vector<std::string> names;
    } cases[] = {
        {"s", BASE::BLINNPHONG, {"BASE_VP", "BP_FP", "BP_Ambient_VP", "BP_Ambient_FP"}},
        {"DSa",
         BASE::COOKTORRANCE,
         {"BASE_AO_VP", "CT_Tex_DS_AO_NS_FP", "BP_AO_Ambient_VP", "BP_Tex_D_AO_Ambient_FP"}},
        {"Ns", BASE::BLINNPHONG, {"BASE_Tex_N_VP", "BP_Tex_N_FP", "BP_Ambient_VP", "BP_Ambient_FP"}},
        {"DNSas",
         BASE::WARD,
         {"BASE_Tex_N_AO_VP", "BP_Tex_DNS_AO_FP", "BP_AO_Ambient_VP", "BP_Tex_D_AO_Ambient_FP"}},
        {"S", BASE::LAMBERT, {"BASE_VP", "BP_Tex_S_NS_FP", "BP_Ambient_VP", "BP_Ambient_FP"}},
    };
    const SmartPtr<BASE::Material> material = generator.m_material;

    const auto names = [this] {
        Ogre::Pass* light = makePass("DirectionalLight");
        generator.createVertexShader(light, true);
        generator.createFragmentShader(light);
        Ogre::Pass* ambient = makePass("ambient");
        generator.createAmbientVertexShader(ambient);
        generator.createAmbientFragmentShader(ambient);
        return std::vector<std::string>{light->getVertexProgramName(), light->getFragmentProgramName(),
                                        ambient->getVertexProgramName(), ambient->getFragmentProgramName()};
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.features);
        generator.use(expected.features);
        material->setShadingModel(expected.model);
        EXPECT_EQ(names(), expected.names);
    }

    generator.m_material = nullptr; // the mesh has the colours
    generator.use("");
    EXPECT_THAT(names(), ElementsAre("BASE_VertexColor_VP", "BP_VertexColor_NS_FP",
                                     "BP_VertexColor_Ambient_VP", "BP_VertexColor_Ambient_FP"));
    generator.use("as");
    EXPECT_THAT(names(), ElementsAre("BASE_VertexColor_AO_VP", "BP_VertexColor_AO_FP",
                                     "BP_VertexColor_AO_Ambient_VP", "BP_VertexColor_AO_Ambient_FP"));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Programs, KnowTheValuesOfTheMaterial) {
    BASE::Material& material = *generator.m_material;
    material.setShadingModel(BASE::COOKTORRANCE);
    material.setDiffuseFactor(0.5);
    material.setSpecularFactor(0.25);
    material.setShininess(64);
    material.setNormalFactor(0.75);
    material.setRoughness(0.375);
    material.setDiffuseTexture(makeTexture(2, 0.5));
    material.setNormalTexture(makeTexture(4, 0.25));
    material.setSpecularTexture(makeTexture(6, 0.75));
    generator.use("DNSs");
    generator.m_renderCapabilities.m_directionalLightShadowTextureSize = 2048;

    Ogre::Pass* lamp = makePass("PointLight");
    generator.createVertexShader(lamp, false);
    generator.createFragmentShader(lamp);
    const std::pair<const char*, std::vector<float>> values[] = {
        {"factor_sun_att", {1}},
        {"factor_D", {0.5}},
        {"factor_S", {0.25}},
        {"shininess", {64}},
        {"factor_N", {0.75}},
        {"roughness", {0.375}},
        {"tex_scale_offset_D", {2, 3, 0.5, 0}},
        {"tex_scale_offset_N", {4, 5, 0.25, 0}},
        {"tex_scale_offset_S", {6, 7, 0.75, 0}},
        {"shadow_texture_values", {1 / 2048.0f, 1 / 1024.0f, 1, 0.25}},
    };
    for (const auto& [name, value] : values)
        EXPECT_EQ(valueOf(lamp->getFragmentProgramParameters(), name), value) << name;
    EXPECT_THAT(valueOf(lamp->getVertexProgramParameters(), "shadow_near"), ElementsAre(5));
    EXPECT_THAT(valueOf(lamp->getVertexProgramParameters(), "shadow_far"), ElementsAre(2000));

    // Another pass with the same programs has values of its own.
    Ogre::Pass* sun = makePass("DirectionalLight");
    generator.m_groundArea = true;
    material.setDiffuseFactor(1);
    generator.createVertexShader(sun, true);
    generator.createFragmentShader(sun);
    EXPECT_THAT(valueOf(sun->getVertexProgramParameters(), "shadow_far"), ElementsAre(0));
    EXPECT_THAT(valueOf(sun->getFragmentProgramParameters(), "factor_sun_att"), ElementsAre(0));
    EXPECT_THAT(valueOf(sun->getFragmentProgramParameters(), "factor_D"), ElementsAre(1));
    EXPECT_THAT(valueOf(lamp->getFragmentProgramParameters(), "factor_D"), ElementsAre(0.5));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Programs, MissingOnesAndMissingValuesAreReported) {
    Ogre::Pass* pass = makePass("DirectionalLight");
    EXPECT_FALSE(generator.loadShader("BP_Tex_X_FP", pass, Ogre::GPT_FRAGMENT_PROGRAM));
    EXPECT_FALSE(generator.loadShader("BP_FP", pass, Ogre::GPT_GEOMETRY_PROGRAM));
    EXPECT_FALSE(pass->isProgrammable());

    const Ogre::GpuProgramPtr program = generator.loadShader("BP_FP", pass, Ogre::GPT_FRAGMENT_PROGRAM);
    generator.fillShaderRoughnessParameter(program, pass);
    EXPECT_THAT(
        messages(),
        ElementsAre("Materialgenerator: The Program with the Name: BP_Tex_X_FP for the pass "
                    "DirectionalLight does not exists.",
                    "Materialgenerator: Programtype: 2 for the pass DirectionalLight is not supported.",
                    "Could not find Parameter: roughness in program: BP_FP"));
}

TEST_F(Programs, AllWork) {
    QLibrary gl("GL", 1);
    const auto getInteger = reinterpret_cast<void (*)(unsigned, int*)>(gl.resolve("glGetIntegerv"));
    constexpr unsigned CURRENT_PROGRAM = 0x8B8D;
    std::set<std::string> names;
    const auto check = [&](const Ogre::Pass* pass) {
        Ogre::RenderSystem& card = *Ogre::Root::getSingleton().getRenderSystem();
        for (const Ogre::GpuProgramPtr& program : {pass->getVertexProgram(), pass->getFragmentProgram()}) {
            EXPECT_TRUE(program->isLoaded() && program->isSupported()) << program->getName();
            names.insert(program->getName());
            card.bindGpuProgram(program->_getBindingDelegate());
        }
        // This puts the two together. Where they don't fit OGRE says nothing and draws without programs.
        card.bindGpuProgramParameters(Ogre::GPT_FRAGMENT_PROGRAM, pass->getFragmentProgramParameters(),
                                      Ogre::GPV_ALL);
        int current = 0;
        getInteger(CURRENT_PROGRAM, &current);
        EXPECT_NE(current, 0) << pass->getVertexProgramName() << " " << pass->getFragmentProgramName();
    };

    const std::string features = "DNSas";
    const SmartPtr<BASE::Material> material = generator.m_material;
    for (unsigned combination = 0; combination < 3u << features.size(); ++combination) {
        std::string used;
        for (unsigned i = 0; i < features.size(); ++i)
            if (combination >> i & 1) used += features[i];
        generator.use(used);
        const unsigned kind = combination >> features.size();
        generator.m_material = kind == 2 ? nullptr : material;
        material->setShadingModel(kind == 1 ? BASE::COOKTORRANCE : BASE::BLINNPHONG);

        Ogre::Pass* light = makePass("light");
        generator.createVertexShader(light, true);
        generator.createFragmentShader(light);
        check(light);
        Ogre::Pass* ambient = makePass("ambient");
        generator.createAmbientVertexShader(ambient);
        generator.createAmbientFragmentShader(ambient);
        check(ambient);
    }
    for (const std::string picture :
         {"Depth", "Depth_Camera", "Normals", "Normals_Tex_N", "Position", "Refraction", "Refraction_N",
          "Mirror", "Mirror_N", "Depth_And_Normals", "Depth_And_Normals_Camera", "Alpha_And_Normals",
          "Refraction_And_Normals"}) {
        Ogre::Pass* pass = makePass(picture);
        generator.loadShader(picture + "_VP", pass, Ogre::GPT_VERTEX_PROGRAM);
        generator.loadShader(picture + "_FP", pass, Ogre::GPT_FRAGMENT_PROGRAM);
        check(pass);
    }
    EXPECT_EQ(names.size(), 110U);
    EXPECT_THAT(messages(), IsEmpty());
}

namespace {

const std::vector<QRgb> FOUR_COLOURS{qRgb(255, 0, 0), qRgb(0, 255, 0), qRgb(0, 0, 255), qRgb(255, 255, 0)};

Ogre::TexturePtr makeImage(unsigned width, const std::vector<QRgb>& pixels) {
    static int number = 0;
    Ogre::Image image(Ogre::PF_BYTE_RGB, width, unsigned(pixels.size()) / width);
    for (size_t i = 0; i < pixels.size(); ++i)
        image.setColourAt(
            Ogre::ColourValue(float(qRed(pixels[i])), float(qGreen(pixels[i])), float(qBlue(pixels[i]))) /
                255,
            i % width, i / width, 0);
    return Ogre::TextureManager::getSingleton().loadImage("Pixels" + std::to_string(++number), GROUP, image,
                                                          Ogre::TEX_TYPE_2D, 0);
}

/// Looks from the sun at an area of 4 m around the origin.
struct SunShadowCamera : WRAPPER::DirectionalShadowCameraSetup {
    void getShadowCamera(const Ogre::SceneManager* scene, const Ogre::Camera* view,
                         const Ogre::Viewport* viewport, const Ogre::Light* light, Ogre::Camera* camera,
                         size_t number) const override {
        DirectionalShadowCameraSetup::getShadowCamera(scene, view, viewport, light, camera, number);
        camera->setOrthoWindow(400, 400);
        Ogre::SceneNode& node = *camera->getParentSceneNode();
        node.setPosition(-1000 * light->getDerivedDirection());
        node.setDirection(light->getDerivedDirection(), Ogre::Node::TS_WORLD);
    }
};

/// A scene with one light, drawn by the programs of the generator.
class LitSurface : public Programs {
protected:
    LitSurface() {
        generator.use("");
        light.setSpecularColour(1, 1, 1);
        ogre.window.getViewport(0)->setBackgroundColour(Ogre::ColourValue::Black);
    }

    void shine(Ogre::Light::LightTypes type, const Ogre::Vector3& place) {
        light.setType(type);
        Ogre::SceneNode* node = ogre.scene.getRootSceneNode()->createChildSceneNode(place);
        node->setDirection(-place);
        node->attachObject(&light);
    }

    /// An object of 1 m.
    Ogre::SceneNode& add(Ogre::SceneManager::PrefabType shape, const Ogre::Vector3& place,
                         const std::vector<Ogre::TexturePtr>& textures = {}) {
        Ogre::Pass* pass = makePass("light");
        pass->setIteratePerLight(true, false);
        pass->setDiffuse(1, 0.5f, 0, 1);
        pass->setSpecular(1, 1, 1, 1);
        const bool isSun = light.getType() == Ogre::Light::LT_DIRECTIONAL;
        generator.createVertexShader(pass, isSun);
        generator.createFragmentShader(pass);
        for (const Ogre::TexturePtr& texture : textures)
            pass->createTextureUnitState(texture->getName())->setTextureFiltering(Ogre::TFO_NONE);
        for (int i = 0; i < (isSun ? 1 : 6); ++i) {
            Ogre::TextureUnitState& map = *pass->createTextureUnitState();
            map.setContentType(Ogre::TextureUnitState::CONTENT_SHADOW);
            map.setTextureFiltering(Ogre::TFO_NONE);
            map.setTextureAddressingMode(isSun ? Ogre::TAM_BORDER : Ogre::TAM_CLAMP);
            map.setTextureBorderColour(Ogre::ColourValue::Black);
        }
        return show(*pass, shape, place);
    }

    Ogre::SceneNode& show(const Ogre::Pass& pass, Ogre::SceneManager::PrefabType shape,
                          const Ogre::Vector3& place) {
        Ogre::Entity* object = ogre.scene.createEntity(shape);
        object->setMaterialName(pass.getParent()->getParent()->getName(), GROUP);
        Ogre::SceneNode* node = ogre.scene.getRootSceneNode()->createChildSceneNode(place);
        node->attachObject(object);
        return *node;
    }

    void castShadows() {
        generator.use("s");
        ogre.scene.setShadowTechnique(Ogre::SHADOWTYPE_TEXTURE_ADDITIVE_INTEGRATED);
        ogre.scene.setShadowTextureSelfShadow(true);
        ogre.scene.setShadowCasterRenderBackFaces(false);
        ogre.scene.setShadowTextureCasterMaterial(
            Ogre::MaterialManager::getSingleton().getByName("ShadowCasterMaterial", "Shader_Resource_Group"));
        const int maps = light.getType() == Ogre::Light::LT_DIRECTIONAL ? 1 : 6;
        ogre.scene.setShadowTextureCountPerLightType(light.getType(), maps);
        ogre.scene.setShadowTextureSettings(1024, maps, Ogre::PF_FLOAT32_R);
        if (maps == 1)
            light.setCustomShadowCameraSetup(std::make_shared<SunShadowCamera>());
        else
            light.setCustomShadowCameraSetup(std::make_shared<CubicShadowCameraSetup>());
    }

    /// The same picture drawn into a texture, where everything stands upside down.
    QImage pictureOffScreen() {
        const unsigned width = ogre.window.getWidth(), height = ogre.window.getHeight();
        const Ogre::TexturePtr texture = Ogre::TextureManager::getSingleton().createManual(
            "OffScreen", GROUP, Ogre::TEX_TYPE_2D, width, height, 0, Ogre::PF_X8R8G8B8,
            Ogre::TU_RENDERTARGET);
        Ogre::RenderTexture& target = *texture->getBuffer()->getRenderTarget();
        target.addViewport(&ogre.camera);
        target.update();
        QImage picture(int(width), int(height), QImage::Format_RGB32);
        const Ogre::Box all(0, 0, width, height);
        target.copyContentsToMemory(all, Ogre::PixelBox(all, Ogre::PF_X8R8G8B8, picture.bits()));
        Ogre::TextureManager::getSingleton().remove(texture);
        return picture;
    }

    Ogre::Light& light = *ogre.scene.createLight();
};

} // namespace

TEST_F(LitSurface, ShinesByItsModel) {
    shine(Ogre::Light::LT_DIRECTIONAL, {1, 0, 1});
    add(Ogre::SceneManager::PT_SPHERE, {-110, 0, -400});
    generator.m_material->setShadingModel(BASE::COOKTORRANCE);
    generator.m_material->setRoughness(0.2);
    add(Ogre::SceneManager::PT_SPHERE, {0, 0, -400});
    generator.m_material->setRoughness(0.8);
    add(Ogre::SceneManager::PT_SPHERE, {110, 0, -400});
    ogre.save("spheres");
    const QImage picture = ogre.picture();

    // They are orange, so that blue can only come from a highlight. It lies between the viewer and the light.
    const auto blue = [&picture](int x) { return picture.pixelColor(x, 120).blue(); };
    const int blinnPhong = 80, smooth = 160, rough = 240;
    for (const int shiny : {blinnPhong, smooth}) {
        EXPECT_GT(blue(shiny + 8), 200);
        EXPECT_LT(blue(shiny + 28), 20);
    }
    EXPECT_LT(blue(rough + 8), 150);
    EXPECT_GT(blue(rough + 28), 100);
    EXPECT_GT(picture.pixelColor(smooth, 120).red(), 100);
    EXPECT_LT(picture.pixelColor(smooth - 30, 120).red(), 20) << "away from the light";
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LitSurface, LooksLikeInTheMovingScene) {
    shine(Ogre::Light::LT_POINT, {50, 80, 0});
    light.setAttenuation(10000, 0.5f, 0.0022f, 0.000021f);
    light.setDiffuseColour(0.3f, 0.3f, 0.3f); // brighter light is softened
    light.setSpecularColour(0, 0, 0);

    // Small triangles, as the fixed pipeline lights only their corners.
    Ogre::ManualObject* surface = ogre.scene.createManualObject();
    surface->begin("BaseWhite", Ogre::RenderOperation::OT_TRIANGLE_LIST);
    constexpr unsigned COUNT = 40;
    for (unsigned i = 0; i <= COUNT; ++i)
        for (unsigned j = 0; j <= COUNT; ++j) {
            const float u = float(i) / COUNT, v = float(j) / COUNT;
            surface->position(100 * u - 50, 50 - 100 * v, 0);
            surface->normal(0, 0, 1);
            surface->textureCoord(u, v);
            surface->colour(u, v, 1 - u);
            if (i < COUNT && j < COUNT) {
                const unsigned corner = i * (COUNT + 1) + j;
                surface->quad(corner, corner + 1, corner + COUNT + 2, corner + COUNT + 1);
            }
        }
    surface->end();
    ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(0, 0, -200))->attachObject(surface);

    generator.m_material->setDiffuseTexture(makeTexture(2, 0.25f));
    generator.use("D");
    for (const SmartPtr<BASE::Material>& material : {generator.m_material, SmartPtr<BASE::Material>()})
        for (const bool ambient : {true, false}) {
            SCOPED_TRACE(QString("%1 %2").arg(bool(material)).arg(ambient).toStdString());
            generator.m_material = material;
            ogre.scene.setAmbientLight(ambient ? Ogre::ColourValue(0.2f, 0.4f, 0.6f)
                                               : Ogre::ColourValue::Black);
            Ogre::Pass* pass = makePass("compared");
            if (!material) pass->setVertexColourTracking(ambient ? Ogre::TVC_AMBIENT : Ogre::TVC_DIFFUSE);
            pass->setAmbient(ambient ? Ogre::ColourValue(1, 0.5f, 0.25f) : Ogre::ColourValue::Black);
            pass->setDiffuse(ambient ? Ogre::ColourValue::Black : Ogre::ColourValue(1, 0.5f, 0.25f));
            if (material) {
                Ogre::TextureUnitState& texture =
                    *pass->createTextureUnitState(makeImage(2, FOUR_COLOURS)->getName());
                texture.setTextureFiltering(Ogre::TFO_NONE);
                texture.setTextureScale(1 / 2.0f, 1 / 3.0f);
                texture.setTextureScroll(0.25f, 0);
            }
            surface->setMaterialName(0, pass->getParent()->getParent()->getName(), GROUP);
            const QString name =
                QString("%1%2").arg(material ? "material" : "mesh").arg(ambient ? "-ambient" : "");
            ogre.save(name + "-moving");
            const QImage moving = ogre.picture();

            if (ambient) {
                generator.createAmbientVertexShader(pass);
                generator.createAmbientFragmentShader(pass);
            } else {
                generator.createVertexShader(pass, false);
                generator.createFragmentShader(pass);
            }
            ogre.save(name + "-still");
            const QImage still = ogre.picture();
            int difference = 0;
            for (int y = 0; y < still.height(); ++y)
                for (int x = 0; x < still.width(); ++x) {
                    const QRgb a = moving.pixel(x, y), b = still.pixel(x, y);
                    difference = std::max({difference, std::abs(qRed(a) - qRed(b)),
                                           std::abs(qGreen(a) - qGreen(b)), std::abs(qBlue(a) - qBlue(b))});
                }
            EXPECT_LE(difference, 3);
        }
}

TEST_F(LitSurface, HasTheReliefOfItsNormalMap) {
    generator.use("N");
    const QRgb flat = qRgb(128, 128, 255), facingRight = qRgb(218, 128, 218), facingLeft = qRgb(38, 128, 218),
               facingDown = qRgb(128, 218, 218);
    add(Ogre::SceneManager::PT_PLANE, {0, 0, -300},
        {makeImage(2, {flat, facingRight, facingLeft, facingDown})});
    const auto brightness = [](const QImage& picture) {
        std::vector<int> ofTexels;
        for (const QPoint texel : {QPoint(112, 96), QPoint(208, 96), QPoint(112, 144), QPoint(208, 144)})
            ofTexels.push_back(picture.pixelColor(texel).red());
        return ofTexels;
    };

    shine(Ogre::Light::LT_DIRECTIONAL, {1, 0, 1});
    ogre.save("right");
    const QImage litFromRight = ogre.picture();
    std::vector<int> texels = brightness(litFromRight);
    EXPECT_GT(texels[1], texels[0] + 20);
    EXPECT_LT(texels[2], texels[0] - 20);
    EXPECT_EQ(pictureOffScreen(), litFromRight);

    light.getParentSceneNode()->setDirection(0, 1, -1, Ogre::Node::TS_PARENT);
    ogre.save("below");
    texels = brightness(ogre.picture());
    EXPECT_GT(texels[3], texels[0] + 20);
    EXPECT_NEAR(texels[1], texels[2], 5);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LitSurface, HasTheShadowsOfALamp) {
    shine(Ogre::Light::LT_POINT, {10, 0, 0});
    castShadows();
    // A room with a ball before each wall.
    const Ogre::Vector3 sides[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {-1, 0, 0}, {0, -1, 0}, {0, 0, -1}};
    for (const Ogre::Vector3& side : sides) {
        add(Ogre::SceneManager::PT_CUBE, 250 * side).setScale(Ogre::Vector3(5) - 4 * side * side);
        add(Ogre::SceneManager::PT_SPHERE, 100 * side + 20 * Ogre::Vector3(side.y, side.z, side.x) +
                                               30 * Ogre::Vector3(side.z, side.x, side.y))
            .setScale(0.2f, 0.2f, 0.2f);
    }
    ogre.camera.setFOVy(Ogre::Degree(90));
    ogre.cameraNode.setFixedYawAxis(false);

    const auto darkPixels = [this](const Ogre::Vector3& place, const QString& name) {
        ogre.cameraNode.setPosition(place);
        ogre.save(name);
        const QImage picture = ogre.picture();
        int dark = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                dark += qRed(picture.pixel(x, y)) < 40;
        return dark;
    };
    for (const Ogre::Vector3& side : sides) {
        const QString name = QString("%1%2%3").arg(side.x).arg(side.y).arg(side.z);
        ogre.cameraNode.setDirection(side, Ogre::Node::TS_WORLD);
        EXPECT_LT(darkPixels({10, 0, 0}, name + "-lamp"), 40) << "what the lamp sees has no shadow";
        EXPECT_GT(darkPixels({10 + 20 * side.y, 20 * side.z, 20 * side.x}, name + "-aside"), 150);
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LitSurface, HasTheShadowsOfTheSun) {
    shine(Ogre::Light::LT_DIRECTIONAL, {1, 2, 0.5f});
    castShadows();
    add(Ogre::SceneManager::PT_CUBE, {0, 50, 0});
    add(Ogre::SceneManager::PT_CUBE, {0, -50, 0}).setScale(8, 1, 8);
    ogre.cameraNode.setPosition(0, 400, 700);
    ogre.cameraNode.lookAt({0, 0, 0}, Ogre::Node::TS_WORLD);
    const QPoint lit(200, 150), behindTheCube(130, 118), outsideTheMap(40, 200);
    const auto isLit = [](const QImage& picture, QPoint place) {
        return picture.pixelColor(place).red() > 100;
    };
    ogre.save("sun");
    QImage picture = ogre.picture();
    EXPECT_TRUE(isLit(picture, lit));
    EXPECT_FALSE(isLit(picture, behindTheCube));
    EXPECT_FALSE(isLit(picture, outsideTheMap));

    // From near by, the edge of the shadow is soft.
    ogre.cameraNode.setPosition(-100, 80, -25);
    ogre.cameraNode.lookAt({-100, 0, -25.1f}, Ogre::Node::TS_WORLD);
    ogre.save("edge");
    picture = ogre.picture();
    std::set<int> shades;
    for (int x = 0; x < picture.width(); ++x)
        shades.insert(picture.pixelColor(x, 120).red());
    EXPECT_EQ(*shades.begin(), 0);
    EXPECT_GT(*shades.rbegin(), 150);
    EXPECT_GT(shades.size(), 6U);

    // The ground around the building is lit everywhere.
    generator.m_groundArea = true;
    add(Ogre::SceneManager::PT_CUBE, {0, -49, 0}).setScale(8, 1, 8);
    ogre.cameraNode.setPosition(0, 400, 700);
    ogre.cameraNode.lookAt({0, 0, 0}, Ogre::Node::TS_WORLD);
    ogre.save("ground");
    picture = ogre.picture();
    for (const QPoint place : {lit, behindTheCube, outsideTheMap})
        EXPECT_TRUE(isLit(picture, place)) << place.x();
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LitSurface, ShowsPicturesOfTheSceneInTheirPlace) {
    const Ogre::TexturePtr scene = makeImage(2, FOUR_COLOURS);
    Ogre::Pass* mirror = makePass("mirror");
    generator.loadShader("Mirror_VP", mirror, Ogre::GPT_VERTEX_PROGRAM);
    generator.fillShaderMirrorTextureParameter(
        generator.loadShader("Mirror_FP", mirror, Ogre::GPT_FRAGMENT_PROGRAM), mirror);
    mirror->createTextureUnitState(scene->getName())->setTextureFiltering(Ogre::TFO_NONE);
    show(*mirror, Ogre::SceneManager::PT_PLANE, {0, 0, -200});

    Ogre::Pass* glass = makePass("refraction");
    generator.m_material->setRefractionIndex(1.5);
    generator.loadShader("Refraction_VP", glass, Ogre::GPT_VERTEX_PROGRAM);
    generator.fillShaderRefractionParameter(
        generator.loadShader("Refraction_FP", glass, Ogre::GPT_FRAGMENT_PROGRAM), glass);
    for (const Ogre::TexturePtr& texture : {scene, makeImage(1, {qRgb(255, 255, 255)})})
        glass->createTextureUnitState(texture->getName())->setTextureFiltering(Ogre::TFO_NONE);
    show(*glass, Ogre::SceneManager::PT_SPHERE, {40, 20, -150});

    ogre.save("mirror");
    const QImage picture = ogre.picture();
    EXPECT_EQ(picture.pixel(30, 10), FOUR_COLOURS[0]);
    EXPECT_EQ(picture.pixel(290, 10), FOUR_COLOURS[1]);
    EXPECT_EQ(picture.pixel(30, 230), FOUR_COLOURS[2]);
    EXPECT_EQ(picture.pixel(290, 230), FOUR_COLOURS[3]);
    EXPECT_EQ(pictureOffScreen(), picture);
    EXPECT_THAT(messages(), IsEmpty());
}
