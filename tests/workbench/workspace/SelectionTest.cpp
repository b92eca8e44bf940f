#include "base/scene/Light.h"
#include "tests/support/Workbench.h"
#include "widgets/SceneImageWidget.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QSignalSpy>
#include <QTest>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;
using BASE::Vector3;
using testing::ElementsAre;
using Emitted = QList<QVariantList>;

namespace {

constexpr unsigned int TELEVISION = 1006; ///< has a fixed size
constexpr float FLOOR_LEVEL = 0.1f;

bool glows(const BASE::Node& node) {
    return node.getGeometry()->getMaterial(0)->getSystemGlowColor().blue() > 0;
}

/// Where it is shown; nothing while it is hidden.
std::optional<Vector3> gizmo(const char* name) {
    const auto overlay = OverlayWidgetManager::getInstance()->getWidgetByName(name);
    const auto& image = dynamic_cast<WIDGETS::SceneImageWidget&>(*overlay);
    return image.isVisible() ? std::optional(image.getPosition()) : std::nullopt;
}

/// A table with a vase on it, a picture and a window.
struct Selecting : testing::Test, TESTS::Workbench {
    Selecting() {
        buildRoom();
        table = putOnFloor(box({120, 70, 80}), {50, 20});
        vase = putOnTop(box({10, 30, 10}), table);
        picture = putAtWall(box({90, 60, 4}), {-100, -150}, 120);
        opening = putAtWall(window(), {200, 0}, 90);
    }
    ObjectPtr table, vase, picture, opening;
};

} // namespace

TEST_F(Selecting, CopiesOfAModelWearOneMaterialUntilOneGlows) {
    const ObjectPtr first = putOnFloor(catalogObject(TELEVISION), {-100, 50}),
                    second = putOnFloor(catalogObject(TELEVISION), {-100, -50});
    const auto materialOf = [](const ObjectPtr& object) { return object->getGeometry()->getMaterial(0); };
    const auto drawn = [](const ObjectPtr& object) {
        Ogre::SceneManager& scene = *Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER);
        return scene.getEntity(WRAPPER::entityName(WRAPPER::lodNodeName(FULL, object->getObjectId())))
            ->getSubEntity(object->getGeometry()->getObjectId())
            ->getMaterialName();
    };
    EXPECT_EQ(materialOf(first), materialOf(second));
    workSpace.select(first);
    EXPECT_TRUE(glows(*first) && !glows(*second));
    workSpace.deselectAll();
    EXPECT_FALSE(glows(*first));
    for (const ObjectPtr& object : {first, second})
        EXPECT_EQ(drawn(object), WRAPPER::materialName(materialOf(object)->getObjectId()));
}

TEST_F(Selecting, KeepsItsOrderAndTellsOfEachChange) {
    const QSignalSpy counts(&workSpace, &WorkSpace::selectionChanged);
    EXPECT_FALSE(workSpace.select(floor()));
    EXPECT_FALSE(workSpace.select("Object9999"));
    EXPECT_TRUE(workSpace.select(table));
    EXPECT_TRUE(workSpace.select(picture->getObjectId()));
    EXPECT_TRUE(workSpace.select(table));
    EXPECT_THAT(workSpace.getAllSelectedIds(), ElementsAre(table->getObjectId(), picture->getObjectId()));

    EXPECT_FALSE(workSpace.deselect(vase));
    EXPECT_TRUE(workSpace.deselect(table));
    EXPECT_EQ(workSpace.getFirstSelectedName(), picture->getName());
    workSpace.deselectAll();
    EXPECT_EQ(counts, (Emitted{{1}, {2}, {1}, {0}}));
}

TEST_F(Selecting, GlowsWithWhatCarriesItAndWhatItCarries) {
    for (const ObjectPtr& object : {table, vase}) {
        workSpace.select(object);
        EXPECT_TRUE(glows(*table) && glows(*vase));
        EXPECT_FALSE(glows(*floor()));
        workSpace.deselect(object);
        EXPECT_FALSE(glows(*table) || glows(*vase));
    }
}

TEST_F(Selecting, OpensThePanelAsFarAsTheObjectAndTheLockAllow) {
    const QSignalSpy enabled(&workSpace, &WorkSpace::enableObjectProperties);
    workSpace.select(table);
    workSpace.deselect(table);
    {
        const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
        workSpace.select(opening);
    }
    workSpace.clear(true, 0);
    EXPECT_EQ(enabled, (Emitted{{true, true, true},
                                {false, false, false},
                                {false, false, false},
                                {true, false, true},
                                {false, false, false}}));
}

