#include "workbench/project/changedPlan.h"
#include "globals/settings/PresetManager.h"
#include "tests/support/printing.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"

#include <random>

using namespace Brenlix;
using namespace WORKBENCH;

namespace {

constexpr const char* NOTE = "Changed_Plan";

int countDifferentPixels(const QImage& a, const QImage& b) {
    int count = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x)
            count += a.pixel(x, y) != b.pixel(x, y);
    return count;
}

struct ChangedPlan : TESTS::DrawingTools {
    void saveAndLoad() {
        ASSERT_FALSE(project().writeModel("plan.avpk", 0, true).error);
        workSpace.clear(true, 0);
        ASSERT_TRUE(project().loadModel(QString("plan.avpk"), true, 0, false).first);
    }
};

TEST_F(ChangedPlan, ComesBackClosedWhereverItsCornersHaveBeenMoved) {
    const BASE::Vector2 places[] = {
        RECTANGLE[0], RECTANGLE[0] + BASE::Vector2(3, 1), RECTANGLE[1], {0, -150}, {0, -400}};
    for (const bool hasRoom : {false, true})
        for (const BASE::Vector2& place : places) {
            SCOPED_TRACE(testing::PrintToString(place) + (hasRoom ? " in a room" : ""));
            startAnew();
            if (hasRoom) {
                buildRoom();
                workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
            } else {
                drawRoom(RECTANGLE);
            }
            moveCorner(2, place);
            const Corners drawn = construct().getPositions();
            const bool wasValid = construct().isValid();
            const QString name = QString("%1-%2").arg(place.x()).arg(place.y());
            const QImage picture = ogre.save(name);

            saveAndLoad();
            EXPECT_EQ(redrawChangedPlan(workSpace), hasRoom);
            EXPECT_EQ(construct().isValid(), wasValid);
            EXPECT_TRUE(construct().isDirty());
            EXPECT_EQ(construct().getPositions(), drawn);
            EXPECT_LT(countDifferentPixels(ogre.save(name + "-restored"), picture), 20);
        }
}

TEST_F(ChangedPlan, OfARoomIsAStepThatCanBeTakenBack) {
    buildRoom();
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    const QImage built = ogre.save("built");
    insertCorner(1, {0, -250});
    saveAndLoad();
    ASSERT_TRUE(redrawChangedPlan(workSpace));
    const QImage changed = ogre.save("changed");
    moveCorner(1, {0, -300});
    undo();
    for (int round = 0; round < 2; ++round) {
        undo();
        EXPECT_EQ(construct().getPositions(), RECTANGLE);
        EXPECT_FALSE(construct().isDirty());
        EXPECT_EQ(ogre.save("undone"), built);
        redo();
        EXPECT_EQ(ogre.save("redone"), changed);
    }
    redo();
    EXPECT_EQ(construct().getPositions().at(1), BASE::Vector2(0, -300));
}

TEST_F(ChangedPlan, IsNeverAnOlderOneThatAnotherProgramHasLeftThere) {
    buildRoom();
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    moveCorner(2, {250, 180});
    BASE::AttributeGroup older;
    {
        const ChangedPlanNote note(floorplan(), true);
        older = floorplan()->getAttributeGroup(NOTE);
    }
    undo();
    floorplan()->addAttributeGroup(older);
    saveAndLoad();
    EXPECT_FALSE(redrawChangedPlan(workSpace));

    floorplan()->addAttributeGroup(older);
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    moveCorner(2, {300, 200});
    const Corners drawn = construct().getPositions();
    saveAndLoad();
    ASSERT_TRUE(redrawChangedPlan(workSpace));
    EXPECT_EQ(construct().getPositions(), drawn);
}

TEST_F(ChangedPlan, IgnoresWhatNoPanelWouldTake) {
    buildRoom();
    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    moveCorner(2, {250, 180});
    BASE::AttributeGroup sound;
    {
        const ChangedPlanNote note(floorplan(), true);
        sound = floorplan()->getAttributeGroup(NOTE);
    }
    const auto preset = [](E_PresetValue value) { return PresetManager::getPreset(value).toFloat(); };
    const char* const junk[] = {"nan", "inf", "-inf", "1e38", "-1e9", "1e-40", "-31", "0", "x", ""};
    std::mt19937 random(1);
    const auto pick = [&](int count) { return int(random() % unsigned(count)); };

    for (int i = 0; i < 1000 && !HasFailure(); ++i) {
        BASE::AttributeGroup note = sound;
        for (const char* name :
             {"wall-thickness", "base-board-thickness", "base-board-height", "room-height"})
            if (pick(2)) note[name].setNumValue(QString(junk[pick(std::size(junk))]).toDouble());
        QStringList corners = QString::fromStdString(note["corners"].getTextValue()).split(' ');
        if (pick(2)) corners[pick(corners.size())] = junk[pick(std::size(junk))];
        note["corners"].setTextValue(corners.join(' ').toStdString());
        floorplan()->addAttributeGroup(note);

        ASSERT_TRUE(redrawChangedPlan(workSpace));
        workSpace.renderFrame();
        EXPECT_GE(construct().getWallThickness(), preset(E_PV_MIN_WALL_STRENGTH));
        EXPECT_LE(construct().getWallThickness(), preset(E_PV_MAX_WALL_STRENGTH));
        EXPECT_GE(construct().getRoomHeight(), preset(E_PV_MIN_ROOM_HEIGHT));
        EXPECT_LE(construct().getRoomHeight(), preset(E_PV_MAX_ROOM_HEIGHT));
        for (const BASE::Vector2& corner : construct().getPositions())
            EXPECT_TRUE(std::isfinite(corner.length()));
        undo();
    }
}

} // namespace
