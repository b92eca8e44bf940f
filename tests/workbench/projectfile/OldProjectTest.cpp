// Projects of old versions are loaded by the real workspace, and held against the same room built today.

#include "base/scene/Light.h"
#include "globals/settings/PresetManager.h"
#include "model/Ceiling.h"
#include "model/ExtrusionObject.h"
#include "model/Ground.h"
#include "model/TextureArea.h"
#include "navigation/NavigationHandler.h"
#include "tests/support/TodaysRoom.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "tests/workbench/projectfile/Vandal.h"
#include "tests/workbench/projectfile/documents.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/project/Project.h"

#include <QRegularExpression>

using namespace Brenlix;
using namespace Brenlix::BASE;
using namespace Brenlix::MODEL;
using namespace Brenlix::TESTS;
using namespace Brenlix::WORKBENCH;

namespace {

constexpr int TABLE = 1003, TABLE_LAMP = 1026, PENDANT = 1027, PICTURE = 1030, DOOR = 1031, WINDOW = 1033;
constexpr float CLOSE = 0.01f, PLAN_HEIGHT = 0.1f;

QVariant preset(E_PresetValue value) {
    return PresetManager::getPreset(value);
}

Vector3 toVector(const QVector3D& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

testing::AssertionResult near(const Vector3& a, const Vector3& b) {
    if (a.distance(b) < CLOSE) return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << a.x() << ' ' << a.y() << ' ' << a.z() << " is not " << b.x() << ' ' << b.y() << ' ' << b.z();
}

/// What can be said of a surface whatever its frame and its mesh are; relative to the floor plan.
struct Surface {
    Surface(Node& node, Node& plan) {
        const Matrix4x4 toPlan = plan.getWorldMatrix().inverted() * node.getWorldMatrix();
        const std::vector<Vertex> vertices = node.getGeometry()->getVertexDataRef().getVertices();
        min = max = toPlan * vertices.at(0).getPoint();
        for (const Vertex& vertex : vertices) {
            min.setMinimum(toPlan * vertex.getPoint());
            max.setMaximum(toPlan * vertex.getPoint());
        }
        normal = toPlan * vertices[0].getNormal() - toPlan * Vector3();
        for (const Triangle& triangle : node.getGeometry()->getTriangleDataRef().getTriangles()) {
            const auto corner = [&](unsigned int i) { return toPlan * vertices[triangle[i]].getPoint(); };
            const Vector3 weighted = (corner(1) - corner(0)).cross(corner(2) - corner(0)) / 2;
            area += weighted.length();
            front += weighted;
            centroid += (corner(0) + corner(1) + corner(2)) * (weighted.length() / 3);
        }
        front.normalize();
        centroid /= area;
    }

    Vector3 min, max, normal, front, centroid; ///< the centroid tells where the holes are
    float area = 0;
};

/// Of one type each, in the same order in all plans.
std::map<E_PlaneType, std::vector<Surface>> surfacesOf(Floorplan& plan) {
    std::map<E_PlaneType, std::vector<Surface>> surfaces;
    const auto add = [&](const std::vector<SmartPtr<Plane>>& planes) {
        for (const SmartPtr<Plane>& plane : planes)
            surfaces[plane->getPlaneType()].emplace_back(*plane, plan);
    };
    for (const SmartPtr<Wall>& wall : plan.getWalls()) {
        add(wall->getPlanes());
        for (const SmartPtr<BreakthroughObject>& door : wall->getBreakthroughObjects())
            add(door->getBreakthroughs().at(0)->getFillPlanes());
        const SmartPtr<Plane> face = wall->getPlanesByType(E_PLANE_INNERWALL).at(0);
        for (const SmartPtr<EndStrip>& board : face->getEndStrips())
            for (const E_PlaneType type : {E_PLANE_INNERENDSTRIP, E_PLANE_TOPENDSTRIP})
                add(board->getPlanesByType(type));
    }
    add(plan.getRooms().at(0)->getGround()->getPlanes());
    add(plan.getRooms().at(0)->getCeiling()->getPlanes());

    const auto rank = [](const Surface& surface) { return surface.centroid * Vector3(1, 0.37f, 1.91f); };
    for (auto& [type, list] : surfaces)
        std::sort(list.begin(), list.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    return surfaces;
}

struct OldProject : DrawingTools {
    static OldHome::Model article(const QByteArray& name, int catalogId, const QVector3D& scale = {1, 1, 1}) {
        const SmartPtr<Geometry> geometry = catalogObject(unsigned(catalogId))->getGeometry();
        const Vector3 size = geometry->getMax() - geometry->getMin();
        return {name, {size.x(), size.y(), size.z()}, catalogId, scale};
    }

    /// Away from the origin, with oblique walls and a corner that points inwards. The first has two doors.
    static OldHome furnishedHome() {
        OldHome home;
        home.walls = {{{100, 50}}, {{640, 50}}, {{580, 430}}, {{350, 370}}, {{130, 430}}};
        home.openings = {{article("Tür", DOOR), 0, 110},
                         {article("Tor", DOOR, {1.25f, 1.1f, 1}), 0, 420, 0, true},
                         {article("Fenster", WINDOW), 1, 170, 90},
                         {{"Luke", {70, 50, 8}}, 2, 100, 140, true}};
        const OldHome::Model table = article("Tisch", TABLE, {1.5f, 1.8f, 1.2f}),
                             lamp = article("Lampe", TABLE_LAMP), pendant = article("Pendel", PENDANT),
                             picture = article("Bild", PICTURE);
        const float tableHeight = table.size.y() * table.scale.y();
        const QVector3D alongLastWall = QVector3D(-30, 0, -380).normalized();
        const QVector3D inFront =
            QVector3D::crossProduct(alongLastWall, {0, 1, 0}) * (12 + picture.size.z() / 2);
        home.things = {{table, OldHome::FLOOR, 0, {330, tableHeight / 2, 200}},
                       {lamp, OldHome::CARRIER, 0, {370, tableHeight + lamp.size.y() / 2, 210}},
                       {{"Kiste", {60, 40, 30}}, OldHome::FLOOR, 0, {520, 20, 170}, 25},
                       {pendant, OldHome::CEILING, 0, {260, OldHome::HEIGHT - pendant.size.y() / 2, 160}},
                       {picture, OldHome::WALL, 4, QVector3D(130, 160, 430) + alongLastWall * 280 + inFront}};
        return home;
    }

    static OldHome smallHome() {
        return {{{{0, 0}}, {{240, 0}}, {{100, 200}}},
                {{{"Tür", {70, 200, 10}}, 0, 120}},
                {{{"Tisch", {40, 40, 40}}, OldHome::FLOOR, 0, {110, 20, 80}},
                 {{"Vase", {10, 10, 10}}, OldHome::CARRIER, 0, {110, 45, 80}}}};
    }

    Project::LoadResult tryLoad(const QByteArray& document) {
        workSpace.clear(true, 0);
        return project().loadModel(document, false, 0, false);
    }
    bool load(const QByteArray& document) { return tryLoad(document).first; }
    QByteArray save() { return project().createModelData("Haus", 0, false).projectXml; }

    static ObjectPtr objectNamed(const QByteArray& name) {
        return dynamic_cast<Object*>(BaseRegistry::getInstance()->getObjectByName(name.toStdString()).get());
    }

    /// The slab's edges are as high as their own walls are thick, today as the last wall is.
    void expectBuiltLikeToday(const OldHome& home, bool withSlab = true) {
        auto expected = surfacesOf(*TodaysRoom(home).floorplan), found = surfacesOf(*floorplan());
        if (!withSlab) expected.erase(E_PLANE_SIDECEILING);
        for (const auto& [type, surfaces] : expected) {
            SCOPED_TRACE(E_PlaneTypeNames[type]);
            ASSERT_EQ(found[type].size(), surfaces.size());
            for (size_t i = 0; i < surfaces.size(); ++i) {
                const Surface &is = found[type][i], &should = surfaces[i];
                EXPECT_TRUE(near(is.min, should.min));
                EXPECT_TRUE(near(is.max, should.max));
                EXPECT_TRUE(near(is.centroid, should.centroid));
                EXPECT_TRUE(near(is.front, should.front));
                EXPECT_TRUE(type == E_PLANE_BOTTOMEXTCEILING || near(is.normal, should.normal));
                EXPECT_NEAR(is.area, should.area, 0.1 + should.area * 1e-4);
            }
        }
    }

    void expectThingsInPlace(const OldHome& home, bool wereInWorldCoordinates) {
        for (const OldHome::Thing& thing : home.things) {
            SCOPED_TRACE(thing.model.name.toStdString());
            const ObjectPtr object = objectNamed(thing.model.name);
            ASSERT_TRUE(object);
            const Matrix4x4 toWorld = object->getWorldMatrix();
            const bool rose = thing.place == OldHome::WALL || !wereInWorldCoordinates;
            EXPECT_TRUE(
                near(toWorld * Vector3(), toVector(thing.centre) + Vector3(0, rose ? PLAN_HEIGHT : 0, 0)));

            Quaternion turn = Rotation(E_AO_XYZ, 0, thing.yaw, 0);
            if (thing.place == OldHome::WALL) turn = floorplan()->getWalls()[thing.on]->getRotation();
            EXPECT_TRUE(near(toWorld * object->getGeometry()->getMax() - toWorld * Vector3(),
                             turn.rotate(toVector(thing.model.size * thing.model.scale / 2))));
        }
        for (const auto& [plane, place, front] :
             {std::tuple(innerFaceAt({370, 50}), toVector(home.wallCoat()), Vector3(0, 0, 1)),
              {floor(), toVector(home.floorCoat()), Vector3(0, 1, 0)}}) {
            const Surface coat(*plane->getTextureAreas().at(0), *floorplan());
            EXPECT_TRUE(near(coat.centroid, place));
            EXPECT_TRUE(near(coat.front, front));
            const Surface solid(*plane->getExtrusionObjects().at(0)->getPlanes().at(0), *floorplan());
            EXPECT_TRUE(near(solid.centroid, place + front * OldHome::SOLID_THICKNESS));
        }
    }
};

struct EachOldVersion : OldProject, testing::WithParamInterface<const char*> {
    const QByteArray version = GetParam();
    const bool isBefore13 = version < "1.3";
};

TEST_P(EachOldVersion, OpensAsItWasAndIsSavedInTheCurrentFormat) {
    const OldHome home = furnishedHome();
    const QByteArray document = home.toProject(version);
    const QString schema = isBefore13 ? "model.xsd" : version < "1.4" ? "model_1_3.xsd" : "model_1_4.xsd";
    EXPECT_TRUE(fitsSchema(document, schema));
    EXPECT_FALSE(fitsSchema(document, schema == "model_1_3.xsd" ? "model_1_4.xsd" : "model_1_3.xsd"));

    ASSERT_TRUE(load(document));
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    lookFrom({500, 165, 410}, {270, 110, 50});
    ogre.save("inside");
    lookFrom({250, 620, 700}, {370, 60, 240});
    ogre.save("above");

    const QByteArray saved = save();
    EXPECT_TRUE(fitsSchema(saved));
    for (const char* const round : {"converted", "saved and loaded"}) {
        SCOPED_TRACE(round);
        expectThingsInPlace(home, isBefore13);
        EXPECT_EQ(floor()->getGeometry()->getMaterial(0)->getCatalogId(), "492");
        EXPECT_EQ(innerFaceAt({370, 50})->getGeometry()->getMaterial(0)->getCatalogId(), "2010");
        EXPECT_EQ(room()->getCeiling()->getPlanes().at(0)->getGeometry()->getMaterial(0)->getAmbientColor(),
                  Color())
            << "no darker than today";
        EXPECT_EQ(floorplan()->getLights().at(0)->getConstAttenuation(),
                  preset(E_PV_LIGHT_CONSTANT_ATTENUATION).toFloat());
        EXPECT_EQ(workSpace.getEnvironment()->getSunPower(), 0.7f);
        EXPECT_EQ(workSpace.getEnvironment()->getSunDiffuseTemperatur(), 4321);
        EXPECT_DOUBLE_EQ(workSpace.getEnvironment()->getAmbientAttenuation(),
                         preset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble());
        expectBuiltLikeToday(home);
        ASSERT_TRUE(load(saved));
    }
}

TEST_P(EachOldVersion, KeepsUnequalWallsAndCanBeEdited) {
    OldHome home = furnishedHome();
    const bool centresCaps =
        version.startsWith("1.3.0"); // on the construction line, as its walls always were
    home.walls[1].left = centresCaps ? 8 : 20;
    home.walls[1].right = 8;
    home.walls[2].left = home.walls[2].right = 17;
    ASSERT_TRUE(load(home.toProject(version)));
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));

    for (const ObjectPtr& object : floor()->getObjects())
        EXPECT_TRUE(TOOLBOX::CollisionHandler::getInstance()->findCollision(object).hasRoom);
    const SmartPtr<Plane> face = innerFaceAt({370, 50});
    ASSERT_EQ(face->getEndStrips().size(), 3U);
    workSpace.select(objectNamed("Tor"));
    workSpace.deleteAllSelectedObjects();
    putAtWall(window(), {520, 50}, 90);
    EXPECT_EQ(room()->getGround()->getEndStrips().size(), 6U);
    home.openings[1] = {{"Neu", {100, 120, 8}}, 0, 420, 90};
    expectBuiltLikeToday(home, false);

    const double floorArea = floor()->getArea();
    ASSERT_EQ(construct().getNumConstructPoints(), 5U);
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN));
    moveCorner(1, {740, 50});
    messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes});
    ASSERT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS));
    EXPECT_GT(floor()->getArea(), floorArea + 10000);
    EXPECT_TRUE(load(save()));
}

