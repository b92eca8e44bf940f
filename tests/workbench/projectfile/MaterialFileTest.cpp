#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/TestServer.h"
#include "tests/workbench/projectfile/Vandal.h"
#include "tests/workbench/projectfile/documents.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/projectfile/MaterialWriter.h"

#include <QFileInfo>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace Brenlix;
using namespace Brenlix::BASE;
using namespace Brenlix::TESTS;
using namespace Brenlix::WORKBENCH;
using testing::Contains;

namespace {

SmartPtr<Material> read(const QByteArray& document) {
    MaterialReader reader(document, false);
    return reader.readMaterial(nullptr, false) ? reader.getMaterial() : nullptr;
}

void writeFile(const QString& name, const QByteArray& content) {
    ASSERT_TRUE(ConfigManager::writeDataToFile(name, content, false));
}

/// Every number differs from every other one and from its default.
const QByteArray FULL = R"(<m:Material xmlns:m="urn:other" name="Samt" has-thickness="true" thickness="2.5"
    has-fixed_base-size="1" fixed-base-width="30" fixed-base-height="40">
  <ShadingModel>Ward</ShadingModel>
  <ObjectFeatures><A>glow</A><B>MIRRORING</B><C>bump</C></ObjectFeatures>
  <AmbientColor red="0.2"/> <DiffuseColor green="0.4" alpha="0.6"/> <SpecularColor blue="0.8"/>
  <GlowColor red="1" green="1"/> <TranslucentColor green="1" blue="1"/>
  <Shininess>77</Shininess> <Roughness>0.01</Roughness> <DiffuseFactor>0.02</DiffuseFactor>
  <SpecularFactor>0.03</SpecularFactor> <NormalFactor>0.04</NormalFactor> <DirtFactor>0.05</DirtFactor>
  <EnvironmentFactor>0.06</EnvironmentFactor> <MirrorFactor>0.07</MirrorFactor>
  <FresnelFactor>0.08</FresnelFactor> <AnisotropyFactor>0.09</AnisotropyFactor>
  <TransparencyFactor>0.1</TransparencyFactor> <GlowFactor>0.11</GlowFactor>
  <TranslucentFactor>0.12</TranslucentFactor> <RefractionIndex>1.5</RefractionIndex>
  <MirrorPlanePoint x="1" y="2" z="3"/> <MirrorNormal x="1" y="2" z="7"/> <AnisotropVector u="4" v="5"/>
  <ReceiveSunShadow>FALSE</ReceiveSunShadow> <ReceiveLightShadow>perhaps</ReceiveLightShadow>
  <DiffuseTexture name="a"><FileName>weiß.png</FileName><Purpose>glow</Purpose>
    <AdressingModeU>wrap</AdressingModeU><AdressingModeV>border</AdressingModeV>
    <FilterMode>anisotrop</FilterMode><TextureType>cube</TextureType><MipMapLevel>-1</MipMapLevel>
    <BorderColor red="1"/><Scale x="0" y="2"/><Offset x="0.5" y="0.25"/><Rotation>1.25</Rotation>
    <CoordinateSet>1</CoordinateSet><MaxAnisotropy>8</MaxAnisotropy></DiffuseTexture>
  <NormalTexture name="b"><Purpose>bump</Purpose></NormalTexture>
  <SpecularTexture name="c"/> <ShininessTexture name="d"/> <HeightTexture name="e"/> <DirtTexture name="f"/>
  <AnistropTexture name="g"/> <TransparencyTexture name="h"/> <GlowTexture name="i"/>
  <TranslucentTexture name="j"/>
</m:Material>)";

