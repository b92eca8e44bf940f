#include "base/materials/Material.h"
#include "globals/settings/ConfigManager.h"
#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/ImageRenderer.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WRAPPER;

namespace {

/// The ground and other surfaces that have no material of the catalogue, seen from above.
class PlainMaterials : public MappingTest {
protected:
    PlainMaterials() {
        SceneRenderingManager::getInstance()->initialize();
        ogre.cameraNode.setPosition(0, 60, 0);
        ogre.cameraNode.setOrientation(Ogre::Quaternion(Ogre::Degree(-90), Ogre::Vector3::UNIT_X));
    }

    static SmartPtr<BASE::Geometry> ground(const char* type) {
        const SmartPtr<BASE::Geometry> ground = square(material());
        information(*ground).addAttribute(BASE::Attribute("Static_Geometry_Type", type, true));
        return ground;
    }
    static BASE::AttributeGroup& information(BASE::Geometry& ground) {
        return ground.getAttributeGroup("Static_Geometry_Information");
    }

    /// A sheet that fills the view.
    void show(const Ogre::MaterialPtr& material) {
        Ogre::Entity* const sheet = ogre.scene.createEntity(Ogre::SceneManager::PT_PLANE);
        sheet->setMaterial(material);
        Ogre::SceneNode* const node = ogre.scene.getRootSceneNode()->createChildSceneNode();
        node->setOrientation(ogre.cameraNode.getOrientation());
        node->attachObject(sheet);
    }
};

} // namespace

TEST_F(PlainMaterials, TheDrawingLiesOnThePlanOfThePlot) {
    QImage plan(4, 4, QImage::Format_RGB32);
    plan.fill(qRgb(51, 102, 204));
    plan.save(ConfigManager::getPath(E_PT_DATA) + "Plot.png");

    const SmartPtr<BASE::Geometry> plane = ground("Construction_Area");
    EXPECT_TRUE(MaterialGenerator(plane, false).updateConstructionPlaneMaterial());
    const Ogre::MaterialPtr drawn = MaterialGenerator(plane, false).createConstructionPlaneMaterial();
    ASSERT_TRUE(drawn);
    show(drawn);
    EXPECT_EQ(drawn->getTechnique(0)->getPass(0)->getNumTextureUnitStates(), 0);
    ogre.picture();

    BASE::AttributeGroup& plot = information(*plane);
    plot.addAttribute(BASE::Attribute("Construction_Ground_Plot_File_Name", "plot.png", true));
    for (const char* scale : {"Construction_Ground_Plot_Scale_U", "Construction_Ground_Plot_Scale_V"})
        plot.addAttribute(BASE::Attribute(scale, 2.0, true));
    EXPECT_EQ(MaterialGenerator(plane, false).createConstructionPlaneMaterial(), drawn);
    EXPECT_EQ(drawn->getTechnique(0)->getPass(0)->getNumTextureUnitStates(), 0)
        << "only an update changes it";
    EXPECT_TRUE(MaterialGenerator(plane, false).updateConstructionPlaneMaterial());
    const QColor colour = ogre.readPixel(160, 120);
    EXPECT_NEAR(colour.red(), 51 + 64, 1);
    EXPECT_NEAR(colour.green(), 102 + 64, 1);
    EXPECT_EQ(colour.blue(), 255);

    EXPECT_FALSE(MaterialGenerator().createConstructionPlaneMaterial());
    EXPECT_FALSE(MaterialGenerator(new BASE::Geometry, false).updateConstructionPlaneMaterial());
}

TEST_F(PlainMaterials, TheGroundIsLitByNeitherSunNorLamp) {
    const SmartPtr<BASE::Geometry> garden = ground("Ground_Area");
    const Ogre::MaterialPtr drawn = MaterialGenerator(garden, false).createGroundPlaneMaterial();
    ASSERT_TRUE(drawn);
    const auto count = drawn->getNumTechniques();
    EXPECT_EQ(MaterialGenerator(garden, false).createGroundPlaneMaterial(), drawn);
    EXPECT_EQ(drawn->getNumTechniques(), count);
    for (const char* const state : {"STILL_STATE", "MOVE_STATE"})
        EXPECT_EQ(drawn->getTechnique(state)->getNumPasses(), 1);
    EXPECT_TRUE(MaterialGenerator().updateObjectIndexColor(garden, {1.0f, 0.0f, 0.0f, 1.0f}));
    EXPECT_THAT(messages(), testing::IsEmpty());
}

