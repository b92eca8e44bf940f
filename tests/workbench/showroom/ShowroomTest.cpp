#include "base/views/Camera.h"
#include "base/views/CameraCubeMap.h"
#include "globals/settings/PresetManager.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/support/Workbench.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/Project.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/showroom/JsonIdMapGenerator.h"
#include "workbench/showroom/SceneImageGenerator.h"
#include "workbench/showroom/cubeCameras.h"
#include "workbench/showroom/standpoint.h"
#include "wrapper/picking/BackwardMapping.h"

#include <OgreOverlayManager.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::WORKBENCH;
using BASE::Vector3;
using Images = QVector<QImage>;

namespace {

QImage filled(QRgb color, int size = 33) {
    QImage image(size, size, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

/// The six faces as a cross, in which they meet at their edges.
QImage unfolded(const Images& faces) {
    const int size = faces.at(0).width();
    QImage cross(4 * size, 3 * size, QImage::Format_RGB32);
    cross.fill(Qt::black);
    const QPoint places[] = {{1, 1}, {3, 1}, {0, 1}, {2, 1}, {1, 0}, {1, 2}};
    QPainter painter(&cross);
    for (int face = 0; face < 6; ++face)
        painter.drawImage(places[face] * size, faces.at(face));
    return cross;
}

/// The items of a map, by their object ids.
std::map<std::string, QJsonObject> itemsOf(const QString& map) {
    std::map<std::string, QJsonObject> items;
    const QJsonDocument json = QJsonDocument::fromJson(map.section('\'', 1, 1).toUtf8());
    for (const QJsonValue red : json["RED"].toArray())
        for (const QJsonValue green : red["GREEN"].toArray())
            for (const QJsonValue item : green["BLUE"].toArray())
                items[item["ObjectId"].toString().toStdString()] = item.toObject();
    return items;
}

struct Showroom : testing::Test, TESTS::Workbench {
    Showroom() { buildRoom(); }

    SceneImageGenerator generator() const { return SceneImageGenerator(&project()); }

    QRgb indexColorOf(const BASE::BaseObject& object) const {
        const BASE::Color color =
            workSpace.getModelRegistry()->getBaseObjectIdColorMap().at(object.getObjectId());
        return qRgb(color.red(), color.green(), color.blue());
    }

    static NAVIGATION::Navigation& navigation() {
        return *NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation();
    }
};

TEST_F(Showroom, PhotosHaveTheSizeThatWasAskedFor) {
    const std::pair<SceneImageGenerator::Settings, QSize> cases[] = {
        {{}, {WIDTH, HEIGHT}},
        {{{E_OV_ASPECT_RATIO, 1.0f}}, {HEIGHT, HEIGHT}},
        {{{E_OV_ASPECT_RATIO, 2.0f}}, {WIDTH, WIDTH / 2}},
        {{{E_OV_MIN_WIDTH, 100}, {E_OV_MIN_HEIGHT, 600}}, {800, 600}},
        {{{E_OV_ASPECT_RATIO, 1.0f}, {E_OV_MIN_WIDTH, 500}}, {500, 500}},
    };
    for (const auto& [settings, size] : cases)
        EXPECT_EQ(generator().getActiveNavigationCameraImage(E_OI_ID, settings).size(), size);
    EXPECT_EQ(generator().getActiveNavigationCameraImage(200, E_OI_ID, {}).size(), QSize(200, 150));

    EXPECT_TRUE(generator().getActiveNavigationCameraImage(0, E_OI_ID, {}).isNull());
    EXPECT_TRUE(SceneImageGenerator(nullptr).getActiveNavigationCameraImage(200, E_OI_ID, {}).isNull());
    lookFromAbove();
    EXPECT_TRUE(generator().getActiveNavigationCameraCubeMapImages(64, E_OI_ID, {}).isEmpty());
}

TEST_F(Showroom, APhotoShowsEverythingWhereTheViewShowsIt) {
    const ObjectPtr crate = putOnFloor(box({40, 20, 40}), {50, -30});
    const auto expectCrateAsInTheView = [&](const char* view) {
        const QImage photo = generator().getActiveNavigationCameraImage(E_OI_ID, {});
        double x, y;
        WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen({50, 20, -30}, x, y);
        ASSERT_TRUE(photo.valid(int(x), int(y))) << view;
        EXPECT_EQ(photo.pixel(int(x), int(y)), indexColorOf(*crate)) << view;
    };
    lookFrom({-120, 160, 110}, {0, 0, 0});
    expectCrateAsInTheView("oblique");
    NAVIGATION::AdjustmentSettings down{0, 240, 0, 30, 90};
    navigation().resetCamera(down);
    expectCrateAsInTheView("straight down");
    lookFromAbove();
    expectCrateAsInTheView("plan");
}

TEST_F(Showroom, OnAFineScreenAPhotoHasAllThePixelsOfTheView) {
    Ogre::OverlayManager::getSingleton().setPixelRatio(2);
    EXPECT_EQ(generator().getActiveNavigationCameraImage(E_OI_ID, {}).size(), QSize(WIDTH, HEIGHT));
}

TEST_F(Showroom, WhatIsBehindAWallOfTheHouseIsSeenFromOutsideOnly) {
    // An L. From one wing one sees the outside of the other through a glazed door.
    workSpace.clear(true, 0);
    buildRoom({{-400, -300}, {400, -300}, {400, 0}, {0, 0}, {0, 400}, {-400, 400}});
    putAtWall(catalogObject(1032), {130, 0}, 0);
    const Vector3 behindTheWall(-100, 100, 200);
    const auto shoot = [&](const Vector3& eye) {
        lookFrom(eye, behindTheWall);
        return Images{generator().getActiveNavigationCameraImage(E_OI_COLOR, {})} +
               generator().getActiveNavigationCameraCubeMapImages(256, E_OI_COLOR, {});
    };
    const Vector3 inside(300, 150, -150), outside(300, 150, 300), above(0, 900, 200);
    const Images empty[] = {shoot(inside), shoot(outside), shoot(above)};
    putOnFloor(box({100, 200, 100}), {behindTheWall.x(), behindTheWall.z()});
    ogre.save(empty[0].first(), "inside");
    EXPECT_EQ(shoot(inside), empty[0]);
    EXPECT_NE(ogre.save(shoot(outside).first(), "outside"), empty[1].first());
    EXPECT_NE(ogre.save(shoot(above).first(), "above"), empty[2].first());
}

TEST_F(Showroom, AShotShowsNoToolsAndLeavesTheSceneAsItWas) {
    const ObjectPtr sofa = putOnFloor(catalogObject(1001), {0, -90});
    lookFrom({120, 170, 140}, {-20, 90, -60});
    const QImage plain = ogre.save(generator().getActiveNavigationCameraImage(E_OI_COLOR, {}), "photo");

    workSpace.setInputUsageHint(WorkSpace::E_IU_MOVE_LIGHT);
    workSpace.select(sofa);
    workSpace.setSceneState(STILL_STATE);
    const QImage view = ogre.save("view");
    EXPECT_EQ(generator().getActiveNavigationCameraImage(E_OI_COLOR, {}), plain);
    EXPECT_EQ(generator().getCameraCubeMapImagesFromRoomCenter(32, E_OI_DEPTH, {}).size(), 6);
    EXPECT_FALSE(generator().getActiveNavigationCameraImage(32, E_OI_NORMAL, {}).isNull());

    EXPECT_TRUE(workSpace.isSelected(sofa) && project().getOuterWallsVisible());
    EXPECT_EQ(workSpace.getSceneState(), STILL_STATE);
    EXPECT_TRUE(WidgetManager::getInstance()->getLightWidgets().size() == 1);
    EXPECT_EQ(ogre.picture(), view);
}

TEST_F(Showroom, TheMapNamesWhatARayMeetsInThatDirection) {
    const std::vector<ObjectPtr> seen = {putOnFloor(catalogObject(1001), {0, -100}),
                                         putOnFloor(catalogObject(1004), {60, 125}),
                                         putAtWall(catalogObject(1030), {200, 0}, 120)};
    putAtWall(catalogObject(1033), {-200, 0}, 90);
    const ObjectPtr hidden = putOnFloor(catalogObject(1026), {-150, 100});
    putOnFloor(box({60, 100, 60}), {-150, 100});
    lookFrom({-40, 150, 20}, {60, 100, -100});

    for (const bool atCamera : {true, false}) {
        const auto shoot = [&](E_OffscreenImage kind) {
            return atCamera ? generator().getActiveNavigationCameraCubeMapImages(256, kind, {})
                            : generator().getCameraCubeMapImagesFromRoomCenter(256, kind, {});
        };
        const Images colors = shoot(E_OI_COLOR), indices = shoot(E_OI_ID);
        ogre.save(unfolded(colors), atCamera ? "camera" : "centre");
        JsonIdMapGenerator maker(&workSpace, colors, indices, atCamera);
        const auto items = itemsOf(maker.getBaseObjectIDMap());
        EXPECT_EQ(maker.getColorImages(), colors);
        EXPECT_FALSE(items.count(hidden->getObjectId()));

        const CubeCamera camera = atCamera ? *cubeCameraOf(&navigation()) : CubeCamera{{}, {0, 175, 0}};
        for (const ObjectPtr& object : seen) {
            const QJsonObject item = items.at(object->getObjectId());
            EXPECT_EQ(item["CatalogId"].toString().toStdString(), object->getCatalogId());
            const BASE::Vector2 angles(item["center"][0].toDouble(), item["center"][1].toDouble());
            const Vector3 direction = camera.orientation.rotate(
                BASE::CubeMap().transformFromSphereCoordinatesToSphereVector(angles));
            const auto hit = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
                camera.position, direction, true, {}, true, nullptr);
            EXPECT_EQ(hit.objectId, object->getObjectId());
        }
    }
}

TEST(Standpoint, IsInTheRoomAndClearOfWhatStandsThere) {
    const QPolygonF square({{0, 0}, {500, 0}, {500, 500}, {0, 500}});
    const QPolygonF angle({{0, 0}, {900, 0}, {900, 200}, {200, 200}, {200, 900}, {0, 900}});
    const QPolygonF cupboard({{0, 0}, {90, 0}, {90, 90}, {0, 90}});
    const QRectF wardrobe(0, 0, 100, 500), lamp(230, 230, 40, 40), corner(0, 0, 200, 200);
    const struct {
        QPolygonF room;
        QPointF middle;
        std::vector<QRectF> obstacles;
        double space; ///< on each side
    } cases[] = {
        {square, {250, 250}, {wardrobe, lamp}, 75},
        {angle, {318, 318}, {}, 75},
        {angle, {318, 318}, {corner}, 75},
        {cupboard, {45, 45}, {{10, 10, 70, 70}}, 1},
    };
    for (const auto& [room, middle, obstacles, space] : cases) {
        const QPointF place = standpointIn(room, middle, obstacles, 80);
        for (const QPointF& side : {QPointF(space, 0), {-space, 0}, {0, space}, {0, -space}}) {
            SCOPED_TRACE(testing::Message() << place.x() << ' ' << place.y());
            EXPECT_TRUE(room.containsPoint(place + side, Qt::OddEvenFill));
            for (const QRectF& obstacle : obstacles)
                EXPECT_TRUE(room == cupboard || !obstacle.contains(place + side));
        }
    }
    EXPECT_EQ(standpointIn(square, {250, 250}, {wardrobe}, 80), QPointF(250, 250));
}

TEST(Standpoint, LooksAtMostOfTheFurnitureOrElseIntoTheFarthestCorner) {
    const QPolygonF room({{0, 0}, {600, 0}, {600, 400}, {0, 400}}),
        withPartition({{0, 0}, {100, 0}, {100, 300}, {110, 300}, {110, 0}, {600, 0}, {600, 400}, {0, 400}});
    const QRectF carpet(200, 100, 200, 200), chair(0, 180, 40, 40), bed(0, 100, 90, 200),
        cupboards[] = {{540, 0, 60, 100}, {540, 100, 60, 100}, {540, 200, 60, 100}};
    const struct {
        QPolygonF room;
        QPointF place;
        std::vector<QRectF> furniture;
        QPointF target;
    } cases[] = {
        {room, {250, 150}, {}, {600, 400}},
        {room, {300, 200}, {carpet, chair}, chair.center()},
        {room, {300, 200}, {chair, carpet, cupboards[0], cupboards[1], cupboards[2]}, cupboards[1].center()},
        {withPartition, {400, 200}, {bed, cupboards[0]}, cupboards[0].center()},
    };
    for (const auto& [outline, place, furniture, target] : cases)
        EXPECT_EQ(firstLookFrom(place, outline, furniture), target);
}

TEST_F(Showroom, VisitorsSeeWhatTheWalkerSeesOrElseTheFurniture) {
    putOnFloor(catalogObject(1001), {0, 120});
    const auto ahead = [this] { return cubeCameraForVisitors(&navigation()).orientation.rotate({0, 0, -1}); };
    lookFrom({0, 900, 400}, {0, 0, 0});
    EXPECT_GT(ahead().z(), 0.99);
    lookFrom({50, 200, 0}, {-100, 100, 0});
    EXPECT_LT(ahead().x(), -0.99) << "in the room";
    lookFromAbove();
    EXPECT_GT(ahead().z(), 0.99);
    NAVIGATION::NavigationHandler::getInstance()->setMetapherActive(NAVIGATION::E_NM_WALK);
    NAVIGATION::AdjustmentSettings west{0, 160, 0, -90};
    navigation().resetCamera(west);
    EXPECT_LT(ahead().x(), -0.99);
}

TEST_F(Showroom, TheMiddleOfTheRoomIsMeantAsItIsButVisitorsStandClear) {
    putOnFloor(box({60, 200, 60}), {0, 0});
    const std::pair<float, float> roomsAndEyes[] = {{10, 5}, {100, 80}, {195, 175}, {250, 175}};
    for (const auto& [roomHeight, eyes] : roomsAndEyes) {
        construct().setRoomHeight(roomHeight);
        EXPECT_EQ(generator().getCameraCubeMapImagesFromRoomCenter(32, E_OI_DEPTH, {}),
                  generator().getCameraCubeMapImagesFromPosition(0, eyes, 0, 32, E_OI_DEPTH, {}));
        EXPECT_EQ(JsonIdMapGenerator(&workSpace, {}, {}, false).getBaseObjectIDMap(),
                  JsonIdMapGenerator(&workSpace, {}, {}, CubeCamera{{}, {0, eyes, 0}}).getBaseObjectIDMap());
    }
    const Vector3 place = cubeCameraForVisitors(nullptr).position;
    EXPECT_GE(std::max(std::abs(place.x()), std::abs(place.z())), 30 + 50);
}

TEST_F(Showroom, ShowsTheRoomAlsoWhileItsPlanIsEdited) {
    const auto shoot = [this] {
        return generator().getCameraCubeMapImagesFromRoomCenter(64, E_OI_COLOR, {});
    };
    const Images inRoom = shoot();
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN));
    EXPECT_EQ(shoot(), inRoom);
    EXPECT_EQ(workSpace.getSceneState(), WALL_CONSTRUCTION_STATE);
}

