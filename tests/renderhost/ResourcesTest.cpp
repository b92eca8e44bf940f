#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/TextureFiles.h"
#include "globals/settings/ConfigManager.h"
#include "renderhost/ResourceLoader.h"
#include "renderhost/decodeImage.h"
#include "tests/support/OgreScene.h"
#include "tests/support/damage.h"

#include <OgreFontManager.h>
#include <OgreOverlay.h>
#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>
#include <OgreTextAreaOverlayElement.h>
#include <QBuffer>
#include <QDir>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace {

constexpr const char* TEXTURES = "Texture_Resource_Group";
constexpr const char* STATIC_TEXTURES = "Static_Texture_Resource_Group";

QByteArray imageFile(QColor colour, const char* format = "png") {
    QImage image(4, 4, QImage::Format_RGB32);
    image.fill(colour);
    QBuffer buffer;
    image.save(&buffer, format);
    return buffer.data();
}

/// A comment, then one frame of that size, for which there is one pixel.
QByteArray gif(const char* size) {
    return "GIF89a" + QByteArray::fromHex("01000100800000 000000ffffff 21fe02616200 2c00000000") +
           QByteArray::fromHex(size) + QByteArray::fromHex("00 02024401003b");
}

void write(const QString& path, const QByteArray& content) {
    QDir().mkpath(QFileInfo(path).path());
    ASSERT_TRUE(ConfigManager::writeDataToFile(path, content, false));
}

/// A surface with the texture that fills the view.
Ogre::SceneNode* addPlane(OgreScene& ogre, const std::string& texture) {
    const Ogre::MaterialPtr material =
        Ogre::MaterialManager::getSingleton().create(texture, "Generated_Material_Resource_Group");
    Ogre::Pass* pass = material->getTechnique(0)->getPass(0);
    pass->setLightingEnabled(false);
    pass->createTextureUnitState(texture);
    Ogre::Entity* plane = ogre.scene.createEntity(Ogre::SceneManager::PT_PLANE);
    plane->setMaterial(material);
    Ogre::SceneNode* node = ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(0, 0, -100));
    node->attachObject(plane);
    return node;
}

QColor drawnColour(OgreScene& ogre, const std::string& texture) {
    Ogre::SceneNode* plane = addPlane(ogre, texture);
    const QColor colour = ogre.readPixel(160, 120);
    ogre.scene.destroySceneNode(plane);
    return colour;
}

void addLabel(const std::string& font, int height, int top) {
    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const std::string name = font + std::to_string(height);
    auto* panel =
        static_cast<Ogre::OverlayContainer*>(overlays.createOverlayElement("Panel", name + "Panel"));
    auto* text =
        static_cast<Ogre::TextAreaOverlayElement*>(overlays.createOverlayElement("TextArea", name + "Text"));
    for (Ogre::OverlayElement* element :
         {static_cast<Ogre::OverlayElement*>(panel), static_cast<Ogre::OverlayElement*>(text)})
        element->setMetricsMode(Ogre::GMM_PIXELS);
    panel->setPosition(5, static_cast<float>(top));
    text->setFontName(font, "Font_Resource_Group");
    text->setCharHeight(static_cast<float>(height));
    text->setCaption("Größe 12,5 m² · 90° Übergröße");
    panel->addChild(text);
    Ogre::Overlay* overlay = overlays.create(name);
    overlay->add2D(panel);
    overlay->show();
}

} // namespace

TEST(Resources, TexturesAreFoundByAnySpellingOfTheirName) {
    const QString data = ConfigManager::getPath(E_PT_DATA);
    write(data + "materials/adds/Oak/Wood_Diff.JPG", "x");
    write(data + "stonenormal.png", "x");
    write(ConfigManager::getPath(E_PT_ENVIRONMENTS) + "3v1/cube_lf.jpg", "x");
    write(data + "../secret.png", "x");

    const struct {
        const char* name;
        bool isTexture, isStaticTexture;
    } cases[] = {
        {"materials/adds/Oak/Wood_Diff.JPG", true, false},
        {"materials/adds/oak/wood_diff.jpg", true, false},
        {"MATERIALS\\adds//oak/./wood_diff.jpg", true, false},
        {"./stonenormal.png", true, false},
        {"3V1/cube_lf.jpg", false, true},
        {"black.jpg", true, true}, // comes with the program
        {"gray_up.bmp", true, true},
        {"materials/adds/oak", false, false}, // a folder
        {"birch.jpg", false, false},
        {"", false, false},
        {"../secret.png", false, false},
        {"materials/../../secret.png", false, false},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(TextureFiles::exists(TEXTURES, test.name), test.isTexture) << test.name;
        EXPECT_EQ(TextureFiles::exists(STATIC_TEXTURES, test.name), test.isStaticTexture) << test.name;
    }
    const std::string plan = QFile::encodeName(data + "userimages/plan.png").toStdString();
    EXPECT_FALSE(TextureFiles::exists(TEXTURES, plan));
    write(data + "userimages/Plan.png", "x");
    EXPECT_TRUE(TextureFiles::exists(TEXTURES, plan)) << "with its whole path, and only just there";
    EXPECT_FALSE(TextureFiles::exists(
        TEXTURES, QFile::encodeName(QDir::cleanPath(data + "../secret.png")).toStdString()));
}

