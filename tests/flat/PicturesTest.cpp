#include "base/views/Camera.h"
#include "globals/options/GraphicOptions.h"
#include "model/ModelParser.h"
#include "tests/flat/FlatTest.h"
#include "tests/support/flat/Materials.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/OgreValues.h"

#include <set>

using namespace Brenlix;
using BASE::Vector3;
using TESTS::Flat;

namespace {

BASE::Camera view(const Vector3& eye, const Vector3& at, double fieldOfView = 65) {
    BASE::Camera camera;
    camera.setPositon(eye);
    camera.setDirection(at - eye);
    camera.setFieldOfView(fieldOfView);
    return camera;
}

/// Straight down, with the north at the top.
BASE::Camera plan(const Vector3& middle, float width) {
    BASE::Camera camera = view(middle + Vector3(0, 1500, 0), middle);
    camera.setUp({0, 0, -1});
    camera.setOrthographic(true);
    camera.setOrthographicSize({width, width * 3 / 4});
    return camera;
}

const BASE::Camera LIVING_ROOM = view({30, 160, 10}, {-300, 100, -220});
const BASE::Camera HALL = view({140, 160, 330}, {170, 120, -100}, 70);
const BASE::Camera KITCHEN = view({330, 160, -110}, {130, 90, -240});
const BASE::Camera MIRROR = view({-60, 160, -280}, {-200, 110, 40});
const BASE::Camera BIRD = view({-350, 1100, 800}, {0, 0, 20}, 45);
const BASE::Camera PLAN = plan({}, 1200);

// Hues, in degrees
constexpr int RED = 5, OAK = 28, GREEN = 120, BLUE = 214, PURPLE = 290;

MATCHER_P(HasHue, hue, "") {
    *result_listener << arg.name().toStdString();
    return arg.hsvSaturation() > 50 && std::abs((arg.hsvHue() - hue + 540) % 360 - 180) <= 15;
}

double shareOf(const QImage& picture, const std::function<bool(const QColor&)>& counts) {
    int count = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            count += counts(picture.pixelColor(x, y));
    return double(count) / (picture.width() * picture.height());
}

struct Pictures : TESTS::FlatTest {
    /// What the window shows of it.
    QImage look(BASE::Camera camera, E_SceneState state, const QString& name) {
        const bool hasEffects = state == AO_STILL_STATE;
        manager.setGraphicOptions(
            {{E_GO_AO_TEXTURE_ENABLE, hasEffects}, {E_GO_GLOW_TEXTURE_ENABLE, hasEffects}});
        flat.beSeenFrom(camera.getPositon());
        ogre.window.getViewport(0)->setSkiesEnabled(!camera.isOrthographic());
        if (state == PHOTO_STATE)
            manager.setupPhotoCamera(&camera);
        else
            WRAPPER::copyView(camera, ogre.camera);
        flat.showDrawing(state == WALL_CONSTRUCTION_STATE);
        update.changeSceneState(state);
        EXPECT_EQ(manager.getSceneState(), state);
        seeing = ogre.window.getViewport(0)->getCamera();
        return ogre.save(name + '-' + E_SceneStateNames[state - 1]);
    }

    QImage takeOffScreen(BASE::Camera camera, E_OffscreenImage kind, const QString& name,
                         const WRAPPER::ImageRenderer::Values& values = {}) {
        flat.beSeenFrom(camera.getPositon());
        seeing = ogre.scene.getCamera("render_Camera");
        return ogre.save(manager.getImageRenderer()->getCameraImage(&camera, WIDTH, HEIGHT, kind, values),
                         name);
    }

    /// Where the last picture shows a point of the flat.
    QPoint at(const Vector3& point) const {
        const Ogre::Vector3 seen =
            seeing->getProjectionMatrix() * (seeing->getViewMatrix() * WRAPPER::toOgre(point));
        const QPoint pixel(int((1 + seen.x) * WIDTH / 2), int((1 - seen.y) * HEIGHT / 2));
        EXPECT_TRUE(QRect(0, 0, WIDTH, HEIGHT).contains(pixel));
        return pixel;
    }

