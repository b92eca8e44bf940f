#include "model/GroundArea.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using BASE::Geometry;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class MeshMapping : public MappingTest {
protected:
    /// The entities of the full level.
    std::vector<std::string> map() {
        plane->setGeometry(geometry);
        mapping.mapAndAddNode(plane.get(), ogre.scene.getRootSceneNode(), plane);
        std::vector<std::string> names;
        for (const Ogre::MovableObject* const object : node(fullNode)->getAttachedObjects())
            names.push_back(object->getName());
        return names;
    }
    const Ogre::SubMesh& subMesh(unsigned short index = 0) const {
        return *entity(*plane)->getMesh()->getSubMeshes().at(index);
    }
    static std::string ogreName(const SmartPtr<BASE::Material>& material) {
        return WRAPPER::materialName(material->getObjectId());
    }

    const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL);
    const std::string fullNode = "FULL" + plane->getObjectId();
    const std::string mainEntity = "Entity_" + fullNode;
    const SmartPtr<BASE::Material> red = material({1.0f, 0.0f, 0.0f, 1.0f});
    const SmartPtr<BASE::Material> glass = material({0.0f, 0.0f, 1.0f, 0.5f});
    SmartPtr<Geometry> geometry = square(red);
};

template<typename T>
std::vector<T> read(Ogre::HardwareBuffer& buffer) {
    std::vector<T> values(buffer.getSizeInBytes() / sizeof(T));
    buffer.readData(0, buffer.getSizeInBytes(), values.data());
    return values;
}

} // namespace

TEST_F(MeshMapping, KeepsPositionsNormalsTextureCoordinatesAndColours) {
    plane->setPlaneType(MODEL::E_PLANE_GROUND); // walls reach a little farther
    geometry = new Geometry;
    geometry->getVertexDataRef()
        << BASE::Vertex({1, 2, 3}, {0, 1, 0}, {1.0f, 0.0f, 0.2f, 1.0f}, {{4, 5}, {6, 7}})
        << BASE::Vertex({8, 9, 10}, {0, 0, 1}, {0.0f, 1.0f, 0.0f, 1.0f}, {{0, 1}, {1, 0}})
        << BASE::Vertex({0, 0, 0}, {1, 0, 0}, {0.0f, 0.0f, 1.0f, 1.0f}, {{1, 1}, {0, 0}});
    geometry->getTriangleDataRef() << BASE::Triangle(2, 0, 1);
    const Mapping::TransparentMeshes none;
    ASSERT_THAT(map(), ElementsAre(mainEntity));

    const Ogre::VertexData& vertices = *subMesh().vertexData;
    Ogre::HardwareVertexBuffer& buffer = *vertices.vertexBufferBinding->getBuffer(0);
    const std::vector<float> values = read<float>(buffer);
    const size_t second = buffer.getVertexSize() / sizeof(float);
    EXPECT_EQ(std::vector<float>(values.begin() + second, values.begin() + second + 10),
              (std::vector<float>{8, 9, 10, 0, 0, 1, 0, 1, 1, 0}));
    EXPECT_EQ(read<uint32_t>(*vertices.vertexBufferBinding->getBuffer(1)).at(0), 0xFF3300FFu);
    EXPECT_EQ(read<uint16_t>(*subMesh().indexData->indexBuffer), (std::vector<uint16_t>{2, 0, 1}));
    EXPECT_TRUE(vertices.vertexDeclaration->findElementBySemantic(Ogre::VES_TANGENT));
}

TEST_F(MeshMapping, LargeMeshesHaveLongIndices) {
    for (const auto& [numVertices, type] : {std::pair{65525u, Ogre::HardwareIndexBuffer::IT_16BIT},
                                            {65526u, Ogre::HardwareIndexBuffer::IT_32BIT}}) {
        geometry = new Geometry;
        geometry->getVertexDataRef().setVertices(
            std::vector<BASE::Vertex>(numVertices, BASE::Vertex({1, 1, 1}, {0, 1, 0})));
        geometry->getTriangleDataRef() << BASE::Triangle(0, 1, numVertices - 1);
        map();
        EXPECT_EQ(subMesh().indexData->indexBuffer->getType(), type) << numVertices;
    }
}

TEST_F(MeshMapping, TransparentPartsAreEntitiesOfTheirOwn) {
    const SmartPtr<Geometry> pane = square(glass), frame = square(red);
    geometry->addChildGeometry(pane);
    pane->addChildGeometry(frame);
    EXPECT_THAT(map(), ElementsAre(mainEntity, mainEntity + " " + pane->getObjectId()));
    EXPECT_EQ(entity(*plane)->getNumSubEntities(), 2) << "the square and the frame";

    geometry = square(glass);
    EXPECT_THAT(map(), ElementsAre(mainEntity + " " + geometry->getObjectId()));
}

