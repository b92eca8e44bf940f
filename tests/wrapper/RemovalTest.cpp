#include "base/mesh/Line.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/rendering/SceneRenderingManager.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace {

/// The names of everything that a mapping may leave behind.
std::vector<std::string> contents(Ogre::SceneManager& scene) {
    std::vector<std::string> names;
    for (const char* const type : {"Entity", "ManualObject"})
        for (const auto& [name, object] : scene.getMovableObjects(type))
            names.push_back(name);
    for (const auto& [name, camera] : scene.getCameras())
        names.push_back(name);
    const auto add = [&names](Ogre::ResourceManager& manager) {
        for (const auto& [handle, resource] : manager.getResourceIterator())
            names.push_back(resource->getName());
    };
    add(Ogre::MeshManager::getSingleton());
    add(Ogre::MaterialManager::getSingleton());
    add(Ogre::TextureManager::getSingleton());
    return names;
}

class Removal : public MappingTest {
protected:
    Removal() {
        wall->addPlane(face);
        for (const SmartPtr<MODEL::Object>& object : {chair, table}) {
            object->setGeometry(square(wood));
            face->addObject(object);
        }
        face->setGeometry(square(material()));
    }

    bool map() { return mapping.mapAndAddWall(wall, floorplan); }
    std::string woodName() const { return WRAPPER::materialName(wood->getObjectId()); }
    Ogre::MaterialPtr mappedWood() const {
        return Ogre::MaterialManager::getSingleton().getByName(woodName());
    }

    /// Anything that has a node.
    const SmartPtr<MODEL::Object> floorplan = new MODEL::Object;
    const SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
    const SmartPtr<MODEL::Plane> face = new MODEL::Plane(wall, MODEL::E_PLANE_INNERWALL);
    const SmartPtr<MODEL::Object> chair = new MODEL::Object(face), table = new MODEL::Object(face);
    const SmartPtr<BASE::Material> wood = material();
    Ogre::SceneNode* const floorplanNode =
        ogre.scene.getRootSceneNode()->createChildSceneNode(floorplan->getObjectId());
};

} // namespace

TEST_F(Removal, TakesEverythingBelowAlongAlsoWhatIsHidden) {
    const std::vector<std::string> before = contents(ogre.scene);
    face->setVisibility(false);
    face->getGeometry()->setShadowCaster(false);
    chair->setVisibility(false);
    chair->getGeometry()->setShadowCaster(false);
    wood->addFeature(BASE::MIRRORING);
    wood->setMirrorNormal({0, 1, 0});
    ASSERT_TRUE(map());
    const std::string faceNode = face->getObjectId(), chairNode = chair->getObjectId();
    ASSERT_EQ(node(faceNode)->getParent(), nullptr);
    ASSERT_TRUE(
        mapping.mapAndAddLines("path", {BASE::Line(0, 1)}, {BASE::Vertex(), BASE::Vertex()}, node(faceNode)));

    EXPECT_TRUE(mapping.removeWall(wall));
    for (const std::string& name :
         {wall->getObjectId(), faceNode, "FULL" + faceNode, chairNode, "FULL" + chairNode})
        EXPECT_FALSE(node(name)) << name;
    EXPECT_THAT(floorplanNode->getChildren(), IsEmpty());
    EXPECT_THAT(contents(ogre.scene), ElementsAreArray(before));

    EXPECT_TRUE(mapping.removeWall(wall));
    EXPECT_FALSE(mapping.removeWall(nullptr));
}

TEST_F(Removal, TakesThePictureInAMirrorAlong) {
    wood->addFeature(BASE::MIRRORING);
    wood->setMirrorNormal({0, 1, 0});
    ASSERT_TRUE(map());
    const std::string id = wood->getObjectId();
    const std::string camera = "ReflectionCamera_" + id, picture = "ReflectionTexture_" + id;
    const auto hasPicture = [&picture] {
        return bool(Ogre::TextureManager::getSingleton().getByName(picture, EFFECT_TEXTURE_GROUP));
    };
    ASSERT_TRUE(hasPicture());
    mapping.removeObject(table);
    EXPECT_TRUE(ogre.scene.hasCamera(camera)) << "it shows what the chair reflects";
    mapping.removeObject(chair);
    EXPECT_FALSE(ogre.scene.hasCamera(camera));
    EXPECT_FALSE(hasPicture());
    ogre.picture();
}

TEST_F(Removal, KeepsAMaterialThatAnotherObjectWears) {
    ASSERT_TRUE(map());
    const Ogre::Material* const shared = mappedWood().get();
    ASSERT_TRUE(shared);
    EXPECT_TRUE(mapping.removeMaterial(chair->getGeometry()));
    EXPECT_TRUE(mapping.removeObject(chair));
    ASSERT_TRUE(mapping.mapAndAddObject(chair, face));
    EXPECT_EQ(mappedWood().get(), shared);
    EXPECT_EQ(entity(*chair)->getSubEntity(0)->getMaterial().get(), shared);

    mapping.removeObject(chair);
    EXPECT_TRUE(mapping.removeMaterial(table->getGeometry()));
    EXPECT_FALSE(mappedWood());
}

TEST_F(Removal, OfAllResourcesLeavesWhatIsInTheSceneAsItIs) {
    ASSERT_TRUE(map());
    mapping.removeObject(chair);
    Ogre::MaterialManager::getSingleton().create("unused", GENERATED_MATERIAL_GROUP);
    Ogre::MeshManager::getSingleton().createManual("unused", MESH_GROUP);
    EXPECT_TRUE(mapping.removeAllResources());
    for (const std::string& name : contents(ogre.scene))
        EXPECT_NE(name, "unused");
    EXPECT_EQ(entity(*table)->getSubEntity(0)->getMaterial(), mappedWood());
    ogre.picture();
    EXPECT_EQ(entity(*table)->getNumSubEntities(), 1);
    EXPECT_TRUE(mapping.removeWall(wall));
}
