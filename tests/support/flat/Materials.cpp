#include "tests/support/flat/Materials.h"

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"

#include <QBuffer>
#include <QFile>
#include <QImage>
#include <cmath>

namespace Brenlix::TESTS::MATERIALS {

using BASE::Color;
using namespace BASE::TEXTURES;

namespace {

constexpr int PIXELS = 400; ///< of the side of an image, which shows a square metre

SmartPtr<BASE::Texture> texture(const char* name, E_TexturePurpose purpose, QRgb (*colourAt)(int x, int y)) {
    const QString file = ConfigManager::getPath(E_PT_DATA) + name;
    if (!QFile::exists(file)) {
        QImage image(PIXELS, PIXELS, QImage::Format_RGB32);
        for (int y = 0; y < PIXELS; ++y)
            for (int x = 0; x < PIXELS; ++x)
                image.setPixel(x, y, colourAt(x, y));
        QBuffer content;
        image.save(&content, "png");
        ConfigManager::writeDataToFile(
            file, DataFileCreator::encryptData(content.data(), passPhrase(PassPhrase::TEXTURES)), false);
    }
    return new BASE::Texture(name, purpose, TEXTURE_2D, WRAP, TRILINEAR, -1);
}

MaterialPtr covered(const MaterialPtr& material, const SmartPtr<BASE::Texture>& image) {
    material->setDiffuseTexture(image);
    material->setFixedBaseWidth(100);
    material->setFixedBaseHeight(100);
    return material;
}

MaterialPtr polished(const MaterialPtr& material, float brightness, double shininess) {
    material->setSpecularColor({brightness, brightness, brightness, 1.0f});
    material->setShininess(shininess);
    return material;
}

QRgb grey(int value) {
    return qRgb(value, value, value);
}

constexpr int PLANK = PIXELS / 8; ///< its width

bool isBetweenPlanks(int x, int y) {
    return y % PLANK == 0 || (x + y / PLANK * 150) % PIXELS == 0;
}

QRgb wood(int x, int y) {
    const int plank = y / PLANK;
    const double grain = std::sin(0.9 * y + 2 * std::sin(2 * M_PI * x / PIXELS + plank));
    const double shade = isBetweenPlanks(x, y) ? 0.6 : 0.86 + 0.025 * (plank * 3 % 5) + 0.03 * grain;
    return qRgb(int(250 * shade), int(185 * shade), int(115 * shade));
}

} // namespace

MaterialPtr paint(float red, float green, float blue) {
    const Color colour(red, green, blue, 1.0f);
    return new BASE::Material(colour, colour, {0.0f, 0.0f, 0.0f, 1.0f});
}

MaterialPtr oak() {
    const MaterialPtr material = covered(paint(0.8f, 0.8f, 0.8f), texture("oak.png", DIFFUSE, wood));
    material->addFeature(BASE::NORMALMAPPING);
    material->setNormalTexture(
        texture("oak_bump.png", BUMP, [](int x, int y) { return grey(isBetweenPlanks(x, y) ? 150 : 200); }));
    return polished(material, 0.1f, 64);
}

MaterialPtr tiles(float red, float green, float blue) {
    const SmartPtr<BASE::Texture> joints = texture("tiles.png", DIFFUSE, [](int x, int y) {
        constexpr int TILE = PIXELS * TILE_SIZE / 100, JOINT = 4;
        return grey(x % TILE < JOINT || y % TILE < JOINT ? 140 : 255);
    });
    return polished(covered(paint(red, green, blue), joints), 0.15f, 100);
}

MaterialPtr metal() {
    return polished(paint(0.35f, 0.35f, 0.38f), 0.6f, 40);
}

MaterialPtr glass() {
    const MaterialPtr material = paint(0.6f, 0.8f, 0.85f);
    material->setDiffuseColor({0.6f, 0.8f, 0.85f, 0.15f});
    return polished(material, 0.8f, 128);
}

MaterialPtr mirror(float height) {
    const MaterialPtr material = paint(0.6f, 0.65f, 0.7f); // as it looks while the view moves
    material->setAmbientColor({0.05f, 0.05f, 0.05f, 1.0f});
    material->addFeature(BASE::MIRRORING);
    material->setMirrorNormal({0, 1, 0});
    material->setMirrorPoint({0, height, 0});
    material->setMirroringFactor(0.9);
    return material;
}

MaterialPtr lampShade() {
    const MaterialPtr material = paint(0.9f, 0.85f, 0.7f);
    material->addFeature(BASE::GLOW);
    material->setGlowColor({1.0f, 0.9f, 0.7f, 1.0f});
    material->setGlowFactor(0.6);
    return material;
}

MaterialPtr grid(float size) {
    const SmartPtr<BASE::Texture> lines = texture("grid.png", DIFFUSE, [](int x, int y) {
        constexpr int LINE = 6;
        return grey(x < LINE || y < LINE ? 170 : 245);
    });
    lines->setUVScale({size / 100, size / 100});
    lines->setUVOffset({0.5f, 0.5f});
    const MaterialPtr material = paint(1, 1, 1);
    material->setDiffuseTexture(lines);
    material->setReceiveSunShadow(false);
    material->setReceiveLightShadow(false);
    return material;
}

} // namespace Brenlix::TESTS::MATERIALS