TEST(Resources, TexturesAreDrawnWhateverFormTheirFileHas) {
    OgreScene ogre;
    const QString data = ConfigManager::getPath(E_PT_DATA);
    write(data + "Plain.png", imageFile(Qt::red));
    write(data + "plain.bmp", imageFile(Qt::green, "bmp"));
    write(data + "misnamed.jpg", imageFile(Qt::yellow, "png"));
    write(data + "photo.JFIF", imageFile(Qt::black, "jpg"));
    write(data + "secret.png",
          DataFileCreator::encryptData(imageFile(Qt::blue), passPhrase(PassPhrase::TEXTURES)));
    ASSERT_TRUE(DataFileCreator().createArchivFromData({{"stone_normal", imageFile(Qt::cyan)}},
                                                       data + "stone_normal.png",
                                                       passPhrase(PassPhrase::NORMAL_MAPS)));
    // An upright 1 × 1 picture of TGA, whose first bytes look like those of an enciphered file.
    QByteArray tga =
        QByteArray::fromHex("000002000000000000000000010001001800") + QByteArray::fromHex("ff00ff");
    write(data + "small.tga", tga + QByteArray(28, '\0'));

    EXPECT_EQ(drawnColour(ogre, "plain.png"), QColor(Qt::red));
    EXPECT_EQ(drawnColour(ogre, "plain.bmp"), QColor(Qt::green));
    EXPECT_EQ(drawnColour(ogre, "misnamed.jpg"), QColor(Qt::yellow));
    EXPECT_EQ(drawnColour(ogre, "photo.jfif"), QColor(Qt::black));
    EXPECT_EQ(drawnColour(ogre, "secret.png"), QColor(Qt::blue));
    EXPECT_EQ(drawnColour(ogre, "./stone_normal.png"), QColor(Qt::cyan));
    EXPECT_EQ(drawnColour(ogre, "small.tga"), QColor(Qt::magenta));
    EXPECT_EQ(drawnColour(ogre, "missing.png"), QColor(Qt::white));
}

