// The words of the old formats, in files written by hand as Windows wrote them, read without a workspace.

#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/TestServer.h"
#include "tests/support/printing.h"
#include "tests/workbench/projectfile/documents.h"
#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::BASE;
using namespace Brenlix::MODEL;
using namespace Brenlix::TESTS;
using namespace Brenlix::WORKBENCH;
using testing::Contains;

namespace {

/// One wall with this content, and a room.
QByteArray project(const QByteArray& version, const QByteArray& wall, const QByteArray& lights = {}) {
    return QByteArray(R"(<?xml version="1.0" encoding="UTF-8"?>
<Project xmlns="urn:brenlix:project">
  <FootPrint name="Küche" cur-level-name="Level1">
    <Rooms><Room name="Raum1"><Ground name="Boden1"/><Walls><WallName>Wand1</WallName></Walls></Room></Rooms>
    <Walls><Wall name="Wand1" start="P1" end="P2" bottom-level="Level1" top-level="Level2" left-width="12.3457">
      <BoundingBox>
        <TopLowerLeft x="0" y="250" z="0"/><TopLowerRight x="400" y="250" z="0"/>
        <TopUpperLeft x="0" y="250" z="-12.3457"/><TopUpperRight x="400" y="250" z="-12.3457"/>
        <BottomLowerLeft x="0" y="0" z="0"/><BottomLowerRight x="400" y="0" z="0"/>
        <BottomUpperLeft x="0" y="0" z="-12.3457"/><BottomUpperRight x="400" y="1e-005" z="-12.3457"/>
      </BoundingBox>)" +
                      wall + R"(
    </Wall></Walls>
    <WallPoints>
      <WallPoint name="P1"><Position x="0" y="0"/></WallPoint><WallPoint name="P2"><Position x="400" y="0"/></WallPoint>
    </WallPoints>
    <Levels><Level name="Level1"/><Level name="Level2" height="250"/></Levels>
    <Lights>)" + lights +
                      R"(</Lights>
  </FootPrint>
  <Client>)" + version +
                      R"(</Client><ProjectId>7</ProjectId><ProjectVersion>1</ProjectVersion>
  <Created>2009-01-02</Created><LastModified>2009-01-03</LastModified>
</Project>)")
        .replace("\n", "\r\n");
}

const QByteArray OLDEST_WALL = R"(
<EndStrips><!-- one --><EndStrip name="Leiste1" wall-name="elsewhere">
  <Apertures><Aperture name="Loch1" plane-name="Fläche1"/></Apertures></EndStrip></EndStrips>
<Planes>
  <Plane name="Fläche1" type="innerwall">
    <Apertures><Aperture name="Loch2" plane-name="Fläche1"/></Apertures>
    <Objects><Door name="Tür1"><Apertures><Aperture name="Loch1" plane-name="Fläche1" opposite-name="Fläche2">
      <FillPlanes><Plane name="Laibung" type="innersideext"><Geometry name="G1">
        <Vertices><Vertex><Position x="0" y="0" z="0"/><Normal x="1" y="0" z="0"/></Vertex>
          <Vertex><Position x="1" y="0" z="0"/></Vertex><Vertex><Position x="0" y="1" z="0"/></Vertex></Vertices>
        <Faces><Face><Indices><Index>0</Index><Index>1</Index><Index>2</Index></Indices></Face></Faces>
      </Geometry></Plane></FillPlanes>
      <Parent-Hole-Geometry name="G2"/>
    </Aperture></Apertures></Door></Objects>
    <Geometry name="Geometrie1">
      <Faces>
        <Face><Indices><Index>0</Index><Index>1</Index><Index>2</Index><Index>3</Index></Indices></Face>
        <Face><Indices><Index>0</Index><Index>1</Index><Index>4</Index><Index>3</Index></Indices></Face>
        <Face><Normal x="0" y="0" z="1"/><Indices><Index>2</Index><Index>1</Index><Index>0</Index></Indices></Face>
      </Faces>
      <Vertices>
        <Vertex has-color="1" has-normal="0"><Position x="0" y="0" z="0"/><Normal x="0" y="0" z="1"/>
          <TextureCoordinates><TextureCoordinate u="0.5" v="0.25"/></TextureCoordinates></Vertex>
        <Vertex><Position x="400" y="0" z="0"/><Normal x="0" y="0" z="1"/></Vertex>
        <Vertex><Color red="1"/><Position x="400" y="250" z="0"/></Vertex>
        <Vertex><Position x="0" y="250" z="0"/></Vertex>
      </Vertices>
      <MaterialLayers><MaterialLayer name="Schicht1"><Material name="Putz">
        <DiffuseTexture name="T1"><Purpose>glow</Purpose><FileName>weiß.png</FileName></DiffuseTexture>
      </Material></MaterialLayer></MaterialLayers>
    </Geometry>
  </Plane>
  <Plane name="Fläche2" type="outerwall"/><Plane name="Fläche3" type="ceiling"/>
</Planes>)";

