#include "tests/workbench/commands/Home.h"

#include "model/Ground.h"
#include "model/TextureArea.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/CoatWallCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/projectfile/MaterialWriter.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/SceneNames.h"

#include <QFileDialog>
#include <QTemporaryDir>
#include <functional>

namespace Brenlix::TESTS {

using namespace COMMANDS;
using BASE::Vector3;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using Helper = WORKBENCH::ManipulationHelper;

namespace {

class Surfaces : public Home {
protected:
    std::vector<std::string> wornByBoardsAt(const BASE::Vector2& point) const {
        std::vector<std::string> ids;
        for (const PlanePtr& front : boardsAt(point))
            ids.push_back(wornBy(front));
        return ids;
    }
    static std::vector<std::string> wornByRevealsOf(const ObjectPtr& object) {
        return {wornBy(revealOf(object, 0)), wornBy(revealOf(object, 1)), wornBy(revealOf(object, 2)),
                wornBy(revealOf(object, 3))};
    }

    /// Answers the file dialog that `buildCoat` opens; an empty name cancels it.
    static bool buildCoat(CoatWallCmd& command, const QString& fileName) {
        QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
        QTimer user;
        QObject::connect(&user, &QTimer::timeout, [&] {
            auto* const dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            if (!dialog) return;
            user.stop();
            dialog->findChild<QWidget*>("fileNameEdit")->setProperty("text", fileName);
            fileName.isEmpty() ? dialog->reject() : static_cast<QDialog*>(dialog)->accept();
        });
        user.start(10);
        return command.buildCoat();
    }

