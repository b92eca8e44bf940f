// Files that another program has written, and our files as it reads them.

#include "base/views/Camera.h"
#include "conversion/ObjWriter.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "model/ModelParser.h"
#include "tests/conversion/Dialogs.h"
#include "tests/conversion/Files3ds.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/conversion/models.h"
#include "tests/flat/FlatTest.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/OgreValues.h"

#include <QProcess>
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QTemporaryDir>
#include <QTextStream>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using BASE::Vector3;

namespace {

QString assimp(const QStringList& arguments) {
    QProcess process;
    process.start("assimp", arguments);
    EXPECT_TRUE(process.waitForFinished() && process.exitCode() == 0) << arguments.join(' ').toStdString();
    return process.readAll();
}

struct Summary {
    unsigned int faces = 0;
    Vector3 min, max;
};

Summary summaryOf(const QString& file) {
    const QString info = assimp({"info", file, "--raw"});
    const auto point = [&info](const QString& name) {
        const auto found = QRegularExpression(name + R"( point +\((\S+) (\S+) (\S+)\))").match(info);
        return Vector3(found.captured(1).toFloat(), found.captured(2).toFloat(), found.captured(3).toFloat());
    };
    return {QRegularExpression(R"(Faces: +(\d+))").match(info).captured(1).toUInt(), point("Minimum"),
            point("Maximum")};
}

/// Red and green above, blue and yellow below.
QByteArray quartersImage() {
    QImage image(2, 2, QImage::Format_RGB32);
    const Qt::GlobalColor colours[] = {Qt::red, Qt::green, Qt::blue, Qt::yellow};
    for (int i = 0; i < 4; ++i)
        image.setPixelColor(i % 2, i / 2, colours[i]);
    image.scaled(64, 64).save("quarters.png");
    return readFile("quarters.png");
}

/// A picture of 100 x 100 cm that looks along z, on a purple foot; in the unit and with the up axis given.
void writeEasel(float centimetre, bool zUp) {
    writeFile("easel.mtl",
              "newmtl picture\nKa 0 0 0\nKd 0 0 0\nmap_Kd quarters.png\nnewmtl foot\nKa 0 0 0\nKd .6 0 .6\n");
    QByteArray content;
    QTextStream obj(&content);
    const auto vertex = [&](const Vector3& point) {
        const Vector3 p = (zUp ? Vector3(point.x(), -point.z(), point.y()) : point) * centimetre;
        obj << "v " << p.x() << ' ' << p.y() << ' ' << p.z() << '\n';
    };
    obj << "mtllib easel.mtl\no foot\nusemtl foot\n";
    const FILES_3DS::Mesh foot = FILES_3DS::box({}, {-20, 0, -10}, {20, 40, 15});
    std::for_each(foot.points.begin(), foot.points.end(), vertex);
    for (const auto& face : foot.faces)
        obj << "f " << face.points[0] + 1 << ' ' << face.points[1] + 1 << ' ' << face.points[2] + 1 << '\n';
    obj << "o picture\nusemtl picture\n";
    for (const Vector3& point :
         {Vector3(-50, 40, 0), Vector3(50, 40, 0), Vector3(50, 140, 0), Vector3(-50, 140, 0)})
        vertex(point);
    obj << "vt 0 0\nvt 1 0\nvt 1 1\nvt 0 1\nf 9/1 10/2 11/3 12/4\n" << Qt::flush;
    writeFile("easel.obj", content);
}

QString easelAs3ds() {
    writeFile(ConfigManager::getPath(E_PT_USER_MODELS) + "quarters.png", quartersImage());
    writeEasel(1, true);
    assimp({"export", "easel.obj", "easel.3ds", "-tri"});
    return "easel.3ds";
}

QString easelAsKmz() {
    writeEasel(0.01f, false);
    assimp({"export", "easel.obj", "easel.dae", "-tri"});
    // It writes even triangles as lists of polygons, which KMZ models don't have.
    return FILES_KMZ::writeKmz("easel.kmz", readFile("easel.dae").replace("polylist", "triangles"),
                               {{"models/quarters.png", quartersImage()}});
}

struct OtherPrograms : FlatTest {};

} // namespace

TEST_F(OtherPrograms, TheirModelsStandUprightWithTheirTexturesTheRightWayUp) {
    const Vector3 place(-180, 0, -90);
    const SmartPtr<MODEL::Plane> floor = flat.floorOf(Flat::LIVING);
    BASE::Camera camera;
    camera.setPositon(place + Vector3(40, 110, 115));
    camera.setDirection({-40, -35, -115});
    camera.setFieldOfView(80);
    flat.beSeenFrom(camera.getPositon());
    WRAPPER::copyView(camera, ogre.camera);

    for (const QString& file : {easelAs3ds(), easelAsKmz()}) {
        SCOPED_TRACE(file.toStdString());
        const SmartPtr<MODEL::Object> easel = readModel(file);
        ASSERT_TRUE(easel);
        EXPECT_EQ(easel->getGeometry()->getNumAllTriangles(), 14u);
        EXPECT_TRUE(hasBounds(easel->getGeometry(), {-50, 0, -10}, {50, 140, 15}));

        const Vector3 onFloor = floor->getWorldMatrix().inverted() * place;
        easel->setTranslation({onFloor.x(), 0, onFloor.z()});
        floor->addObject(easel);
        ASSERT_TRUE(WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(easel, floor));
        WRAPPER::UpdateMapping::getInstance()->changeSceneState(STILL_STATE);
        const QImage picture = ogre.save(QFileInfo(file).suffix());
        const std::pair<Vector3, int> hues[] = {{{-25, 115, 0}, 0},
                                                {{25, 115, 0}, 120},
                                                {{-25, 65, 0}, 240},
                                                {{25, 65, 0}, 60},
                                                {{0, 20, 15}, 300}};
        for (const auto& [point, hue] : hues) {
            const Ogre::Vector3 seen = ogre.camera.getProjectionMatrix() *
                                       (ogre.camera.getViewMatrix() * WRAPPER::toOgre(place + point));
            const QColor colour =
                picture.pixelColor(int((1 + seen.x) * WIDTH / 2), int((1 - seen.y) * HEIGHT / 2));
            EXPECT_NEAR((colour.hsvHue() - hue + 540) % 360, 180, 25) << hue;
            EXPECT_GT(colour.hsvSaturation(), 100) << hue;
            EXPECT_GT(colour.value(), 50) << hue;
        }
        WRAPPER::ForwardMapping::getInstance()->removeObject(easel);
        floor->removeObject(easel);
    }
}

