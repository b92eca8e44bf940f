#include "base/materials/Material.h"
#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/materials/MaterialGenerator.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;

namespace {

struct Generator : MaterialGenerator {
    using MaterialGenerator::testMaterialSupported;
};

/// Materials on a card that can do everything.
class Materials : public MappingTest {
protected:
    Materials() {
        manager.initialize();
        for (bool RenderCapabilities::*const ability :
             {&RenderCapabilities::m_renderToTexture, &RenderCapabilities::m_openGl21,
              &RenderCapabilities::m_vertexPrograms, &RenderCapabilities::m_fragmentPrograms,
              &RenderCapabilities::m_diffuseTextures, &RenderCapabilities::m_moveStateTextures,
              &RenderCapabilities::m_specularTextures, &RenderCapabilities::m_normalTextures,
              &RenderCapabilities::m_shadows, &RenderCapabilities::m_ambientOcclusion,
              &RenderCapabilities::m_mirrors, &RenderCapabilities::m_glow})
            card.*ability = true;
    }

    static Ogre::MaterialPtr create(const SmartPtr<BASE::Material>& source, bool sunOnly = false) {
        return MaterialGenerator(source, false).createMaterial(sunOnly);
    }

    SceneRenderingManager& manager = *SceneRenderingManager::getInstance();
    RenderCapabilities& card = const_cast<RenderCapabilities&>(manager.getRenderCapabilities());
};

/// The passes of a technique with their texture units: "ambient(AOTexture) DirectionalLight".
std::string passesOf(const Ogre::Technique& technique) {
    std::string text;
    for (const Ogre::Pass* const pass : technique.getPasses()) {
        text += (text.empty() ? "" : " ") + (pass->getName().empty() ? "pass" : pass->getName());
        std::string units;
        for (const Ogre::TextureUnitState* const unit : pass->getTextureUnitStates())
            units += (units.empty() ? "" : " ") + unit->getName();
        if (!units.empty()) text += "(" + units + ")";
    }
    return text;
}

std::vector<std::string> techniquesOf(const Ogre::MaterialPtr& material) {
    std::vector<std::string> texts;
    for (const Ogre::Technique* const technique : material->getTechniques())
        texts.push_back(technique->getSchemeName() + ": " + passesOf(*technique));
    return texts;
}

} // namespace

TEST(Material, NeedsAScene) {
    EXPECT_FALSE(MaterialGenerator(material(), false).createMaterial(false));
    EXPECT_FALSE(MaterialGenerator(material(), false).updateMaterial());
}

TEST_F(Materials, HaveATechniqueForEachStateAndPicture) {
    const SmartPtr<BASE::Material> source = material({1.0f, 1.0f, 1.0f, 0.5f});
    source->addFeature(BASE::E_ObjectFeature(BASE::NORMALMAPPING | BASE::MIRRORING));
    source->setRefractionIndex(1.5);
    source->setGlowFactor(0.5);
    const SmartPtr<BASE::Texture> texture = new BASE::Texture;
    texture->setFileName("black.jpg");
    source->setDiffuseTexture(texture);
    source->setNormalTexture(texture);
    source->setSpecularTexture(texture);
    source->setGlowTexture(texture);
    const std::string textures = "(DiffuseTexture NormalTexture SpecularTexture";
    const std::string mirror = " mirror(NormalTexture ReflectionTexture)";
    const std::string sun = " Directional_Shadow_Map)";
    const std::string lamp = " ShadowTexture_0 ShadowTexture_1 ShadowTexture_2 ShadowTexture_3 "
                             "ShadowTexture_4 ShadowTexture_5)";
    EXPECT_THAT(
        techniquesOf(create(source)),
        ElementsAre("AO_STILL_STATE: ambient(DiffuseTexture AOTexture) SpotLight" + textures + " AOTexture" +
                        lamp + " PointLight" + textures + " AOTexture" + lamp + " DirectionalLight" +
                        textures + " AOTexture" + sun + mirror,
                    "STILL_STATE: ambient(DiffuseTexture) SpotLight" + textures + lamp + " PointLight" +
                        textures + lamp + " DirectionalLight" + textures + sun + mirror,
                    "MOVE_STATE: ambient(DiffuseTexture)" + mirror, "depth: pass", "depth_camera: pass",
                    "normals: pass(NormalTexture)", "position: pass", "id_index: pass", "Default: pass",
                    "refraction: pass(RefractionCompositorRGBTexture RefractionCompositorDepthTexture)",
                    "GLOW: pass(GlowTexture GlowFactorTexture)"));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Materials, AreLitByWhatReachesThem) {
    card.m_shadows = false;
    EXPECT_EQ(passesOf(*create(material())->getTechnique("STILL_STATE")), "ambient SpotLight PointLight")
        << "without shadows the sun would shine into the house";
    const Ogre::MaterialPtr outside = create(material(), true);
    EXPECT_EQ(passesOf(*outside->getTechnique("STILL_STATE")), "ambient DirectionalLight");
}