    const std::string plaster = wornBy(innerFaceAt(NORTH)), parquet = wornBy(floor());
    const std::string standard; ///< the standard materials are not from the catalog
};

} // namespace

// Openings

TEST_F(Surfaces, anOpeningChangesBothFacesInPlace) {
    const PlanePtr face = innerFaceAt(SOUTH);
    const PlanePtr outerFace = wallAt(SOUTH)->getPlanesByType(MODEL::E_PLANE_OUTERWALL).at(0);
    const SmartPtr<BASE::Geometry> geometry = face->getGeometry();
    const double area = face->getArea(), outerArea = outerFace->getArea();

    const ObjectPtr second = putAtWall(door(), SOUTH, 0);
    EXPECT_EQ(face->getGeometry(), geometry);
    EXPECT_NEAR(face->getArea(), area - 90 * 200, 1);
    EXPECT_NEAR(outerFace->getArea(), outerArea - 90 * 200, 1);
    EXPECT_EQ(boardsAt(SOUTH).size(), 2u);
    EXPECT_EQ(second->getTranslation().zTrans(), 0) << "within the wall";
}

TEST_F(Surfaces, anOpeningThatCannotBeMadeChangesNothing) {
    const QStringList before = describe();
    EXPECT_FALSE(moveOpening(entrance, EAST)) << "the window is there";
    EXPECT_FALSE(moveOpening(entrance, {190, 150})) << "beyond the wall's end";
    EXPECT_TRUE(areSame(describe(), before));

    const auto lock = WORKBENCH::WorkSpaceLock::take(workSpace);
    DeleteObjectBreakthroughCmd close(pane);
    EXPECT_FALSE(Helper::deleteObjectBreakthrough(pane, &close, 0, true)) << "somebody else holds the lock";
    close.redo();
    close.undo();
    EXPECT_FALSE(close.getBreakthrough());
    EXPECT_TRUE(Helper::deleteObjectBreakthrough(pane, &close, lock.token(), true));
    EXPECT_GT(pane->getTranslation().zTrans(), 0) << "in front of the wall";
}

TEST_F(Surfaces, anOpeningIsAStepWhereNothingElseHappens) {
    const QStringList before = describe();
    for (const bool isInMacro : {false, true}) {
        auto close = std::make_unique<DeleteObjectBreakthroughCmd>(pane);
        ASSERT_TRUE(Helper::deleteObjectBreakthrough(pane, close.get(), 0, true));
        const QStringList closed = describe();
        const unsigned int token = isInMacro ? undoManager.beginMacro("Schließen", 0) : 0;
        EXPECT_TRUE(undoManager.pushUndoCommand(std::move(close), token));
        EXPECT_EQ(undoManager.endMacro(token), isInMacro);
        EXPECT_TRUE(areSame(describe(), closed));
        undo();
        EXPECT_TRUE(areSame(describe(), before));
        redo();
        EXPECT_TRUE(areSame(describe(), closed));
        undo();
    }
}

TEST_F(Surfaces, aCutThatIsUndoneCanBeMadeAgainElsewhere) {
    const QStringList before = describe();
    DeleteObjectBreakthroughCmd close(entrance);
    ASSERT_TRUE(Helper::deleteObjectBreakthrough(entrance, &close, 0, false));
    BuildObjectBreakthroughCmd cut(entrance);
    for (const double x : {200.0, 45 + wallAt(NORTH)->getRightThickness(), 300.0}) {
        cut.undo();
        entrance->setTranslation({x, 100, 9});
        BASE::Translation place;
        ASSERT_TRUE(Helper::buildObjectBreakthrough(entrance, &cut, &close, 0, place)) << x;
        EXPECT_EQ(place, BASE::Translation(x, 100, 0));
        describe(); // finds what the registry has lost or kept
    }
    cut.undo();
    close.undo();
    EXPECT_TRUE(areSame(describe(), before));
}

TEST_F(Surfaces, revealsKeepTheirMaterialsWhenTheWindowMoves) {
    paint(revealOf(pane, 2), 7);
    ASSERT_TRUE(moveOpening(pane, SOUTH));
    EXPECT_THAT(wornByRevealsOf(pane), ElementsAre(plaster, plaster, "7", plaster));
}

// Materials

TEST_F(Surfaces, theFloorGoesOnInADoorway) {
    const auto threshold = [this] { return wornBy(revealOf(entrance, 2)); };
    EXPECT_THAT(wornByRevealsOf(entrance), ElementsAre(plaster, plaster, parquet, plaster));
    EXPECT_EQ(wornBy(revealOf(pane, 2)), plaster) << "a sill";

    paint(innerFaceAt(NORTH), 2);
    EXPECT_THAT(wornByRevealsOf(entrance), ElementsAre("2", "2", parquet, "2"));
    paint(floor(), 3);
    EXPECT_THAT(wornByRevealsOf(entrance), ElementsAre("2", "2", "3", "2"));
    EXPECT_EQ(wornBy(revealOf(pane, 2)), plaster);
    undo();
    EXPECT_EQ(threshold(), parquet);

    // As homes have it that were stored before.
    revealOf(entrance, 2)->getGeometry()->setMaterialLayers({new BASE::MaterialLayer(material(2), 0)});
    ASSERT_TRUE(moveOpening(entrance, SOUTH));
    EXPECT_EQ(threshold(), parquet);
    undo();
    paint(floor(), 4);
    EXPECT_EQ(threshold(), "4");

    paint(revealOf(entrance, 2), 7);
    paint(floor(), 5);
    ASSERT_TRUE(moveOpening(entrance, SOUTH));
    EXPECT_EQ(threshold(), "7") << "the user's choice";
    paint(revealOf(entrance, 2), 0);
    EXPECT_EQ(threshold(), "5");
}

TEST_F(Surfaces, aWindowLeavesTheFloorBehindWhenItGoesUp) {
    const ObjectPtr glassDoor = putAtWall(window(), SOUTH, 0);
    for (const int material : {0, 3}) {
        if (material != 0) paint(floor(), material);
        const std::string ofFloor = wornBy(floor());
        EXPECT_THAT(wornByRevealsOf(glassDoor), ElementsAre(plaster, plaster, ofFloor, plaster));
        ASSERT_TRUE(moveOpening(glassDoor, SOUTH, 90));
        EXPECT_THAT(wornByRevealsOf(glassDoor), Each(plaster));
        ASSERT_TRUE(moveOpening(glassDoor, SOUTH, -90));
        EXPECT_THAT(wornByRevealsOf(glassDoor), ElementsAre(plaster, plaster, ofFloor, plaster));
    }
}

TEST_F(Surfaces, revealsFollowTheirWallUnlessTheyHaveAMaterialOfTheirOwn) {
    paint(revealOf(pane, 2), 7);
    revealOf(pane, 3)->getGeometry()->setMaterialLayers({});
    paint(wallAt(EAST)->getPlanesByType(MODEL::E_PLANE_TOPWALL).at(0), 1);
    EXPECT_EQ(wornBy(revealOf(pane, 0)), plaster);

    paint(innerFaceAt(EAST), 2);
    EXPECT_THAT(wornByRevealsOf(pane), ElementsAre("2", "2", "7", "2"));
    paint(innerFaceAt(EAST), 3);
    EXPECT_THAT(wornByRevealsOf(pane), ElementsAre("3", "3", "7", "3"));
    EXPECT_THAT(wornByRevealsOf(entrance), ElementsAre(plaster, plaster, parquet, plaster));
    paint(innerFaceAt(EAST), 0);
    EXPECT_THAT(wornByRevealsOf(pane), Each(standard));
    EXPECT_THAT(revealOf(pane, 2)->getGeometry()->getMaterial(0)->getName(),
                HasSubstr("DEFAULT_WALL_MATERIAL"));
    undo();
    EXPECT_THAT(wornByRevealsOf(pane), ElementsAre("3", "3", "7", "3"));
}

TEST_F(Surfaces, aWallWithoutItsMaterialIsAsBrightAsTheOthers) {
    addLight(POINT);
    workSpace.setSceneState(MOVE_STATE);
    lookFrom({0, 160, 100}, {0, 160, -150});
    const int before = ogre.readPixel(WIDTH / 2, HEIGHT / 2).lightness();
    paint(innerFaceAt(NORTH), 1);
    paint(innerFaceAt(NORTH), 0);
    EXPECT_NEAR(ogre.readPixel(WIDTH / 2, HEIGHT / 2).lightness(), before, 5);
}

TEST_F(Surfaces, whatWasNeverPaintedHasNoMaterialToRemove) {
    const QStringList before = describe();
    for (const PlanePtr& plane : {floor(), ceiling(), innerFaceAt(NORTH), innerFaceAt(EAST),
                                  boardsAt(NORTH).front(), revealOf(entrance, 0), revealOf(entrance, 2)}) {
        paint(plane, 0);
        EXPECT_FALSE(undoManager.canUndo()) << plane->getName();
    }
    EXPECT_TRUE(areSame(describe(), before));

    paint(boardsAt(NORTH).front(), 4);
    paint(floor(), 0);
    EXPECT_THAT(wornByBoardsAt(NORTH), Each(parquet));
    EXPECT_EQ(wornBy(floor()), parquet);

    paint(floor(), 3);
    for (const bool isStep : {true, false}) {
        workSpace.clearUndoStack(0);
        paint(floor(), 0);
        EXPECT_EQ(undoManager.canUndo(), isStep);
        EXPECT_EQ(wornBy(floor()), standard);
    }
}

TEST_F(Surfaces, boardsFollowTheFloorAndGetTheirOwnMaterialsBack) {
    paint(boardsAt(NORTH).back(), 4);
    for (const PlanePtr& face :
         dynamic_cast<MODEL::EndStrip*>(boardsAt(NORTH).back()->getParent())->getPlanes())
        EXPECT_EQ(wornBy(face), "4");
    paint(floor(), 5);
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre("5", "5"));
    paint(boardsAt(NORTH).front(), 0);
    EXPECT_THAT(boardsAt(NORTH)[0]->getGeometry()->getMaterial(0)->getName(),
                HasSubstr("DEFAULT_FLOOR_MATERIAL"));
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre(standard, "5"));

    // The right board is destroyed, and another one is made in its place.
    remove(entrance);
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre(standard));
    undo();
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre(standard, "5"));
    undo();
    undo();
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre(parquet, "4"));
    undo();
    EXPECT_THAT(wornByBoardsAt(NORTH), ElementsAre(parquet, parquet));
}

