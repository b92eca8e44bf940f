#include "manipulation/objects/PlaceFinder.h"

#include "model/GroundArea.h"
#include "tests/manipulation/FurnishedRoom.h"

namespace Brenlix::TESTS {

using testing::MatchesRegex;

using FindingPlaces = FurnishedRoom;

TEST_F(FindingPlaces, EachThingThatCarriesNothingIsRefusedForItsOwnReason) {
    const ObjectPtr table = putOnFloor(box({60, 70, 60}), {0, 0}), bowl = putOnTop(box({20, 10, 20}), table),
                    spoon = putOnTop(box({5, 2, 5}), bowl), shelf = putOnFloor(box({60, 70, 60}), {100, 0});
    const ObjectPtr pane = putAtWall(window(), {0, -150}, 90);
    const auto& opening = *dynamic_cast<MODEL::BreakthroughObject&>(*pane).getBreakthroughs().at(0);
    const BASE::BaseObjectPtr plot = new MODEL::GroundArea;

    const MANIPULATION::PlaceFinder places(table, false, floorplan(), {});
    const std::pair<const BASE::BaseObject*, const char*> cases[] = {
        {floor().get(), ""},
        {shelf.get(), ""},
        {spoon.get(), ".*::.* auf einem seiner Kindobjekte .*"},
        {pane.get(), ".*::.* auf einem Fenster oder einer Tür .*"},
        {opening.getFillPlanes().at(0).get(), ".*::.* in einem Fenster .*"},
        {plot.get(), ".*::.* auf der Grundfläche .*"},
        {nullptr, "Objekt kann hier nicht platziert werden."}};
    for (const auto& [target, refusal] : cases)
        EXPECT_THAT(places.refusalOf(target).toStdString(), MatchesRegex(refusal));
}

TEST_F(FindingPlaces, WhatBelongsElsewhereIsToldWhereAndHowToPointThere) {
    const ObjectPtr table = putOnFloor(box({60, 70, 60}), {0, 0}), pendant = box({30, 60, 30}),
                    wallUnit = box({60, 70, 35}), entrance = door();
    pendant->setValidParents({E_VP_CEILING});
    wallUnit->setValidParents({E_VP_WALL});
    const std::string title = "Objekt kann hier nicht platziert werden.::",
                      onFloor = "Das ausgewählte Objekt darf nicht auf dem Boden platziert werden. ",
                      onObject = "Das ausgewählte Objekt darf nicht auf einem Objekt platziert werden. ";
    const auto refusalOf = [&](const ObjectPtr& object, const BASE::BaseObject* target) {
        return MANIPULATION::PlaceFinder(object, object == entrance, floorplan(), {})
            .refusalOf(target)
            .toStdString();
    };
    for (const bool isAbove : {true, false}) {
        isAbove ? lookFromAbove() : lookFrom({0, 160, 140}, {0, 0, 0});
        const std::string ceiling =
            isAbove ? "Es hängt an der Decke: Gehen Sie in den Raum und blicken Sie nach oben."
                    : "Es hängt an der Decke: Blicken Sie nach oben.";
        const std::string wall =
            isAbove ? "Es gehört an eine Wand: Zeigen Sie auf deren Oberseite, oder gehen Sie in den Raum."
                    : "Es gehört an eine Wand.";
        const std::string briefly = isAbove ? "Zeigen Sie oben auf eine Wand." : "Es gehört an eine Wand.";
        EXPECT_EQ(refusalOf(pendant, floor().get()),
                  title + onFloor + (isAbove ? "Blicken Sie im Raum nach oben." : "Blicken Sie nach oben."));
        EXPECT_EQ(refusalOf(wallUnit, floor().get()), title + onFloor + briefly);
        EXPECT_EQ(refusalOf(entrance, floor().get()), title + onFloor + briefly);
        EXPECT_EQ(refusalOf(pendant, table.get()), title + ceiling);
        EXPECT_EQ(refusalOf(wallUnit, table.get()), title + wall);
        EXPECT_EQ(refusalOf(entrance, table.get()), title + onObject + briefly);
    }
}

} // namespace Brenlix::TESTS
