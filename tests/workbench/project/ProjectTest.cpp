#include "workbench/project/Project.h"

#include "base/scene/Light.h"
#include "base/views/Camera.h"
#include "base/views/ContrastFilter.h"
#include "globals/settings/ConfigManager.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "tests/support/Workbench.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/WidgetManager.h"
#include "wrapper/scene/SceneNames.h"

#include <QSignalSpy>
#include <QTest>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using testing::ElementsAre;

namespace {

struct ProjectDocument : testing::Test, TESTS::Workbench {};

TEST_F(ProjectDocument, SaysOnceThatItHasChanged) {
    const QSignalSpy dirty(&project(), &Project::projectDirty), clean(&project(), &Project::projectClean);
    project().setProjectFileName("Küche", true);
    project().setDirty(true);
    EXPECT_EQ(dirty.size(), 1);
    EXPECT_EQ(project().getFloorplanName(), "Küche");

    project().setDirty(false);
    EXPECT_FALSE(project().isDirty(false) || project().isDirty(true));
    project().setDirty(true);
    EXPECT_EQ(dirty.size(), 2);
    EXPECT_EQ(clean.size(), 1);
}

TEST_F(ProjectDocument, ObeysOnlyTheHolderOfTheLock) {
    const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    EXPECT_FALSE(project().getFloorplan(0));
    EXPECT_FALSE(project().setFloorplan(nullptr, true, 0));
    EXPECT_FALSE(project().setFloorplanName("Other", true, 0));
    EXPECT_FALSE(project().clear(0));
    EXPECT_TRUE(project().writeModel("Other.vpk", 0, false).error);
    EXPECT_EQ(project().loadModel(QByteArray("<Project/>"), false, 0, false).second, "Workspace is locked.");

    EXPECT_FALSE(project().isDirty(false) || project().hasFile());
    ASSERT_TRUE(project().getFloorplan(lock.token()));
    EXPECT_NE(project().getFloorplanName(), "Other");
}

TEST_F(ProjectDocument, ClearingLeavesNothingOfTheOldProject) {
    buildRoom();
    const std::string lamp = floorplan()->getLights().at(0)->getObjectId(), floorId = floor()->getObjectId();
    project().setProjectId("17");
    project().setProjectVersion(5);
    project().setProjectCreationDate({2001, 2, 3});
    project().setProjectFileName("Old", true);
    project().setFile(true);
    project().setValidAutosave();
    project().setTopPlaneVisibility(false);
    project().setCameraOption(E_CO_ACTIVE, "0", true);

    ASSERT_TRUE(project().clear(0));
    EXPECT_EQ(project().getProjectId(), "0");
    EXPECT_EQ(project().getProjectVersion(), 0u);
    EXPECT_GT(project().getProjectCreationDate().year(), 2001);
    EXPECT_EQ(project().getProjectFileName(), ConfigManager::getInstance()->getStdProjectName());
    EXPECT_FALSE(project().hasFile() || project().isDirty(true) || project().hasValidAutosave());
    EXPECT_FALSE(project().hasFloorplan() || project().getActiveCamera() || project().getCamera(0));
    EXPECT_FALSE(ogre.scene.hasLight(WRAPPER::sceneLightName(lamp)) || ogre.scene.hasSceneNode(floorId));
    EXPECT_FALSE(project().getTopPlaneVisibility());
}

struct ProjectLights : testing::Test, TESTS::Workbench {
    ProjectLights() {
        buildRoom();
        project().removeAllLights();
        QObject::connect(&workSpace, &WorkSpace::workspaceSetOption, &listener,
                         [this](E_LightOption option) { options.push_back(option); });
    }

    std::vector<int> options;
    QObject listener;
};

TEST_F(ProjectLights, ALampIsAnnouncedShinesAndGoesAgain) {
    workSpace.getEnvironment()->enableSunLight(false);
    lookFrom({0, 150, 140}, {0, 0, -50});
    const auto brightness = [this] { return ogre.readPixel(WIDTH / 2, HEIGHT / 2).lightness(); };
    const int dark = brightness();

    project().addLightToRoomCenter(POINT);
    EXPECT_THAT(std::exchange(options, {}),
                ElementsAre(3, 2, 4, 5, 7, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19));
    const std::string id = floorplan()->getLights().at(0)->getObjectId();
    bool found = false;
    EXPECT_NEAR(project().getPositionOfLight(id, &found).y(), construct().getRoomHeight() * 2 / 3, 0.01);
    EXPECT_TRUE(found);
    EXPECT_GT(brightness(), dark + 15);

    project().activateLight(id, false);
    EXPECT_EQ(project().getLightColor(id, &found), QColor(Qt::black));
    EXPECT_NEAR(brightness(), dark, 2);

    project().activateLight(id, true);
    project().removeLight(id);
    EXPECT_THAT(options, ElementsAre(E_LO_REMOVE));
    EXPECT_NEAR(brightness(), dark, 2);
    EXPECT_FALSE(project().getLightColor(id, &found).isValid());
    EXPECT_FALSE(found);
}

TEST_F(ProjectLights, SevenFitAndGetMarkersWhileLightsAreMoved) {
    project().addLight(POINT, {0, 100, 0});
    EXPECT_TRUE(WidgetManager::getInstance()->getLightWidgets().empty());
    workSpace.setInputUsageHint(WorkSpace::E_IU_MOVE_LIGHT);
    for (int i = 1; i < 7; ++i)
        project().addLight(i % 2 ? SPOT : POINT, {20.0f * i, 100, 0});
    EXPECT_TRUE(messageBoxes.takeTitles().isEmpty());

    project().addLight(POINT, {});
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Information"));
    EXPECT_EQ(floorplan()->getLights().size(), 7u);
    EXPECT_EQ(WidgetManager::getInstance()->getLightWidgets().size(), 7u);
    project().removeLight(floorplan()->getLights().back()->getObjectId());
    EXPECT_EQ(WidgetManager::getInstance()->getLightWidgets().size(), 6u);
}

struct ProjectViews : testing::Test, TESTS::Workbench {
    ProjectViews() { buildRoom(); }