TEST_F(Materials, AreSharedAndBuiltOnce) {
    SmartPtr<BASE::Material> source = material();
    const Ogre::MaterialPtr first = create(source);
    const Ogre::Technique* const technique = first->getTechnique(0);
    EXPECT_EQ(create(source), first);
    EXPECT_EQ(first->getTechnique(0), technique);
    EXPECT_TRUE(MaterialGenerator(source, false).updateMaterial());
    EXPECT_EQ(create(source), first);

    const std::string id = source->getObjectId();
    source = nullptr;
    EXPECT_NE(material()->getObjectId(), id) << "it would look like the first one";

    EXPECT_FALSE(MaterialGenerator().updateMaterial());
    const SmartPtr<BASE::Material> unknown = material();
    EXPECT_FALSE(MaterialGenerator(unknown, false).updateMaterial());
    const std::string name = materialName(unknown->getObjectId());
    EXPECT_THAT(messages(),
                ElementsAre("Updateing Material: " + name + " failed. " + name + " is not present in Ogre"));
}

TEST_F(Materials, AreGreyWhereTheCardCannotDrawThem) {
    const Ogre::MaterialPtr material =
        Ogre::MaterialManager::getSingleton().create("odd", GENERATED_MATERIAL_GROUP);
    EXPECT_TRUE(Generator().testMaterialSupported(material));
    EXPECT_THAT(messages(), IsEmpty());

    Ogre::HighLevelGpuProgramManager::getSingleton()
        .createProgram("odd", GENERATED_MATERIAL_GROUP, "glsl", Ogre::GPT_FRAGMENT_PROGRAM)
        ->setSource("This is not a program.");
    material->getTechnique(0)->getPass(0)->setFragmentProgram("odd");
    EXPECT_FALSE(Generator().testMaterialSupported(material));
    EXPECT_THAT(techniquesOf(material),
                ElementsAre("MOVE_STATE: pass", "STILL_STATE: pass", "AO_STILL_STATE: pass"));
    EXPECT_EQ(material->getTechnique(0)->getPass(0)->getDiffuse(), Ogre::ColourValue(0.6f, 0.6f, 0.6f));
    EXPECT_THAT(messages(), IsSupersetOf({HasSubstr("Technique: Default is not supported.\n\nmaterial odd"),
                                          HasSubstr("are not automanaged.\n   -> CompileError: Pass 0"),
                                          HasSubstr("are automanaged.\n   -> CompileError: Pass 0"),
                                          HasSubstr("Material: odd is not supported.\n   -> Unsupported")}));
}

namespace {

/// A lit room, seen from its missing front: a red floor, white walls, one of which is seen from outside, a
/// green chest and a sheet of glass.
class Room : public Materials {
protected:
    Room() {
        ogre.window.getViewport(0)->setBackgroundColour(Ogre::ColourValue::Black);
        ogre.scene.setAmbientLight(Ogre::ColourValue(0.3f, 0.3f, 0.3f));
        ogre.cameraNode.setPosition(200, 150, 520);
        ogre.cameraNode.lookAt({200, 100, 0}, Ogre::Node::TS_WORLD);
        addLight(Ogre::Light::LT_DIRECTIONAL, Ogre::ColourValue(0.5f, 0.5f, 0.4f))
            .setDirection(Ogre::Vector3(-1, -2, -1));
    }

    Ogre::SceneNode& addLight(Ogre::Light::LightTypes type, const Ogre::ColourValue& colour) {
        Ogre::Light* const light = ogre.scene.createLight();
        light->setType(type);
        light->setDiffuseColour(colour);
        light->setCastShadows(false);
        Ogre::SceneNode* const node = ogre.scene.getRootSceneNode()->createChildSceneNode();
        node->attachObject(light);
        return *node;
    }

    void map() {
        lamp.setPosition(200, 200, 150);
        white->setAmbientColor(white->getDiffuseColor());
        addFace({0, 0, 0}, {0, 0, 300}, {400, 0, 0}, floor);
        addFace({0, 0, 0}, {400, 0, 0}, {0, 250, 0}, white);
        addFace({0, 0, 300}, {0, 0, -300}, {0, 250, 0}, white);
        addFace({400, 0, 0}, {0, 0, 300}, {0, 250, 0}, material(), MODEL::E_PLANE_OUTERWALL);
        addFace({60, 80, 60}, {100, 0, 0}, {0, 0, -60}, chest);
        addFace({60, 0, 60}, {100, 0, 0}, {0, 80, 0}, chest);
        addFace({160, 0, 60}, {0, 0, -60}, {0, 80, 0}, chest);
        addFace({240, 0, 100}, {100, 0, 0}, {0, 180, 0}, glass);
    }

