// The reader on a document that was written by hand, and what the writer makes of the result.

#include "base/scene/Light.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/ExtrusionObject.h"
#include "model/Floor.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Polygon.h"
#include "model/PolygonPoint.h"
#include "model/Room.h"
#include "model/RoomPart.h"
#include "model/Segment.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/TestServer.h"
#include "tests/workbench/projectfile/Vandal.h"
#include "tests/workbench/projectfile/documents.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::BASE;
using namespace Brenlix::MODEL;
using namespace Brenlix::TESTS;
using testing::Contains;
using testing::StartsWith;

namespace {

/// Has one of everything, in the smallest form.
const QByteArray PROJECT = R"(<Project>
<Client>1.4.3.3772</Client> <User>Gast</User> <ProjectId>12</ProjectId> <ProjectVersion>4</ProjectVersion>
<Created>2012-03-04</Created> <LastModified>2013-05</LastModified>
<Floorplan name="Tisch" cur-level-name="unten">
 <AttributeGroups>
  <AttributeGroup name="Notiz"><Attributes><Attribute name="alt"><Text>x</Text></Attribute></Attributes>
  </AttributeGroup>
  <AttributeGroup name="Notiz">
   <AttributeGroups><AttributeGroup name="innen"><Attributes>
    <Attribute name="beides" writeable="0"><Text>a &amp; b</Text><Number>0.1</Number></Attribute>
    <Attribute name="Zahl" text="0" numerical="1"><Text>nicht</Text></Attribute>
    <Attribute name="nichts" text="true"/>
   </Attributes></AttributeGroup></AttributeGroups>
  </AttributeGroup>
  <AttributeGroup name="Object_State"/>
 </AttributeGroups>
 <Lights><Light name="Licht1"><Position x="1" y="2" z="3"/><LightType>Spot</LightType>
  <LightIlluminant>3</LightIlluminant><Temperatur>3000</Temperatur><FilterColor red="1"/>
  <PowerScale>0.5</PowerScale><InnerAngel>60</InnerAngel><OuterAngel>80</OuterAngel>
  <Direction x="1" y="-3" z="0.3"/><Visibility>0</Visibility>
  <ProjectiveTexture name="t"><FileName>Dia.PNG</FileName></ProjectiveTexture></Light></Lights>
 <Levels><Level name="unten" height="0"/><Level name="oben" height="250"/></Levels>
 <WallPoints><WallPoint name="A"><Position x="0" y="0"/><Levels><LevelName>unten</LevelName></Levels></WallPoint>
  <WallPoint name="B"><Position x="400" y="10"/></WallPoint></WallPoints>
 <Walls><Wall name="Wand1" start="A" end="B" bottom-level="unten" top-level="oben" left-width="10">
  <BoundingBox><BottomLowerLeft x="0" y="0" z="0"/><BottomLowerRight x="1" y="0" z="0"/>
   <TopLowerRight x="1" y="1" z="0"/><TopLowerLeft x="0" y="1" z="0"/><BottomUpperLeft x="0" y="0" z="1"/>
   <BottomUpperRight x="1" y="0" z="1"/><TopUpperRight x="1" y="1" z="1"/><TopUpperLeft x="0" y="1" z="1"/>
  </BoundingBox>
  <CapBegin id="8" degree="1">
   <StartVertex id="1"><Position x="0" y="0" z="0"/><Neighbours><EdgeId>9</EdgeId></Neighbours></StartVertex>
   <EndVertex id="2"><Position x="0" y="0" z="1"/></EndVertex></CapBegin>
  <CapEnd id="9"><StartVertex id="2"/><EndVertex id="1"/></CapEnd>
  <Planes>
   <Plane name="innen" type="innerwall">
    <Node><Translation x="0.1" y="0" z="0"/><Rotation x="10" y="20" z="30"/></Node>
    <TextureAreas><TextureArea name="Anstrich"><Geometry name="Fleck"><MaterialLayers>
      <MaterialLayer name="Farbe" index="1"><Material/></MaterialLayer></MaterialLayers></Geometry>
     <MaterialLayers><MaterialLayerName>Farbe</MaterialLayerName></MaterialLayers></TextureArea></TextureAreas>
    <EndStrips><BaseBoard name="links" height="5" strength="1"/><CoverStrip name="Leiste" height="2" strength="1"/>
    </EndStrips>
    <BaseBoardSplits><BaseBoardSplit breakthrough-name="nichts"/>
     <BaseBoardSplit breakthrough-name="Loch" left-baseboard-name="links" right-baseboard-name="Leiste"/>
    </BaseBoardSplits>
    <CoverStripSplits><CoverStripSplit breakthrough-name="Loch" right-coverstrip-name="Leiste"/></CoverStripSplits>
    <ExtrusionObjects><ExtrusionObject name="Sims" thickness="3"><Direction x="0" y="1" z="0"/>
     <Polygon name="Umriss">
      <PolygonPoint name="p1" type="reference" reference="p2"><Position x="1" y="1"/></PolygonPoint>
      <PolygonPoint name="p2" type="wall" reference="B"><Position x="2" y="2"/></PolygonPoint>
      <PolygonPoint name="p3"><Position x="3" y="3"/></PolygonPoint></Polygon>
     <Planes><Plane name="Simsseite" type="ground" room-name="Raum1"/></Planes></ExtrusionObject></ExtrusionObjects>
    <ActionPoints><ActionPoint name="Haken"><Position x="1" y="0" z="0"/>
     <Reference><ActionPointName>Griff</ActionPointName></Reference></ActionPoint></ActionPoints>
    <Geometry name="Geometrie1">
     <Vertices><Positions>0 0 0 1 0 0
       0 0 1</Positions><Colors>1 0 0 1 0 1 0 1 0 0 1 0.6</Colors>
      <TextureCoordinates>0 0 1 0 0 1</TextureCoordinates><TextureCoordinates>5 5 6 5 5 6</TextureCoordinates></Vertices>
     <Faces><Triangles>0 2 1</Triangles><HasNormals>1</HasNormals><Normals>0 1 0</Normals></Faces>
     <Geometries><Geometry name="Teil"/></Geometries></Geometry></Plane>
   <Plane name="außen" type="outerwall"/></Planes>
  <Breakthroughs><Breakthrough name="verwaist" parent-name="Wand1" front-name="innen"/></Breakthroughs>
  <BreakthroughObjects><Door name="Tür" parent-name="Wand1" fromfile="0"><Breakthroughs>
   <Breakthrough name="kaputt" parent-name="Tür" front-name="Wand1"/>
   <Breakthrough name="Loch" parent-name="Tür" front-name="innen" back-name="außen">
    <FillPlanes><Plane name="Laibung" type="innersideext"/></FillPlanes></Breakthrough>
  </Breakthroughs></Door></BreakthroughObjects></Wall></Walls>
 <Rooms><Room name="Raum1"><Descriptions><DescriptionID>5</DescriptionID></Descriptions>
  <Walls><WallName>Wand1</WallName></Walls><RoomParts><RoomPart name="Ecke"/></RoomParts>
  <Ground name="Boden" level-name="unten"><Planes><Plane name="Dielen" type="ground"><Objects>
   <Object name="Tisch" fromfile="true" filename="x.vbx">
    <ActionPoints><ActionPoint name="Griff"><Position x="0" y="2" z="0"/></ActionPoint></ActionPoints>
    <Objects><Object name="Vase" parent-name="Tisch"/></Objects></Object>
  </Objects></Plane></Planes></Ground>
  <Ceiling name="Decke" thickness="24" level-name="oben"><Planes><Plane name="Putz" type="bottomceiling"/></Planes>
   <FallingDescription angle="3" direction="4" x="5" y="6"/>
   <EndStrips><EndStripName>Leiste</EndStripName></EndStrips></Ceiling></Room></Rooms>
 <Floors><Floor bottom-level-name="unten" top-level-name="oben"><Rooms><RoomName>Raum1</RoomName></Rooms></Floor>
 </Floors>
</Floorplan></Project>)";

