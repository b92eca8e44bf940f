#include "tests/workbench/commands/Home.h"

#include "toolbox/ModelHelper.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/commands/DeleteLightCmd.h"
#include "workbench/commands/LightOptionCmd.h"
#include "workbench/commands/SunOptionCmd.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/scene/SceneNames.h"

#include <QTest>

namespace Brenlix::TESTS {

using namespace COMMANDS;
using BASE::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LightCommands : public Home {
protected:
    /// Notes what the command tells the panel.
    template<typename Command>
    Command* listenTo(Command* command) {
        QObject::connect(command, &Command::commandSetOption,
                         [this](E_LightOption option, QString, QVariant value) {
                             told << QString("%1=%2").arg(option).arg(value.toString());
                         });
        return command;
    }
    QString takeTold() { return std::exchange(told, {}).join(' '); }

    static std::unique_ptr<LightOptionCmd> beginGesture(const LightPtr& light) {
        auto command = std::make_unique<LightOptionCmd>();
        command->setLightId(light->getObjectId().c_str());
        return command;
    }
    static SmartPtr<WIDGETS::LightWidget> markerOf(const LightPtr& light) {
        return WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(light);
    }

    QStringList told;
};

} // namespace

TEST_F(LightCommands, aNewLightIsAnnouncedOptionByOption) {
    workSpace.setInputUsageHint(WORKBENCH::WorkSpace::E_IU_MOVE_LIGHT);
    push(listenTo(new CreateLightCmd(SPOT, E_IT_BULB_40W)));
    const LightPtr light = floorplan()->getLights().back();
    EXPECT_EQ(light->getPosition().y(), 180) << "of 270";
    EXPECT_EQ(markerOf(light)->getWidgetType(), WIDGETS::E_WT_SPOT_LIGHT);
    const QString options = "3=3 2=%1 4=true 5=true 7=false 10=2 11=0.5 12=35 13=45 14=0 15=-90 16=4000 17=1 "
                            "18=true 19=#ffffff";
    EXPECT_EQ(takeTold(), options.arg(light->getName().c_str()));

    light->setName("Küche");
    workSpace.selectLight(light);
    undo();
    EXPECT_EQ(takeTold(), "9=");
    EXPECT_FALSE(markerOf(light));
    EXPECT_EQ(workSpace.getSelectedLight(), "");
    EXPECT_FALSE(DeleteLightCmd(light->getObjectId().c_str()).isValid());

    workSpace.setInputUsageHint(WORKBENCH::WorkSpace::E_IU_SELECT_OBJECT);
    redo();
    EXPECT_EQ(takeTold(), options.arg("Küche"));
    EXPECT_FALSE(markerOf(light));
}

TEST_F(LightCommands, eachNewLightHasAPlaceAndANumberOfItsOwn) {
    const LightPtr first = floorplan()->getLights().front();
    EXPECT_EQ(first->getPosition(), Vector3(0, 180, 0));
    EXPECT_EQ(first->getName(), "Licht1") << "whatever other lights the scene has";
    first->setName("Light1"); // as in an English project
    while (floorplan()->getLights().size() < 7)
        addLight(SPOT);
    for (size_t i = 1; i < 7; ++i) {
        const BASE::Light& light = *floorplan()->getLights()[i];
        EXPECT_EQ(light.getName(), "Licht" + std::to_string(i + 1));
        EXPECT_TRUE(TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan(), light.getPosition()));
        for (size_t j = 0; j < i; ++j)
            EXPECT_GT(light.getPosition().distance(floorplan()->getLights()[j]->getPosition()), 20);
    }
}

TEST_F(LightCommands, undoPutsADeletedLightBackInItsPlace) {
    const LightPtr second = addLight(POINT), third = addLight(SPOT);
    const std::vector<LightPtr> before = floorplan()->getLights();
    for (const LightPtr& light : {second, before.front(), third})
        push(new DeleteLightCmd(light->getObjectId().c_str()));
    for (int step = 0; step < 3; ++step)
        undo();
    EXPECT_EQ(floorplan()->getLights(), before);
}