    bool isShown(const BASE::BaseObject& object) const {
        const std::string name = WRAPPER::entityName(WRAPPER::lodNodeName(FULL, object.getObjectId()));
        const Ogre::Entity* const entity = ogre.scene.hasEntity(name) ? ogre.scene.getEntity(name) : nullptr;
        return entity && entity->isInScene() && entity->getVisible();
    }
    bool isShown(MODEL::E_PlaneType type) const {
        return isShown(*wallAt({0, 150})->getPlanesByType(type).at(0));
    }

    QByteArray store() {
        QTest::qSleep(2); // the time is the id
        EXPECT_TRUE(project().storeActiveNavigation());
        return project().getCameras().back()->getId();
    }
};

TEST_F(ProjectViews, OuterWallsAndSkyAreSeenFromInsideOnly) {
    const Environment& environment = *workSpace.getEnvironment();
    lookFrom({0, 150, 0}, {0, 150, -100});
    EXPECT_TRUE(isShown(MODEL::E_PLANE_OUTERWALL) && environment.getEnvironmentVisible());
    lookFrom({0, 300, 700}, {0, 0, 0});
    EXPECT_FALSE(isShown(MODEL::E_PLANE_OUTERWALL) || environment.getEnvironmentVisible());

    project().setOverrideOuterWallsVisible(true);
    lookFromAbove();
    EXPECT_TRUE(isShown(MODEL::E_PLANE_OUTERWALL) && environment.getSatelliteViewActive());
    project().setOverrideOuterWallsVisible(false);
    EXPECT_FALSE(isShown(MODEL::E_PLANE_OUTERWALL));
}

TEST_F(ProjectViews, TopsOfWallsAndSkirtingBoardsFollowTheirSwitches) {
    const SmartPtr<MODEL::Plane> board = room()->getGround()->getEndStrips().at(0)->getPlanes().at(0);
    for (const bool visible : {false, true}) {
        project().setTopPlaneVisibility(visible);
        project().setEndStripVisibility(visible);
        project().updateTopPlaneVisibility();
        project().updateEndStripVisibility();
        EXPECT_EQ(isShown(MODEL::E_PLANE_TOPWALL), visible);
        EXPECT_EQ(isShown(*board), visible);
    }
}

TEST_F(ProjectViews, StoredViewsShowWhatWasSeenWhereverTheUserIsNow) {
    putOnFloor(catalogObject(1001), {0, -90});
    lookFrom({100, 150, 120}, {0, 40, -90});
    const QByteArray inside = store();
    lookFromAbove();
    const QByteArray above = store();
    lookFrom({0, 400, 800}, {0, 0, 0});

    const auto previews = project().getAllCameraPreviewImages(), images = project().getAllCameraImages(600);
    for (const QByteArray& id : {inside, above}) {
        EXPECT_EQ(ogre.save(previews[id], id == inside ? "inside" : "above").size(), QSize(600, 600));
        EXPECT_EQ(images[id], previews[id]);
    }
    EXPECT_NE(images[inside], images[above]);
    EXPECT_FALSE(isShown(MODEL::E_PLANE_OUTERWALL) || workSpace.getEnvironment()->getSatelliteViewActive());
}

TEST_F(ProjectViews, CamerasAreFoundByTheirIdsAlsoAfterOthersWereDeleted) {
    const QByteArray first = store(), second = store(), third = store();
    ASSERT_TRUE(project().deleteCamera(first));
    project().setCameraOption(E_CO_ACTIVE, second, true);
    EXPECT_EQ(workSpace.getSceneState(), PHOTO_STATE);

    auto* const filter = new BASE::ContrastFilter;
    project().getCamera(second)->addFilterBack(filter);
    FilterEvent event;
    event.setType(E_FLT_CONTRAST);
    event.setOption(E_FLO_CONTRAST_GAMMA);
    event.setValue(0.25);
    event.setFilterIndex(0);
    project().handleFilterEvent(&event);
    EXPECT_EQ(filter->getGamma(), 0.25);

    ASSERT_TRUE(project().deleteCamera(second));
    EXPECT_FALSE(project().getActiveCamera());
    EXPECT_FALSE(project().deleteCamera(second) || project().deleteCamera(1) || project().deleteCamera(-1));
    EXPECT_EQ(project().getCamera(0)->getId(), third);
    project().setCameraOption(E_CO_ACTIVE, {}, false);
    EXPECT_EQ(workSpace.getSceneState(), AO_STILL_STATE);
}

} // namespace