SmartPtr<Plane> innerFace(const Floorplan& plan) {
    return plan.getWalls().at(0)->getPlanes().at(0);
}

SmartPtr<Plane> floorOf(const Floorplan& plan) {
    return plan.getRooms().at(0)->getGround()->getPlanes().at(0);
}

void expectGroupsAndLight(Floorplan& plan) {
    EXPECT_FALSE(plan.existAttributeGroup("Object_State"));
    EXPECT_FALSE(plan["Notiz"].existAttribute("alt"));
    EXPECT_THAT(plan["Notiz"].getAttributeGroup("innen").getAllAttributes(),
                testing::ElementsAre(Attribute("Zahl", 0.0, true), Attribute("beides", "a & b", 0.1, false)));

    const Light& light = *plan.getLights().at(0);
    EXPECT_EQ(light.getLightType(), SPOT);
    EXPECT_EQ(light.getIlluminant(), E_IT_BULB_60W);
    EXPECT_EQ(light.getTemperature(), 3000);
    EXPECT_EQ(std::pair(light.getInnerAngle(), light.getOuterAngle()), std::pair(60.0f, 80.0f));
    EXPECT_FALSE(light.isVisible());
    EXPECT_EQ(light.getProjectiveTexture()->getFileName(), "dia.png");
}