TEST(OtherReaders, PlaceNestedPartsWhereWeDo) {
    using FILES_3DS::Node;
    FILES_3DS::Mesh leg = FILES_3DS::box("leg", {100, 0, 0}, {110, 20, 30});
    leg.matrix = FILES_3DS::floats({1, 0, 0, 0, 1, 0, 0, 0, 1, 100, 0, 0});
    writeFile(
        "nodes.3ds",
        FILES_3DS::file(leg.bytes(), Node{"group", 0, Node::NONE, {1, 2, 3}, 30}.bytes() +
                                         Node{"leg", 1, 0, {50, 0, 0}, 45, {1, 2, 1}, {5, 0, 9}}.bytes()));
    FILES_KMZ::Document document;
    document.asset = "<unit meter='1'/>";
    document.libraries = FILES_KMZ::material("paint", {});
    document.mesh.replace(
        "<accessor count='4' stride='3'/>",
        "<accessor source='#xyz' count='4' stride='3'><param name='X' "
        "type='float'/><param name='Y' type='float'/><param name='Z' type='float'/></accessor>");
    document.mesh.replace("<float_array", "<float_array id='xyz'");
    document.nodes =
        "<node><rotate>0.6 0 0.8 50</rotate><scale>1 2 -1</scale><node><translate>4 5 6</translate>" +
        document.nodes + "</node></node>" + document.nodes;
    writeFile("nodes.dae", document.xml());
    assimp({"export", "nodes.dae", "written.3ds"});

    const std::tuple<QString, QString, float> cases[] = {
        {"nodes.3ds", "nodes.3ds", 1},
        {"written.3ds", "written.3ds", 1},
        {"nodes.dae", FILES_KMZ::writeKmz("nodes.kmz", document.xml()), 100}};
    for (const auto& [theirs, ours, centimetres] : cases) {
        assimp({"export", theirs, "flattened.obj"}); // with every part in its place
        const Summary summary = summaryOf("flattened.obj");
        const SmartPtr<BASE::Geometry> geometry = readModel(ours)->getGeometry();
        EXPECT_EQ(geometry->getNumAllTriangles(), summary.faces) << qPrintable(ours);
        EXPECT_TRUE(hasBounds(geometry, summary.min * centimetres, summary.max * centimetres))
            << qPrintable(ours);
    }
}

TEST_F(OtherPrograms, TheyReadTheExportedFlatWithAllItsFacesAndTextures) {
    const QScopedValueRollback<QVariant> singleFile(
        const_cast<QVariant&>(PresetManager::getPreset(E_PV_OBJ_EXPORT_WRITE_SINGLE_FILE)), true);
    const QTemporaryDir target;
    const Dialogs dialogs(target.path());
    ASSERT_TRUE(CONVERSION::ObjWriter(flat.floorplan, true, true, false, true).write());

    Summary expected{0, {FLOAT_INF, FLOAT_INF, FLOAT_INF}, {FLOAT_NEG_INF, FLOAT_NEG_INF, FLOAT_NEG_INF}};
    const auto add = [&expected](BASE::Node& node) {
        if (!node.getGeometry()) return;
        expected.faces += node.getGeometry()->getNumAllTriangles();
        for (const SmartPtr<BASE::Geometry>& part : partsOf(node.getGeometry())) {
            for (const BASE::Vertex& vertex : part->getVertexDataRef().getVertices()) {
                expected.min.setMinimum(node.getWorldMatrix() * vertex.getPoint());
                expected.max.setMaximum(node.getWorldMatrix() * vertex.getPoint());
            }
        }
    };
    MODEL::ModelParser parser(flat.floorplan);
    for (const SmartPtr<MODEL::Object>& object : parser.parse().getFoundObjects())
        add(*object);
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes())
        if (QRegularExpression("^(ground|inner.*|topendstrip)$")
                .match(MODEL::E_PlaneTypeNames[plane->getPlaneType()])
                .hasMatch())
            add(*plane);

    const Summary read = summaryOf(target.filePath("project.obj"));
    EXPECT_EQ(read.faces, expected.faces);
    EXPECT_LT(read.min.distance(expected.min), 0.01f);
    EXPECT_LT(read.max.distance(expected.max), 0.01f);

    const QStringList maps = QString(readFile(target.filePath("materials.mtl"))).split('\n').filter("map_K");
    EXPECT_FALSE(maps.isEmpty());
    for (const QString& line : maps)
        EXPECT_FALSE(QImage(target.filePath(line.section(' ', -1))).isNull()) << line.toStdString();
}