    void switchLamp(size_t number, bool on) {
        flat.floorplan->getLights()[number]->setVisibility(on);
        update.updateLight(flat.floorplan->getLights()[number]);
    }

    static void expectGoodExposure(const QImage& picture) {
        EXPECT_LT(shareOf(picture, [](const QColor& colour) { return colour.value() < 12; }), 0.002);
        EXPECT_LT(shareOf(picture, [](const QColor& colour) { return colour.lightness() > 250; }), 0.01);
    }

    void expectRooms(E_SceneState state) {
        const QImage inside = look(LIVING_ROOM, state, "inside");
        EXPECT_THAT(inside.pixelColor(at({-200, 0, -80})), HasHue(OAK));
        EXPECT_THAT(inside.pixelColor(at({-200, 42, -295})), HasHue(BLUE)) << "the sofa";
        expectGoodExposure(inside);

        const QImage hall = look(HALL, state, "hall");
        EXPECT_THAT(hall.pixelColor(at({140, 0, 50})), HasHue(GREEN));
        EXPECT_THAT(hall.pixelColor(at({270, 0, -150})), HasHue(RED)) << "the kitchen, through its door";
        expectGoodExposure(hall);

        expectGoodExposure(look(BIRD, state, "above"));
        const QImage fromAbove = look(PLAN, state, "plan");
        const std::pair<Vector3, int> floors[] = {{{-200, 0, -60}, OAK},  {{310, 0, -190}, RED},
                                                  {{300, 0, -20}, GREEN}, {{140, 0, 300}, GREEN},
                                                  {{310, 0, 270}, BLUE},  {{-100, 0, 250}, PURPLE}};
        for (const auto& [place, hue] : floors)
            EXPECT_THAT(fromAbove.pixelColor(at(place)), HasHue(hue));
        // The walls are closed at their corners and where two rooms meet.
        const QColor top = fromAbove.pixelColor(at({0, 0, -368}));
        for (const Vector3& corner : {Vector3(495, 0, -375),
                                      {-495, 0, 375},
                                      {-380, 0, -374},
                                      {-494, 0, -240},
                                      {60, 0, -375},
                                      {60, 0, 40},
                                      {60, 0, -80},
                                      {220, 0, 80}})
            EXPECT_LT(fromAbove.pixelColor(at(corner)).value(), top.value() + 40)
                << corner.x() << ' ' << corner.z();
        EXPECT_GT(fromAbove.pixelColor(at({-480, 0, -360})).value(), top.value() + 40)
            << "beyond the slanted wall";
    }

    /// The mirror hangs on a wall between two rooms. It shows the sofa, and not the bedroom behind it.
    void expectSofaInMirror(const QImage& picture) const {
        const Vector3 backrest(-200, 65, -330);
        constexpr float GLASS = 32; // its z
        const QColor seen = picture.pixelColor(at({backrest.x(), backrest.y(), 2 * GLASS - backrest.z()}));
        EXPECT_THAT(seen, HasHue(BLUE));
        EXPECT_GT(seen.hsvSaturation(), 120);
        EXPECT_THAT(seen.value(), testing::AllOf(testing::Gt(70), testing::Lt(140)))
            << "as bright as the sofa";
    }

    WRAPPER::UpdateMapping& update = *WRAPPER::UpdateMapping::getInstance();
    WRAPPER::BackwardMapping& picking = *WRAPPER::BackwardMapping::getInstance();
    const Ogre::Camera* seeing = nullptr; ///< what the last picture was taken with
};

} // namespace

TEST_F(Pictures, WhileMoving) {
    expectRooms(MOVE_STATE);
}

TEST_F(Pictures, AtRest) {
    expectRooms(STILL_STATE);
}

