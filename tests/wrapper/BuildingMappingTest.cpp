#include "globals/progress/StateHandler.h"
#include "model/GroundArea.h"
#include "tests/wrapper/SmallBuilding.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class BuildingMapping : public SmallBuilding {
protected:
    static ProgressStep& beginStep(ProgressStep::E_ProgressType type) {
        StateHandler& states = *StateHandler::getInstance();
        states.newProcess("", false, false);
        states.addProgressStep("scene", type, "", "", false, ProgressStep::E_PGS_WAITING);
        states.setProgressStepState("scene", ProgressStep::E_PGS_ACTIVE);
        return *states.getStepData("scene");
    }
};

} // namespace

TEST_F(BuildingMapping, EverythingHangsBelowWhatCarriesIt) {
    wall1->addPlane(face);
    EXPECT_TRUE(mapping.mapAndAddFloorplan(floorplan));
    EXPECT_THAT(messages(), IsEmpty());

    EXPECT_EQ(parentOf(floorplan), "floorplan_SceneNode");
    for (const SmartPtr<BASE::BaseObject>& object :
         std::vector<SmartPtr<BASE::BaseObject>>{room, wall1, wall2, ground, ceiling})
        EXPECT_EQ(parentOf(object), floorplan->getObjectId()) << object->getObjectId();
    EXPECT_EQ(parentOf(face), wall1->getObjectId());
    EXPECT_EQ(parentOf(door), wall1->getObjectId());
    EXPECT_EQ(parentOf(opening), door->getObjectId());
    EXPECT_EQ(parentOf(opening->getFillPlanes().front()), opening->getObjectId());
    for (const SmartPtr<BASE::BaseObject>& object :
         std::vector<SmartPtr<BASE::BaseObject>>{chair, area, extrusion, strip})
        EXPECT_EQ(parentOf(object), face->getObjectId()) << object->getObjectId();
}

TEST_F(BuildingMapping, ASkirtingBoardWearsItsTextureAndIsPlainOnlyWhileItFollowsTheFloor) {
    const auto wear = [](const SmartPtr<MODEL::Plane>& plane, const char* pattern) {
        const SmartPtr<BASE::Texture> texture = new BASE::Texture;
        texture->setFileName(pattern);
        plane->getGeometry()->getMaterial(0)->setDiffuseTexture(texture);
    };
    const auto isPlain = [this](const MODEL::Plane& plane) {
        const Ogre::MaterialPtr shown = entity(plane)->getSubEntity(0)->getMaterial();
        const Ogre::Pass& ambient = *shown->getTechnique("STILL_STATE")->getPass(0);
        return ambient.getTextureUnitState("DiffuseTexture")->getTextureMipmapBias() > 10;
    };
    wall1->addPlane(face);
    face->setRoom(room);
    strip->setParent(face.get());
    const SmartPtr<MODEL::Plane> front = addPlane(strip), top = addPlane(strip), undressed = addPlane(strip);
    for (const SmartPtr<MODEL::Plane>& plane : {front, top, undressed})
        strip->addPlane(plane);
    wear(ground->getPlanes().front(), "black.jpg");
    wear(front, "Black.JPG");
    wear(top, "gray_up.bmp");
    wear(undressed, "default_floor_diff.jpg");
    ASSERT_TRUE(mapping.mapAndAddFloorplan(floorplan));
    EXPECT_TRUE(isPlain(*front));
    EXPECT_FALSE(isPlain(*top));
    EXPECT_TRUE(isPlain(*undressed));
}

TEST_F(BuildingMapping, SkirtingBoardsAreSeenOnlyFromTheRoomsSideOfTheirWall) {
    wall1->addPlane(face);
    const SmartPtr<MODEL::Plane> front = addPlane(strip);
    strip->addPlane(front);
    ASSERT_TRUE(mapping.mapAndAddFloorplan(floorplan));

    const Ogre::Entity& shown = *entity(*front);
    for (const bool fromRoom : {true, false, true}) {
        ogre.cameraNode.setPosition(0, 100, fromRoom ? 300 : -300);
        ogre.cameraNode.lookAt({0, 0, 0}, Ogre::Node::TS_WORLD);
        ogre.picture();
        EXPECT_EQ(shown.isVisible(), fromRoom);
    }
}