TEST_P(EachOldVersion, WhenDamagedIsRefusedOrCanBeDrawnEditedAndSaved) {
    constexpr int ROUNDS = 25;
    ogre.resize(64, 48);
    const QByteArray good = smallHome().toProject(version);
    Vandal vandal(QByteArray(version).replace('.', "").toUInt()); // a seed of its own
    int numLoaded = 0;
    for (int round = 0; round < ROUNDS && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        if (!load(vandal.damage(good))) continue;
        ++numLoaded;
        if (workSpace.hasRoom()) workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS);
        ogre.picture();
        if (const ObjectPtr door = objectNamed("Tür")) workSpace.select(door);
        workSpace.deleteAllSelectedObjects();
        EXPECT_FALSE(toDocument(floorplan()).isEmpty());
    }
    EXPECT_GT(numLoaded, ROUNDS / 8);
    EXPECT_LT(numLoaded, ROUNDS);
}

INSTANTIATE_TEST_SUITE_P(, EachOldVersion,
                         testing::Values("0.1.3.0", "1.0.5", "1.2.0.0", "1.3.0.2000", "1.3.1.2000",
                                         "1.4.2.3000"),
                         [](const auto& test) {
                             return QByteArray(test.param).replace('.', '_').toStdString();
                         });

TEST_F(OldProject, BoardsThatWereOffStayOffAndOneThatCantBeBuiltIsLeftOut) {
    OldHome home = smallHome();
    home.boardsAreShown = false;
    home.walls = {{{0, 0}}, {{240, 0}}, {{240, 26}}, {{0, 26}}}; // 2 cm between the long walls
    for (const char* const version : {"1.2.0.0", "1.3.1.0"}) {
        ASSERT_TRUE(load(home.toProject(version))) << version;
        EXPECT_EQ(room()->getGround()->getEndStrips().size(), 3U) << version;
        for (const SmartPtr<EndStrip>& board : room()->getGround()->getEndStrips())
            EXPECT_FALSE(board->getVisibility()) << version;
    }
}

