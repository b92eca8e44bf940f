#include "base/Material.h"
#include "base/Texture.h"
#include "globals/Log.h"
#include "globals/LogManager.h"
#include "tests/support/OgreScene.h"
#include "wrapper/MaterialGenerator.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* GROUP = "Generated_Material_Resource_Group";

/// A generator whose flags are set as the test needs them.
struct Generator : MaterialGenerator {
    Generator() { mMaterial = new BASE::Material; }

    /// Textures by their letters in the names of programs, `a`mbient occlusion and `s`hadows.
    void use(const std::string& features) {
        const auto has = [&features](char letter) { return features.find(letter) != std::string::npos; };
        mUseDiffuseTexture = has('D');
        mUseNormalTexture = has('N');
        mUseMirroring = has('R');
        mUseSpecularTexture = has('S');
        mUseAmbientOcclusion = has('a');
        mReceiveShadows = has('s');
    }

    using MaterialGenerator::createAmbientFragmentShader;
    using MaterialGenerator::createAmbientVertexShader;
    using MaterialGenerator::createFragmentShader;
    using MaterialGenerator::createVertexShader;
    using MaterialGenerator::fillShaderRefractionParameter;
    using MaterialGenerator::fillShaderRoughnessParameter;
    using MaterialGenerator::loadShader;
    using MaterialGenerator::mGroundArea;
    using MaterialGenerator::mMaterial;
    using MaterialGenerator::mRenderCapabilities;
};

SmartPtr<BASE::Texture> makeTexture(float scale, float offset) {
    const SmartPtr<BASE::Texture> texture = new BASE::Texture;
    texture->setUVScale({scale, scale + 1});
    texture->setUVOffset({offset, 0});
    return texture;
}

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
        {"NRs", BASE::BLINNPHONG, {"BASE_Tex_NR_VP", "BP_Tex_NR_FP", "BP_Ambient_VP", "BP_Ambient_FP"}},
        {"DNRSas",
         BASE::WARD,
         {"BASE_Tex_NR_AO_VP", "BP_Tex_DNRS_AO_FP", "BP_AO_Ambient_VP", "BP_Tex_D_AO_Ambient_FP"}},
        {"S", BASE::LAMBERT, {"BASE_VP", "BP_Tex_S_NS_FP", "BP_Ambient_VP", "BP_Ambient_FP"}},
    };
    const SmartPtr<BASE::Material> material = generator.mMaterial;
    material->setDiffuseTexture(makeTexture(1, 0));
    material->setNormalTexture(makeTexture(1, 0));
    material->setSpecularTexture(makeTexture(1, 0));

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

    generator.mMaterial = nullptr; // the mesh has the colours
    generator.use("");
    EXPECT_THAT(names(), ElementsAre("BASE_VertexColor_VP", "BP_VertexColor_NS_FP",
                                     "BP_VertexColor_Ambient_VP", "BP_VertexColor_Ambient_FP"));
    generator.use("as");
    EXPECT_THAT(names(), ElementsAre("BASE_VertexColor_AO_VP", "BP_VertexColor_AO_FP",
                                     "BP_VertexColor_AO_Ambient_VP", "BP_VertexColor_AO_Ambient_FP"));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Programs, KnowTheValuesOfTheMaterial) {
    BASE::Material& material = *generator.mMaterial;
    material.setShadingModel(BASE::COOKTORRANCE);
    material.setDiffuseFactor(0.5);
    material.setSpecularFactor(0.25);
    material.setShininess(64);
    material.setNormalFactor(0.75);
    material.setMirroringFactor(0.125);
    material.setRoughness(0.375);
    material.setDiffuseTexture(makeTexture(2, 0.5));
    material.setNormalTexture(makeTexture(4, 0.25));
    material.setSpecularTexture(makeTexture(6, 0.75));
    generator.use("DNRSs");
    generator.mRenderCapabilities.mDirectionalLightShadowTextureSize = 2048;

    Ogre::Pass* lamp = makePass("PointLight");
    generator.createVertexShader(lamp, false);
    generator.createFragmentShader(lamp);
    const std::pair<const char*, std::vector<float>> values[] = {
        {"factor_sun_att", {1}},
        {"factor_D", {0.5}},
        {"factor_S", {0.25}},
        {"shininess", {64}},
        {"factor_N", {0.75}},
        {"factor_R", {0.125}},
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
    generator.mGroundArea = true;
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
    std::set<std::string> names;
    const auto check = [&](const Ogre::Pass* pass) {
        Ogre::RenderSystem& card = *Ogre::Root::getSingleton().getRenderSystem();
        for (const Ogre::GpuProgramPtr& program : {pass->getVertexProgram(), pass->getFragmentProgram()}) {
            EXPECT_TRUE(program->isLoaded() && program->isSupported()) << program->getName();
            names.insert(program->getName());
            card.bindGpuProgram(program->_getBindingDelegate());
        }
        // Puts the two together. What doesn't fit is logged.
        card.bindGpuProgramParameters(Ogre::GPT_FRAGMENT_PROGRAM, pass->getFragmentProgramParameters(),
                                      Ogre::GPV_ALL);
    };

    const std::string features = "DNRSas";
    const SmartPtr<BASE::Material> material = generator.mMaterial;
    material->setDiffuseTexture(makeTexture(1, 0));
    material->setNormalTexture(makeTexture(1, 0));
    material->setSpecularTexture(makeTexture(1, 0));
    for (unsigned combination = 0; combination < 3u << features.size(); ++combination) {
        std::string used;
        for (unsigned i = 0; i < features.size(); ++i)
            if (combination >> i & 1) used += features[i];
        generator.use(used);
        const unsigned kind = combination >> features.size();
        generator.mMaterial = kind == 2 ? nullptr : material;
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
          "Depth_And_Normals", "Depth_And_Normals_Camera", "Alpha_And_Normals", "Refraction_And_Normals"}) {
        Ogre::Pass* pass = makePass(picture);
        generator.loadShader(picture + "_VP", pass, Ogre::GPT_VERTEX_PROGRAM);
        generator.loadShader(picture + "_FP", pass, Ogre::GPT_FRAGMENT_PROGRAM);
        check(pass);
    }
    EXPECT_EQ(names.size(), 174U);
    EXPECT_THAT(messages(), IsEmpty());
}