TEST_F(Showroom, TheFacesMeetWithoutASeam) {
    constexpr int SIZE = 256;
    const QImage cross = unfolded(generator().getCameraCubeMapImagesFromRoomCenter(SIZE, E_OI_COLOR, {}));
    for (const int seam : {SIZE, 2 * SIZE, 3 * SIZE}) {
        int difference = 0;
        for (int y = SIZE; y < 2 * SIZE; ++y)
            difference += qAbs(qGray(cross.pixel(seam, y)) - qGray(cross.pixel(seam - 1, y)));
        EXPECT_LT(difference, 2 * SIZE) << "at " << seam;
    }
}

TEST_F(Showroom, WhatIsOutdoorsIsNoObject) {
    const Images faces = generator().getCameraCubeMapImagesFromPosition(0, 170, 900, 32, E_OI_ID, {});
    EXPECT_EQ(faces.at(E_CS_BACK - 1), filled(qRgb(255, 255, 255), 32));
}

TEST_F(Showroom, TheMapHasItsExactText) {
    ModelRegistry& registry = *workSpace.getModelRegistry();
    registry.clear();
    const Images white(6, filled(qRgb(255, 255, 255)));
    EXPECT_EQ(JsonIdMapGenerator(&workSpace, {}, white, false).getBaseObjectIDMap(),
              R"(var objectIdMap = '{"RED":[]}';)");

    const ObjectPtr point = box({0, 0, 0});
    point->setCatalogId("1003");
    point->setTranslation({1002.5, 175, 0});
    registry.registerObject(point);
    registry.updateBaseObjectIndexColors();
    Images indices = white;
    indices[E_CS_LEFT - 1].setPixel(16, 0, qRgb(0, 0, 0)); // half way up to the zenith
    EXPECT_EQ(
        JsonIdMapGenerator(&workSpace, {}, indices, false)
            .getBaseObjectIDMap()
            .replace("-0.000", "0.000")
            .toStdString(),
        R"(var objectIdMap = '{"RED":[{"cValue":0 , "GREEN":[{"cValue":0, "BLUE":[{"cValue":0,"ObjectId":")" +
            point->getObjectId() +
            R"(","CatalogId":"1003","Type":"Object","center":[-1.571,0.785],"distance":0.500, "bB":[)" +
            QString("1.571,0.000,").repeated(8).chopped(1).toStdString() + "]}]}]}]}';");

    floor()->getGeometry()->getMaterial(0)->setCatalogId("oak");
    registry.registerPlane(floor());
    registry.registerPlaneMaterial(floor());
    registry.updateBaseObjectIndexColors();
    const QJsonObject material = itemsOf(JsonIdMapGenerator(&workSpace, {}, {}, false).getBaseObjectIDMap())
                                     .at(floor()->getObjectId());
    EXPECT_EQ(material["Type"], "Material");
    EXPECT_EQ(material["CatalogId"], "0");
    EXPECT_FALSE(material.contains("bB"));
}

