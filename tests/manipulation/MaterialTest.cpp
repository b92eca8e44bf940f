#include "model/EndStrip.h"
#include "rozozodozeri/MaterialHandler.h"
#include "tests/manipulation/Drags.h"
#include "tests/support/files.h"
#include "workbench/scene/StaticNames.h"

#include <QFile>
#include <gmock/gmock.h>

namespace Brenlix {
namespace {

using BASE::Vector3;
using PlanePtr = SmartPtr<MODEL::Plane>;
using testing::ElementsAre;

constexpr int WALNUT = 2001, MARBLE = 2006, BRICK = 2010, PINE_PANELS = 2015;

const Vector3 ON_FLOOR(0, 0, -120), ON_WALL(0, 120, -150), ON_BOARD(0, 3, -149), ON_CEILING(0, 270, -120);

struct Materials : testing::Test, TESTS::Drags {
    Materials() { workSpace.setWorkingMode(WorkSpace::E_WM_WALLS_AND_FLOORS); }
    void TearDown() override { EXPECT_EQ(leftBehind(), ""); }

    static std::string wornBy(const PlanePtr& plane) {
        return plane->getGeometry()->getMaterial(0)->getCatalogId();
    }

    const PlanePtr wall = innerFaceAt({0, -150});
};

TEST_F(Materials, ADropDressesTheSurfaceInOneUndoStep) {
    const std::tuple<int, Vector3, PlanePtr> cases[] = {
        {WALNUT, ON_FLOOR, floor()}, {BRICK, ON_WALL, wall}, {PINE_PANELS, ON_CEILING, ceiling()}};
    for (const auto& [id, point, plane] : cases) {
        SCOPED_TRACE(id);
        const std::string before = wornBy(plane);
        project().setDirty(false);
        ASSERT_TRUE(drop(materialUrl(id), point));
        EXPECT_EQ(wornBy(plane), std::to_string(id));
        EXPECT_EQ(undoManager.undoText(), "Umgestalten der Wand.");
        EXPECT_TRUE(isDirty());
        undo();
        EXPECT_EQ(wornBy(plane), before);
        EXPECT_FALSE(glows(*plane));
        redo();
        EXPECT_EQ(wornBy(plane), std::to_string(id));
    }
    ogre.save("dropped-materials");

    project().setDirty(false);
    ASSERT_TRUE(drop(materialUrl(PINE_PANELS), ON_WALL));
    EXPECT_TRUE(isDirty()) << "also when the file was on the disk";
}

TEST_F(Materials, TheSurfaceUnderThePointerShowsWhetherItTakesTheMaterial) {
    EXPECT_TRUE(hover(materialUrl(WALNUT), ON_FLOOR));
    EXPECT_GT(glowOf(*floor()).greenF(), glowOf(*floor()).redF());

    EXPECT_FALSE(dragTo(pixelOf(ON_WALL)));
    EXPECT_GT(glowOf(*wall).redF(), glowOf(*wall).greenF());
    EXPECT_FALSE(glows(*floor()));

    EXPECT_TRUE(dragTo(pixelOf(ON_BOARD)));
    ASSERT_FALSE(wall->getEndStrips().empty());
    for (const PlanePtr& face : wall->getEndStrips().front()->getPlanes())
        EXPECT_TRUE(glows(*face));
    EXPECT_FALSE(glows(*wall));

    dragTo(pixelOf(ON_WALL));
    dropAt(pixelOf(ON_WALL));
    EXPECT_FALSE(undoManager.canUndo());
    EXPECT_FALSE(glows(*wall));
}

TEST_F(Materials, ASillTakesEveryMaterialAndThePaneNone) {
    const ObjectPtr pane = putAtWall(box({100, 100, 1}, new MODEL::Window(nullptr)), {0, -150}, 40);
    EXPECT_TRUE(hover(materialUrl(WALNUT), {0, pane->getWorldMin().y(), -153}));
    EXPECT_FALSE(glows(*floor()));

    EXPECT_TRUE(dragTo(pixelOf(ON_FLOOR)));
    EXPECT_FALSE(dragTo(pixelOf((pane->getWorldMin() + pane->getWorldMax()) * 0.5f)));
    EXPECT_FALSE(glows(*floor()));
    dragLeave();
}

TEST_F(Materials, ADragThatIsBrokenOffChangesNothing) {
    const std::function<void()> endings[] = {[&] { dragLeave(); }, [&] { escape(); }, [&] { loseFocus(); }};
    for (const auto& end : endings) {
        ASSERT_TRUE(hover(materialUrl(BRICK), ON_WALL));
        end();
        EXPECT_FALSE(driver.isRunning() || glows(*wall) || undoManager.canUndo() || isDirty());
        EXPECT_EQ(leftBehind(), "");
    }
    for (const QUrl& model : {modelUrl(1001), QUrl::fromLocalFile("/home/chair.kmz")}) {
        EXPECT_FALSE(hover(model, ON_WALL));
        EXPECT_FALSE(driver.isRunning());
        EXPECT_THAT(statusMessage().toStdString(), testing::HasSubstr("„Einrichten“"));
    }
}

TEST_F(Materials, TheAddressInTheHtmlComesFirst) {
    data.setUrls({materialUrl(BRICK)});
    data.setHtml("<img DATA-METADATA=\"" + materialUrl(MARBLE).toString() + "?a=1&amp;b=2\">");
    ASSERT_TRUE(dragEnter(data, pixelOf(ON_WALL)) && dragTo(pixelOf(ON_WALL)) && dropAt(pixelOf(ON_WALL)));
    EXPECT_EQ(wornBy(wall), std::to_string(MARBLE));
}

TEST_F(Materials, TheUserIsToldOfAMaterialThatCannotBeHad) {
    const ROZOZODOZERI::MaterialHandler catalog;
    QFile damaged(catalog.getMaterialMetaData(materialUrl(MARBLE))->getLocalPath());
    ASSERT_TRUE(damaged.open(QIODevice::WriteOnly) && damaged.write("no material") && damaged.flush());
    QFile::remove(catalog.getMaterialMetaData(materialUrl(BRICK))->getLocalPath());
    server.stop();

    drop(materialUrl(MARBLE), ON_WALL);
    drop(materialUrl(BRICK), ON_WALL);
    EXPECT_THAT(messageBoxes.takeTitles(), ElementsAre("Materialfehler", "Downloadfehler"));
    EXPECT_FALSE(glows(*wall) || undoManager.canUndo() || isDirty());

    TESTS::writeFile(damaged.fileName(), "no material");
    server.start();
    drop(materialUrl(MARBLE), ON_WALL);
    EXPECT_EQ(wornBy(wall), std::to_string(MARBLE)) << "fetched again";
}

TEST_F(Materials, ADropWithoutADragDressesAndTheRemovingToolUndresses) {
    data.setUrls({materialUrl(BRICK)});
    send(QDropEvent(pixelOf(ON_WALL), Qt::CopyAction, &data, Qt::LeftButton, Qt::NoModifier));
    ASSERT_EQ(wornBy(wall), std::to_string(BRICK));

    useTool(WorkSpace::E_IU_MOVE_LIGHT);
    click(pixelOf(ON_WALL));
    EXPECT_EQ(wornBy(wall), std::to_string(BRICK));

    useTool(WorkSpace::E_IU_REMOVE_TEXTURE);
    project().setDirty(false);
    click(pixelOf(ON_WALL));
    EXPECT_THAT(wall->getGeometry()->getMaterial(0)->getName(),
                testing::HasSubstr(WORKBENCH::DEFAULT_WALL_MATERIAL));
    EXPECT_TRUE(isDirty());
    undo();
    EXPECT_EQ(wornBy(wall), std::to_string(BRICK));
}

} // namespace
} // namespace Brenlix
