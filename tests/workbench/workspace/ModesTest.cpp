#include "base/scene/Light.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "model/ModelParser.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "toolbox/ModelHelper.h"
#include "widgets/AreaOverlayWidget.h"
#include "workbench/RoomBuilder.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/RoomHeightGuiEditor.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <QDir>
#include <QSignalSpy>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;
using BASE::Vector2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto DRAWING = WorkSpace::E_WM_FLOORPLAN, FURNISHING = WorkSpace::E_WM_OBJECTS;
constexpr auto YES = QMessageBox::Yes, NO = QMessageBox::No;

struct Modes : TESTS::DrawingTools {
    void TearDown() override { EXPECT_FALSE(workSpace.isLocked()); }

    bool leave(const std::deque<QMessageBox::StandardButton>& answers) {
        messageBoxes.answer(answers);
        return workSpace.setWorkingMode(FURNISHING);
    }
    std::string asked() { return messageBoxes.takeTitles().join('|').toStdString(); }
    void save() { ASSERT_FALSE(project().writeModel(QDir::temp().filePath("a.vpk"), 0, false).error); }
    Vector2 firstCorner() const { return point(0).getConstructionPoint(); }
};

/// A room with a table in it.
struct DroppedEdits : Modes {
    DroppedEdits() {
        buildRoom();
        table = putOnFloor(box({120, 70, 80}), {0, 0});
    }
    void edit(int times = 1) {
        for (int i = 1; i <= times; ++i)
            moveCorner(0, RECTANGLE[0] - Vector2(float(i), 0));
    }
    void turnTable(int times) {
        for (int i = 1; i <= times; ++i)
            workSpace.rotateObject(table->getObjectId(), i, 0, 0, false, true);
    }
    ObjectPtr table;
};

using RoomBuilding = Modes;

} // namespace

TEST_F(Modes, OnlyASoundPlanOfThreeCornersBecomesARoom) {
    EXPECT_FALSE(workSpace.setWorkingMode(DRAWING));
    EXPECT_FALSE(workSpace.setWorkingMode(WorkSpace::E_WorkingMode(4)));
    draw({RECTANGLE[0], RECTANGLE[1]});
    EXPECT_FALSE(leave({}));
    EXPECT_EQ(asked(), "Unvollständiger Grundriss");

    draw({RECTANGLE[3], RECTANGLE[2]}); // the walls cross
    EXPECT_FALSE(leave({NO}));
    EXPECT_EQ(asked(), "Raum erstellen und Grundrissmodus verlassen?");
    {
        const WorkSpaceLock foreign = WorkSpaceLock::take(workSpace);
        EXPECT_FALSE(leave({YES}));
        EXPECT_EQ(asked(), "");
    }
    EXPECT_TRUE(construct().isSketch());
    EXPECT_FALSE(leave({YES}));
    EXPECT_EQ(messageBoxes.takeTitles().size(), 2); // the question and the validator's warning
    EXPECT_EQ(workSpace.getWorkingMode(), DRAWING);
    undo();
    EXPECT_TRUE(construct().isSketch());
    redo();

    moveCorner(2, {300, 200});
    moveCorner(3, RECTANGLE[3]);
    construct().setValid(false); // what is remembered doesn't count
    const QSignalSpy modes(&workSpace, &WorkSpace::workingModeChanged);
    auto& renderer = *WRAPPER::SceneRenderingManager::getInstance();
    QObject window; // which resizes the view, and so draws it
    int frames = 0;
    QObject::connect(&renderer, &WRAPPER::SceneRenderingManager::renderingFinished, &window,
                     [&] { ++frames; });
    QObject::connect(&workSpace, &WorkSpace::workingModeChanged, &window,
                     [&] { renderer.renderFrame(true); });
    EXPECT_TRUE(leave({}));
    EXPECT_EQ(frames, 0) << "the drawing shows where the room belongs";
    EXPECT_EQ(asked(), "");
    EXPECT_EQ(modes.size(), 1);
    EXPECT_TRUE(workSpace.hasRoom());
    EXPECT_EQ(workSpace.getSceneState(), MOVE_STATE);
}

