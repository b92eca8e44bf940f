#include "tests/workbench/commands/Home.h"

#include "model/ModelParser.h"
#include "tests/support/RecordedLog.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/CoatWallCmd.h"
#include "workbench/commands/CreateGroundPlotCmd.h"
#include "workbench/commands/DeleteLightCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectCmd.h"
#include "workbench/commands/LightOptionCmd.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/MoveLightCmd.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/commands/ScaleObjectCmd.h"
#include "workbench/commands/SunOptionCmd.h"
#include "workbench/commands/TransformGroundPlotCmd.h"
#include "workbench/project/Project.h"

#include <functional>
#include <random>

namespace Brenlix::TESTS {

using namespace COMMANDS;

namespace {

class EveryCommand : public Home {
protected:
    void coat() {
        auto* const command = new CoatWallCmd(0, innerFaceAt(NORTH)->getObjectId());
        command->setStartPoint({20, 100, -150});
        command->setEndPoint({150, 200, -150});
        push(command);
    }
    void removeLight(const LightPtr& light) { push(new DeleteLightCmd(light->getObjectId().c_str())); }

    int draw(size_t count) { return static_cast<int>(random() % count); }
    float between(int low, int high) { return static_cast<float>(low + draw(high - low)); }

    /// Addresses differ from run to run; ids don't.
    template<typename Things>
    auto drawFrom(const Things& things) {
        std::map<std::string, typename Things::value_type> byId;
        for (const auto& thing : things)
            byId[thing->getObjectId()] = thing;
        return byId.empty() ? nullptr : std::next(byId.begin(), draw(byId.size()))->second;
    }

    void changeObject(const ObjectPtr& object) {
        const BASE::Vector2 walls[] = {
            {between(-160, 160), -150}, {200, between(-110, 110)}, {between(-160, 160), 150}};
        if (draw(6) == 0)
            remove(object);
        else if (dynamic_cast<MODEL::BreakthroughObject*>(object.get()))
            moveOpening(object, walls[draw(3)]);
        else if (const int change = draw(3); change == 0)
            move(object, floor(), {between(-150, 150), 40, between(-100, 100)});
        else if (change == 1)
            turn(object, between(1, 360));
        else
            resize(object, between(50, 150) / 100);
    }

    void changeLight(const LightPtr& light) {
        if (const int change = light ? draw(4) : 0; change == 0 && floorplan()->getLights().size() < 7)
            addLight(draw(2) ? POINT : SPOT);
        else if (change == 1)
            moveLight(light, {between(-100, 100), 200, between(-100, 100)});
        else if (change == 2)
            setLight(light, {{E_LO_ILLUMINANT, draw(10)}, {E_LO_POWER_SCALE, between(0, 100) / 100.0}});
        else
            removeLight(light);
    }

    void changeAnything() {
        MODEL::ModelParser found(floorplan());
        found.parse();
        const ObjectPtr object = drawFrom(found.getFoundObjects());
        const int change = draw(10);
        if (change < 4 && object)
            changeObject(object);
        else if (change < 5)
            putOnFloor(box({30, 50, 30}), {between(-150, 150), between(-100, 100)});
        else if (change < 6)
            paint(draw(2) ? floor() : innerFaceAt(draw(2) ? NORTH : EAST), draw(5));
        else if (change < 8)
            paint(drawFrom(boardsAt(draw(2) ? NORTH : SOUTH)), draw(5));
        else if (change < 9)
            changeLight(drawFrom(floorplan()->getLights()));
        else
            setSun(E_EO_SUN_LATITUDE, between(0, 90) + 0.001 * ++numSunSteps);
    }