TEST_F(Surfaces, theGlowOfAMomentDoesNotComeBackWithUndo) {
    const QImage plain = picture();
    const std::function<void()> changes[] = {[this] { paint(innerFaceAt(NORTH), 1); },
                                             [this] {
                                                 putAtWall(window(), {80, -150}, 100);
                                             },
                                             [this] { remove(entrance); }};
    for (const auto& change : changes) {
        WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(innerFaceAt(NORTH), BASE::E_SG_COLLISION);
        ASSERT_FALSE(areSame(picture(), plain));
        change();
        undo();
        EXPECT_TRUE(areSame(picture(), plain));
    }
}

TEST_F(Surfaces, furtherLayersKeepTheirPlace) {
    BASE::Geometry& geometry = *ceiling()->getGeometry();
    geometry.addMaterialLayer(new BASE::MaterialLayer(material(1), 1));
    const SmartPtr<BASE::Material> first = geometry.getMaterial(0), second = geometry.getMaterial(1);
    paint(ceiling(), 2);
    EXPECT_EQ(wornBy(ceiling()), "2");
    EXPECT_EQ(geometry.getMaterial(1), second);
    undo();
    EXPECT_EQ(geometry.getMaterial(0), first);
    EXPECT_EQ(geometry.getMaterial(1), second);
}