TEST_F(Pictures, WithEffects) {
    expectRooms(AO_STILL_STATE);
    const QImage picture = look(LIVING_ROOM, AO_STILL_STATE, "inside");
    EXPECT_GT(picture.pixelColor(at({-200, 195, -170})).lightness(), 200) << "the lamp glows";

    const auto paperAtTheWardrobe = [this](E_SceneState state) {
        return look(BIRD, state, "above").pixelColor(at({11, 0, 376}));
    };
    EXPECT_EQ(paperAtTheWardrobe(AO_STILL_STATE), paperAtTheWardrobe(STILL_STATE))
        << "it stands behind a hidden wall, and casts no shade through that";
}

TEST_F(Pictures, ThroughThePhotoCamera) {
    expectRooms(PHOTO_STATE);
}

TEST_F(Pictures, AsPolygons) {
    for (const auto& [camera, name] : {std::pair{LIVING_ROOM, "inside"}, {PLAN, "plan"}}) {
        const QImage picture = look(camera, POLYGON_VIEW_STATE, name);
        const double white = shareOf(picture, [](const QColor& colour) { return colour == Qt::white; });
        const double black = shareOf(picture, [](const QColor& colour) { return colour == Qt::black; });
        EXPECT_GT(white, 0.05);
        EXPECT_GT(black, 0.5);
        EXPECT_DOUBLE_EQ(white + black, 1);
    }
}

TEST_F(Pictures, WhileDrawing) {
    look(BIRD, WALL_CONSTRUCTION_STATE, "above");
    const QImage picture = look(PLAN, WALL_CONSTRUCTION_STATE, "plan");
    EXPECT_EQ(picture.pixelColor(at({250, 0, -368})), Qt::black) << "a wall";
    EXPECT_THAT(picture.pixelColor(at({-488, 0, -235})), HasHue(198)) << "the point that is moved";
    const QColor room = picture.pixelColor(at({-250, 0, 250})),
                 board = picture.pixelColor(at({-550, 0, 250}));
    EXPECT_LT(room.red(), board.red() - 5);
    EXPECT_GE(room.blue(), board.blue());

    const QImage label = picture.copy(QRect(at({-215, 0, 92}) - QPoint(15, 8), QSize(30, 16)));
    EXPECT_GT(shareOf(label, [](const QColor& colour) { return colour.value() < 100; }), 0.05);
    EXPECT_GT(shareOf(label, [](const QColor& colour) { return colour == Qt::white; }), 0.5);
}

TEST_F(Pictures, ShowTexturesAtTheirRealSize) {
    constexpr float SIZE = 160; // of what is seen of the kitchen floor
    const QImage picture = look(plan({330, 0, -200}, SIZE), MOVE_STATE, "tiles");
    const auto isJoint = [&](int x, int y) {
        return picture.pixelColor(x, y).value() < 0.8 * picture.pixelColor(x - 8, y).value();
    };
    std::vector<int> joints;
    for (int x = 9; x < WIDTH; ++x)
        if (isJoint(x, HEIGHT / 2) && !isJoint(x - 1, HEIGHT / 2)) joints.push_back(x);
    ASSERT_GE(joints.size(), 6u);
    for (size_t i = 1; i < joints.size(); ++i)
        EXPECT_NEAR(joints[i] - joints[i - 1], TESTS::MATERIALS::TILE_SIZE * WIDTH / SIZE, 1);
}

TEST_F(Pictures, ShowWhatEachLampLights) {
    const struct {
        Vector3 lit, behindWall;
    } lamps[] = {
        {{-200, 0, -60}, {-150, 0, 150}},
        {{310, 0, -190}, {420, 0, -20}},
        {{140, 0, 20}, {420, 0, -190}},
    };
    const QImage all = look(PLAN, STILL_STATE, "all");
    for (size_t i = 0; i < std::size(lamps); ++i) {
        SCOPED_TRACE(i);
        switchLamp(i, false);
        const QImage without = look(PLAN, STILL_STATE, "without-" + QString::number(i));
        EXPECT_LT(without.pixelColor(at(lamps[i].lit)).value(),
                  all.pixelColor(at(lamps[i].lit)).value() - 15);
        EXPECT_EQ(without.pixelColor(at(lamps[i].behindWall)), all.pixelColor(at(lamps[i].behindWall)));
        switchLamp(i, true);
    }
}

