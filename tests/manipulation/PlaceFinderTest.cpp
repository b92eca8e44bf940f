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

    const MANIPULATION::PlaceFinder places(table, false, floorplan());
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

} // namespace Brenlix::TESTS