namespace {

/// A scene with one light, drawn by the programs of the generator.
class LitSurface : public Programs {
protected:
    LitSurface() {
        generator.use("");
        sun.setType(Ogre::Light::LT_DIRECTIONAL);
        shineFrom(sun, {1, 1, 1});
    }

    /// An object of 1 m whose texture units are filled by the test.
    Ogre::Pass& add(Ogre::SceneManager::PrefabType shape, const Ogre::Vector3& place) {
        Ogre::Pass* pass = makePass("DirectionalLight");
        pass->setIteratePerLight(true, false);
        pass->setDiffuse(1, 0.5f, 0, 1);
        pass->setSpecular(1, 1, 1, 1);
        generator.createVertexShader(pass, true);
        generator.createFragmentShader(pass);
        Ogre::Entity* object = ogre.scene.createEntity(shape);
        object->setMaterialName(pass->getParent()->getParent()->getName(), GROUP);
        ogre.scene.getRootSceneNode()->createChildSceneNode(place)->attachObject(object);
        return *pass;
    }

    void shineFrom(Ogre::Light& light, const Ogre::Vector3& direction) {
        Ogre::SceneNode* node = ogre.scene.getRootSceneNode()->createChildSceneNode();
        node->setDirection(-direction);
        node->attachObject(&light);
    }

    Ogre::Light& sun = *ogre.scene.createLight();
};

} // namespace

TEST_F(LitSurface, ShinesByItsModel) {
    generator.mMaterial->setShininess(30);
    add(Ogre::SceneManager::PT_SPHERE, {-60, 0, -300});
    generator.mMaterial->setShadingModel(BASE::COOKTORRANCE);
    generator.mMaterial->setRoughness(0.5);
    add(Ogre::SceneManager::PT_SPHERE, {60, 0, -300});
    ogre.save("spheres");
    EXPECT_THAT(messages(), IsEmpty());
}