TEST_F(PlainMaterials, HaveTheColourThatWasAskedFor) {
    const BASE::Color orange(1.0f, 0.502f, 0.0f, 0.3f);
    Ogre::MaterialPtr glow = MaterialGenerator::createGlowMaterialFromColor("line", BASE::Color());
    EXPECT_EQ(MaterialGenerator::createGlowMaterialFromColor("line", orange), glow);
    EXPECT_EQ(glow->getNumTechniques(), 1);
    show(glow);
    EXPECT_EQ(ogre.readPixel(160, 120), QColor(255, 128, 0));

    const Ogre::MaterialPtr lit = MaterialGenerator::createMaterialFromColor("lit", orange);
    ASSERT_EQ(lit->getNumTechniques(), 2);
    EXPECT_EQ(lit->getTechnique(1)->getPass(0)->getOnlyLightType(), Ogre::Light::LT_POINT);
    EXPECT_FLOAT_EQ(lit->getTechnique(1)->getPass(0)->getAmbient().g, 0.333f * 128 / 255);

    MaterialGenerator generator(square(nullptr), false);
    EXPECT_EQ(generator.createMaterialFromFixedName("Material_lit"), lit);
    const Ogre::MaterialPtr red = generator.createMaterialFromFixedName("unknown");
    EXPECT_EQ(red->getTechnique(0)->getPass(0)->getDiffuse(), Ogre::ColourValue::Red);
    EXPECT_EQ(generator.createMaterialFromFixedName("unknown"), red);
}

TEST_F(PlainMaterials, EveryObjectHasItsOwnColourInThePictureOfObjects) {
    // Two with the same material, and one whose colours are in its mesh.
    const SmartPtr<BASE::Material> shared = material();
    const SmartPtr<BASE::Geometry> painted = new BASE::Geometry;
    for (const auto& [x, z] : {std::pair{-50.0f, -50.0f}, {-50.0f, 50.0f}, {50.0f, 50.0f}}) {
        BASE::Vertex corner({x, 0, z}, {0, 1, 0});
        corner.setColor({0.0f, 1.0f, 0.0f, 1.0f});
        painted->getVertexDataRef() << corner;
    }
    painted->getTriangleDataRef() << BASE::Triangle(0, 1, 2);
    const SmartPtr<BASE::Geometry> shapes[] = {square(shared), square(shared), painted};
    const BASE::Color colours[] = {
        {0.2f, 0.4f, 0.6f, 0.0f}, {0.8f, 0.4f, 0.0f, 1.0f}, {0.0f, 0.0f, 0.2f, 1.0f}};
    std::vector<SmartPtr<MODEL::Plane>> planes;
    MaterialGenerator generator;
    for (int i = 0; i < 3; ++i) {
        Ogre::SceneNode* const node =
            ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(float(i - 1) * 110, -200, 0));
        planes.push_back(new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL));
        planes.back()->setGeometry(shapes[i]);
        mapping.mapAndAddNode(planes.back().get(), node, planes.back());
        EXPECT_TRUE(generator.updateObjectIndexColor(shapes[i], colours[i]));
    }
    EXPECT_FALSE(generator.updateObjectIndexColor(nullptr, BASE::Color()));
    EXPECT_FALSE(generator.updateObjectIndexColor(square(material()), BASE::Color()));

    ImageRenderer& renderer = *SceneRenderingManager::getInstance()->getImageRenderer();
    const QImage picture = renderer.getCameraImage(&ogre.camera, 320, 240, E_OI_ID, {});
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(QColor(picture.pixel(160 + (i - 1) * 88, 125)),
                  QColor(colours[i].red(), colours[i].green(), colours[i].blue()))
            << i;
}