TEST_F(Showroom, ACentroidIsTheMeanDirectionOfItsPixelsOnAllFaces) {
    const ObjectPtr table = putOnFloor(catalogObject(1003), {0, 0});
    workSpace.getModelRegistry()->updateBaseObjectIndexColors();
    constexpr int SIZE = 37;
    const BASE::CubeMap cube;
    Images indices(6, filled(qRgb(255, 255, 255), SIZE));
    Vector3 sum;
    for (int face = 0; face < 6; ++face)
        for (int y = 0; y < 5 * face + 3; ++y)
            for (int x = 2 * face + y; x < SIZE; ++x) {
                indices[face].setPixel(x, y, indexColorOf(*table));
                sum += cube.transformUVCoordsToSphereVector(BASE::Vector2(x, y) / (SIZE - 1),
                                                            E_CubeSide(face + 1));
            }
    const QString map = JsonIdMapGenerator(&workSpace, {}, indices, false).getBaseObjectIDMap();
    const QJsonArray center = itemsOf(map).at(table->getObjectId())["center"].toArray();
    EXPECT_EQ(BASE::Vector2(center[0].toDouble(), center[1].toDouble()),
              cube.transformFromSphereVectorToSphereCoordiantes(sum));
}

TEST_F(Showroom, MarksShowWhereTheMapBelievesTheObjectsToBe) {
    putAtWall(catalogObject(1030), {0, -150}, 140);
    putOnFloor(catalogObject(1003), {0, 0});
    for (const E_PresetValue mark :
         {E_PV_RENDER_CENTER_POINT, E_PV_RENDER_CENTROID_POINT, E_PV_RENDER_OBJECT_BOUNDS})
        const_cast<QVariant&>(PresetManager::getPreset(mark)) = true;
    const Images indices = generator().getCameraCubeMapImagesFromRoomCenter(256, E_OI_ID, {});
    Images colors = generator().getCameraCubeMapImagesFromRoomCenter(256, E_OI_COLOR, {});
    colors[E_CS_BOTTOM - 1] = {}; // where the table is

    JsonIdMapGenerator maker(&workSpace, colors, indices, false);
    maker.getBaseObjectIDMap();
    const Images marked = maker.getColorImages();
    ogre.save(unfolded(marked), "marked");
    EXPECT_EQ(marked.mid(1), colors.mid(1));
    std::vector<QRgb> downTheMiddle;
    for (int y = 0; y < 256; ++y)
        if (const QRgb pixel = marked[0].pixel(128, y); pixel != colors[0].pixel(128, y))
            downTheMiddle.push_back(pixel);
    downTheMiddle.erase(std::unique(downTheMiddle.begin(), downTheMiddle.end()), downTheMiddle.end());
    EXPECT_THAT(downTheMiddle, testing::ElementsAre(qRgb(0, 255, 0), qRgb(255, 0, 0), qRgb(0, 255, 0)));
}

} // namespace
