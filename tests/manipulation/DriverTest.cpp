#include "tests/manipulation/FurnishedRoom.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::TESTS {
namespace {

struct Driving : FurnishedRoom {
    Driving() {
        useTool(WorkSpace::E_IU_MOVE_OBJECT);
        workSpace.select(chair);
    }

    static QKeyEvent keyEvent(QEvent::Type type, int key, quint32 scanCode, bool repeated = false) {
        return {type, key, Qt::NoModifier, scanCode, 0, 0, {}, repeated};
    }

    /// Runs once, in the middle of the next update of the chair, as events do while the catalog is awaited.
    void duringNextUpdate(std::function<void()> action) {
        m_interruption = std::move(action);
        QObject::connect(WRAPPER::UpdateMapping::getInstance(), &WRAPPER::UpdateMapping::updatedBaseObject,
                         &driver, [this] {
                             if (const auto interruption = std::exchange(m_interruption, nullptr))
                                 interruption();
                         });
    }

    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});

private:
    std::function<void()> m_interruption;
};

TEST_F(Driving, AReleaseBelongsToItsPressAndRepeatsAreDropped) {
    constexpr quint32 PLUS_KEY = 35, OTHER_KEY = 10;
    EXPECT_FALSE(send(keyEvent(QEvent::KeyPress, Qt::Key_1, OTHER_KEY)));
    EXPECT_FALSE(press({5, 5}, Qt::RightButton));

    EXPECT_TRUE(send(keyEvent(QEvent::KeyPress, Qt::Key_Plus, PLUS_KEY)));
    EXPECT_TRUE(send(keyEvent(QEvent::KeyRelease, Qt::Key_Plus, PLUS_KEY, true)));
    wait(250);
    ASSERT_TRUE(driver.isRunning());
    EXPECT_TRUE(send(keyEvent(QEvent::KeyRelease, Qt::Key_Equal, PLUS_KEY)));

    // In its last moments the manipulator would take anything.
    QKeyEvent shifted = keyEvent(QEvent::KeyRelease, Qt::Key_Exclam, OTHER_KEY);
    EXPECT_FALSE(send(shifted));
    EXPECT_EQ(shifted.key(), Qt::Key_1);
    EXPECT_FALSE(release(Qt::RightButton));

    waitForEnd();
    EXPECT_EQ(leftBehind(), "");
}

TEST_F(Driving, TheProgramsWishToEndAGestureWaitsForTheEndOfACall) {
    expectNoChange([&] {
        duringNextUpdate([&] {
            driver.dropManipulator();
            EXPECT_TRUE(workSpace.isLocked());
        });
        pressKey(Qt::Key_Left);
    });
}

TEST_F(Driving, WhatIsMoreThanAClickIsFollowedFromThePress) {
    const QPoint place = pixelOfPlan({20, 0});
    const struct {
        WorkSpace::E_InputUsage tool;
        const char* step;
    } tools[] = {{WorkSpace::E_IU_MOVE_OBJECT, "Objekt bewegen."},
                 {WorkSpace::E_IU_ROTATE_OBJECT, "Drehe Objekt."},
                 {WorkSpace::E_IU_SCALE_OBJECT, "Skaliere Objekt."}};
    for (const auto& [tool, step] : tools) {
        SCOPED_TRACE(step);
        useTool(tool);
        expectNoChange([&] { click(place); });
        expectOneStep(step, [&] { // a little, but slowly
            lateness = 300;
            press(place);
            lateness = 0;
            for (const QPoint& way : {QPoint(1, 0), {1, 1}, {2, 3}})
                moveTo(place + way);
            release();
        });
        undo();
        expectOneStep(step, [&] {
            press(place);
            wait(10);
            for (const QPoint& way : {QPoint(0, 4), {1, 4}, {3, 4}})
                moveTo(place + way);
            wait(260);
            release();
        });
        undo();
    }
}

TEST_F(Driving, ADragAfterAClickIsFollowedAlsoWhenAPanelHasUnfoldedMeanwhile) {
    const auto unfold = [&](bool unfolded) { ogre.resize(unfolded ? WIDTH - 150 : WIDTH, HEIGHT); };
    const QPoint place = pixelOfPlan({20, 0}), way(0, 30);
    for (const auto tool :
         {WorkSpace::E_IU_MOVE_OBJECT, WorkSpace::E_IU_ROTATE_OBJECT, WorkSpace::E_IU_SCALE_OBJECT}) {
        SCOPED_TRACE(tool);
        useTool(tool);
        const std::string before = describe();
        drag(place, place + way);
        const std::string dragged = describe();
        EXPECT_NE(dragged, before);
        undo();

        for (const bool unfolds : {false, true}) {
            clickAndPress(place);
            unfold(unfolds);
            EXPECT_EQ(describe(), before);
            glideTo(place + way);
            release();
            EXPECT_EQ(describe(), dragged);
            undo();
            unfold(false);
        }
    }
    useTool(WorkSpace::E_IU_DELETE_OBJECT);
    const ObjectPtr other = putOnFloor(box({10, 10, 10}), {100, 100});
    clickAndPress(pixelAt(other));
    glideTo(pixelAt(chair));
    release();
    EXPECT_EQ(floor()->getObjects().size(), 1U);
}

TEST_F(Driving, ControlAndShiftReachBehindWhatIsSelectedInAClickButNotInADrag) {
    const ObjectPtr vase = putOnTop(box({20, 30, 20}), chair);
    const struct {
        WorkSpace::E_InputUsage tool;
        int key;
        const char* step;
    } cases[] = {{WorkSpace::E_IU_MOVE_OBJECT, Qt::Key_Control, "Objekt bewegen."},
                 {WorkSpace::E_IU_ROTATE_OBJECT, Qt::Key_Shift, "Drehe Objekt."},
                 {WorkSpace::E_IU_SCALE_OBJECT, Qt::Key_Shift, "Skaliere Objekt."}};
    for (const auto& [tool, key, step] : cases) {
        SCOPED_TRACE(step);
        useTool(tool);
        click(pixelAt(vase));
        pressKey(key);
        const auto cornerOfChair = [this] { return chair->getWorldMatrix() * BASE::Vector3(25, 45, 25); };
        const BASE::Vector3 corner = cornerOfChair();
        expectOneStep(step, [&] { drag(pixelAt(vase) + QPoint(4, 0), pixelOfPlan({100, 60})); });
        EXPECT_EQ(cornerOfChair(), corner);
        EXPECT_EQ(workSpace.getAllSelectedIds(), std::vector{vase->getObjectId()});
        undo();

        expectNoChange([&] { click(pixelAt(vase)); });
        EXPECT_EQ(workSpace.getAllSelectedIds(), std::vector{chair->getObjectId()});
        releaseKey(key);
    }
}

TEST_F(Driving, TheStillPictureWaitsForTheEndOfTheGesture) {
    for (const auto tool :
         {WorkSpace::E_IU_MOVE_OBJECT, WorkSpace::E_IU_ROTATE_OBJECT, WorkSpace::E_IU_SCALE_OBJECT}) {
        useTool(tool);
        press(pixelAt(chair));
        workSpace.interactionTimeUp();
        EXPECT_EQ(workSpace.getSceneState(), MOVE_STATE);
        escape();
        release();
        workSpace.interactionTimeUp();
        EXPECT_EQ(workSpace.getSceneState(), STILL_STATE);
    }
}

} // namespace
} // namespace Brenlix::TESTS