TEST_F(Modes, AVisitToTheFloorPlanCanNeitherUndoNorForgetTheFurnishing) {
    buildRoom();
    const ObjectPtr table = putOnFloor(box({120, 70, 80}), {0, 0}), entrance = putAtWall(door(), {0, 150}, 0);
    workSpace.select(table);
    workSpace.select(entrance);
    EXPECT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_WALLS_AND_FLOORS));
    EXPECT_THAT(workSpace.getAllSelectedIds(), ElementsAre(entrance->getObjectId()));
    EXPECT_TRUE(workSpace.setWorkingMode(DRAWING));
    EXPECT_EQ(workSpace.getPreviousWorkingMode(), WorkSpace::E_WM_WALLS_AND_FLOORS);
    EXPECT_TRUE(workSpace.isInWallConstructionMode());
    EXPECT_FALSE(undoManager.canUndo());
    select([](FLOORCONSTRUCT::SelectionEditor& selection) { selection.selectConstructPoint(0, true); });
    EXPECT_TRUE(undoManager.canUndo());

    EXPECT_TRUE(leave({}));
    EXPECT_EQ(asked(), "");
    EXPECT_THAT(floor()->getObjects(), ElementsAre(table));
    undo();
    undo();
    EXPECT_THAT(floor()->getObjects(), IsEmpty());
    EXPECT_TRUE(workSpace.setWorkingMode(DRAWING));
    EXPECT_FALSE(undoManager.canRedo());
    EXPECT_TRUE(leave({}));
    redo();
    EXPECT_THAT(floor()->getObjects(), ElementsAre(table));
}

TEST_F(Modes, ANewProjectIsCleanAndShowsTheAreaLabelFromEitherMode) {
    const auto label = OverlayWidgetManager::getInstance()->getAreaLabel();
    for (const bool hasRoom : {true, false}) {
        hasRoom ? buildRoom() : draw(TRIANGLE);
        EXPECT_EQ(label->isVisible(), !hasRoom);
        EXPECT_TRUE(workSpace.clear(true, 0));
        EXPECT_TRUE(label->isVisible());
        EXPECT_FALSE(project().isDirty(false) || workSpace.hasRoom() || undoManager.canUndo());
        EXPECT_EQ(construct().getNumConstructPoints(), 0U);
        EXPECT_EQ(workSpace.getWorkingMode(), DRAWING);
    }
}

TEST_F(Modes, EachRemembersItsLastTool) {
    const QSignalSpy hints(&workSpace, &WorkSpace::inputUsageHintChanged);
    for (const int hint : {3, 3, 0, 17})
        workSpace.setInputUsageHint(WorkSpace::E_InputUsage(hint));
    EXPECT_EQ(hints.size(), 1);
    EXPECT_EQ(workSpace.getLastInputUsageHint(DRAWING), WorkSpace::E_IU_SELECT_WALL_POINT);
    EXPECT_EQ(workSpace.getLastInputUsageHint(FURNISHING), WorkSpace::E_IU_NONE);
    workSpace.setLastInputUsageHint(DRAWING, WorkSpace::E_IU_NONE);
    EXPECT_EQ(workSpace.getLastInputUsageHint(DRAWING), WorkSpace::E_IU_NONE);
}

TEST_F(DroppedEdits, ARefusalStaysInThePlanAndSecondThoughtsLeaveIt) {
    workSpace.rotateObject(table->getObjectId(), 30, 0, 0, true, false); // still pending
    workSpace.setWorkingMode(DRAWING);
    edit();
    EXPECT_FALSE(leave({NO}));
    EXPECT_EQ(asked(), "Änderungen am Raum?");
    EXPECT_EQ(firstCorner(), RECTANGLE[0]);
    redo();
    EXPECT_NE(firstCorner(), RECTANGLE[0]) << "a hasty answer can be taken back";

    edit(3);
    EXPECT_TRUE(leave({YES, NO}));
    EXPECT_EQ(asked(), "Änderungen am Raum?|Baue neuen Raum");
    EXPECT_EQ(firstCorner(), RECTANGLE[0]);
    EXPECT_FALSE(construct().isDirty());
    EXPECT_THAT(floor()->getObjects(), ElementsAre(table));
    EXPECT_EQ(table->getRotation().firstRot(), 30);
}

