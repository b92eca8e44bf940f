#include "base/materials/Material.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/TextureFiles.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/NormalMap.h"

#include <QBuffer>
#include <QDir>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Generator : MaterialGenerator {
    using MaterialGenerator::convertBumpTextureToNormalTexture;
    using MaterialGenerator::createTexture;
    using MaterialGenerator::m_renderCapabilities;
    using MaterialGenerator::m_useNormalTexture;
    using MaterialGenerator::MaterialGenerator;
};

class Textures : public MappingTest {
protected:
    static QByteArray imageFile(const char* format = "png") {
        QImage image(16, 16, QImage::Format_RGB32);
        for (int x = 0; x < 16; ++x)
            for (int y = 0; y < 16; ++y)
                image.setPixel(x, y, qRgb(x * y, 0, 0));
        QBuffer buffer;
        image.save(&buffer, format);
        return buffer.data();
    }

    static void write(const QString& name, const QByteArray& content = imageFile()) {
        const QString path = ConfigManager::getPath(E_PT_DATA) + name;
        QDir().mkpath(QFileInfo(path).path());
        ASSERT_TRUE(ConfigManager::writeDataToFile(path, content, false));
    }

    static SmartPtr<BASE::Texture> texture(const std::string& fileName) {
        const SmartPtr<BASE::Texture> texture = new BASE::Texture;
        texture->setFileName(fileName);
        return texture;
    }

    Ogre::TextureUnitState& add(const SmartPtr<BASE::Texture>& texture) {
        Ogre::TextureUnitState* const unit = pass->createTextureUnitState();
        EXPECT_TRUE(generator.createTexture(texture, unit));
        return *unit;
    }

    static bool isLoaded(const std::string& name) {
        return Ogre::TextureManager::getSingleton().getByName(name, TEXTURE_GROUP)->isLoaded();
    }

    Generator generator{material(), false};
    const Ogre::MaterialPtr target =
        Ogre::MaterialManager::getSingleton().create("target", GENERATED_MATERIAL_GROUP);
    Ogre::Pass* const pass = target->getTechnique(0)->getPass(0);
};

} // namespace