void expectWall(const Floorplan& plan) {
    const SmartPtr<Wall> wall = plan.getWalls().at(0);
    EXPECT_EQ(wall->getEndPoint()->getPos(), Vector2(400, 10));
    EXPECT_EQ(wall->getCapEdgeBegin()->getStartVertex(), wall->getCapEdgeEnd()->getEndVertex());
    EXPECT_EQ(wall->getCapEdgeBegin()->getStartVertex()->getNeighbours().at(0), wall->getCapEdgeEnd());
    EXPECT_TRUE(wall->getBreakthroughs().empty());

    const SmartPtr<Plane> face = innerFace(plan);
    EXPECT_EQ(face->getTranslation().xTrans(), 0.1);
    EXPECT_EQ(face->getRotation(), Rotation(E_AO_YXY, 10, 20, 30));
    EXPECT_EQ(face->getGeometry()->getVertexDataRef()[2].getTexCoord(1), Vector2(5, 6));
    EXPECT_EQ(face->getGeometry()->getVertexDataRef()[2].getColor(), Color(0.0f, 0.0f, 1.0f, 0.6f));
    EXPECT_EQ(face->getGeometry()->getTriangleDataRef()[0].getNormal(), Vector3(0, 1, 0));
    EXPECT_EQ(face->getGeometry()->getChildGeometry(0)->getParentGeometry(), face->getGeometry());
    EXPECT_EQ(face->getTextureAreas().at(0)->getMateriaLayer().at(0)->getTextureCoordinateIndex(), 1U);

    const auto& openings = wall->getBreakthroughObjects().at(0)->getBreakthroughs();
    ASSERT_EQ(openings.size(), 1U);
    EXPECT_EQ(openings[0]->getBackPlane(), wall->getPlanes().at(1));
    EXPECT_EQ(openings[0]->getFillPlanes().size(), 1U);
    EXPECT_EQ(face->getBaseBoardSplits().size(), 1U);
    EXPECT_EQ(face->getBaseBoardSplit(openings[0]).left, face->getEndStrips().at(0));
    EXPECT_FALSE(face->getBaseBoardSplit(openings[0]).right);
    EXPECT_EQ(face->getCoverStripSplit(openings[0]).right, face->getEndStrips().at(1));
}

void expectRoom(const Floorplan& plan) {
    const SmartPtr<Room> room = plan.getRooms().at(0);
    const SmartPtr<Plane> face = innerFace(plan);
    EXPECT_EQ(face->getRoom(), room);
    EXPECT_EQ(room->getGround()->getEndStrips(), face->getEndStrips());
    EXPECT_EQ(room->getCeiling()->getEndStrips().at(0), face->getEndStrips().at(1));
    EXPECT_EQ(room->getCeiling()->getThickness(), 24);
    EXPECT_EQ(room->getCeiling()->getFallingGradientPoint(), Vector2(5, 6));
    EXPECT_EQ(room->getRoomParts().at(0)->getRoom(), room);
    EXPECT_EQ(plan.getFloors().at(0)->getRooms().at(0), room);
    const SmartPtr<Object> table = floorOf(plan)->getObjects().at(0);
    EXPECT_EQ(table->getObjects().at(0)->getParent(), table.get());

    // These three point forward.
    const SmartPtr<ExtrusionObject> sill = face->getExtrusionObjects().at(0);
    EXPECT_EQ(sill->getPlanes().at(0)->getRoom(), room);
    EXPECT_EQ(sill->getPolygon()->getPolygonPoints().at(0)->getPosition(), Vector2(403, 13));
    EXPECT_EQ(face->getActionPoints().at(0)->getPosition(), Vector3(1, 2, 0));
}

