#include "tests/conversion/Files3ds.h"
#include "tests/conversion/models.h"

#include <QFile>
#include <gmock/gmock.h>
#include <lib3ds/material.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::TESTS::FILES_3DS;
using BASE::Color;
using BASE::Vector2;
using BASE::Vector3;
using testing::HasSubstr;

namespace {

constexpr double BRICK_VOLUME = 10 * 20 * 30;

Mesh brick() {
    return box("brick", {0, 0, 0}, {10, 20, 30});
}

/// Saved at (100, 0, 0).
Mesh movedBrick() {
    Mesh mesh = box("brick", {100, 0, 0}, {110, 20, 30});
    mesh.matrix = floats({1, 0, 0, 0, 1, 0, 0, 0, 1, 100, 0, 0});
    return mesh;
}

/// Saved at (100, 0, 0) and mirrored along x.
Mesh mirroredBrick() {
    Mesh mesh = box("brick", {90, 0, 0}, {100, 20, 30});
    mesh.matrix = floats({-1, 0, 0, 0, 1, 0, 0, 0, 1, 100, 0, 0});
    return mesh;
}

/// Two faces at a right angle, one looking up and one along -y.
Mesh roof(quint32 smoothing1, quint32 smoothing2) {
    return {"roof",
            {{0, 0, 0}, {10, 0, 0}, {0, 10, 0}, {0, 0, -10}},
            {{{0, 1, 2}, smoothing1}, {{1, 0, 3}, smoothing2}}};
}

} // namespace

TEST(Converter3ds, PlacesMeshesByTheirNodesWithTheFrontOutside) {
    constexpr quint16 NONE = Node::NONE;
    Mesh flatMatrix = brick();
    flatMatrix.matrix = QByteArray(48, '\0');
    const struct {
        const char* what;
        QByteArray meshes, nodes;
        Vector3 min, max; ///< in the scene: (x, z, -y) of the file
        int bricks = 1;
    } cases[] = {
        {"no nodes", movedBrick().bytes(), {}, {100, 0, -20}, {110, 30, 0}},
        {"moved", movedBrick().bytes(), Node{"brick", 0, NONE, {0, 5, 7}}.bytes(), {0, 7, -25}, {10, 37, -5}},
        {"turned about its pivot",
         brick().bytes(),
         Node{"brick", 0, NONE, {}, 90, {1, 1, 1}, {10, 0, 0}}.bytes(),
         {-20, 0, 0},
         {0, 30, 10}},
        {"in a turned group",
         brick().bytes(),
         Node{"$$$DUMMY", 7, NONE, {}, 90}.bytes() + Node{"brick", 3, 7, {50, 0, 0}}.bytes(),
         {-20, 0, -60},
         {0, 30, -50}},
        {"on a camera beside an object of the same id",
         brick().bytes(),
         Node{"brick", 1, NONE, {}, 0, {1, 1, 1}, {}, LIB3DS_CAMERA_NODE_TAG}.bytes() +
             Node{"Camera", 7, NONE, {0, 0, 100}, 0, {1, 1, 1}, {}, LIB3DS_CAMERA_NODE_TAG}.bytes() +
             Node{"brick", 1, 7, {50, 0, 0}}.bytes(),
         {50, 100, -20},
         {60, 130, 0}},
        {"in the second of two groups of one id",
         brick().bytes(),
         Node{"$$$DUMMY", 7, NONE, {0, 0, 100}}.bytes() + Node{"$$$DUMMY", 7, NONE, {50, 0, 0}}.bytes() +
             Node{"brick", 7, 7}.bytes(),
         {50, 0, -20},
         {60, 30, 0}},
        {"its own parent", brick().bytes(), Node{"brick", 3, 3}.bytes(), {0, 0, -20}, {10, 30, 0}},
        {"used twice, once mirrored",
         brick().bytes(),
         Node{"brick", 0}.bytes() + Node{"brick", 1, NONE, {-5, 0, 0}, 0, {-1, 1, 1}}.bytes(),
         {-15, 0, -20},
         {10, 30, 0},
         2},
        {"saved mirrored",
         mirroredBrick().bytes(),
         Node{"brick", 0, NONE, {100, 0, 0}}.bytes(),
         {90, 0, -20},
         {100, 30, 0}},
        {"saved mirrored, no nodes", mirroredBrick().bytes(), {}, {90, 0, -20}, {100, 30, 0}},
        {"two of one name",
         brick().bytes() + box("brick", {0, 0, 0}, {30, 20, 10}).bytes(),
         Node{"brick", 9}.bytes() + Node{"brick", 2, NONE, {50, 0, 0}}.bytes(),
         {0, 0, -20},
         {80, 30, 0},
         2},
        {"a matrix without inverse", flatMatrix.bytes(), Node{"brick"}.bytes(), {0, 0, -20}, {10, 30, 0}},
    };
    for (const auto& [what, meshes, nodes, min, max, bricks] : cases) {
        SCOPED_TRACE(what);
        const SmartPtr<BASE::Geometry> geometry = geometryOf("model.3ds", file(meshes, nodes));
        ASSERT_TRUE(geometry) << takeConversionLog("model").toStdString();
        EXPECT_TRUE(hasBounds(geometry, min, max));
        EXPECT_NEAR(volumeOf(geometry), bricks * BRICK_VOLUME, 1);
        EXPECT_TRUE(normalsFollowTheWinding(geometry));
        EXPECT_TRUE(isSound(geometry));
    }
}