TEST_F(LightCommands, thereIsNoEighthLight) {
    while (floorplan()->getLights().size() < 7)
        addLight(POINT);
    EXPECT_THAT(messageBoxes.takeTitles(), IsEmpty());
    EXPECT_FALSE(CreateLightCmd(POINT, E_IT_CANDLE).isValid());
    EXPECT_THAT(messageBoxes.takeTitles(), ElementsAre("Information"));
}

TEST_F(LightCommands, doNothingUnderALock) {
    const LightPtr light = addLight(POINT);
    const std::unique_ptr<QUndoCommand> commands[] = {
        std::unique_ptr<QUndoCommand>(listenTo(new CreateLightCmd(POINT, E_IT_CANDLE))),
        std::unique_ptr<QUndoCommand>(listenTo(new DeleteLightCmd(light->getObjectId().c_str())))};
    const auto switchOff = beginGesture(light);
    switchOff->addPostOption(E_LO_VISIBLE, false);
    const QStringList before = describe();
    {
        const auto lock = WORKBENCH::WorkSpaceLock::take(workSpace);
        for (const auto& command : commands)
            command->redo();
        switchOff->undo();
        EXPECT_TRUE(workSpace.isLocked());
    }
    EXPECT_FALSE(light->isVisible());
    EXPECT_EQ(describe().filter("lights"), before.filter("lights"));
    EXPECT_EQ(takeTold(), "");
}

TEST_F(LightCommands, aGestureCountsOnlyWhenItChangesWhatCanBeTakenBack) {
    const LightPtr light = addLight(SPOT);
    light->setName("Decke");
    const struct {
        E_LightOption option;
        QVariant value;
        bool isValid;
    } cases[] = {
        {E_LO_VISIBLE, true, false},     {E_LO_NAME, "DECKE", false},
        {E_LO_TEMPERATURE, 5400, false}, {E_LO_FILTER_COLOR, QColor(Qt::white), false},
        {E_LO_FALLOFF, 2, false},        {E_LO_CAST_SHADOW, QVariant(), false},
        {E_LO_POWER_SCALE, 1.0f, true},  {E_LO_FILTER_ENABLED, false, true},
    };
    for (const auto& [option, value, isValid] : cases) {
        const auto command = beginGesture(light);
        command->addPostOption(option, value);
        EXPECT_EQ(command->isValid(), isValid) << option;
    }
    setLight(light, {{E_LO_FILTER_COLOR, QColor(Qt::red)}});
    EXPECT_FALSE(light->getFilterColorEnable()) << "a colour switches nothing on";
}

TEST_F(LightCommands, undoGivesBackTheUsersOwnLampAndTheWholeCone) {
    const LightPtr light = addLight(SPOT);
    setLight(light, {{E_LO_ILLUMINANT, int(E_IT_USER_DEFINED)}, {E_LO_TEMPERATURE, 7000}});
    light->setPowerScale(0.5f); // as in an old project
    LightOptionCmd* const candle = listenTo(beginGesture(light).release());
    candle->addPostOption(E_LO_ILLUMINANT, int(E_IT_CANDLE));
    EXPECT_EQ(light->getPowerScale(), 1) << "whoever chooses a lamp gets its full light";
    candle->addPostOption(E_LO_VISIBLE, true);
    EXPECT_EQ(takeTold(), "") << "the panel knows";
    push(candle);
    EXPECT_EQ(takeTold(), "10=1");
    undo();
    EXPECT_EQ(takeTold(), "10=0 16=7000");
    EXPECT_EQ(light->getTemperature(), 7000);
    EXPECT_EQ(light->getIlluminantPower(), 0.8f);
    EXPECT_EQ(light->getPowerScale(), 0.5f);

    const auto cone = [&] { return std::pair(light->getInnerAngle(), light->getOuterAngle()); };
    setLight(light, {{E_LO_INNER_ANGLE, 20.0}, {E_LO_OUTER_ANGLE, 20.0}});
    setLight(light, {{E_LO_INNER_ANGLE, 60.0}, {E_LO_OUTER_ANGLE, 70.0}});
    undo();
    undo();
    EXPECT_EQ(cone(), std::pair(35.0f, 45.0f));
    redo();
    redo();
    EXPECT_EQ(cone(), std::pair(60.0f, 70.0f));
}