TEST_F(Pictures, OfARoomWithManyStrongLampsAreNotBurntOut) {
    manager.setSunDerivedLightFactor(2.6); // as at night
    manager.setSunDerivedAmbientLightFactor(0.35);
    float x = -350;
    for (const SmartPtr<BASE::Light>& lamp : flat.floorplan->getLights()) {
        lamp->setPosition({x += 70, 195, -100});
        lamp->setLightType(POINT);
        lamp->setConstAttenuation(1.6f);
        lamp->setLinearAttenuation(0.005f);
        lamp->setQuadraticAttenuation(0.00003f);
        update.updateLight(lamp);
    }
    const QImage picture = look(LIVING_ROOM, STILL_STATE, "inside");
    EXPECT_THAT(picture.pixelColor(at({-200, 0, -80})), HasHue(OAK));
    EXPECT_LT(shareOf(picture, [](const QColor& colour) { return colour.lightness() > 250; }), 0.04)
        << "more than the ceiling above the lamps";
}

TEST_F(Pictures, LetTheSunInThroughTheWindowsWithSoftEdges) {
    const QImage picture = look(plan({-400, 0, -150}, 320), STILL_STATE, "floor");
    // Across the light that falls through one wing of the west window, from the shadow beside it.
    std::vector<int> brightness;
    const QPoint shade = at({-370, 0, -80}), sunlit = at({-370, 0, -160});
    for (int y = shade.y(); y > sunlit.y(); --y)
        brightness.push_back(picture.pixelColor(shade.x(), y).red());
    const int dark = brightness.front(), bright = brightness.back();
    ASSERT_GT(bright, dark + 60);
    const auto isBetween = [&](int value) { return value > dark + 20 && value < bright - 20; };
    EXPECT_GE(std::count_if(brightness.begin(), brightness.end(), isBetween), 5);
}

TEST_F(Pictures, ShowTheRoomInTheMirror) {
    expectSofaInMirror(look(MIRROR, STILL_STATE, "window"));
}

TEST_F(Pictures, ShowTheMirrorAsTheCameraOfThePictureSeesIt) {
    look(HALL, MOVE_STATE, "window");
    expectSofaInMirror(takeOffScreen(MIRROR, E_OI_COLOR, "off-screen"));
    expectSofaInMirror(look(MIRROR, PHOTO_STATE, "window"));
}

TEST_F(Pictures, OffScreenTellColourDepthAndDirection) {
    const Vector3 floor(-200, 0, -80), wall(-30, 160, -356);
    const BASE::Camera camera = view({0, 160, 20}, {-150, 90, -220}, 70);
    const QImage colour = takeOffScreen(camera, E_OI_COLOR, "colour");
    EXPECT_THAT(colour.pixelColor(at(floor)), HasHue(OAK));
    expectGoodExposure(colour);

    constexpr float FAR = 800;
    const QImage depth =
        takeOffScreen(camera, E_OI_DEPTH, "depth", {{E_OV_NEAR_CLIP, 1}, {E_OV_FAR_CLIP, FAR}});
    for (const Vector3& point : {floor, wall})
        EXPECT_NEAR(depth.pixelColor(at(point)).redF() * FAR,
                    (point - camera.getPositon()) * camera.getDirection().normalized(), 4);

    const QImage normals = takeOffScreen(camera, E_OI_NORMAL, "normals");
    EXPECT_GT(normals.pixelColor(at(floor)).green(), 250);
    EXPECT_GT(normals.pixelColor(at(wall)).blue(), 250);
    const QImage planks = takeOffScreen(plan(floor, 60), E_OI_NORMAL, "planks");
    EXPECT_GT(shareOf(planks, [](const QColor& normal) { return std::abs(normal.blue() - 127) > 15; }), 0.01)
        << "the joints of the bump image";

    for (const auto& [kind, name] :
         {std::pair{E_OI_COLOR, "colour"}, {E_OI_DEPTH, "depth"}, {E_OI_NORMAL, "normals"}})
        takeOffScreen(BIRD, kind, QString("above-") + name, {{E_OV_NEAR_CLIP, 700}, {E_OV_FAR_CLIP, 2200}});
}