TEST_F(BuildingMapping, CountsEveryTriangleOnce) {
    ProgressStep& step = beginStep(ProgressStep::E_PGT_STEPS);
    ASSERT_TRUE(mapping.mapAndAddFloorplan(floorplan));

    EXPECT_EQ(step.getStepText(), "%v/%m Polygone");
    EXPECT_EQ(step.getNumberOfProgressBarSteps(), mapping.getNumTriangles(floorplan));
    EXPECT_EQ(step.getCurrentProgressBarStep(), step.getNumberOfProgressBarSteps());
    EXPECT_EQ(step.getStepProgress(), 100);
    EXPECT_EQ(step.getStepDescription(), "Erstelle Grundriss.");
}

TEST_F(BuildingMapping, TellsWhatItBuilds) {
    ProgressStep& step = beginStep(ProgressStep::E_PGT_TEXT);
    std::vector<std::string> descriptions;
    QObject::connect(&step, &ProgressStep::updateProgressStepRequested, [&](ProgressStep* changed) {
        const std::string description = changed->getStepDescription().toStdString();
        if (descriptions.empty() || descriptions.back() != description) descriptions.push_back(description);
    });
    ASSERT_TRUE(mapping.mapAndAddFloorplan(floorplan));
    EXPECT_THAT(descriptions, ElementsAre("Erstelle Grundriss.", "Erstelle Wand 1/2", "Erstelle Wand 2/2",
                                          "Erstelle Raum 1/1"));
    EXPECT_EQ(step.getStepText(), QString("%1 Polygone").arg(mapping.getNumTriangles(floorplan)));
}

TEST_F(BuildingMapping, CopiedMeshesShareTheirBuffersButNotTheirMaterials) {
    wall1->addPlane(face);
    area->setGeometry(door->getGeometry()->createCopy());
    chair->setGeometry(door->getGeometry()->createCopy());
    chair->getGeometry()->transform(BASE::Matrix4x4(BASE::Scaling(2, 2, 2)));
    ASSERT_TRUE(mapping.mapAndAddFloorplan(floorplan));
    const auto part = [this](const BASE::BaseObject& object) {
        return entity(object)->getMesh()->getSubMeshes().at(0);
    };
    const auto buffer = [&part](const BASE::BaseObject& object) {
        return part(object)->vertexData->vertexBufferBinding->getBuffer(0);
    };
    EXPECT_EQ(buffer(*door), buffer(*area));
    EXPECT_NE(buffer(*door), buffer(*chair));
    EXPECT_NE(part(*door)->getMaterial(), part(*area)->getMaterial());
}

TEST_F(BuildingMapping, AFailureStopsNobodyElse) {
    wall1->addPlane(face);
    const SmartPtr<MODEL::Object> table = new MODEL::Object(face);
    table->setGeometry(square(material()));
    chair->removeGeometry();
    face->addObject(table);
    EXPECT_FALSE(mapping.mapAndAddFloorplan(floorplan));
    for (const SmartPtr<BASE::BaseObject>& object :
         std::vector<SmartPtr<BASE::BaseObject>>{table, area, strip, wall2, ceiling})
        EXPECT_TRUE(node(object->getObjectId())) << object->getObjectId();
    for (const char* const message : {
             "Could not map and add the given object because its geometry is NULL.",
             "An object has not been mapped and added.",
             "A plane has not been mapped and added.",
             "A room structure has not been mapped and added.",
             "A wall has not been mapped and added.",
             "A room has not been mapped and added.",
         })
        EXPECT_THAT(messages(), Contains(message));
}

TEST_F(BuildingMapping, SaysWhatIsMissing) {
    const SmartPtr<BASE::BaseObject> none;
    EXPECT_FALSE(mapping.mapAndAddFloorplan(nullptr));
    EXPECT_FALSE(mapping.mapAndAddRoom(room, none));
    EXPECT_FALSE(mapping.mapAndAddWall(nullptr, floorplan));
    EXPECT_FALSE(mapping.mapAndAddCeiling(ceiling, floorplan));
    EXPECT_FALSE(mapping.mapAndAddExtrusionObject(extrusion, none));
    EXPECT_FALSE(mapping.mapAndAddTextureArea(area, face));
    EXPECT_FALSE(mapping.mapAndAddDoor(nullptr, wall1));
    EXPECT_FALSE(mapping.mapAndAddGroundArea(nullptr));
    EXPECT_THAT(
        messages(),
        ElementsAre("Could not map and add the given floorplan because floorplan or parent is invalid.",
                    "Could not map and add the given room because room or parent is invalid.",
                    "Could not map and add the given wall because wall or parent is invalid.",
                    "Could not map and add the given ceiling because could not find parent scene node.",
                    "Could not map and add the given extrusion object because extrusion_object or parent is "
                    "invalid.",
                    "Could not map and add the given node because could not find parent scene node.",
                    "Could not map and add the given texture area because the creation of the ogre node "
                    "failed."));
}