TEST_F(DroppedEdits, LeaveTheProjectCleanOnlyWhenItIsAsSaved) {
    const struct {
        const char* name;
        bool savedBefore, savedWithEdits, isDirty;
    } cases[] = {
        {"saved", true, false, false},
        {"unsaved furnishing", false, false, true},
        {"the edits saved", true, true, true},
    };
    for (const auto& each : cases) {
        turnTable(2);
        if (each.savedBefore) save();
        workSpace.setWorkingMode(DRAWING);
        edit(2);
        if (each.savedWithEdits) save();
        EXPECT_TRUE(leave({YES, NO})) << each.name;
        EXPECT_EQ(firstCorner(), RECTANGLE[0]) << each.name;
        EXPECT_EQ(project().isDirty(false), each.isDirty) << each.name;
    }
}

TEST_F(DroppedEdits, GoHoweverManyTheyAre) {
    turnTable(100);
    workSpace.setWorkingMode(DRAWING);
    edit(101);
    EXPECT_TRUE(leave({YES, NO}));
    EXPECT_EQ(firstCorner(), RECTANGLE[0]);
    undo();
    EXPECT_EQ(table->getRotation().firstRot(), 99);
}

TEST_F(RoomBuilding, ARebuiltRoomIsEmptyButStillTheSameProject) {
    for (const Corners& corners : {RECTANGLE, CLOCKWISE}) {
        startAnew();
        buildRoom(corners);
        putOnFloor(box({120, 70, 80}), {0, 0});
        project().setProjectId("17");
        project().setProjectFileName("Haus 2.0", false);
        project().setProjectCreationDate({2020, 2, 29});
        project().setProjectVersion(4);
        project().setFile(true);

        workSpace.setWorkingMode(DRAWING);
        moveCorner(0, {firstCorner().x() * 1.5f, -150});
        ASSERT_TRUE(leave({YES, YES}));
        EXPECT_NEAR(floor()->getArea(), 400 * 300 + 100 * 300 / 2, 5);
        EXPECT_THAT(floor()->getObjects(), IsEmpty());
        EXPECT_EQ(floorplan()->getLights().size(), 1U);
        EXPECT_EQ(room()->getWalls().at(0)->getLeftThickness(), 10);
        EXPECT_TRUE(project().isDirty(false) && project().hasFile());
        EXPECT_FALSE(construct().isDirty() || undoManager.canUndo());
        EXPECT_EQ(project().getProjectId() + floorplan()->getName(), "17Haus 2.0");
        EXPECT_EQ(project().getProjectCreationDate(), QDate(2020, 2, 29));
        EXPECT_EQ(project().getProjectVersion(), 4U);
        EXPECT_EQ(StateHandler::getInstance()->getProcessName(), "");
    }
}

TEST_F(RoomBuilding, AChangedPlanKeepsTheSunTheSkyAndTheLamps) {
    buildRoom();
    Environment& sky = *workSpace.getEnvironment();
    sky.setAmbientAttenuation(0.7);
    sky.setSunLatitude(20);
    sky.setSunPower(0.4f);
    ASSERT_TRUE(sky.setEnvironmentTheme(sky.getThemeList().lastKey()));
    const int theme = sky.getEnvironmentId();
    ASSERT_NE(theme, 0);
    const auto lamps = [this] { return floorplan()->getLights(); };
    const SmartPtr<BASE::Light> first = lamps().front();
    first->setPower(0.3f);
    for (const BASE::Vector3& place : {BASE::Vector3(-180, 260, 0), {-180, 100, 0}, {500, 100, 0}})
        project().addLight(POINT, place);
    const auto all = lamps();

    workSpace.setWorkingMode(DRAWING);
    moveCorner(0, {0, -150}); // the wall passes a lamp
    set<FLOORCONSTRUCT::RoomHeightGuiEditor>({250.0f});
    ASSERT_TRUE(leave({}));
    EXPECT_EQ(asked(), "") << "nothing is lost";
    EXPECT_EQ(lamps(), all);
    EXPECT_FLOAT_EQ(first->getPower(), 0.3f);
    EXPECT_EQ(first->getPosition(), ConstructionSpace::getInstance()->getRoomCenter()) << "as before";
    for (const SmartPtr<BASE::Light>& lamp : all) {
        EXPECT_TRUE(ogre.scene.hasLight(WRAPPER::lightName(*lamp)));
        EXPECT_EQ(TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan(), lamp->getPosition()),
                  lamp != all.back());
    }
    EXPECT_EQ(all.back()->getPosition(), BASE::Vector3(500, 100, 0)) << "it has stood in the garden before";
    EXPECT_FLOAT_EQ(sky.getSunLatitude(), 20);
    EXPECT_FLOAT_EQ(sky.getSunPower(), 0.4f);
    EXPECT_EQ(sky.getAmbientAttenuation(), 0.7);
    EXPECT_EQ(sky.getEnvironmentId(), theme);
}