    std::mt19937 random;
    int numSunSteps = 0; ///< no two are alike
};

} // namespace

TEST_F(EveryCommand, isTakenBackAndRepeatedExactly) {
    const LightPtr spot = addLight(SPOT);
    paint(boardsAt(NORTH).back(), 9);
    paint(boardsAt(WEST).front(), 8);
    putPlot(saveUserImage("plan.png", 40, 20));
    push(new TransformGroundPlotCmd(E_GPO_TRANSLATE, {0, 0}, {0.25f, -0.5f}, false));
    const BASE::Vector2 plotScale = GroundPlot().read().scale;

    const struct {
        const char* name;
        std::function<void()> run;
        bool isSaved = true;
    } cases[] = {
        {"furniture",
         [&] {
             putOnFloor(box({50, 50, 50}), {100, 80});
         }},
        {"picture",
         [&] {
             putAtWall(box({60, 40, 4}), {100, -150}, 120);
         }},
        {"door",
         [&] {
             putAtWall(door(), {100, -150}, 0);
         }},
        {"door in the corner",
         [&] {
             putAtWall(door(), {155, -150}, 0);
         }},
        {"door over a whole board",
         [&] {
             putAtWall(box({299, 200, 10}, new MODEL::Door(nullptr)), WEST, 0);
         }},
        {"window",
         [&] {
             putAtWall(window(), {80, -150}, 100);
         }},
        {"move",
         [&] {
             move(table, floor(), {-20, 38, 40});
         }},
        {"off the table",
         [&] {
             move(lamp, floor(), {0, 20, 60});
         }},
        {"onto the table",
         [&] {
             move(chair, table, {30, 83, 0});
         }},
        {"door along its wall",
         [&] {
             EXPECT_TRUE(moveOpening(entrance, {60, -150}));
         }},
        {"door to another wall",
         [&] {
             EXPECT_TRUE(moveOpening(entrance, {200, -100}));
         }},
        {"turn", [&] { turn(table, 30); }},
        {"resize", [&] { resize(table, 1.5); }},
        {"delete", [&] { remove(table); }},
        {"delete from the table", [&] { remove(lamp); }},
        {"delete the door", [&] { remove(entrance); }},
        {"delete the window", [&] { remove(pane); }},
        {"floor", [&] { paint(floor(), 1); }},
        {"ceiling", [&] { paint(ceiling(), 2); }},
        {"wall", [&] { paint(innerFaceAt(EAST), 3); }},
        {"hidden face", [&] { paint(wallAt(EAST)->getPlanesByType(MODEL::E_PLANE_OUTERWALL).at(0), 4); }},
        {"reveal", [&] { paint(revealOf(pane, 1), 5); }},
        {"standard board", [&] { paint(boardsAt(NORTH).back(), 0); }},
        {"coat", [&] { coat(); }},
        {"light", [&] { addLight(POINT); }},
        {"delete the light", [&] { removeLight(spot); }},
        {"move the light",
         [&] {
             moveLight(spot, {100, 200, -50});
         }},
        {"set the light",
         [&] {
             setLight(spot, {{E_LO_FILTER_COLOR, QColor(Qt::red)}, {E_LO_LATITUDE, -40.0}});
         }},
        {"rename and retype it",
         [&] {
             setLight(spot, {{E_LO_NAME, "Küche"}, {E_LO_TYPE, int(POINT)}});
         }},
        {"sun", [&] { setSun(E_EO_SUN_LATITUDE, 5); }},
        {"another plot", [&] { putPlot(saveUserImage("other.png", 20, 40)); }, false},
        {"no plot", [&] { putPlot(""); }, false},
        {"move the plot",
         [&] {
             push(new TransformGroundPlotCmd(E_GPO_TRANSLATE, {0.25f, -0.5f}, {1, 2}, false));
         },
         false},
        {"resize the plot",
         [&] {
             push(new TransformGroundPlotCmd(E_GPO_SCALE, plotScale, {2, 3}, false));
         },
         false},
        {"turn the plot", [&] { push(new TransformGroundPlotCmd(-M_PI / 2, false)); }, false},
    };
    RecordedLog log;
    const QImage pictureBefore = ogre.save(picture(), "before");
    const QStringList before = describe();
    for (const auto& [name, run, isSaved] : cases) {
        SCOPED_TRACE(name);
        run();
        const QStringList after = describe();
        const QImage pictureAfter = ogre.save(picture(), name);
        EXPECT_NE(after, before);

        for (const bool undoes : {true, false, true}) {
            SCOPED_TRACE(undoes ? "undo" : "redo");
            project().setDirty(false);
            undoes ? undo() : redo();
            EXPECT_EQ(project().isDirty(false), isSaved);
            EXPECT_TRUE(areSame(describe(), undoes ? before : after));
            EXPECT_TRUE(areSame(picture(), undoes ? pictureBefore : pictureAfter));
        }
        EXPECT_THAT(log.takeTexts(), testing::IsEmpty());
    }
}

TEST_F(EveryCommand, thatChangesNothingLeavesWhatCanBeRedone) {
    paint(floor(), 5);
    paint(innerFaceAt(EAST), 0);
    const LightPtr spot = addLight(SPOT);
    turn(chair, 30);
    undo();
    const auto reset = [this](const ObjectPtr& object) {
        workSpace.deselectAll();
        workSpace.select(object);
        workSpace.resetAllSelectedObjects();
    };
    const struct {
        const char* name;
        std::function<void()> run;
    } cases[] = {
        {"turn", [&] { turn(chair, 0); }},
        {"resize", [&] { resize(table, 1); }},
        {"same floor", [&] { paint(floor(), 5); }},
        {"standard wall", [&] { paint(innerFaceAt(EAST), 0); }},
        {"light", [&] { moveLight(spot, spot->getPosition()); }},
        {"reset furniture", [&] { reset(chair); }},
        {"reset on the table", [&] { reset(lamp); }},
        {"reset the door", [&] { reset(entrance); }},
        {"reset the window", [&] { reset(pane); }},
        {"same distance",
         [&] {
             reset(pane);
             workSpace.setObjectDist(E_DT_WEST, workSpace.getObjectProperties(pane->getObjectId()).distWest,
                                     true);
         }},
    };
    project().noteSaved();
    const QStringList before = describe();
    for (const auto& [name, run] : cases) {
        SCOPED_TRACE(name);
        run();
        EXPECT_TRUE(areSame(describe(), before));
        EXPECT_FALSE(project().isDirty(false));
        EXPECT_EQ(undoManager.redoText(), "Drehe Objekt.");
    }
    redo();
    while (undoManager.canUndo())
        undo();
}

TEST_F(EveryCommand, inRandomSequencesLeadsBackToTheStartAndOnToTheEnd) {
    for (const unsigned int seed : {1, 2, 3}) {
        SCOPED_TRACE(seed);
        random.seed(seed);
        workSpace.clearUndoStack(0);
        const QStringList start = describe();
        const QImage pictureAtStart = picture();
        for (int i = 0; i < 80; ++i) {
            changeAnything();
            for (int back = draw(8) == 0 ? draw(4) : 0; back > 0; --back)
                undo();
        }
        while (undoManager.canRedo())
            redo();
        const QStringList end = describe();
        const QImage pictureAtEnd = ogre.save(picture(), QString::number(seed));

        while (undoManager.canUndo())
            undo();
        EXPECT_TRUE(areSame(describe(), start));
        EXPECT_TRUE(areSame(picture(), pictureAtStart));
        while (undoManager.canRedo())
            redo();
        EXPECT_TRUE(areSame(describe(), end));
        EXPECT_TRUE(areSame(picture(), pictureAtEnd));
        while (undoManager.canUndo())
            undo();
    }
}

TEST_F(EveryCommand, withAWrongArgumentIsInvalidAndChangesNothing) {
    const QStringList before = describe();
    project().setDirty(false);
    const auto expectInvalid = [&](auto&& command, const char* why) {
        EXPECT_FALSE(command.isValid()) << why;
        for (int i = 0; i < 2; ++i) {
            command.redo();
            command.undo();
        }
        EXPECT_TRUE(areSame(describe(), before)) << why;
        EXPECT_FALSE(project().isDirty(false)) << why;
    };
    const std::string wall = wallAt(NORTH)->getObjectId();
    const std::string outerFace =
        wallAt(NORTH)->getPlanesByType(MODEL::E_PLANE_OUTERWALL).at(0)->getObjectId();
    const ObjectPtr loose = door();

    expectInvalid(BuildObjectBreakthroughCmd(table), "furniture has no opening");
    expectInvalid(BuildObjectBreakthroughCmd(wall), "a wall is no object");
    expectInvalid(DeleteObjectBreakthroughCmd(loose), "no wall");
    expectInvalid(ChangePlaneMaterialCmd(wall, material(1)), "a wall is no plane");
    expectInvalid(ChangePlaneMaterialCmd(outerFace, nullptr), "no standard material");
    expectInvalid(CoatWallCmd(0, wall), "nothing to coat");
    expectInvalid(DeleteObjectCmd(loose->getObjectId()), "no parent");
    expectInvalid(LoadObjectCmd(box({9, 9, 9}), wallAt(NORTH)), "furniture in a wall");
    expectInvalid(LoadObjectCmd(new MODEL::BreakthroughObject(nullptr), floor()), "neither door nor window");
    expectInvalid(LoadObjectCmd(loose, room()), "nothing stands on a room");
    expectInvalid(MoveObjectCmd(nullptr), "nothing to move");
    expectInvalid(RotateObjectCmd(wall), "nothing to turn");
    expectInvalid(ScaleObjectCmd(wall), "nothing to resize");
    expectInvalid(DeleteLightCmd(wall.c_str()), "a wall is no light");
    expectInvalid(MoveLightCmd(nullptr, {}, {1, 2, 3}), "no light to move");
    expectInvalid(LightOptionCmd(), "no light to set");
    expectInvalid(SunOptionCmd(), "no option");
    expectInvalid(CreateGroundPlotCmd(false, ""), "no image to remove");
    expectInvalid(TransformGroundPlotCmd(E_GPO_ROTATE, {1, 1}, {2, 2}, false), "a pair is no angle");
}

} // namespace Brenlix::TESTS