const QByteArray LATER_WALL = R"(
<ApertureObjects><ApertureObject name="Nische" parent-name="Wand1">
  <Apertures><Aperture name="Loch1" parent-name="Nische" front-name="Fläche1" back-name="Fläche2"/></Apertures>
</ApertureObject></ApertureObjects>
<Apertures><Aperture name="Loch2" parent-name="Wand1" front-name="Fläche1"/></Apertures>
<Planes>
  <Plane name="Fläche1" type="innerwall">
    <BaseBoardSplits><BaseBoardSplit aperture-name="Loch1" right-baseboard-name="Leiste1"/></BaseBoardSplits>
    <CoverStripSplits><CoverStripSplit aperture-name="Loch1" left-baseboard-name="Stuck1"/></CoverStripSplits>
    <EndStrips><BaseBoard name="Leiste1" height="5" strength="1.5"/><CoverStrip name="Stuck1"/></EndStrips>
  </Plane>
  <Plane name="Fläche2" type="outerwall"/>
</Planes>)";

QByteArray light(const QByteArray& name, const QByteArray& more = {}) {
    return "<Light name='" + name + "'><LightType>spot</LightType><Position x='1' y='2' z='3'/>" +
           "<Temperatur>3000</Temperatur><FilterColor red='1'/><PowerScale>0.5</PowerScale>" + more +
           "</Light>";
}

struct OldReaders : testing::Test {
    ~OldReaders() override { floorplan->clear(); }

    template<typename Reader>
    bool read(const QByteArray& document) {
        floorplan->clear();
        floorplan->setLights({});
        ModelReaderBase header(document, true);
        return header.read(false, floorplan, nullptr) && Reader(header).read(false, floorplan, nullptr);
    }

    Wall& wall() const { return *floorplan->getWalls().at(0); }
    Plane& face() const { return *wall().getPlanes().at(0); }
    Door& door() const { return dynamic_cast<Door&>(*face().getObjects().at(0)); }

    const SmartPtr<Floorplan> floorplan = new Floorplan;
};

TEST_F(OldReaders, BeforeOneThreeDoorsHangOnFacesAndStripsOnWalls) {
    const SmartPtr<Geometry> stranger = new Geometry;
    stranger->setName("Geometrie1");
    ASSERT_TRUE(read<ModelReaderTo1_2>(project("1.2.0.0", OLDEST_WALL)));

    const SmartPtr<Breakthrough> opening = door().getBreakthroughs().at(0);
    EXPECT_EQ(opening->getParentNode(), &door());
    EXPECT_EQ(opening->getBackPlane(), wall().getPlanes().at(1));
    EXPECT_TRUE(opening->getFrontHoleGeometry());
    EXPECT_EQ(wall().getBreakthroughs().at(0)->getName(), "Loch2");
    EXPECT_EQ(wall().getPlanes().at(2)->getPlaneType(), E_PLANE_BOTTOMCEILING);
    EXPECT_EQ(face().getEndStrips().at(0)->getBreakthroughs(), std::vector{opening});
    EXPECT_EQ(floorplan->getRooms().at(0)->getGround()->getEndStrips(), face().getEndStrips());

    const SmartPtr<Texture> texture = face().getGeometry()->getMaterial(0)->getDiffuseTexture();
    EXPECT_EQ(QFile::decodeName(texture->getFileName().c_str()), "WEIß.PNG");
    EXPECT_EQ(texture->getPurpose(), TEXTURES::DIFFUSE);
}

TEST_F(OldReaders, VerticesAndFacesAreFittedToTheFirstSoThatNoneIsLost) {
    ASSERT_TRUE(read<ModelReaderTo1_2>(project("1.2.0.0", OLDEST_WALL)));
    const std::vector<Vertex> vertices = face().getGeometry()->getVertexDataRef().getVertices();
    ASSERT_EQ(vertices.size(), 4U);
    EXPECT_EQ(vertices[0].getTextureCoordinates(), std::vector{Vector2(0.5f, 0.25f)});
    EXPECT_FALSE(vertices[1].hasNormal());
    EXPECT_TRUE(vertices[1].getColor() == Color());
    EXPECT_TRUE(vertices[2].getColor() == Color(1.0f, 0.0f, 0.0f, 1.0f));
    EXPECT_EQ(vertices[3].getPoint(), Vector3(0, 250, 0));
    EXPECT_EQ(face().getGeometry()->getTriangleDataRef().getTriangles(),
              (std::vector<Triangle>{{0, 1, 3}, {3, 1, 2}, {2, 1, 0}}));
}