TEST_F(Selecting, PropertiesFollowFromWhatTheObjectStandsOn) {
    const auto onWall = workSpace.getObjectProperties(picture->getObjectId());
    EXPECT_EQ(onWall.parentKind, "Wall");
    EXPECT_EQ(onWall.structureName, wallAt({-100, -150})->getName());
    EXPECT_THAT((std::vector{onWall.sizeX, onWall.sizeY, onWall.sizeZ, onWall.distSouth,
                             onWall.objectSizeSouthNorth, onWall.parentSizeWestEast}),
                testing::Pointwise(testing::DoubleNear(0.01), {90, 60, 4, 120, 60, 400}));

    const auto inWall = workSpace.getObjectProperties(opening->getObjectId());
    EXPECT_TRUE(inWall.breakthrough);
    EXPECT_NEAR(inWall.parentSizeWestEast, 300, 0.01);
    EXPECT_NEAR(inWall.parentSizeSouthNorth, construct().getRoomHeight(), 0.01);

    const auto onTable = workSpace.getObjectProperties(vase->getObjectId());
    EXPECT_EQ(onTable.parentKind, "Other");
    EXPECT_EQ(onTable.structureName, table->getName());
    EXPECT_THAT((std::vector{onTable.distWest, onTable.distNorth, onTable.objectSizeWestEast,
                             onTable.parentSizeWestEast, onTable.parentSizeSouthNorth}),
                testing::Pointwise(testing::DoubleNear(0.01), {60, 40, 10, 120, 80}));
    const auto onFloor = workSpace.getObjectProperties(table->getObjectId());
    EXPECT_EQ(onFloor.numChildObjects, 1);
    EXPECT_THAT(onFloor.structureName, testing::StartsWith("Boden"));
    EXPECT_EQ(workSpace.getObjectProperties(floor()->getObjectId()).objectId, "");
}

TEST_F(Selecting, TheGizmoOfTheToolStandsAtIt) {
    const struct {
        WorkSpace::E_InputUsage tool;
        const char* gizmo;
        std::vector<ObjectPtr> selection;
        Vector3 anchor;
    } cases[] = {
        {WorkSpace::E_IU_MOVE_OBJECT, OverlayWidgetManager::MOVE_GIZMO, {table}, {50, 0, 20}},
        {WorkSpace::E_IU_MOVE_OBJECT, OverlayWidgetManager::MOVE_GIZMO, {picture}, {-100, 150, -150}},
        {WorkSpace::E_IU_MOVE_OBJECT, OverlayWidgetManager::MOVE_GIZMO, {opening}, {200, 150, 0}},
        {WorkSpace::E_IU_MOVE_OBJECT, OverlayWidgetManager::MOVE_GIZMO, {picture, vase}, {-25, 70, -64}},
        {WorkSpace::E_IU_ROTATE_OBJECT, OverlayWidgetManager::ROTATE_GIZMO, {table}, {50, 35, 20}},
        {WorkSpace::E_IU_SCALE_OBJECT, OverlayWidgetManager::SCALE_GIZMO, {vase}, {50, 85, 20}},
    };
    for (const auto& [tool, name, selection, anchor] : cases) {
        SCOPED_TRACE(name + selection.back()->getObjectId());
        workSpace.setInputUsageHint(tool);
        for (const ObjectPtr& object : selection)
            workSpace.select(object);
        ASSERT_TRUE(gizmo(name));
        EXPECT_LT(gizmo(name)->distance(anchor + Vector3(0, FLOOR_LEVEL, 0)), 0.01);
        workSpace.setInputUsageHint(WorkSpace::E_IU_SELECT_OBJECT);
        EXPECT_FALSE(gizmo(name));
        workSpace.deselectAll();
    }
}

TEST_F(Selecting, TheGizmoFollowsEachStepWhateverToolIsInUse) {
    const BASE::Translation start = table->getTranslation(), end(-100, start.yTrans(), -50);
    const auto push = [this](auto command) {
        workSpace.getRedoUndoManager()->pushUndoCommand(std::move(command), 0);
    };
    const auto slide = [&] {
        auto move = std::make_unique<COMMANDS::MoveObjectCmd>(table);
        move->setPreTranslation(start);
        move->setPostTranslation(end);
        push(std::move(move));
    };
    const auto turn = [&] {
        auto rotation = std::make_unique<COMMANDS::RotateObjectCmd>(table);
        table->setTranslation(end);
        rotation->rotate({E_AO_YXY, 90, 0, 0});
        push(std::move(rotation));
    };
    workSpace.select(table);
    for (const auto& [tool, name] : {std::pair{WorkSpace::E_IU_MOVE_OBJECT, OverlayWidgetManager::MOVE_GIZMO},
                                     {WorkSpace::E_IU_ROTATE_OBJECT, OverlayWidgetManager::ROTATE_GIZMO},
                                     {WorkSpace::E_IU_SCALE_OBJECT, OverlayWidgetManager::SCALE_GIZMO}})
        for (const auto& step : std::vector<std::function<void()>>{slide, turn}) {
            workSpace.setInputUsageHint(tool);
            const Vector3 before = gizmo(name).value();
            step();
            workSpace.getRedoUndoManager()->undo(0);
            EXPECT_LT(gizmo(name)->distance(before), 0.01) << name;
            workSpace.getRedoUndoManager()->redo(0);
            EXPECT_GT(gizmo(name)->distance(before), 100) << name;
            workSpace.getRedoUndoManager()->undo(0);
        }
}

