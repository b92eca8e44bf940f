#include "workbench/floorconstruct/ConstructionSpace.h"
#include "globals/units/MeasurementManager.h"
#include "model/Ground.h"
#include "tests/support/Workbench.h"
#include "tests/support/printing.h"
#include "toolbox/EndstripHelper.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/SnapLineWidget.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/floorconstruct/snapping/CreateSnapper.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"

#include <QSignalSpy>
#include <QTranslator>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct TheConstructionSpace : testing::Test, TESTS::Workbench {
    ConstructionSpace& space = *ConstructionSpace::getInstance();
    WidgetManager& widgets = *WidgetManager::getInstance();
    OverlayWidgetManager& overlays = *OverlayWidgetManager::getInstance();

    std::string textOf(const char* name) const {
        return dynamic_cast<WIDGETS::TextWidget&>(*overlays.getWidgetByName(name)).getText();
    }
};

struct Shouting : QTranslator {
    bool isEmpty() const override { return false; }
    QString translate(const char*, const char* text, const char*, int) const override {
        return QString(text).toUpper();
    }
};

} // namespace

TEST_F(TheConstructionSpace, ClearsTheDrawingAndKeepsThePreview) {
    const unsigned int numWidgets = widgets.getNumWidgets(), numOverlays = overlays.getNumOverlayWidgets();
    buildRoom({{0, 0}, {300, 0}, {300, 300}, {0, 300}});
    EXPECT_EQ(space.getRoomCenter(), BASE::Vector3(150, 180, 150));
    const std::string wallId = construct().getConstructEdge(0)->getWallWidget()->getObjectId();
    construct().setWallThickness(33);
    space.getTopLevel()->setHeight(400);
    space.enableSnapping(false);

    space.clear();
    EXPECT_EQ(widgets.getNumWidgets(), numWidgets);
    EXPECT_EQ(overlays.getNumOverlayWidgets(), numOverlays);
    EXPECT_FALSE(ogre.scene.hasSceneNode(wallId));
    EXPECT_EQ(textOf(OverlayWidgetManager::AREA_LABEL), "Grundfläche: -");
    EXPECT_EQ(construct().getWallThickness(), 20);
    EXPECT_EQ(space.getTopLevel()->getHeight(), 270);
    EXPECT_TRUE(space.isSnappingEnabled());
    EXPECT_EQ(space.getRoomCenter(), BASE::Vector3());

    const ConstructioSpaceStaticElements& preview = space.getStaticElements();
    EXPECT_TRUE(widgets.getWidgetByName("STATIC_PREVIEW_WALLPOINT_WIDGET") ==
                preview.previewPoint->getWallPointWidget());
    EXPECT_TRUE(overlays.getOverlayWidgetById("STATIC_PREVIEW_WALLLENGTH_OVERLAY_WIDGET") ==
                preview.previewEdge->getLengthOverlay());
    EXPECT_TRUE(overlays.updateOverlayWidget(preview.previewAnglePoint->getAngleOverlay()));
}

TEST_F(TheConstructionSpace, TellsHowLargeABoardIsInARoomWithoutAnother) {
    const auto sizeOfNewBoard = [this] {
        const SmartPtr<MODEL::Plane> face = innerFaceAt({0, -150});
        const SmartPtr<MODEL::Breakthrough> formerDoor = new MODEL::Breakthrough(nullptr, face, nullptr);
        room()->getGround()->setEndStrips({});
        const SmartPtr<MODEL::BaseBoard> board =
            TOOLBOX::EndstripHelper::getInstance()->uniteEndStrips(formerDoor, {}, room()->getGround());
        return std::pair(board->getHeight(), board->getStrength());
    };
    buildRoom();
    space.getGuiStateDelegate()->baseboardHeightChanged(6);
    space.getGuiStateDelegate()->basebaordThicknessChanged(3);
    EXPECT_EQ(sizeOfNewBoard(), std::pair(6.0, 3.0));

    construct().setBaseBoardHeight(9);
    construct().setBaseBoardThickness(2);
    construct().setDirty(true);
    ASSERT_TRUE(workSpace.buildRoom());
    EXPECT_EQ(sizeOfNewBoard(), std::pair(9.0, 2.0));
}