TEST(Resources, ImagesAreDecodedByWhatTheyHoldAndNoneIsBelieved) {
    const QByteArray png = imageFile(Qt::red), bmp = imageFile(Qt::red, "bmp"),
                     tif = imageFile(Qt::red, "tif");
    const auto replaced = [](QByteArray file, int at, const char* hex) {
        return file.replace(at, int(strlen(hex)) / 2, QByteArray::fromHex(hex));
    };
    const auto tga = [](const char* head, const char* pixels) {
        return QByteArray::fromHex(head) + QByteArray::fromHex(pixels);
    };
    constexpr int BMP_WIDTH = 18, BMP_HEIGHT = 22, PNG_SECOND_CHUNK = 33;
    QImage flag(1, 2, QImage::Format_RGB32);
    flag.setPixelColor(0, 0, Qt::red);
    flag.setPixelColor(0, 1, Qt::blue);
    QBuffer flagBmp;
    flag.save(&flagBmp, "bmp");
    const struct {
        const char* name;
        QByteArray file;
        QSize size;
        QColor first = Qt::red;
    } cases[] = {
        {"PNG", png, {4, 4}},
        {"PNG with a chunk of 2 GB", replaced(png, PNG_SECOND_CHUNK, "7ffffff0"), {}},
        {"PNG with data behind its end", png + QByteArray(99, '\x7f'), {4, 4}},
        {"BMP", bmp, {4, 4}},
        {"BMP from the bottom", flagBmp.data(), {1, 2}},
        {"BMP from the top", replaced(flagBmp.data(), BMP_HEIGHT, "feffffff"), {1, 2}, Qt::blue},
        {"BMP that lacks its last row", bmp.chopped(12), {4, 4}, Qt::black},
        {"BMP of 2^28 pixels", replaced(bmp, BMP_WIDTH, "00000004"), {}},
        {"BMP of 11,500 x 11,500 pixels that it lacks", replaced(bmp, BMP_WIDTH, "ec2c0000ec2c0000"), {}},
        {"BMP of -2^31 rows", replaced(bmp, BMP_HEIGHT, "00000080"), {}},
        {"TIFF", tif, {4, 4}},
        {"GIF", gif("01000100"), {1, 1}, Qt::black},
        {"GIF of 2^32 pixels on a screen of one", gif("ffffffff"), {1, 1}, Qt::black},
        {"PPM", imageFile(Qt::red, "ppm"), {}},
        {"TGA", tga("010002000000000000000000010001001800", "aa 0000ff"), {1, 1}},
        {"packed TGA from the bottom",
         tga("00000a000000000000000000010002001800", "00ff0000 000000ff"),
         {1, 2}},
        {"packed TGA that repeats too often",
         tga("00000a000000000000000000020001002020", "ff 0000ffff"),
         {2, 1}},
        {"TGA with a palette", tga("000101050002001800000000010001000800", "000000 0000ff 06"), {1, 1}},
        {"TGA with a colour that isn't there",
         tga("000101000001001800000000010001000800", "0000ff 06"),
         {1, 1},
         Qt::black},
        {"TGA that ends in its name", tga("ff0002000000000000000000010001001800", "0000ff"), {}},
        {"TGA of 2^32 pixels", tga("000002000000000000000000ffffffff1800", "0000ff"), {}},
        {"nothing", {}, {}},
    };
    for (const auto& test : cases) {
        const QImage image = RENDERHOST::decodeImage(test.file);
        EXPECT_EQ(image.size(), test.size.isEmpty() ? QSize(0, 0) : test.size) << test.name;
        if (!image.isNull()) {
            EXPECT_EQ(image.pixelColor(0, 0), test.first) << test.name;
        }
    }
    QImage wide(20000, 2, QImage::Format_RGB32);
    wide.fill(Qt::blue);
    QBuffer buffer;
    wide.save(&buffer, "png");
    EXPECT_EQ(RENDERHOST::decodeImage(buffer.data()).size(), QSize(8192, 1))
        << "as graphics cards can take it";
}

TEST(Resources, DamagedImagesAreDecodedOrRefused) {
    QImage sound(16, 16, QImage::Format_RGB888);
    const QByteArray pixels = noise(int(sound.sizeInBytes()));
    std::copy(pixels.begin(), pixels.end(), sound.bits());
    for (const QString format : {"bmp", "gif", "jpg", "png", "tga", "tif"}) {
        SCOPED_TRACE(format.toStdString());
        const QString file = "image." + format;
        if (format == "gif")
            writeFile(file, gif("01000100"));
        else if (format == "tga") // two runs of 128 pixels
            writeFile(file, QByteArray::fromHex("00000a000000000000000000100010001800 ff808080 ff404040"));
        else
            ASSERT_TRUE(sound.save(file));
        int numDecoded = 0;
        forEachDamage(
            file, 1000, [&] { numDecoded += !RENDERHOST::decodeImage(readFile(file)).isNull(); }, 1000);
        EXPECT_GT(numDecoded, 0);
        EXPECT_LT(numDecoded, 1000);
    }
}

TEST(Resources, WhatIsDrawnAfterTheyWereUnloadedIsLoadedAgain) {
    OgreScene ogre;
    write(ConfigManager::getPath(E_PT_DATA) + "red.png", imageFile(Qt::red));
    addPlane(ogre, "red.png");
    addLabel("Arial", 18, 0);
    ogre.picture(); // OGRE shows a text from its second frame on
    const QImage before = ogre.picture();
    RENDERHOST::ResourceLoader().unloadResources();
    EXPECT_EQ(ogre.picture(), before);
}

TEST(Resources, LabelsHaveTheLettersOfGermanTexts) {
    OgreScene ogre;
    int top = 5;
    for (const char* name : {"Arial", "OpenSansSemibold"}) {
        const Ogre::FontPtr font = Ogre::FontManager::getSingleton().getByName(name, "Font_Resource_Group");
        ASSERT_TRUE(font) << name;
        font->load();
        for (const char32_t letter : std::u32string(U"äöüßÄÖÜ°²éŁ"))
            EXPECT_NE(font->getGlyphAspectRatio(letter), 1.0f)
                << name << ' ' << static_cast<unsigned>(letter);
        for (const int height : {8, 12, 18, 30}) {
            addLabel(name, height, top);
            top += height + 4;
        }
    }
    ogre.save("labels");
}

} // namespace Brenlix::TESTS