TEST_F(LightCommands, theSceneFollowsAGestureLateButSurely) {
    workSpace.setInputUsageHint(WORKBENCH::WorkSpace::E_IU_MOVE_LIGHT);
    const LightPtr light = addLight(SPOT);
    const Ogre::Light& shown = *ogre.scene.getLight(WRAPPER::lightName(*light));
    const auto isShown = [&] {
        return std::abs(shown.getDerivedDirection().y - light->getDirection().y()) < 0.001 &&
               markerOf(light)->getDirection() == light->getDirection();
    };

    auto command = beginGesture(light);
    command->addPostOption(E_LO_LATITUDE, -30.0);
    EXPECT_EQ(light->getLatitude(), -30);
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(QTest::qWaitFor(isShown)) << "while the slider rests";

    command->addPostOption(E_LO_LATITUDE, -40.0);
    command->addPostOption(E_LO_LATITUDE, -50.0);
    EXPECT_FALSE(isShown());
    command.reset();
    EXPECT_TRUE(isShown()) << "when the command is dropped";

    moveLight(light, {50, 100, 0});
    undo();
    redo();
    EXPECT_EQ(markerOf(light)->getTranslation(), BASE::Translation(50, 100, 0));
}

TEST_F(LightCommands, theSunsValuesAreComparedOptionByOption) {
    using Values = std::map<E_EnvironmentOption, QVariant>;
    const struct {
        Values pre, post;
        bool isValid;
    } cases[] = {
        {{{E_EO_SUN_LATITUDE, 30.0}}, {{E_EO_SUN_LATITUDE, 30.0}}, false},
        {{{E_EO_SUN_LATITUDE, 30.0f}}, {{E_EO_SUN_LATITUDE, 31.0f}}, true},
        {{{E_EO_SUN_TEMPERATURE, 5000}}, {{E_EO_SUN_TEMPERATURE, 6000}}, true},
        {{{E_EO_SUN_LATITUDE, 30}}, {{E_EO_SUN_LATITUDE, 30.0}}, true},
        {{{E_EO_SUN_ENABLED, true}, {E_EO_SUN_POWER, 1.0}}, {{E_EO_SUN_ENABLED, false}}, true},
        {{{E_EO_SUN_POWER, 1.0}}, {{E_EO_SUN_ENABLED, false}, {E_EO_SUN_POWER, 0.5}}, false},
    };
    for (const auto& [pre, post, isValid] : cases) {
        SunOptionCmd command;
        for (const auto& [option, value] : pre)
            command.addPreOption(option, value);
        for (const auto& [option, value] : post)
            command.addPostOption(option, value);
        EXPECT_EQ(command.isValid(), isValid) << post.begin()->second.toString().toStdString();
    }
}

TEST_F(LightCommands, undoingAMoveOfTheSunGivesBackItsOwnPower) {
    WORKBENCH::Environment& sky = *workSpace.getEnvironment();
    setSun(E_EO_SUN_POWER, 0.25);
    auto* const command = new SunOptionCmd;
    QObject::connect(command, &SunOptionCmd::commandSetOption,
                     [this](E_EnvironmentOption option) { told << QString::number(option); });
    command->addPreOption(E_EO_SUN_LONGITUDE, sky.getSunLongitude());
    command->addPreOption(E_EO_SUN_POWER, sky.getSunPower());
    sky.setSunLongitude(10);
    command->addPostOption(E_EO_SUN_LONGITUDE, 10.0f);
    push(command);
    EXPECT_EQ(takeTold(), "");
    EXPECT_EQ(sky.getSunPower(), 1);

    undo();
    EXPECT_EQ(takeTold(), "3 5");
    EXPECT_EQ(sky.getSunPower(), 0.25f);
    redo();
    EXPECT_EQ(takeTold(), "3");
    EXPECT_NEAR(sky.getSunLongitude(), 10, 0.001);
}

} // namespace Brenlix::TESTS