TEST(Converter3ds, SmoothsBetweenFacesThatShareAGroup) {
    const Vector3 up(0, 1, 0), between = Vector3(0, 1, 1).normalized();
    const std::tuple<quint32, quint32, unsigned int, Vector3> cases[] = {
        {0, 0, 6, up}, {1, 2, 6, up}, {1, 1, 4, between}, {3, 6, 4, between}};
    for (const auto& [first, second, numVertices, normal] : cases) {
        const SmartPtr<BASE::Geometry> geometry = geometryOf("roof.3ds", file(roof(first, second).bytes()));
        EXPECT_EQ(geometry->getVertexDataRef().getNumVertices(), numVertices) << first << " " << second;
        EXPECT_EQ(geometry->getVertexDataRef()[0].getNormal(), normal) << first << " " << second;
    }
}

TEST(Converter3ds, SmoothsATipWhereThousandsOfFacesMeet) {
    constexpr quint16 FACES = 20000;
    Mesh cone{"cone", {{0, 0, 100}}, {}};
    for (quint16 i = 0; i < FACES; ++i) {
        const double angle = 2 * M_PI * i / FACES;
        cone.points.emplace_back(1000 * std::cos(angle), 1000 * std::sin(angle), 0);
        cone.faces.push_back({{0, quint16(1 + i), quint16(1 + (i + 1) % FACES)}, 1});
    }
    const SmartPtr<BASE::Geometry> geometry = geometryOf("cone.3ds", file(cone.bytes()));
    EXPECT_EQ(geometry->getVertexDataRef().getNumVertices(), FACES + 1u);
    EXPECT_EQ(geometry->getVertexDataRef()[0].getNormal(), Vector3(0, 1, 0));
}