void expectAll(const ReadProject& project) {
    ASSERT_TRUE(project.succeeded);
    expectGroupsAndLight(*project.floorplan);
    expectWall(*project.floorplan);
    expectRoom(*project.floorplan);
}

TEST(ProjectReader, EveryElementIsReadAndWrittenAgainAlsoBesideObjectsOfTheSameNames) {
    const TestServer server;
    const ReadProject first(PROJECT);
    expectAll(first);
    EXPECT_EQ(floorOf(*first.floorplan)->getObjects().at(0)->getName(), "Tisch"); // like the project
    const QByteArray document = toDocument(first.floorplan);
    EXPECT_TRUE(fitsSchema(document));

    const ReadProject second(document);
    expectAll(second);
    EXPECT_NE(innerFace(*second.floorplan), innerFace(*first.floorplan));
    EXPECT_EQ(second.floorplan->getLevels(), first.floorplan->getLevels());
    EXPECT_TRUE(sameDocuments(document, toDocument(second.floorplan)));
}

TEST(ProjectReader, AnyTextCanBeAName) {
    const TestServer server;
    QByteArray document;
    {
        const ReadProject project(PROJECT);
        project.floorplan->getLevels().at(0)->setName(" ");
        project.floorplan->getLevels().at(1)->setName("\x01\r");
        project.floorplan->getWalls().at(0)->setName(" <\"ü\">\n&\t");
        innerFace(*project.floorplan)->setName("g2");
        floorOf(*project.floorplan)->setName("\xff\xfe");
        document = toDocument(project.floorplan);
    }
    EXPECT_TRUE(fitsSchema(document));
    const ReadProject again(document);
    expectAll(again);
    EXPECT_EQ(again.floorplan->getWalls().at(0)->getName(), " <\"ü\">\n&\t");
    EXPECT_EQ(innerFace(*again.floorplan)->getName(), "g2");
    EXPECT_TRUE(sameDocuments(document, toDocument(again.floorplan)));
}

TEST(ProjectReader, TheHeaderPassReadsNothingElse) {
    const SmartPtr<Floorplan> plan = new Floorplan;
    WORKBENCH::ModelReaderBase reader(PROJECT, true);
    ASSERT_TRUE(reader.read(false, plan, nullptr));
    EXPECT_EQ(reader.getClientVersion(), "1.4.3.3772");
    EXPECT_EQ(reader.getProjectId(), "12");
    EXPECT_EQ(reader.getProjectVersion(), 4);
    EXPECT_EQ(reader.getProjectName(), "Tisch");
    EXPECT_EQ(reader.getCreationDate(), QDate(2012, 3, 4));
    EXPECT_FALSE(reader.getModificationDate().isValid());
    EXPECT_TRUE(plan->getWalls().empty());
}

TEST(ProjectReader, OnlyTheOwnerRestoresAnAutosave) {
    const TestServer server;
    const QByteArray own = toDocument(ReadProject(PROJECT).floorplan);
    const QByteArray foreign = changed(PROJECT, "Gast", "gast");
    EXPECT_FALSE(own.contains("<User>Gast"));
    EXPECT_TRUE(ReadProject(own, true).succeeded);
    EXPECT_TRUE(ReadProject(PROJECT, true).succeeded);
    EXPECT_TRUE(ReadProject(foreign, false).succeeded);
    const ReadProject refused(foreign, true);
    EXPECT_TRUE(refused.isForeign && !refused.succeeded);
}