void expectFull(const Material& m) {
    EXPECT_EQ(m.getShadingModel(), WARD);
    EXPECT_EQ(m.getObjectFeatures(), GLOW | MIRRORING);
    EXPECT_TRUE(m.useThickness() && m.useFixedBaseSize());
    EXPECT_THAT(
        (std::vector{m.getThickness(), m.getFixedBaseWidth(), m.getFixedBaseHeight(), m.getShininess(),
                     m.getRoughness(), m.getDiffuseFactor(), m.getSpecularFactor(), m.getNormalFactor(),
                     m.getDirtFactor(), m.getEnvironmentFactor(), m.getMirroringFactor(),
                     m.getFresnelFactor(), m.getAnisotropyFactor(), m.getTransparencyFactor(),
                     m.getGlowFactor(), m.getTranslucentFactor(), m.getRefractionIndex()}),
        testing::ElementsAre(2.5, 30, 40, 77, 0.01, 0.02, 0.03, 0.04, 0.05, 0.06, 0.07, 0.08, 0.09, 0.1, 0.11,
                             0.12, 1.5));
    EXPECT_EQ(m.getAmbientColor(), Color(0.2f, 0.0f, 0.0f, 1.0f));
    EXPECT_EQ(m.getDiffuseColor(), Color(0.0f, 0.4f, 0.0f, 0.6f));
    EXPECT_EQ(m.getSpecularColor(), Color(0.0f, 0.0f, 0.8f, 1.0f));
    EXPECT_EQ(m.getGlowColor(), Color(1.0f, 1.0f, 0.0f, 1.0f));
    EXPECT_EQ(m.getTranslucentColor(), Color(0.0f, 1.0f, 1.0f, 1.0f));
    EXPECT_EQ(m.getMirrorPoint(), Vector3(1, 2, 3));
    EXPECT_NEAR(m.getMirrorNormal().z(), 0.9526, 1e-4);
    EXPECT_EQ(m.getAnisotropVector(), Vector2(4, 5));
    EXPECT_FALSE(m.getReceiveSunShadow());
    EXPECT_TRUE(m.getReceiveLightShadow());

    std::vector<int> purposes;
    for (const auto& texture :
         {m.getDiffuseTexture(), m.getSpecularTexture(), m.getShininessTexture(), m.getDirtTexture(),
          m.getNormalTexture(), m.getHeightTexture(), m.getGlowTexture(), m.getTransparencyTexture(),
          m.getAnisotropyTexture(), m.getTranslucentTexture()})
        purposes.push_back(texture ? texture->getPurpose() : -1);
    ASSERT_THAT(purposes, testing::ElementsAre(1, 2, 3, 4, 6, 7, 8, 10, 11, 12));

    const Texture& t = *m.getDiffuseTexture();
    EXPECT_EQ(t.getFileName(), "WEIß.PNG");
    EXPECT_THAT(
        (std::vector<int>{t.getUAdressingMode(), t.getVAdressingMode(), t.getFilterMode(), t.getType(),
                          t.getMipMapLevel(), t.getCoordinateSet(), t.getMaxAnisotrop()}),
        testing::ElementsAre(1, 4, 4, 3, -1, 1, 8));
    EXPECT_EQ(t.getBorderColor(), Color(1.0f, 0.0f, 0.0f, 1.0f));
    EXPECT_EQ(t.getScale(), Vector2(1, 2));
    EXPECT_EQ(t.getOffset(), Vector2(0.5f, 0.25f));
    EXPECT_EQ(t.getRotation(), 1.25);
}

TEST(MaterialFile, EveryPropertyIsReadAndWrittenAgain) {
    const TestServer server;
    RecordedLog log;
    const SmartPtr<Material> material = read(FULL);
    ASSERT_TRUE(material);
    EXPECT_EQ(material->getName(), "Samt");
    EXPECT_THAT(log.takeTexts(), testing::ElementsAre("Texture Scale U Component can't be 0.0."));
    expectFull(*material);
    EXPECT_TRUE(fitsSchema(MaterialWriter::toDocument(*material), "material.xsd"));

    writeFile("samt.VYC", MaterialWriter::toFileContent(*material, passPhrase(PassPhrase::MATERIAL_FILES)));
    MaterialReader reader(QString("samt.VYC"), true);
    const SmartPtr<Material> target = new Material;
    ASSERT_TRUE(reader.readMaterial(target, false));
    EXPECT_EQ(reader.getMaterial(), target);
    expectFull(*target);
    EXPECT_EQ(target->getMirrorNormal().x(), material->getMirrorNormal().x()); // to the last bit
}