TEST_F(RoomBuilding, SurfacesWearTheCatalogsStandardMaterialsOrElseTheSystems) {
    using Looks = std::map<MODEL::E_PlaneType, std::string>;
    const auto looksOfNewRoom = [this](auto describeMaterial) {
        startAnew();
        buildRoom(L_SHAPE);
        Looks looks;
        std::set<BASE::Material*> materials;
        MODEL::ModelParser found(floorplan());
        for (const SmartPtr<MODEL::Plane>& plane : found.parse().getFoundPlanes()) {
            BASE::Material* material = plane->getGeometry()->getMaterial(0).get();
            EXPECT_TRUE(materials.insert(material).second);
            if (plane->getVisibility()) looks[plane->getPlaneType()] = describeMaterial(*material);
        }
        return std::vector{looks.at(MODEL::E_PLANE_GROUND), looks.at(MODEL::E_PLANE_INNERENDSTRIP),
                           looks.at(MODEL::E_PLANE_INNERWALL), looks.at(MODEL::E_PLANE_BOTTOMCEILING),
                           looks.at(MODEL::E_PLANE_TOPWALL)};
    };
    EXPECT_THAT(looksOfNewRoom([](const BASE::Material& material) { return material.getCatalogId(); }),
                ElementsAre("492", "492", "491", "302", "253"));

    server.stop();
    QDir(ConfigManager::getPath(E_PT_MATERIAL_CACHE)).removeRecursively();
    EXPECT_THAT(looksOfNewRoom([](const BASE::Material& material) { return material.getCatalogName(); }),
                ElementsAre("DEFAULT_FLOOR_MATERIAL", "DEFAULT_FLOOR_MATERIAL", "DEFAULT_WALL_MATERIAL",
                            "DEFAULT_CEILING_MATERIAL", ""));
    lookFrom({250, 160, -150}, {-200, 110, 50});
    ogre.save("system");
}

TEST_F(RoomBuilding, BoardsThatAreSwitchedOffAreBuiltButHidden) {
    drawRoom(RECTANGLE);
    set<FLOORCONSTRUCT::BaseboardToggleGuiEditor>({false});
    ASSERT_TRUE(leave({}));
    ASSERT_EQ(room()->getGround()->getEndStrips().size(), 4U);
    for (const SmartPtr<MODEL::EndStrip>& board : room()->getGround()->getEndStrips())
        EXPECT_FALSE(board->getVisibility() && board->getPlanes().at(0)->getVisibility());
}

TEST_F(RoomBuilding, WallsThatEncloseNothingGiveAMessageAndKeepTheDrawing) {
    EXPECT_FALSE(RoomBuilder(10, 10, 8, 2).buildRoom(floorplan()));
    EXPECT_FALSE(project().isDirty(false));

    draw({RECTANGLE[0], RECTANGLE[1]});
    EXPECT_FALSE(workSpace.buildRoom());
    EXPECT_FALSE(workSpace.hasRoom());
    draw({RECTANGLE[3], RECTANGLE[2]}); // the walls cross
    EXPECT_FALSE(workSpace.buildRoom());
    EXPECT_THAT(StateHandler::getInstance()->getCurrentMessage().toStdString(),
                testing::HasSubstr("Passen Sie den Grundriss an."));

    moveCorner(2, RECTANGLE[2]);
    moveCorner(3, RECTANGLE[3]);
    EXPECT_TRUE(leave({YES}));
    EXPECT_NEAR(floor()->getArea(), 400 * 300, 5);
}
