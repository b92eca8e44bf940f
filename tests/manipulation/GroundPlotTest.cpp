#include "tests/manipulation/PlanGestures.h"

#include "workbench/commands/CreateGroundPlotCmd.h"

#include <QDir>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;
using Placement = COMMANDS::GroundPlot::Placement;

struct BackgroundImage : PlanGestures {
    /// Red, 3 by 1.5 metres, around the origin.
    void putImage() {
        QImage image(40, 20, QImage::Format_RGB32);
        image.fill(Qt::red);
        const QDir folder(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES));
        ASSERT_TRUE(folder.mkpath(".") && image.save(folder.filePath("plan.png")));
        undoManager.pushUndoCommand(std::make_unique<COMMANDS::CreateGroundPlotCmd>(true, "plan.png"), 0);
        COMMANDS::GroundPlot().write({"plan.png", {0, 0}, {0.1f, 0.05f}, 0});
        project().setDirty(false);
    }

    static Placement placement() { return COMMANDS::GroundPlot().read(); }
    bool isRedAt(const Vector2& point) {
        const QPoint pixel = pixelOfPlan(point);
        const QColor colour = ogre.readPixel(pixel.x(), pixel.y());
        return colour.red() > colour.green() + 100;
    }
    Placement afterNextTick() {
        const Placement from = placement();
        while (driver.isRunning() && placement().translation.distance(from.translation) == 0 &&
               placement().scale.distance(from.scale) == 0)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return placement();
    }
};

TEST_F(BackgroundImage, FollowsTheMouseAndKeepsItsPlaceWhenScaled) {
    putImage();
    useTool(WorkSpace::E_IU_MOVE_GROUND_PLOT);
    press(pixelOfPlan({0, 0}), Qt::MiddleButton);
    moveTo(pixelOfPlan({300, 200}));
    release(Qt::MiddleButton);
    EXPECT_TRUE(isRedAt({440, 265}) && isRedAt({160, 135}));
    EXPECT_FALSE(isRedAt({140, 135}) || isRedAt({160, 115}));
    EXPECT_EQ(lastStep(), "Verschiebe Hintergrundbild");

    useTool(WorkSpace::E_IU_SCALE_GROUND_PLOT);
    press({100, 100});
    moveTo({400, 400});
    release();
    EXPECT_NEAR(placement().scale.x(), 0.1 * std::pow(1.001, std::hypot(300, 300)), 1e-5);
    EXPECT_TRUE(isRedAt({520, 305}) && isRedAt({80, 95}));
    EXPECT_EQ(lastStep(), "Skaliere Hintergrundbild");
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_EQ(leftBehind(), "");

    const Placement last = placement();
    undo();
    undo();
    EXPECT_EQ(placement().translation, Vector2(0, 0));
    EXPECT_EQ(placement().scale, Vector2(0.1f, 0.05f));
    redo();
    redo();
    EXPECT_EQ(placement().translation, last.translation);
    EXPECT_EQ(placement().scale, last.scale);

    press({630, 470});
    moveTo({10, 10});
    release();
    press({630, 470});
    moveTo({10, 10});
    release();
    EXPECT_GE(placement().scale.y() * COMMANDS::GroundPlot().getAreaSize().y(), 100) << "never below a metre";
}

TEST_F(BackgroundImage, FollowsTheKeysUntilTheLastIsLetGo) {
    putImage();
    useTool(WorkSpace::E_IU_MOVE_GROUND_PLOT);
    pressKey(Qt::Key_Right);
    EXPECT_FLOAT_EQ(afterNextTick().translation.x(), -0.001f);
    pressKey(Qt::Key_Up);
    pressKey(Qt::Key_Shift);
    releaseKey(Qt::Key_Right);
    EXPECT_FLOAT_EQ(afterNextTick().translation.y(), 0.004f);
    releaseKey(Qt::Key_Shift);
    tapKey(Qt::Key_Up); // as some displays repeat a key that is held
    EXPECT_TRUE(driver.isRunning());
    waitForEnd();
    EXPECT_EQ(lastStep(), "Verschiebe Hintergrundbild");
    const float before = placement().translation.x();
    tapKey(Qt::Key_Left);
    waitForEnd();
    EXPECT_FLOAT_EQ(placement().translation.x() - before, 0.001f);
    undo();
    EXPECT_EQ(placement().translation.x(), before);

    useTool(WorkSpace::E_IU_SCALE_GROUND_PLOT);
    pressKey(Qt::Key_Shift);
    pressKey(Qt::Key_Plus);
    pressKey(Qt::Key_Up);
    EXPECT_FLOAT_EQ(afterNextTick().scale.x(), 0.1f * 1.015f);
    loseFocus();
    EXPECT_EQ(lastStep(), "Skaliere Hintergrundbild");
    EXPECT_EQ(leftBehind(), "");
}

TEST_F(BackgroundImage, WhatStartsNothingOrIsCancelledLeavesNothing) {
    useTool(WorkSpace::E_IU_MOVE_GROUND_PLOT);
    EXPECT_FALSE(press({100, 100})) << "there is no image";
    EXPECT_EQ(leftBehind(), "");
    release();

    putImage();
    const std::string step = lastStep();
    EXPECT_FALSE(pressKey(Qt::Key_Delete));
    EXPECT_EQ(leftBehind(), "");
    click({100, 100});
    press({100, 100});
    moveTo({200, 200});
    escape();
    EXPECT_EQ(placement().translation, Vector2(0, 0));
    EXPECT_EQ(lastStep(), step);
    EXPECT_EQ(leftBehind(), "");
}

} // namespace
} // namespace Brenlix::TESTS