TEST_F(Pictures, OfIdsShowWhatIsPicked) {
    std::map<QRgb, std::string> ids;
    const auto number = [&ids](const auto& object) {
        const QColor colour =
            QColor::fromRgb(QRgb(ids.size() + 1) * 0x375b1d & 0xffffff); // easy to tell apart
        ids[colour.rgb()] = object->getObjectId();
        std::vector<SmartPtr<BASE::Geometry>> parts = object->getGeometry()->getAllChildGeometries();
        parts.push_back(object->getGeometry());
        for (const SmartPtr<BASE::Geometry>& part : parts)
            WRAPPER::MaterialGenerator().updateObjectIndexColor(
                part, {float(colour.redF()), float(colour.greenF()), float(colour.blueF()), 1.0f});
    };
    MODEL::ModelParser parser(flat.floorplan);
    parser.parse();
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes())
        number(plane);
    for (const SmartPtr<MODEL::Object>& object : parser.getFoundObjects())
        number(object);

    std::set<std::string> seen;
    for (const auto& [camera, name] : {std::pair{LIVING_ROOM, "inside"},
                                       {HALL, "hall"},
                                       {KITCHEN, "kitchen"},
                                       {BIRD, "above"},
                                       {PLAN, "plan"}}) {
        look(camera, MOVE_STATE, name);
        const QImage picture = takeOffScreen(camera, E_OI_ID, name);
        for (int y = 2; y < HEIGHT - 1; y += 7)
            for (int x = 2; x < WIDTH - 1; x += 7) {
                const QRgb colour = picture.pixel(x, y);
                const bool isOnEdge = shareOf(picture.copy(x - 1, y - 1, 3, 3), [colour](const QColor& near) {
                                          return near.rgb() != colour;
                                      }) > 0;
                if (isOnEdge || !ids.count(colour)) continue;
                ASSERT_EQ(picking.performRayCastFromScreen(x, y, {}, true, nullptr).objectId, ids[colour])
                    << name << ' ' << x << ' ' << y;
                seen.insert(ids[colour]);
            }
    }
    for (const auto& [name, object] : flat.furniture)
        EXPECT_TRUE(seen.count(object->getObjectId())) << name;
}

TEST_F(Pictures, FollowFurnitureThatIsMoved) {
    const SmartPtr<MODEL::Object> armchair = flat.furniture["armchair"];
    const auto isSeenAt = [&](const Vector3& place, const char* name) {
        const QColor colour = look(PLAN, MOVE_STATE, name).pixelColor(at(place));
        const bool isPicked =
            picking.performRayCastFromScreen(at(place).x(), at(place).y(), {}, true, nullptr).objectId ==
            armchair->getObjectId();
        EXPECT_THAT(colour, HasHue(isPicked ? BLUE : OAK));
        return isPicked;
    };
    const Vector3 place(-30, 0, -200), way(-60, 0, 130);
    EXPECT_TRUE(isSeenAt(place, "before"));
    armchair->setTranslation(armchair->getTranslation() + way);
    ASSERT_TRUE(update.updateObject(armchair, false));
    EXPECT_FALSE(isSeenAt(place, "after"));
    EXPECT_TRUE(isSeenAt(place + way, "after"));
}