TEST(ProjectReader, DamageIsReportedAndLeavesNothingBehind) {
    const std::string invalid = "The given file is not a valid project file. ";
    const struct {
        QByteArray from, to;
        bool loads;
        std::string message;
    } cases[] = {
        {PROJECT, "", false, "Can't open the project data is empty: "},
        {"</Project>", "", false, "Parse error at line"},
        {"<Project>", "<!DOCTYPE p [<!ENTITY a 'b'>]><Project>", false, "Parse error at line"},
        {"<Client>", QByteArray("<a>").repeated(40000), false, "Parse error at line"},
        {"<Created>2012-03-04</Created>", "", false, invalid + "The creation element is missing."},
        {"1.4.3.3772", "1.4.3.3771", false, invalid + "The floorplan element is missing."},
        {"1.4.3.3772", "1.4", true, "Client Version: 1.4"},
        {"<Floorplan", "<CameraAdjustments/><Floorplan", true, "At least one \"CameraAdjustment\" element"},
        {"<Temperatur>3000</Temperatur>", "", true, "Can't read element Light in floorplan"},
        {"end=\"B\"", "", false, "At least one required attribute is missing."},
        {"end=\"B\"", "end=\"oben\"", false, "At least one required element of the wall construction"},
        {"<TopUpperLeft", "<Top", false, "Bounding Box is Null."},
        {"outerwall", "capback", false, "Inner or outer plane not found."},
        {"bottomceiling", "ceiling", false, "Could not resolve the plane type."},
        {"\"Dielen\" type=\"ground\"", "\"Dielen\"", false,
         "The required attribute 'type' couldn't be found."},
        {"0 0 1</Positions>", "0 0</Positions>", false, "The lists of numbers"},
        {"0 0 1 0.6", "", false, "The lists of numbers"},
        {"0 2 1", "0 3 1", true, "A geometry has faces with vertices that don't exist."},
        {"0 2 1", "0 -1 1", true, "A geometry has faces with vertices that don't exist."},
        {"name=\"Vase\"", "name=\"Tisch\"", true, "An element can't be a part of itself"},
        {"name=\"Teil\"", "name=\"Geometrie1\"", true, "An element can't be a part of itself"},
        {"name=\"Simsseite\"", "name=\"innen\"", true, "An element can't be a part of itself"},
        {"strength=\"1\"/>", "><Planes><Plane name='x'/></Planes></BaseBoard>", true,
         "The baseboard could not be read"},
        {"fromfile=\"true\" filename=\"x.vbx\"", "filename='fehlt.3ds'", true,
         "Could not find the model file fehlt.3ds"},
    };
    ReadProject{PROJECT}; // makes what stays for the life of a process
    const int numObjects = BaseRegistry::getInstance()->getNumOfPooledObjects();
    for (const auto& damage : cases) {
        SCOPED_TRACE(damage.to.left(60).toStdString());
        RecordedLog log;
        EXPECT_EQ(ReadProject(changed(PROJECT, damage.from, damage.to)).succeeded, damage.loads);
        EXPECT_THAT(log.takeTexts(), Contains(StartsWith(damage.message)));
        EXPECT_EQ(BaseRegistry::getInstance()->getNumOfPooledObjects(), numObjects);
    }
}

TEST(ProjectReader, WhatSurvivesRandomDamageCanBeSavedAndReadAgain) {
    constexpr int ROUNDS = 2000;
    Vandal vandal(1);
    int numRead = 0;
    for (int round = 0; round < ROUNDS && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        const ReadProject project(vandal.damage(PROJECT));
        if (!project.succeeded) continue;
        ++numRead;
        EXPECT_TRUE(ReadProject(toDocument(project.floorplan)).succeeded);
    }
    EXPECT_GT(numRead, ROUNDS / 4);
    EXPECT_LT(numRead, ROUNDS);
    EXPECT_EQ(BaseRegistry::getInstance()->getNumOfPooledObjects(), 0);
}

