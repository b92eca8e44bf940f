#include "globals/StateHandler.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "tests/wrapper/MappingTest.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A room of two walls; the first has a door, and its face carries one of everything.
class BuildingMapping : public MappingTest {
protected:
    BuildingMapping() {
        floorplan->addWallPoint(new MODEL::WallPoint);
        for (const SmartPtr<MODEL::Wall>& wall : {wall1, wall2}) {
            floorplan->addWall(wall);
            room->addWall(wall);
        }
        floorplan->addRoom(room);
        room->setGround(ground);
        room->setCeiling(ceiling);
        for (const SmartPtr<MODEL::RoomStructure>& structure :
             std::vector<SmartPtr<MODEL::RoomStructure>>{wall1, wall2, ground, ceiling})
            structure->addPlane(addPlane(structure));

        face->addObject(chair);
        face->addTextureArea(area);
        face->addExtrusionObject(extrusion);
        face->addEndStrip(strip);
        wall1->addBreakthroughObject(door);
        door->addBreakthrough(opening);
        opening->addFillPlane(addPlane(opening));
        for (BASE::Node* const node : std::initializer_list<BASE::Node*>{chair.get(), area.get(), door.get()})
            node->setGeometry(square(material()));
    }
    ~BuildingMapping() override { floorplan->clear(); }

    static SmartPtr<MODEL::Plane> addPlane(const SmartPtr<BASE::BaseObject>& parent) {
        const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(parent, MODEL::E_PLANE_INNERWALL);
        plane->setGeometry(square(material()));
        return plane;
    }
    static ProgressStep& beginStep(ProgressStep::E_ProgressType type) {
        StateHandler& states = *StateHandler::getInstance();
        states.newProcess("", false, false);
        states.addProgressStep("scene", type, "", "", false, ProgressStep::E_PGS_WAITING);
        states.setProgressStepState("scene", ProgressStep::E_PGS_ACTIVE);
        return *states.getStepData("scene");
    }
    /// The id of the object below whose node that of this object hangs.
    std::string parentOf(const SmartPtr<BASE::BaseObject>& object) const {
        const Ogre::SceneNode* const mapped = node(object->getObjectId());
        return mapped && mapped->getParent() ? mapped->getParent()->getName() : "nothing";
    }

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    const SmartPtr<MODEL::Room> room = new MODEL::Room;
    const SmartPtr<MODEL::Wall> wall1 = new MODEL::Wall, wall2 = new MODEL::Wall;
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    const SmartPtr<MODEL::Ceiling> ceiling = new MODEL::Ceiling;
    const SmartPtr<MODEL::Plane> face = addPlane(wall1);
    const SmartPtr<MODEL::Object> chair = new MODEL::Object(face);
    const SmartPtr<MODEL::TextureArea> area = new MODEL::TextureArea(face);
    const SmartPtr<MODEL::ExtrusionObject> extrusion = new MODEL::ExtrusionObject;
    const SmartPtr<MODEL::EndStrip> strip = new MODEL::EndStrip;
    const SmartPtr<MODEL::Door> door = new MODEL::Door(wall1);
    const SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(door.get(), nullptr, nullptr);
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