TEST_F(TheConstructionSpace, GivesTheRoomTheHeightOfANewTopLevel) {
    const QSignalSpy told(space.getGuiStateDelegate(),
                          &FLOORCONSTRUCT::GuiStateDelegate::floorconstructSetOption);
    space.setTopLevel(new MODEL::Level(270, ""));
    EXPECT_EQ(told.size(), 0);
    space.setTopLevel(new MODEL::Level(250, ""));
    EXPECT_EQ(told.size(), 1);
    space.setTopLevel(nullptr);
    EXPECT_EQ(space.getTopLevel()->getHeight(), 250);
}

TEST_F(TheConstructionSpace, RewritesItsLabelsInANewUnitAndLanguage) {
    buildRoom();
    const SmartPtr<WIDGETS::WallLengthOverlayWidget> length =
        construct().getConstructEdge(0)->getLengthOverlay();
    const float narrow = length->getWidth();
    const std::string squareMetres = textOf(OverlayWidgetManager::AREA_LABEL);

    MeasurementManager::getInstance()->setPrefferedConstructionUnit(E_MU_FT);
    EXPECT_THAT(length->getText(), StartsWith("13'"));
    EXPECT_GT(length->getWidth(), narrow) << "the scene has measured the new text";
    EXPECT_THAT(squareMetres, HasSubstr("12"));
    EXPECT_THAT(textOf(OverlayWidgetManager::AREA_LABEL), HasSubstr("129"));
    EXPECT_EQ(
        textOf(OverlayWidgetManager::UNIT_LABEL),
        "Maße in: " +
            MeasurementManager::getInstance()->getMeasurementUnitName(E_MD_LINEAR, E_MU_FT).toStdString());

    Shouting translator;
    QCoreApplication::installTranslator(&translator);
    space.updateLanguage();
    EXPECT_THAT(textOf(OverlayWidgetManager::AREA_LABEL), StartsWith("GRUNDFLÄCHE: 129"));
    EXPECT_THAT(textOf(OverlayWidgetManager::UNIT_LABEL), StartsWith("MASSE IN: "));
}

TEST_F(TheConstructionSpace, ShowsAWallThatComesBackInTheUnitOfNow) {
    draw({{0, 0}, {400, 0}});
    undoManager.undo(0);
    MeasurementManager::getInstance()->setPrefferedConstructionUnit(E_MU_FT);
    undoManager.redo(0);
    EXPECT_THAT(construct().getConstructEdge(0)->getLengthOverlay()->getText(), StartsWith("13'"));
}

TEST_F(TheConstructionSpace, KeepsMarkersAndSnapLinesAtOneSizeOnTheScreenWithinLimits) {
    draw({{0, 0}});
    const FLOORCONSTRUCT::CreateSnapper snapper(&construct());
    const auto& line =
        static_cast<WIDGETS::SnapLineWidget&>(*widgets.getWidgetByType(WIDGETS::E_WT_SNAP_LINE).at(0));
    const struct {
        float centimetres;
        int pixels;
        float scale, strength;
    } cases[] = {{2000, 1000, 20, 3},
                 {100, 1000, 10, 0.15f},
                 {50, 1000, 10, 0.1f},
                 {10000, 500, 50, 5},
                 {1500, 0, 30, 4.5f}};
    for (const auto& row : cases) {
        space.getUpdateEventHandler()->handleResized({row.pixels, 100});
        space.getUpdateEventHandler()->handleOrthographicSizeChanged({row.centimetres, 100});
        for (const auto& marker : {construct().getConstructPoint(0)->getWallPointWidget(),
                                   space.getStaticElements().previewPoint->getWallPointWidget(),
                                   space.getStaticElements().markerWallPointWidget})
            EXPECT_EQ(ogre.scene.getSceneNode(marker->getObjectId())->getScale(),
                      Ogre::Vector3(row.scale, 1, row.scale));
        EXPECT_FLOAT_EQ(line.getThickness(), row.strength);
    }
}

TEST(TheConstructionSpaceBeforeItsStart, KeepsTheSizeOfTheViewForItsPreview) {
    ConstructionSpace& space = *ConstructionSpace::getInstance();
    space.getUpdateEventHandler()->handleResized({500, 400});
    space.getUpdateEventHandler()->handleOrthographicSizeChanged({1500, 1200});

    const TESTS::OgreScene ogre;
    space.initialize();
    EXPECT_EQ(space.getStaticElements().markerWallPointWidget->getScaling().xScale(), 30);
}