TEST(ProjectReader, RepeatedNamesDoNotMultiplyWhatIsRead) {
    QByteArray geometries = "<Geometry name='0'/>", objects = "<Object name='0'/>";
    for (int i = 1; i <= 60; ++i) {
        const auto numbered = [i](const QString& text) { return text.arg(i).arg(i - 1).toUtf8(); };
        geometries += numbered("<Geometry name='%1'><Geometries><Geometry name='%2'/><Geometry name='%2'/>"
                               "</Geometries></Geometry>");
        objects += numbered("<Object name='%1'><Objects><Object name='%2'/></Objects></Object>");
    }
    const ReadProject project(changed(changed(PROJECT, "<Geometry name=\"Teil\"/>", geometries),
                                      "<Object name=\"Tisch\"", objects + "<Object name=\"Tisch\""));
    ASSERT_TRUE(project.succeeded);
    EXPECT_LT(BaseRegistry::getInstance()->getNumOfPooledObjects(), 11000);
    EXPECT_TRUE(floorOf(*project.floorplan)->getObjects().at(60)->getObjects().empty());

    constexpr int COPIES = 400, VERTICES = 20000;
    const int numBefore = BaseRegistry::getInstance()->getNumOfPooledObjects();
    const QByteArray mesh = "<Geometry name='0'><Vertices><Positions>" +
                            QByteArray("1 2 3 ").repeated(VERTICES) + "</Positions></Vertices></Geometry>";
    const ReadProject large(changed(PROJECT, "<Geometry name=\"Teil\"/>",
                                    mesh + QByteArray("<Geometry name='0'/>").repeated(COPIES)));
    ASSERT_TRUE(large.succeeded);
    EXPECT_LT(BaseRegistry::getInstance()->getNumOfPooledObjects(), numBefore + COPIES / 2);
}

TEST(ProjectReader, WhatTheCatalogLacksIsCountedAndAMaterialStaysItsReference) {
    const TestServer server;
    const ReadProject project(
        changed(changed(PROJECT, "fromfile=\"true\"", "fromfile='1' catalogID='99999'"), "<Material/>",
                "<Material from-file='true' filename='99998.v2.vyc' catalog-id='99998'/>"));
    ASSERT_TRUE(project.succeeded);
    EXPECT_EQ(project.numMissingArticles, 4); // the vase goes with its table, and a hole is damaged
    EXPECT_TRUE(floorOf(*project.floorplan)->getObjects().empty());
    EXPECT_TRUE(toDocument(project.floorplan).contains(R"(filename="99998.v2.vyc" catalog-id="99998")"));
}

TEST(ProjectReader, StandardSurfacesAreAsBrightAsTodayUnlessTheirColoursWereChosen) {
    const struct {
        const char* image;
        const char *ambient, *diffuse;
        bool isStandard;
    } cases[] = {
        {"DEFAULT_FLOOR_DIFF.JPG", "0.4", "0.8", true},    {"default_wall_diff.jpg", "0.4", "0.8", true},
        {"default_ceiling_diff.jpg", "0.4", "0.8", true},  {"default_ceiling_diff.jpg", "0.5", "0.8", false},
        {"default_ceiling_diff.jpg", "0.4", "0.7", false}, {"oak.jpg", "0.4", "0.8", false}};
    for (const auto& [image, ambient, diffuse, isStandard] : cases) {
        SCOPED_TRACE(std::string(image) + ambient + diffuse);
        const QString material = "<Material><AmbientColor red='%1' green='%1' blue='%1' alpha='1'/>"
                                 "<DiffuseColor red='%2' green='%2' blue='%2' alpha='1'/>"
                                 "<DiffuseTexture><FileName>%3</FileName></DiffuseTexture></Material>";
        const ReadProject project(
            changed(PROJECT, "<Material/>", material.arg(ambient, diffuse, image).toUtf8()));
        ASSERT_TRUE(project.succeeded);
        const SmartPtr<Material> read =
            innerFace(*project.floorplan)->getTextureAreas().at(0)->getMateriaLayer().at(0)->getMaterial();
        const Color white;
        EXPECT_EQ(read->getAmbientColor() == white, isStandard);
        EXPECT_EQ(read->getDiffuseColor() == white, isStandard);
    }
}

TEST(ProjectReader, TheSchemaRefusesWhatCouldNotBeRead) {
    const TestServer server;
    const QByteArray document = toDocument(ReadProject(PROJECT).floorplan);
    for (const auto& [from, to] : {std::pair{"<Walls>", "<Walls><Mauer/>"},
                                   {"\"outerwall\"", "\"ceiling\""},
                                   {"top-level=\"oben\"", ""},
                                   {"ghost=\"0\"", "ghost=\"true\""}})
        EXPECT_FALSE(fitsSchema(changed(document, from, to))) << from;
}

} // namespace
