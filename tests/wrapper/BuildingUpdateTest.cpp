#include "model/GroundArea.h"
#include "tests/wrapper/SmallBuilding.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class BuildingUpdate : public SmallBuilding {
protected:
    struct Case {
        SmartPtr<BASE::BaseObject> object; ///< what is updated, or something below
        BASE::Node& node;                  ///< the same object
        std::function<bool(bool)> run;
    };

    BuildingUpdate() {
        wall1->addPlane(face);
        extrusion->setParent(face.get());
        mapping.mapAndAddFloorplan(floorplan);
        QObject::connect(&update, &WRAPPER::UpdateMapping::updatedBaseObject,
                         [this](const BASE::BaseObjectPtr& object) { updated.push_back(object); });
    }

    bool isInScene(const SmartPtr<BASE::BaseObject>& object) const {
        return entity(*object) && entity(*object)->isInScene() && entity(*object)->getVisible();
    }

    const SmartPtr<MODEL::Plane> reveal = opening->getFillPlanes().front();
    std::vector<SmartPtr<BASE::BaseObject>> updated;
};

} // namespace

TEST_F(BuildingUpdate, MovesWhatHasMovedAndTellsSo) {
    chair->setTranslation(BASE::Translation(10, 0, 20));
    strip->setTranslation(BASE::Translation(0, 5, 0));
    EXPECT_TRUE(update.updatePlane(face, false));
    EXPECT_EQ(node(chair->getObjectId())->_getDerivedPosition(), Ogre::Vector3(10, 0, 20));
    EXPECT_EQ(node(strip->getObjectId())->getPosition(), Ogre::Vector3(0, 5, 0));
    EXPECT_THAT(updated, ElementsAre(chair, area, strip, face));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(BuildingUpdate, WhatWasHiddenComesBackToItsPlace) {
    for (const auto& [object, modelNode, run] : std::vector<Case>{
             {wall1, *wall1, [&](bool rebuild) { return update.updateWall(wall1, rebuild); }},
             {ceiling, *ceiling, [&](bool rebuild) { return update.updateCeiling(ceiling, rebuild); }},
             {face, *face, [&](bool rebuild) { return update.updatePlane(face, rebuild); }},
             {chair, *chair, [&](bool rebuild) { return update.updateObject(chair, rebuild); }},
         })
        for (const bool hidesByRebuild : {false, true})
            for (const bool showsByRebuild : {false, true}) {
                SCOPED_TRACE(testing::Message() << object->getObjectId() << hidesByRebuild << showsByRebuild);
                const std::string parent = parentOf(object);
                if (modelNode.getGeometry()) modelNode.getGeometry()->setShadowCaster(false);
                modelNode.setVisibility(false);
                EXPECT_TRUE(run(hidesByRebuild));
                EXPECT_EQ(parentOf(object), "nothing");
                modelNode.setVisibility(true);
                EXPECT_TRUE(run(showsByRebuild));
                EXPECT_EQ(parentOf(object), parent);
                EXPECT_TRUE(isInScene(chair));
            }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(BuildingUpdate, ARebuildShowsNewShapes) {
    const auto numCorners = [&](const BASE::BaseObject& object) {
        return entity(object)->getMesh()->getSubMesh(0)->indexData->indexCount;
    };
    for (const auto& [object, modelNode, run] : std::vector<Case>{
             {chair, *chair, [&](bool rebuild) { return update.updateFloorplan(floorplan, rebuild); }},
             {chair, *chair, [&](bool rebuild) { return update.updateRoom(room, rebuild); }},
             {chair, *chair, [&](bool rebuild) { return update.updateWall(wall1, rebuild); }},
             {chair, *chair, [&](bool rebuild) { return update.updatePlane(face, rebuild); }},
             {chair, *chair, [&](bool rebuild) { return update.updateObject(chair, rebuild); }},
             {area, *area, [&](bool rebuild) { return update.updateTextureArea(area, rebuild); }},
             {reveal, *reveal, [&](bool rebuild) { return update.updateDoor(door, rebuild); }},
             {reveal, *reveal, [&](bool rebuild) { return update.updateBreakthrough(opening, rebuild); }},
         }) {
        SCOPED_TRACE(object->getObjectId());
        modelNode.getGeometry()->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 2)});
        EXPECT_TRUE(run(false));
        EXPECT_EQ(numCorners(*object), 6);
        EXPECT_TRUE(run(true));
        EXPECT_EQ(numCorners(*object), 3);
        modelNode.setGeometry(square(material()));
        EXPECT_TRUE(run(true));
        EXPECT_EQ(numCorners(*object), 6);
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(BuildingUpdate, AFailureStopsNobodyButObjectsOnTheSameObject) {
    const SmartPtr<MODEL::Object> cup = new MODEL::Object(chair), stranger = new MODEL::Object(chair),
                                  plate = new MODEL::Object(chair);
    for (const SmartPtr<MODEL::Object>& object : {cup, stranger, plate}) {
        object->setGeometry(square(material()));
        chair->addObject(object);
    }
    ASSERT_TRUE(update.updateObject(chair, true));
    mapping.removeObject(stranger);

    for (const SmartPtr<MODEL::Object>& object : {cup, plate})
        object->setTranslation(BASE::Translation(0, 9, 0));
    EXPECT_FALSE(update.updateWall(wall1, false));
    EXPECT_EQ(node(cup->getObjectId())->getPosition().y, 9);
    EXPECT_EQ(node(plate->getObjectId())->getPosition().y, 0);
    EXPECT_THAT(updated, ElementsAre(wall1->getPlanes().front(), cup, area, strip, face, door, wall1));
    EXPECT_THAT(messages(),
                ElementsAre("Could not update the given node because its ogre node does not exist.",
                            "Could not update the given object node ",
                            "An object has not been updated correctly.",
                            "A plane has not been updated correctly.",
                            "A room structure has not been updated correctly."));
}

TEST_F(BuildingUpdate, SaysWhatIsMissing) {
    const SmartPtr<MODEL::Wall> newWall = new MODEL::Wall;
    const SmartPtr<MODEL::Object> lostObject = new MODEL::Object;
    const SmartPtr<MODEL::Plane> newPlane = addPlane(wall1);
    for (const bool rebuild : {false, true}) {
        EXPECT_FALSE(update.updateRoom(nullptr, rebuild));
        EXPECT_FALSE(update.updateGroundArea(nullptr, rebuild));
        EXPECT_FALSE(update.updateWall(newWall, rebuild));
        EXPECT_FALSE(update.updateObject(lostObject, rebuild));
        EXPECT_EQ(update.updatePlane(newPlane, rebuild), rebuild);
    }
    const std::string wallError = "Could not find the node " + newWall->getObjectId(),
                      objectError = "Could not update the object: " + lostObject->getObjectId() +
                                    ", because it has no parent";
    EXPECT_THAT(messages(), ElementsAre(wallError, objectError,
                                        "Could not update plane: " + newPlane->getObjectId() +
                                            ", because it has no ogre scene node",
                                        wallError, objectError));
}

TEST_F(BuildingUpdate, GroundsAreUpdatedWhereTheyLie) {
    const SmartPtr<MODEL::GroundArea> garden = new MODEL::GroundArea, paper = new MODEL::GroundArea;
    EXPECT_TRUE(update.updateGroundArea(garden, true));
    EXPECT_TRUE(update.updateConstructionArea(paper, true, false));
    garden->setTranslation(BASE::Translation(0, -1, 0));
    EXPECT_TRUE(update.updateGroundArea(garden, false));
    EXPECT_TRUE(update.updateConstructionArea(paper, false, true));
    EXPECT_EQ(node(garden->getObjectId())->getPosition().y, -1);
    EXPECT_EQ(parentOf(garden), "ground_area_SceneNode");
    EXPECT_EQ(parentOf(paper), "wall_construction_SceneNode");
}

TEST_F(BuildingUpdate, ASelectedObjectStaysSelected) {
    const SmartPtr<BASE::Material> wood = chair->getGeometry()->getMaterial(0);
    for (const auto& [isSelected, glow] : {std::pair{1, BASE::Color(0.047f, 0.537f, 0.674f, 1.0f)},
                                           {0, BASE::Color(0.0f, 0.0f, 0.0f, 1.0f)}}) {
        BASE::AttributeGroup state("Object_State");
        state.addAttribute(BASE::Attribute("Selected", double(isSelected), true));
        chair->removeAttributeGroup("Object_State");
        chair->addAttributeGroup(state);
        EXPECT_TRUE(update.updateObject(chair, true));
        EXPECT_EQ(wood->getSystemGlowColor(), glow);
        EXPECT_EQ(wood->getSystemGlowFactor(), 0.5);
    }
}

TEST_F(BuildingUpdate, TellsOfEveryChangedMaterial) {
    const SmartPtr<BASE::Material> wood = chair->getGeometry()->getMaterial(0), unused = material();
    EXPECT_TRUE(update.updateMaterial(wood));
    EXPECT_FALSE(update.updateMaterial(unused));
    EXPECT_FALSE(update.updateMaterial(nullptr));
    EXPECT_THAT(updated, ElementsAre(wood, unused));
    EXPECT_THAT(messages(), Contains("Could not update Material: " + unused->getName()));
}