TEST_F(Selecting, AnotherToolShowsItsGizmoAtOnce) {
    workSpace.select(table);
    workSpace.setSceneState(STILL_STATE);
    int frames = 0;
    const QObject counter;
    QObject::connect(WRAPPER::SceneRenderingManager::getInstance(),
                     &WRAPPER::SceneRenderingManager::renderingFinished, &counter, [&] { ++frames; });
    const auto draw = [&] {
        QTest::qWait(50); // or the renderer would drop the frame
        workSpace.renderFrame();
        return std::exchange(frames, 0);
    };
    draw();
    EXPECT_EQ(draw(), 0);
    workSpace.setInputUsageHint(WorkSpace::E_IU_ROTATE_OBJECT);
    EXPECT_EQ(draw(), 1);
}

TEST_F(Selecting, TheCatalogDecidesWhatMayBeResized) {
    const ObjectPtr television = putOnFloor(catalogObject(TELEVISION), {-100, 80});
    workSpace.setInputUsageHint(WorkSpace::E_IU_SCALE_OBJECT);
    workSpace.select(television);
    EXPECT_FALSE(workSpace.getObjectProperties(television->getObjectId()).scaleable);
    EXPECT_TRUE(gizmo(OverlayWidgetManager::SCALE_REFUSED_GIZMO));
    EXPECT_FALSE(gizmo(OverlayWidgetManager::SCALE_GIZMO));
    lookFrom({150, 160, -100}, {-100, 40, 80});
    ogre.save("refused");
}

TEST_F(Selecting, OneLightIsSelectedBesideTheObjects) {
    project().addLight(SPOT, {0, 200, 0});
    const SmartPtr<BASE::Light> first = floorplan()->getLights().at(0),
                                second = floorplan()->getLights().at(1);
    const auto isMarked = [](const SmartPtr<BASE::Light>& light) {
        return WidgetManager::getInstance()->getLightWidgetFromLight(light)->hasState(WIDGETS::E_WS_SELECTED);
    };
    std::vector<std::pair<std::string, bool>> told;
    const QObject panel;
    QObject::connect(&workSpace, &WorkSpace::workspaceSetOption, &panel,
                     [&told](E_LightOption, const QString& id, const QVariant& value) {
                         told.emplace_back(id.toStdString(), value.toBool());
                     });
    workSpace.setInputUsageHint(WorkSpace::E_IU_MOVE_LIGHT);
    workSpace.select(table);
    workSpace.selectLight(first);
    workSpace.selectLight(second->getObjectId());
    workSpace.selectLight(table->getObjectId());

    EXPECT_THAT(told,
                ElementsAre(std::pair{first->getObjectId(), true}, std::pair{first->getObjectId(), false},
                            std::pair{second->getObjectId(), true}));
    EXPECT_TRUE(isMarked(second) && !isMarked(first));
    EXPECT_TRUE(workSpace.isSelected(table));
    workSpace.selectLight("");
    EXPECT_EQ(workSpace.getSelectedLight(), "");
    workSpace.setInputUsageHint(WorkSpace::E_IU_SELECT_OBJECT);
    EXPECT_TRUE(WidgetManager::getInstance()->getLightWidgets().empty());
}

TEST_F(Selecting, AWallGlowsWhileFurnitureRunsIntoIt) {
    const SmartPtr<MODEL::Plane> face = innerFaceAt({0, 150});
    const BASE::Translation free = table->getTranslation();
    const auto pushTable = [&](double distance) {
        table->setTranslation(free + BASE::Translation(0, 0, distance));
        ManipulationHelper::checkCollisionAndTranslateAndRotateIfNecessary(table, false);
    };
    workSpace.select(table);
    pushTable(110);
    EXPECT_TRUE(glows(*face));
    pushTable(0);
    EXPECT_FALSE(glows(*face));

    pushTable(110);
    workSpace.deselect(table);
    EXPECT_FALSE(glows(*face));

    // What is selected keeps its own glow.
    workSpace.select(table);
    pushTable(0);
    pushTable(110);
    workSpace.clearCollisionVisualisation(); // as at the end of a drag
    EXPECT_TRUE(!glows(*face) && glows(*table));

    pushTable(0);
    pushTable(110);
    workSpace.setCheckCollisionsState(false);
    EXPECT_TRUE(!glows(*face) && glows(*table));

    workSpace.setCheckCollisionsState(true);
    pushTable(75);
    EXPECT_FALSE(glows(*face));
    workSpace.rotateObject(table->getObjectId(), 90, 0, 0, true, false);
    EXPECT_TRUE(glows(*face));
    workSpace.finishObjectChanges();
    EXPECT_TRUE(!glows(*face) && glows(*table));
}
