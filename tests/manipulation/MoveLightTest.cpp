#include "base/scene/Light.h"
#include "tests/manipulation/Gestures.h"
#include "toolbox/ModelHelper.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/ModelQueryManager.h"
#include "workbench/scene/WidgetManager.h"

#include <gmock/gmock.h>

namespace Brenlix {
namespace {

using BASE::Vector3;

constexpr float A_FEW_PIXELS = 6; // centimetres

struct MovingLights : testing::Test, TESTS::Gestures {
    MovingLights() {
        buildRoom();
        useTool(WorkSpace::E_IU_MOVE_LIGHT);
        undoManager.pushUndoCommand(std::make_unique<COMMANDS::CreateLightCmd>(POINT, E_IT_BULB_200W), 0);
        light = floorplan()->getLights().back();
        start = light->getPosition();
        lookFrom(start + Vector3(0, -110, 140), start);
        workSpace.clearUndoStack(0);
        project().setDirty(false);
    }
    void TearDown() override { EXPECT_EQ(leftBehind(), ""); }

    /// Of light and marker.
    float distanceTo(const Vector3& point) const {
        const auto marker = WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(light);
        return std::max((light->getPosition() - point).length(),
                        (marker->getTranslation().toVector3() - point).length());
    }

    SmartPtr<BASE::Light> light;
    Vector3 start;
};

TEST_F(MovingLights, ALightMovesLevelAndWithCtrlUpright) {
    const Vector3 aside = start + Vector3(60, 0, -40), lower = aside + Vector3(0, -50, 0);
    press(pixelOf(start));
    glideTo(pixelOf(aside));
    EXPECT_LT(distanceTo(aside), A_FEW_PIXELS);
    EXPECT_NEAR(light->getPosition().y(), start.y(), 0.01);
    EXPECT_TRUE(workSpace.isLightSelected(light->getObjectId()));

    pressKey(Qt::Key_Control);
    moveTo(pixelOf(lower));
    release();
    const Vector3 end = light->getPosition();
    EXPECT_LT(distanceTo(lower), A_FEW_PIXELS);
    EXPECT_EQ(undoManager.undoText(), "Bewege Licht.");
    EXPECT_TRUE(project().isDirty(false));
    undo();
    EXPECT_EQ(distanceTo(start), 0);
    redo();
    EXPECT_EQ(distanceTo(end), 0);
}

TEST_F(MovingLights, FloorAndCeilingHoldIt) {
    const float ceiling = float(WORKBENCH::ManipulationHelper::getRoomHeight(floorplan()));
    const struct {
        float eye, aim, least, most; // heights
    } cases[] = {{70, ceiling + 60, ceiling - 20, ceiling - 1}, {250, -40, 1, 20}};
    for (const auto& [eye, aim, least, most] : cases) {
        lookFrom({start.x(), eye, start.z() + 400}, {start.x(), (start.y() + aim) / 2, start.z()});
        press(pixelOf(light->getPosition()));
        pressKey(Qt::Key_Control);
        wait(15);
        moveTo(pixelOf({start.x(), aim, start.z()}));
        release();
        EXPECT_GT(light->getPosition().y(), least);
        EXPECT_LT(light->getPosition().y(), most);
        undo();
    }
}

TEST_F(MovingLights, OnALevelWayItKeepsItsHeightAlsoInTheCeiling) {
    const float ceiling = float(WORKBENCH::ManipulationHelper::getRoomHeight(floorplan()));
    for (const float height : {ceiling - 2, ceiling + 30, 1.0f}) {
        const Vector3 place(start.x(), height, start.z()), aside = place + Vector3(60, 0, 0);
        light->setPosition(place);
        workSpace.setInputUsageHint(WorkSpace::E_IU_SELECT_OBJECT); // the markers follow
        workSpace.setInputUsageHint(WorkSpace::E_IU_MOVE_LIGHT);
        const float eye = height < ceiling && height > start.y() ? -110 : 110; // on the same side of it
        lookFrom(place + Vector3(0, eye, 140), place);
        drag(pixelOf(place), pixelOf(aside));
        EXPECT_LT(distanceTo(aside), A_FEW_PIXELS);
        EXPECT_EQ(light->getPosition().y(), height);
    }
}

TEST_F(MovingLights, FromAboveItKeepsItsHeight) {
    lookFromAbove();
    const Vector3 aside = start + Vector3(120, 0, 70);
    drag(pixelOf(start), pixelOf(aside));
    EXPECT_LT(distanceTo(aside), A_FEW_PIXELS);
    EXPECT_EQ(light->getPosition().y(), start.y());
}

TEST_F(MovingLights, WhoJustMissesItsMarkerMovesItToo) {
    lookFromAbove();
    const auto isOnMarker = [this](const QPoint& pixel) {
        workSpace.getQueryManager(0)->performQuery(pixel.x(), pixel.y(), true, {});
        const auto marker = WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(light);
        return workSpace.getQueryManager(0)->getResultObjectId() == marker->getObjectId();
    };
    QPoint beside = pixelOf(start);
    ASSERT_TRUE(isOnMarker(beside));
    while (isOnMarker(beside))
        beside.rx()++;
    drag(beside, beside + QPoint(0, 50));
    EXPECT_GT(distanceTo(start), A_FEW_PIXELS);
}

TEST_F(MovingLights, BeyondTheHorizonItStaysWhereItWas) {
    lookFrom(start + Vector3(0, -30, 140), start);
    press(pixelOf(start));
    glideTo(pixelOf(start + Vector3(40, 0, 0)));
    const Vector3 last = light->getPosition();
    for (const QPoint& pixel : {QPoint(-20, 100), QPoint(WIDTH / 2, HEIGHT - 5)}) {
        moveTo(pixel);
        wait(15);
    }
    release();
    undo();
    redo();
    EXPECT_NE(last, start);
    EXPECT_EQ(distanceTo(last), 0);
}

TEST_F(MovingLights, TowardsTheHorizonItStaysInTheRoomOrFromOutsideInTheGarden) {
    for (const bool isInRoom : {true, false}) {
        const Vector3 eye = start + (isInRoom ? Vector3(0, -10, 140) : Vector3(0, 150, 500));
        lookFrom(eye, start + Vector3(0, -40, 0));
        const int horizon = pixelOf(eye + Vector3(0, 0, -1e6f)).y();
        press(pixelOf(start));
        glideTo({WIDTH / 2, horizon + (isInRoom ? -1 : 1)});
        release();
        EXPECT_GT(distanceTo(start), A_FEW_PIXELS);
        EXPECT_LT(distanceTo(start), isInRoom ? 60 : 5000);
        EXPECT_EQ(TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan(), light->getPosition()), isInRoom);
        undo();
    }
}

TEST_F(MovingLights, EscapeTakesTheMoveBackAndALostFocusKeepsIt) {
    const Vector3 aside = start + Vector3(60, 0, 0);
    press(pixelOf(start));
    glideTo(pixelOf(aside));
    escape();
    release();
    click(pixelOf(start));
    EXPECT_EQ(distanceTo(start), 0);
    EXPECT_FALSE(undoManager.canUndo() || project().isDirty(false));

    press(pixelOf(start));
    glideTo(pixelOf(aside));
    loseFocus();
    EXPECT_LT(distanceTo(aside), A_FEW_PIXELS);
    EXPECT_TRUE(undoManager.canUndo());
}

TEST_F(MovingLights, ALevelCameraRefuses) {
    lookFrom(start + Vector3(0, 0, 140), start);
    drag(pixelOf(start), pixelOf(start + Vector3(60, 0, 0)));
    EXPECT_THAT(statusMessage().toStdString(), testing::HasSubstr("aus dieser Kameraposition"));
    EXPECT_EQ(distanceTo(start), 0);
    EXPECT_FALSE(undoManager.canUndo());
}

} // namespace
} // namespace Brenlix