TEST_F(MeshMapping, TakesItsMaterialFromLayersColoursOrTheGeometryAbove) {
    const SmartPtr<BASE::Material> green = material({0.0f, 1.0f, 0.0f, 1.0f});
    geometry->addMaterialLayer(new BASE::MaterialLayer(green, 1));
    const SmartPtr<Geometry> child = square(nullptr);
    child->setParentGeometry(geometry.get());
    geometry->addChildGeometry(child);
    map();
    EXPECT_EQ(subMesh(0).getMaterialName(), ogreName(green)) << "the last layer counts";
    ASSERT_TRUE(child->getMaterial(0));
    EXPECT_EQ(subMesh(1).getMaterialName(), ogreName(child->getMaterial(0)));
    EXPECT_EQ(child->getMaterial(0)->getDiffuseColor(), red->getDiffuseColor());

    geometry = square(nullptr);
    map();
    ASSERT_TRUE(geometry->getMaterial(0));
    EXPECT_EQ(geometry->getMaterial(0)->getDiffuseColor(), BASE::Color(0.0f, 0.0f, 0.8f, 1.0f));
}

TEST_F(MeshMapping, AMeshThatCouldNotBeBuiltIsBuiltAnewNextTime) {
    geometry->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 4)});
    EXPECT_THAT(map(), ElementsAre());
    EXPECT_THAT(messages(), ElementsAre(HasSubstr("A triangle has a corner that doesn't exist.")));

    geometry->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 2)});
    EXPECT_THAT(map(), ElementsAre(mainEntity));
    EXPECT_TRUE(entity(*plane)->getMesh()->getBounds().isFinite());
}

TEST_F(MeshMapping, GroundAreasNeedToSayWhichTheyAre) {
    const SmartPtr<MODEL::GroundArea> area = new MODEL::GroundArea;
    area->setGeometry(geometry);
    for (const auto& [type, isDrawn] :
         {std::pair{"Ground_Area", true}, {"Construction_Area", true}, {"Meadow", false}}) {
        BASE::AttributeGroup information("Static_Geometry_Information");
        information.addAttribute(BASE::Attribute("Static_Geometry_Type", std::string(type), true));
        geometry->removeAttributeGroup("Static_Geometry_Information");
        geometry->addAttributeGroup(information);
        EXPECT_TRUE(mapping.mapAndAddGroundArea(area));
        EXPECT_EQ(node(area->getObjectId())->getParent(), node("ground_area_SceneNode"));
        EXPECT_EQ(entity(*area) != nullptr, isDrawn) << type;
    }
    EXPECT_TRUE(mapping.mapAndAddConstructionArea(area));
    EXPECT_EQ(node(area->getObjectId())->getParent(), node("wall_construction_SceneNode"));
}

TEST_F(MeshMapping, CopiesOfAMirrorEachHaveTheirOwnPlane) {
    map();
    const SmartPtr<Geometry> mirror = square(material());
    mirror->getMaterial(0)->addFeature(BASE::MIRRORING);
    std::vector<SmartPtr<MODEL::Object>> copies;
    std::set<std::string> planes;
    for (int i = 0; i < 2; ++i) {
        const SmartPtr<MODEL::Object> copy = copies.emplace_back(new MODEL::Object);
        copy->setGeometry(mirror->createCopy());
        ASSERT_TRUE(mapping.mapAndAddObject(copy, plane));
        for (const Ogre::MovableObject* const object :
             node("FULL" + copy->getObjectId())->getAttachedObjects())
            if (const auto* const reflection = dynamic_cast<const Ogre::MovablePlane*>(object)) {
                planes.insert(reflection->getName());
                EXPECT_EQ(reflection->normal, Ogre::Vector3::UNIT_Y);
            }
    }
    EXPECT_EQ(planes.size(), 2u);
}

TEST_F(MeshMapping, MirrorsCarryTheirPlane) {
    red->addFeature(BASE::MIRRORING);
    red->setMirrorNormal({0, 1, 0});
    red->setMirrorPoint({0, 5, 0});
    const std::string mirror = "ReflectionPlane_" + red->getObjectId();
    ASSERT_THAT(map(), ElementsAre(mirror, mainEntity));
    const auto& reflection = dynamic_cast<Ogre::MovablePlane&>(*node(fullNode)->getAttachedObject(mirror));
    EXPECT_FLOAT_EQ(reflection.getDistance({0, 7, 0}), 2);
    BASE::AttributeGroup& information = red->getAttributeGroup("OgreRenderInformation");
    EXPECT_EQ(information["ReflectionNodeName"].getTextValue(), fullNode);
    EXPECT_EQ(information["ReflectionMeshName"].getTextValue(), mainEntity + "_Mesh");
}