TEST_F(OldProject, WhatOldVersionsLeftOutIsMadeUp) {
    const QByteArray good = smallHome().toProject("1.2.0.0");
    const auto without = [&good](const char* pattern) {
        return QString(good)
            .remove(QRegularExpression(pattern, QRegularExpression::DotMatchesEverythingOption))
            .toUtf8();
    };
    for (const QByteArray& document :
         {without(" cur-level-name=\"Unten\""), without("<FillPlanes>.*</FillPlanes>"),
          without("<Walls><WallName>.*?</Walls>"),
          changed(good, "<EndStrips>",
                  "<Apertures><Aperture name='Rest' plane-name='Wand0-innen'/></Apertures><EndStrips>")}) {
        ASSERT_NE(document, good);
        ASSERT_TRUE(load(document));
        EXPECT_TRUE(floorplan()->getWalls()[0]->getBreakthroughs().empty());
        expectBuiltLikeToday(smallHome());
    }

    ASSERT_TRUE(load(changed(smallHome().toProject("1.3.1.0"), "height=\"250\"", "height=\"0\"")));
    EXPECT_EQ(construct().getRoomHeight(), 250); // from the first wall's box

    ASSERT_TRUE(load(without("<Rooms><Room .*?</Rooms>")));
    EXPECT_TRUE(construct().isSketch());
    ASSERT_TRUE(load(save()));
    EXPECT_EQ(construct().getNumConstructPoints(), 3U);
}