TEST(Converter3ds, GivesEachMaterialAGeometry) {
    const auto percent = [](quint16 id, quint16 value) {
        return chunk(id, chunk(LIB3DS_INT_PERCENTAGE, words({value})));
    };
    const QByteArray flatMirror = words({0, LIB3DS_USE_REFL_MAP | LIB3DS_FLAT_MIRROR});
    const QByteArray glass = material(
        "glass", {10, 20, 30},
        chunk(LIB3DS_MAT_TRANSPARENCY, chunk(LIB3DS_FLOAT_PERCENTAGE, floats({0.8f}))) +
            chunk(LIB3DS_MAT_SPECULAR, chunk(LIB3DS_COLOR_F, floats({1, 0.2f, 0}))) +
            percent(LIB3DS_MAT_SHININESS, 50) + percent(LIB3DS_MAT_SHIN2PCT, 25) +
            chunk(LIB3DS_MAT_TWO_SIDE) + chunk(LIB3DS_MAT_ACUBIC, flatMirror + numbers<quint32>({0, 1})));
    const QByteArray wood =
        material("wood", {1, 2, 3},
                 diffuseMap("C:\\maps/T\xFCr.JPG", chunk(LIB3DS_MAT_MAP_USCALE, floats({2})) +
                                                       chunk(LIB3DS_MAT_MAP_VOFFSET, floats({0.25f}))));
    const QByteArray cloth = material("cloth", {200, 0, 0}, chunk(LIB3DS_MAT_TWO_SIDE));
    Mesh mesh = brick();
    mesh.texels.assign(8, Vector2(0.5f, 0.25f));
    mesh.wear("wood", {0, 1, 5}).wear("glass", {2}).wear("cloth", {3}).wear("unknown", {4});

    const auto parts = partsOf(geometryOf("model.3ds", file(glass + wood + cloth + mesh.bytes())));
    std::vector<unsigned int> triangles;
    for (const SmartPtr<BASE::Geometry>& part : parts) {
        triangles.push_back(part->getTriangleDataRef().getNumTriangles());
        EXPECT_EQ(part->getParentGeometry(), part == parts[0] ? nullptr : parts[0].get());
    }
    ASSERT_THAT(triangles, testing::ElementsAre(3, 1, 2, 7)) << "only the opaque cloth gets a back";
    EXPECT_TRUE(normalsFollowTheWinding(parts[0]));
    EXPECT_EQ(parts[0]->getVertexDataRef()[0].getTexCoord(0), Vector2(0.5f, -0.25f));

    const SmartPtr<BASE::Texture> texture = parts[0]->getMaterial(0)->getDiffuseTexture();
    EXPECT_EQ(parts[0]->getMaterial(0)->getDiffuseColor(), Color());
    EXPECT_EQ(parts[0]->getMaterial(0)->getAmbientColor(), Color());
    EXPECT_EQ(texture->getFileName(), QFile::encodeName("Tür.JPG").toStdString());
    EXPECT_EQ(texture->getScale(), Vector2(2, 1));
    EXPECT_EQ(texture->getOffset(), Vector2(0, -0.25f));
    EXPECT_EQ(texture->getUAdressingMode(), BASE::E_TextureRepeatMode::WRAP);

    const SmartPtr<BASE::Material> pane = parts[1]->getMaterial(0);
    EXPECT_EQ(pane->getDiffuseColor(), Color(10 / 255.0f, 20 / 255.0f, 30 / 255.0f, 0.2f));
    EXPECT_EQ(pane->getAmbientColor(), pane->getDiffuseColor());
    EXPECT_EQ(pane->getSpecularColor(), Color(1.0f, 0.2f, 0.0f, 1.0f));
    EXPECT_NEAR(pane->getShininess(), 64, 0.01);
    EXPECT_NEAR(pane->getSpecularFactor(), 0.25, 0.001);
    EXPECT_TRUE(pane->isMirroring());
    EXPECT_FALSE(parts[0]->getMaterial(0)->isMirroring());
    EXPECT_EQ(parts[3]->getMaterial(0)->getDiffuseColor().sat(), 0);
}

TEST(Converter3ds, IgnoresTexelsThatDoNotMatchThePoints) {
    Mesh mesh = brick();
    mesh.texels.assign(3, Vector2(0.5f, 0.25f));
    for (const BASE::Vertex& vertex :
         geometryOf("model.3ds", file(mesh.bytes()))->getVertexDataRef().getVertices())
        EXPECT_EQ(vertex.getTexCoord(0), Vector2());
}

TEST(Converter3ds, RefusesDamageAndSaysWhat) {
    const QByteArray sound = file(brick().bytes());
    Mesh badPoint = brick(), notANumber = brick();
    badPoint.faces[11].points[2] = 8;
    notANumber.points[3].setY(NAN);
    QByteArray chain;
    for (quint16 id = 0; id < 300; ++id)
        chain += Node{"brick", id, quint16(id - 1)}.bytes();

    const std::pair<QByteArray, const char*> cases[] = {
        {"", "holds no 3DS model"},
        {chunk(LIB3DS_MDATA), "does not begin like one"},
        {sound.left(sound.size() / 2), "shorter than"},
        {file(QByteArray(6, '\0')), "smaller than its header"},
        {file(badPoint.bytes()), "names a point"},
        {file(brick().wear("wood", {12}).bytes()), "names a face"},
        {file(material(QByteArray(64, 'x'), {0, 0, 0})), "name does not end"},
        {file(brick().bytes(), chain), "nested too deeply"},
        {file(notANumber.bytes()), "not a number"},
        {file(material("wood", {0, 0, 0})), "no triangles"},
    };
    for (const auto& [content, reason] : cases) {
        EXPECT_FALSE(geometryOf("bad.3ds", content)) << reason;
        EXPECT_THAT(takeConversionLog("bad").toStdString(), HasSubstr(reason));
    }
}