TEST(MaterialFile, BadValuesLeaveAUsableMaterial) {
    const SmartPtr<Material> material = read(R"(<Material has-thickness="TRUE" thickness="inf">
        <ShadingModel>war</ShadingModel><Roughness>nan</Roughness><DiffuseFactor>viel</DiffuseFactor>
        <MirrorPlanePoint x="1e39" y="nan" z="2"/></Material>)");
    ASSERT_TRUE(material);
    EXPECT_FALSE(material->useThickness());
    EXPECT_EQ(material->getThickness(), 0);
    EXPECT_EQ(material->getShadingModel(), BLINNPHONG);
    EXPECT_EQ(material->getRoughness(), 0);
    EXPECT_EQ(material->getDiffuseFactor(), 0);
    EXPECT_EQ(material->getMirrorPoint(), Vector3(0, 0, 2));
}

TEST(MaterialFile, WhatIsNoMaterialIsRefusedWithItsReason) {
    const TestServer server;
    writeFile("self.xml", R"(<Material from-file="true" filename="self.xml"/>)");
    writeFile("huge.xml", "<Material/>" + QByteArray(17 << 20, ' '));
    ASSERT_EQ(mkfifo("pipe.xml", 0600), 0);
    ASSERT_TRUE(DataFileCreator().createArchivFromData({{"a", "<Material/>"}}, "zip.vyc", {}));
    const auto reference = [](const QByteArray& attributes) {
        return "<Material from-file='1' " + attributes + "/>";
    };

    const std::pair<QByteArray, std::string> cases[] = {
        {"", "Material Data are empty: "},
        {"<Material>", "Parse error at line 1"},
        {"<Stoff/>", "unknown error"},
        {reference(""), "Could not find or download material file."},
        {reference("filename='absent.xml'"), "Could not find or download material file."},
        {reference("filename='self.xml'"), "Could not read material from file."},
        {reference("filename='huge.xml'"), "Could not read material from file."},
        {reference("filename='pipe.xml'"), "Could not read material from file."},
        {reference("filename='/dev/zero'"), "Could not read material from file."},
        {reference("filename='99999.vyc'"), "The meta data for an object are invalid."},
        {reference("filename='492.vyc' catalog-id='../492'"), "The meta data for an object are invalid."},
    };
    for (const auto& [document, error] : cases) {
        RecordedLog log;
        EXPECT_FALSE(read(document)) << document.toStdString();
        EXPECT_THAT(log.takeTexts(), Contains(testing::StartsWith(error))) << document.toStdString();
    }
    EXPECT_FALSE(MaterialReader(QString("zip.vyc"), true).readMaterial(nullptr, false));
}

TEST(MaterialFile, WhatSurvivesRandomDamageIsAValidMaterial) {
    const TestServer server;
    Vandal vandal(1);
    int numRead = 0;
    for (int round = 0; round < 1000; ++round) {
        const SmartPtr<Material> material = read(vandal.damage(FULL));
        if (!material) continue;
        ++numRead;
        ASSERT_EQ(checkAgainstSchema(MaterialWriter::toDocument(*material), "material.xsd"), Validity::VALID)
            << round;
    }
    EXPECT_GT(numRead, 500);
}

TEST(MaterialFile, AReferenceGetsTheVersionThatTheCatalogHasNow) {
    const TestServer server;
    const SmartPtr<Material> oak = read(R"(<Material from-file="true" filename="C:\Daten\492.v77.vyc"/>)");
    ASSERT_TRUE(oak);
    const QFileInfo file(QString::fromStdString(oak->getFileName()));
    EXPECT_TRUE(file.exists());
    EXPECT_NE(file.fileName(), "492.v77.vyc");
    EXPECT_EQ(oak->getCatalogId(), "492");
    EXPECT_THAT(oak->getCatalogName(), testing::AnyOf("Eichendielen", "Oak planks"));
    EXPECT_THAT(oak->getDiffuseTexture()->getFileName(), testing::StartsWith("materials/adds/492/"));

    MaterialReader direct(file.filePath(), true);
    ASSERT_TRUE(direct.readMaterial(nullptr, false));
    EXPECT_EQ(direct.getMaterial()->getDiffuseTexture()->getFileName(),
              oak->getDiffuseTexture()->getFileName());
}

} // namespace