TEST_F(OldProject, AnObjectGetsTheCatalogsSizeAndLooksAsBefore) {
    const QVector3D catalogSize = article("Tisch", TABLE).size;
    ASSERT_TRUE(
        load(changed(smallHome().toProject("1.2.0.0"), "name=\"Tisch\"", "name='Tisch' catalogID='1003'")));
    const ObjectPtr table = objectNamed("Tisch"), vase = objectNamed("Vase");
    EXPECT_TRUE(near(table->getGeometry()->getMax(), toVector(catalogSize / 2)));
    EXPECT_TRUE(near(table->getWorldMin(), {90, 0, 60}));
    EXPECT_TRUE(near(vase->getWorldMin(), {105, 40, 75}));
    EXPECT_TRUE(near(vase->getWorldMax(), {115, 50, 85}));
}

TEST_F(OldProject, AFailureNamesItsStep) {
    const QByteArray thirdLevel = "<Levels><Level name='Dach' height='500'/>";
    const struct {
        const char* version;
        QByteArray from, to;
        const char* error;
    } cases[] = {
        {"1.2.9", "\"capback\"", "\"topendstrip\"", "Error while reading Project data (Version 1.3)"},
        {"1.3.0.500", "\"ceiling\"", "\"bottomceiling\"", "Error while reading Project data (Version 1.3.1)"},
        {"1.4.3.3771", "\"bottomceiling\"", "\"ceiling\"",
         "Error while reading Project data (Version 1.4.2)"},
        {"0.2.0.0", "<Levels>", thirdLevel, "Error while converting data to Version 1.1."},
        {"1.1.0.0", "\"capback\"", "\"capfront\"", "Error while converting data to Version 1.3.0"},
        {"1.1.0.0", "\"innertopext\"", "\"innerbottomext\"", "Error while converting data to Version 1.3.0"},
        {"1.1.0.0", "width=\"12\"><Node>", "width='12'><Node><Scale x='0' y='0' z='0'/>",
         "Error while converting data to Version 1.3.0"},
        {"1.3.0.0", "\"capback\"", "\"capfront\"", "Error while converting data to Version 1.3.1"},
        {"1.3.1.0", "</Rooms>", "<Room name='Bad'/></Rooms>", "Error while converting data to Version 1.4"},
        {"1.4.0.0", "<Levels>", thirdLevel, "Error while converting data to Version 1.4.3"},
    };
    for (const auto& [version, from, to, error] : cases) {
        const Project::LoadResult result = tryLoad(changed(smallHome().toProject(version), from, to));
        EXPECT_FALSE(result.first) << to.toStdString();
        EXPECT_EQ(QString(result.second).toStdString(), error) << to.toStdString();
        EXPECT_FALSE(objectNamed("Tür"));
    }
}

TEST_F(OldProject, EachVersionKnowsOnlyItsOwnOptionsOfACamera) {
    const QByteArray cameras = R"(<CameraAdjustments>
        <CameraAdjustment metapher="FLIGHT" locked="1" fov="70" yaw="30"><Position x="1" y="170" z="3"/>
        </CameraAdjustment></CameraAdjustments></Project>)";
    for (const auto& [version, locked, fieldOfView] :
         {std::tuple("1.2.0.0", false, 45.0), {"1.3.1.0", true, 45.0}, {"1.4.0.0", true, 70.0}}) {
        ASSERT_TRUE(load(changed(smallHome().toProject(version), "</Project>", cameras)));
        const auto settings =
            NAVIGATION::NavigationHandler::getInstance()->getAdjustment(NAVIGATION::E_NM_FLIGHT);
        EXPECT_EQ(std::tuple(settings.yaw, settings.locked, settings.fieldOfView),
                  std::tuple(30.0, locked, fieldOfView));
    }
}

} // namespace