    void addFace(const BASE::Vector3& corner, const BASE::Vector3& right, const BASE::Vector3& up,
                 const SmartPtr<BASE::Material>& material,
                 MODEL::E_PlaneType type = MODEL::E_PLANE_INNERWALL) {
        const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
        for (const BASE::Vector3& point : {corner, corner + right, corner + right + up, corner + up})
            geometry->getVertexDataRef() << BASE::Vertex(point, right.cross(up).normalized());
        geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2) << BASE::Triangle(0, 2, 3);
        geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
        faces.push_back(new MODEL::Plane(nullptr, type));
        faces.back()->setGeometry(geometry);
        mapping.mapAndAddNode(faces.back().get(), ogre.scene.getRootSceneNode(), faces.back());
    }

    /// What a state shows, also in a picture to be looked at.
    QImage show(E_SceneState state) {
        manager.setSceneState(state);
        ogre.save(E_SceneStateNames[manager.getSceneState() - 1]);
        return ogre.picture();
    }

    Ogre::SceneNode& lamp = addLight(Ogre::Light::LT_POINT, Ogre::ColourValue(0.6f, 0.6f, 0.6f));
    std::vector<SmartPtr<MODEL::Plane>> faces;
    const SmartPtr<BASE::Material> white = material({0.9f, 0.9f, 0.9f, 1.0f});
    const SmartPtr<BASE::Material> floor = material({0.9f, 0.2f, 0.2f, 1.0f});
    const SmartPtr<BASE::Material> chest = material({0.2f, 0.8f, 0.2f, 1.0f});
    const SmartPtr<BASE::Material> glass = material({0.2f, 0.3f, 1.0f, 0.4f});
};

} // namespace

TEST_F(Room, ShowsAChangeInEveryState) {
    map();
    const Ogre::Material* const before = entity(*faces.front())->getSubEntity(0)->getMaterial().get();
    for (const bool occlusion : {false, true})
        for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
            manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, occlusion}});
            const QImage first = show(state);
            SCOPED_TRACE(E_SceneStateNames[manager.getSceneState() - 1]);
            const QColor chestColour = first.pixelColor(100, 160);
            EXPECT_GT(chestColour.green(), chestColour.red() + 20);
            // An update without a change shows the same: the glass is clear, the outer wall has only the sun.
            for (const SmartPtr<MODEL::Plane>& face : faces)
                EXPECT_TRUE(MaterialGenerator(face->getGeometry()->getMaterial(0), false).updateMaterial());
            EXPECT_EQ(ogre.picture(), first);

            chest->setDiffuseColor({0.9f, 0.1f, 0.1f, 1.0f});
            EXPECT_TRUE(MaterialGenerator(chest, false).updateMaterial());
            const QColor changed = ogre.readPixel(100, 160);
            EXPECT_GT(changed.red(), changed.green() + 20);
            chest->setDiffuseColor({0.9f, 0.1f, 0.1f, 0.1f});
            EXPECT_TRUE(MaterialGenerator(chest, false).updateMaterial());
            EXPECT_GT(ogre.readPixel(100, 160).green(), changed.green() + 20) << "the wall behind the chest";
            chest->setDiffuseColor({0.2f, 0.8f, 0.2f, 1.0f});
            EXPECT_TRUE(MaterialGenerator(chest, false).updateMaterial());
        }
    EXPECT_EQ(entity(*faces.front())->getSubEntity(0)->getMaterial().get(), before);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Room, LooksAsBeforeWhenNothingIsSelectedAnyMore) {
    map();
    const SmartPtr<MODEL::Plane> pane = faces.back();
    // From behind the pane it reaches past it to the viewer, and so it is drawn later.
    addFace({0, 100, 500}, {400, 0, 0}, {0, 0, -490}, material({0.9f, 0.5f, 0.1f, 0.5f}));
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
        const QImage before = show(state);
        update.updateSystemGlow(pane, BASE::E_SG_SELECTED);
        EXPECT_NE(ogre.picture(), before);
        update.updateSystemGlow(pane, BASE::E_SG_OFF);
        EXPECT_EQ(ogre.picture(), before);
    }
}