TEST_F(Textures, LieOnTheSurfaceAsDescribed) {
    write("Oak/Wood.PNG");
    const SmartPtr<BASE::Texture> wood = texture("OAK/Wood.png");
    wood->setMipMapLevel(-1);
    wood->setUVRepeateMode(BASE::TEXTURES::WRAP, BASE::E_TextureRepeatMode(9));
    wood->setUVScale({2.0f, 0.25f});
    wood->setUVOffset({0.5f, 0.75f});
    wood->setRotation(1.5);
    wood->setCoordianteSet(1);
    wood->setMaxAnisotropy(4);
    wood->setBorderColor({1.0f, 0.0f, 0.0f, 1.0f});
    const Ogre::TextureUnitState& unit = add(wood);
    EXPECT_EQ(unit.getTextureName(), "oak/wood.png");
    EXPECT_TRUE(unit._getTexturePtr()->isLoaded());
    EXPECT_EQ(unit._getTexturePtr()->getNumMipmaps(), 4) << "of 16 pixels";
    const auto& mode = unit.getTextureAddressingMode();
    EXPECT_EQ(mode.u, Ogre::TAM_WRAP);
    EXPECT_EQ(mode.v, Ogre::TAM_MIRROR);
    EXPECT_EQ(mode.w, Ogre::TAM_CLAMP);
    EXPECT_EQ(unit.getTextureUScale(), 0.5f);
    EXPECT_EQ(unit.getTextureVScale(), 4.0f);
    EXPECT_EQ(unit.getTextureUScroll(), 0.5f);
    EXPECT_EQ(unit.getTextureVScroll(), 0.75f);
    EXPECT_EQ(unit.getTextureRotate(), Ogre::Radian(1.5f));
    EXPECT_EQ(unit.getTextureCoordSet(), 1u);
    EXPECT_EQ(unit.getTextureAnisotropy(), 4u);
    EXPECT_EQ(unit.getTextureBorderColour(), Ogre::ColourValue::Red);

    const struct {
        BASE::E_TextureFilterMode wanted;
        bool canTrilinear, canAnisotropic;
        Ogre::FilterOptions minimum, mipMaps;
    } cases[] = {
        {BASE::TEXTURES::POINT, true, true, Ogre::FO_POINT, Ogre::FO_NONE},
        {BASE::TEXTURES::TRILINEAR, true, true, Ogre::FO_LINEAR, Ogre::FO_LINEAR},
        {BASE::TEXTURES::TRILINEAR, false, true, Ogre::FO_LINEAR, Ogre::FO_POINT},
        {BASE::TEXTURES::ANISOTROP, true, true, Ogre::FO_ANISOTROPIC, Ogre::FO_LINEAR},
        {BASE::TEXTURES::ANISOTROP, true, false, Ogre::FO_LINEAR, Ogre::FO_LINEAR},
        {BASE::TEXTURES::ANISOTROP, false, false, Ogre::FO_LINEAR, Ogre::FO_POINT},
        {BASE::E_TextureFilterMode(9), true, true, Ogre::FO_LINEAR, Ogre::FO_POINT},
    };
    for (const auto& test : cases) {
        generator.m_renderCapabilities.m_trilinearFiltering = test.canTrilinear;
        generator.m_renderCapabilities.m_anisotropicFiltering = test.canAnisotropic;
        wood->setFiltering(test.wanted);
        const Ogre::TextureUnitState& filtered = add(wood);
        EXPECT_EQ(filtered.getTextureFiltering(Ogre::FT_MIN), test.minimum) << &test - cases;
        EXPECT_EQ(filtered.getTextureFiltering(Ogre::FT_MIP), test.mipMaps) << &test - cases;
        const bool isRefused = test.wanted == BASE::TEXTURES::ANISOTROP && !test.canAnisotropic;
        EXPECT_EQ(filtered.getTextureAnisotropy(), isRefused ? 1u : 4u) << &test - cases;
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Textures, AreLoadedOnceTheirFileIsThere) {
    const SmartPtr<BASE::Texture> late = texture("Late.png");
    add(late);
    add(texture(""));
    write("broken.png", "not an image");
    add(texture("broken.png"));
    EXPECT_THAT(messages(),
                ElementsAre("Could not find Texture " + late->getName() + " of material  file: late.png",
                            testing::EndsWith(" of material  file: "),
                            testing::StartsWith("Could not load the texture broken.png: ")));
    target->load();
    EXPECT_FALSE(isLoaded("late.png"));
    write("LATE.png");
    add(late);
    EXPECT_TRUE(isLoaded("late.png"));
}

TEST_F(Textures, CanBeLoadedAhead) {
    using namespace BASE::TEXTURES;
    StateHandler& states = *StateHandler::getInstance();
    states.addProgressStep("textures", ProgressStep::E_PGT_STEPS, "", "", false, ProgressStep::E_PGS_WAITING);
    states.setProgressStepState("textures", ProgressStep::E_PGS_ACTIVE);
    const auto progress = [&states] { return states.getActiveStep()->getCurrentProgressBarStep(); };

    MaterialGenerator plain;
    EXPECT_FALSE(plain.preloadTextures("wood.png", TEXTURE_2D, true, false)) << "no file";
    write("wood.png");
    EXPECT_FALSE(plain.isTextureInCache("wood.png", TEXTURE_2D));
    EXPECT_FALSE(plain.preloadTextures("wood.png", BASE::E_TextureType(0), true, false));
    EXPECT_FALSE(plain.preloadTextures("wood.png", TEXTURE_2D, true, true)) << "belongs to the other group";
    EXPECT_TRUE(plain.preloadTextures("wood.png", TEXTURE_2D, true, false));
    EXPECT_TRUE(plain.preloadTextures("wood.png", TEXTURE_2D, true, false));
    EXPECT_TRUE(plain.isTextureInCache("wood.png", TEXTURE_2D));
    EXPECT_EQ(progress(), 1);

    // The sky has six faces and no file of its own.
    EXPECT_TRUE(plain.preloadTextures("gray.bmp", CUBE, false, true));
    EXPECT_TRUE(plain.isTextureInCache("gray.bmp", CUBE));
    EXPECT_FALSE(plain.preloadTextures("wood.png", CUBE, false, false));
    EXPECT_FALSE(plain.preloadTextures("gray", CUBE, false, true));
    EXPECT_EQ(progress(), 7);

    // All that can be loaded is, whatever else is missing.
    write("leaf.png");
    const SmartPtr<BASE::Material> tree = material();
    tree->setDiffuseTexture(texture("missing.png"));
    tree->setGlowTexture(texture("leaf.png"));
    const SmartPtr<BASE::Geometry> garden = new BASE::Geometry;
    garden->addChildGeometry(square(tree));
    EXPECT_FALSE(plain.preloadTextures(garden, false, false));
    EXPECT_TRUE(plain.isTextureInCache("leaf.png", TEXTURE_2D));
    EXPECT_TRUE(plain.preloadTextures(SmartPtr<BASE::Geometry>(), false, false));
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Textures, NormalMapsAreMadeFromBumpImages) {
    const QString phrase = passPhrase(PassPhrase::NORMAL_MAPS);
    const QByteArray bump = imageFile();
    for (const char* name : {"brick_bump.png", "bump_wood.png"})
        write(name, DataFileCreator::encryptData(bump, phrase));
    write("broken.png", DataFileCreator::encryptData("not an image", phrase));

    const struct {
        std::string name, normalName, message;
    } cases[] = {
        {"Walls/Brick_Bump.PNG", "walls/brick_normal.png", ""},
        {"bump_wood.png", "./bump_woodnormal.png", ""},
        {"missing.png", "", "The image of material Oak is empty: missing.png"},
        {"broken.png", "", "The image of material Oak is invalid: broken.png"},
        {"../brick_bump.png", "",
         "Could not save crypted image of material Oak to: " +
             ConfigManager::getPath(E_PT_DATA).toStdString() + "../brick_normal.png"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        const SmartPtr<BASE::Material> source = material();
        source->setCatalogId("Oak");
        source->addFeature(BASE::NORMALMAPPING);
        const SmartPtr<BASE::Texture> relief = texture(test.name);
        relief->setPurpose(BASE::TEXTURES::BUMP);
        source->setNormalTexture(relief);
        Generator maker(source, false);
        maker.m_useNormalTexture = true;
        maker.convertBumpTextureToNormalTexture();

        const bool isMade = test.message.empty();
        EXPECT_EQ(maker.m_useNormalTexture, isMade);
        EXPECT_EQ(relief->getFileName(), isMade ? test.normalName : test.name);
        EXPECT_EQ(relief->getPurpose(), isMade ? BASE::TEXTURES::NORMAL : BASE::TEXTURES::BUMP);
        EXPECT_EQ(source->getNormalTexture(), relief);
        if (!isMade) {
            EXPECT_EQ(messages().back(), test.message);
            continue;
        }
        const QByteArray normals = TextureFiles::read(TextureFiles::find(TEXTURE_GROUP, test.normalName));
        EXPECT_EQ(QImage::fromData(normals), convertBumpImageToNormalImage(QImage::fromData(bump)));
    }
    EXPECT_EQ(messages().size(), 3);
}