TEST_F(OldReaders, TheEarliestVersionsGetNewNormalsAndAttenuations) {
    const QByteArray lights =
        light("Licht4", "<AttenuationConstant>0.8</AttenuationConstant><Visibilty>0</Visibilty>") +
        light("Licht3", "<Visibility>0</Visibility>") + light("Licht4");
    for (const auto& [version, normal, attenuation] : {std::tuple("0.1.3.0", Vector3(0, 0, 1), 1.6f),
                                                       {"1.0.5", Vector3(0, 0, 1), 0.8f},
                                                       {"1.1", Vector3(1, 0, 0), 0.8f}}) {
        SCOPED_TRACE(version);
        ASSERT_TRUE(read<ModelReaderTo1_2>(project(version, OLDEST_WALL, lights)));
        const SmartPtr<Plane> reveal = door().getBreakthroughs().at(0)->getFillPlanes().at(0);
        EXPECT_EQ(reveal->getGeometry()->getVertexDataRef().getVertex(0).getNormal(), normal);

        const std::vector<SmartPtr<Light>>& read = floorplan->getLights();
        ASSERT_EQ(read.size(), 3U);
        EXPECT_EQ(read[0]->getConstAttenuation(), attenuation);
        EXPECT_FALSE(read[0]->isVisible());
        EXPECT_TRUE(read[1]->isVisible());
        EXPECT_EQ(read[1]->getLightType(), SPOT);
        EXPECT_NE(read[2]->getLightType(), SPOT); // a plain one, in place of the namesake
    }
}

TEST_F(OldReaders, FromOneThreeOnWallsHaveTheirDoorsAndFacesTheirStrips) {
    const auto check = [this] {
        const SmartPtr<Breakthrough> opening =
            wall().getBreakthroughObjects().at(0)->getBreakthroughs().at(0);
        EXPECT_TRUE(wall().getBreakthroughs().empty()); // no object has cut that one
        EXPECT_EQ(face().getBaseBoardSplit(opening).right.get(), face().getEndStrips().at(0).get());
        EXPECT_EQ(face().getCoverStripSplit(opening).left.get(), face().getEndStrips().at(1).get());
    };
    ASSERT_TRUE(read<ModelReaderTo1_3_1>(project("1.3.1.0", LATER_WALL)));
    check();
    ASSERT_TRUE(read<ModelReaderTo1_4_2>(
        project("1.4.0.0", changed(LATER_WALL, "left-baseboard", "left-coverstrip"))));
    check();
}

TEST_F(OldReaders, EachIgnoresTheListsOfTheOthers) {
    ASSERT_TRUE(read<ModelReaderTo1_2>(project("1.2.0.0", LATER_WALL)));
    EXPECT_TRUE(wall().getBreakthroughObjects().empty());
    EXPECT_TRUE(face().getEndStrips().empty());
    ASSERT_TRUE(read<ModelReaderTo1_3_1>(project("1.3.1.0", OLDEST_WALL)));
    EXPECT_TRUE(face().getObjects().empty());
    EXPECT_TRUE(face().getEndStrips().empty());
    ASSERT_TRUE(read<ModelReaderTo1_4_2>(
        project("1.4.0.0", QByteArray(LATER_WALL).replace("Aperture", "Breakthrough"))));
    EXPECT_TRUE(wall().getBreakthroughObjects().empty());
}

TEST_F(OldReaders, ADamagedPartIsReportedAndTheRestIsRead) {
    const std::tuple<QByteArray, QByteArray, const char*> cases[] = {
        {"\"outerwall\"", "\"topwall\"", "There is no inner plane or no outer plane of the wall"},
        {" wall-name=\"elsewhere\"", "", "Can't read element because the parent wall name is missing."},
        {"plane-name=\"Fläche1\" opp", "plane-name=\"Wand1\" opp",
         "The required parent plane object couldn't be found."},
        {"<Position x=\"1\" y=\"0\" z=\"0\"/>", "", "The required element 'Position' is missing."},
        {"<Index>0</Index>", "", "Found less than 3 indices."},
        {"<Index>0</Index>", "<Index>-1</Index>", "A geometry has faces with vertices that don't exist."},
        {"<Door name=\"Tür1\">",
         "<Door name='Tür1'><Objects><Door name='Tür1' plane-name='Fläche1'/></Objects>",
         "An element can't be a part of itself: Tür1"},
    };
    for (const auto& [from, to, message] : cases) {
        RecordedLog log;
        const QByteArray wall = changed(OLDEST_WALL, "<Index>4</Index>", "<Index>2</Index>");
        EXPECT_TRUE(read<ModelReaderTo1_2>(project("1.0.5", changed(wall, from, to)))) << message;
        EXPECT_THAT(log.takeTexts(), Contains(message));
    }
}

TEST_F(OldReaders, EachValidatesAgainstItsOwnSchema) {
    const TestServer server;
    const ModelReaderBase oldest(project("1.2.0.0", OLDEST_WALL), true),
        later(project("1.3.1.0", LATER_WALL), true);
    const ModelReaderBase slab(project("1.4.0.0", changed(LATER_WALL, "outerwall", "topceiling")), true);
    EXPECT_TRUE(ModelReaderTo1_2(oldest).validate());
    EXPECT_FALSE(ModelReaderTo1_2(later).validate());
    EXPECT_TRUE(ModelReaderTo1_3_1(later).validate());
    EXPECT_FALSE(ModelReaderTo1_3_1(slab).validate());
    EXPECT_TRUE(ModelReaderTo1_4_2(slab).validate());
    EXPECT_FALSE(ModelReaderTo1_4_2(oldest).validate());
}

} // namespace