TEST_F(Surfaces, aNewSurfaceLooksLikeARebuiltOneAndLeavesItsFurnitureInTheScene) {
    const SmartPtr<BASE::Material> mirror = material(3);
    mirror->addFeature(BASE::MIRRORING);
    mirror->setMirrorNormal({0, 1, 0});
    remove(entrance); // each of its reveals would be another mirror
    const ObjectPtr painting = putAtWall(box({60, 40, 4}), {100, -150}, 120);
    const auto stillPicture = [this] {
        workSpace.setSceneState(STILL_STATE);
        ogre.picture();
        return ogre.picture();
    };
    const auto hasMirror = [this] {
        return std::any_of(
            ogre.scene.getCameras().begin(), ogre.scene.getCameras().end(),
            [](const auto& camera) { return camera.first.find(WRAPPER::REFLECTION_CAMERA) == 0; });
    };
    const PlanePtr face = innerFaceAt(NORTH);
    const QImage plain = stillPicture();

    const struct {
        const char* name;
        SmartPtr<BASE::Material> material;
        bool isVisible;
    } cases[] = {{"colour", material(1), true}, {"mirror", mirror, true}, {"hidden", material(2), false}};
    for (const auto& [name, worn, isVisible] : cases) {
        SCOPED_TRACE(name);
        face->setVisibility(isVisible);
        WRAPPER::UpdateMapping::getInstance()->updatePlane(face, false);
        ogre.scene.getSceneNode(painting->getObjectId())
            ->getUserObjectBindings()
            .setUserAny("mark", Ogre::Any(1));

        push(new ChangePlaneMaterialCmd(face->getObjectId(), worn));
        EXPECT_TRUE(ogre.scene.getSceneNode(painting->getObjectId())
                        ->getUserObjectBindings()
                        .getUserAny("mark")
                        .has_value());
        const QImage changed = ogre.save(stillPicture(), name);
        EXPECT_FALSE(areSame(changed, plain));
        EXPECT_EQ(hasMirror(), worn == mirror);
        WRAPPER::UpdateMapping::getInstance()->updatePlane(face, true);
        EXPECT_TRUE(areSame(changed, stillPicture()));
    }
}

// Coats

TEST_F(Surfaces, aCoatSpansTwoPointsInFrontOfItsWall) {
    const QTemporaryDir folder;
    const SmartPtr<BASE::Material> tiles = material(1);
    tiles->setFixedBaseWidth(50);
    tiles->setFixedBaseHeight(25);
    tiles->setDiffuseTexture(new BASE::Texture);
    tiles->getDiffuseTexture()->setFileName("default_floor_diff.jpg");
    QFile file(folder.filePath("tiles.vlq"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(WORKBENCH::MaterialWriter::toDocument(*tiles));
    file.close();

    const PlanePtr face = innerFaceAt(SOUTH);
    lookFrom({0, 120, -100}, {0, 120, 150});
    for (const float gap : {0.1f, 0.2f}) {
        auto* const command = new CoatWallCmd(0, face->getObjectId());
        Vector3 point;
        bool found = false;
        command->getWorldSpacePoint({WIDTH / 2, HEIGHT / 2}, point, found);
        ASSERT_TRUE(found);
        EXPECT_NEAR(point.z(), 150, 0.01) << "the wall, and not an earlier coat";
        command->getWorldSpacePoint({-1, HEIGHT / 2}, point, found);
        EXPECT_FALSE(found);

        command->setStartPoint({60, 200, 150});
        command->setEndPoint({-40, 50, 150});
        command->setEndPoint({-900, 50, 150}); // beside the wall
        ASSERT_TRUE(buildCoat(*command, file.fileName()));
        push(command);

        MODEL::TextureArea& coat = *face->getTextureAreas().back();
        EXPECT_LT(coat.getWorldMin().distance({-40, 50, 150 - gap}), 0.01);
        EXPECT_LT(coat.getWorldMax().distance({60, 200, 150 - gap}), 0.01);
        const BASE::Texture& texture = *coat.getGeometry()->getMaterial(0)->getDiffuseTexture();
        EXPECT_NEAR(texture.getUScale(), 3, 0.001);
        EXPECT_NEAR(texture.getVScale(), 4, 0.001);
    }
}

TEST_F(Surfaces, anAbortedCoatLeavesNothing) {
    const QStringList before = describe();
    CoatWallCmd command(0, innerFaceAt(SOUTH)->getObjectId());
    command.setStartPoint({60, 200, 150});
    command.setEndPoint({-40, 50, 150});
    EXPECT_FALSE(buildCoat(command, ""));
    command.removeCoat();
    EXPECT_TRUE(areSame(describe(), before));
}

} // namespace Brenlix::TESTS