TEST_F(Room, ShowsTheColoursOfAMesh) {
    for (const float opacity : {1.0f, 0.4f}) {
        const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
        for (const auto& [x, y] : {std::pair{0.0f, 0.0f}, {400.0f, 0.0f}, {200.0f, 400.0f}})
            geometry->getVertexDataRef()
                << BASE::Vertex({x, y, 0}, {0, 0, 1}, {1.0f, 0.0f, 0.0f, opacity}, {{0, 0}});
        geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2);
        MaterialGenerator(geometry, opacity < 1).createMaterial(false);
        const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL);
        plane->setGeometry(geometry);
        mapping.mapAndAddNode(plane.get(), ogre.scene.getRootSceneNode(), plane);

        // Only the lamp counts while the scene moves. It shines on the back.
        lamp.setPosition(200, 200, -150);
        manager.setSceneState(MOVE_STATE);
        EXPECT_EQ(ogre.readPixel(160, 120).red(), int(76.5f * opacity));
        EXPECT_EQ(ogre.readPixel(160, 120).blue(), 0);
        mapping.removeNode(plane->getObjectId());
    }
}

TEST_F(Room, ShowsNearGlassOverFarGlass) {
    const SmartPtr<BASE::Material> red = material({1.0f, 0.1f, 0.1f, 0.8f});
    const SmartPtr<BASE::Material> blue = material({0.1f, 0.1f, 1.0f, 0.8f});
    addFace({0, 0, 100}, {200, 0, 0}, {0, 250, 0}, blue);
    addFace({0, 0, 0}, {200, 0, 0}, {0, 250, 0}, red);
    addFace({200, 0, 0}, {200, 0, 0}, {0, 250, 0}, red);
    addFace({200, 0, 100}, {200, 0, 0}, {0, 250, 0}, blue);
    const QImage picture = show(STILL_STATE);
    for (const int x : {100, 220})
        EXPECT_GT(qBlue(picture.pixel(x, 100)), 2 * qRed(picture.pixel(x, 100))) << x;
}

TEST_F(Room, IsLitWithoutShaders) {
    card.m_openGl21 = false;
    map();
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
        const QImage picture = show(state);
        EXPECT_GT(qGreen(picture.pixel(100, 160)), qRed(picture.pixel(100, 160)) + 20);
    }
    EXPECT_THAT(techniquesOf(entity(*faces.front())->getSubEntity(0)->getMaterial()),
                ElementsAre("MOVE_STATE: pass", "STILL_STATE: pass", "Default: pass"));
    chest->setDiffuseColor({0.9f, 0.1f, 0.1f, 1.0f});
    EXPECT_TRUE(MaterialGenerator(chest, false).updateMaterial());
    EXPECT_GT(ogre.readPixel(100, 160).red(), 40);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Room, HighlightsWhatIsSelected) {
    map();
    const auto setGlow = [this](double factor) {
        chest->setSystemGlowFactor(factor);
        chest->setSystemGlowColor({0.0f, 0.0f, 1.0f, 1.0f});
        EXPECT_TRUE(MaterialGenerator(chest, false).updateGlowInMaterial());
    };
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
        const QImage usual = show(state);
        const int blue = qBlue(usual.pixel(100, 160));
        setGlow(0.4);
        EXPECT_EQ(ogre.readPixel(100, 160).blue(), blue + 102);
        setGlow(0.2);
        EXPECT_EQ(ogre.readPixel(100, 160).blue(), blue + 51);
        setGlow(0);
        EXPECT_EQ(ogre.picture(), usual);
    }
    EXPECT_FALSE(MaterialGenerator().updateGlowInMaterial());
    EXPECT_FALSE(MaterialGenerator(chest, false).updateGlowInVertexMaterial(1, BASE::Color()));
}

TEST_F(Room, MirrorsCanBeSwitchedOnAndOff) {
    map();
    floor->setMirrorNormal({0, 1, 0});
    Ogre::SceneNode& floorNode = *node("FULL" + faces.front()->getObjectId());
    for (const bool isMirror : {true, false, true}) {
        if (isMirror)
            floor->addFeature(BASE::MIRRORING);
        else
            floor->removeFeatures(BASE::MIRRORING);
        EXPECT_TRUE(MaterialGenerator(floor, false).updateMaterial());
        const std::string passes =
            passesOf(*entity(*faces.front())->getSubEntity(0)->getMaterial()->getTechnique("STILL_STATE"));
        EXPECT_EQ(passes.find("ReflectionTexture") != std::string::npos, isMirror) << passes;
        ASSERT_EQ(floorNode.numAttachedObjects(), 2) << "the floor and the plane in which it reflects";
        const auto& plane = dynamic_cast<const Ogre::MovablePlane&>(
            *floorNode.getAttachedObject("ReflectionPlane_" + floor->getObjectId()));
        EXPECT_EQ(plane.normal, Ogre::Vector3::UNIT_Y);
        EXPECT_FALSE(plane.isVisible());
    }
    BASE::AttributeGroup& mirror = floor->getAttributeGroup("OgreRenderInformation");
    EXPECT_EQ(mirror.getAttribute("ReflectionNodeName").getTextValue(), floorNode.getName());
    EXPECT_EQ(mirror.getAttribute("ReflectionMeshName").getTextValue(),
              entity(*faces.front())->getMesh()->getName());
}
