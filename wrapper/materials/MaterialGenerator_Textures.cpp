#include "base/materials/Material.h"
#include "base/materials/Texture.h"
#include "base/scene/Geometry.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/TextureFiles.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/materials/NormalMap.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QBuffer>
#include <QDir>
#include <QImageWriter>
#include <algorithm>
#include <cmath>
#include <map>

namespace Brenlix::WRAPPER {

namespace {

constexpr int ALL_MIP_MAPS = 13;
constexpr const char* CUBE_FACES[] = {"_lf", "_fr", "_rt", "_bk", "_dn", "_up"};
constexpr const char* BOTH_GROUPS = "";

constexpr Ogre::TextureType TYPES[] = {Ogre::TEX_TYPE_1D, Ogre::TEX_TYPE_2D, Ogre::TEX_TYPE_CUBE_MAP};
constexpr Ogre::TextureAddressingMode REPEAT_MODES[] = {Ogre::TAM_WRAP, Ogre::TAM_CLAMP, Ogre::TAM_MIRROR,
                                                        Ogre::TAM_BORDER};
constexpr Ogre::TextureFilterOptions FILTERS[] = {Ogre::TFO_NONE, Ogre::TFO_BILINEAR, Ogre::TFO_TRILINEAR,
                                                  Ogre::TFO_ANISOTROPIC};

/// What OGRE has for a value of our own, which count from 1. Files can hold others.
template<typename Value, size_t N>
Value lookUp(const Value (&values)[N], int key, Value otherwise) {
    return key >= 1 && size_t(key) <= N ? values[key - 1] : otherwise;
}

/// Whether the image is there, with all of its six faces if it has them.
bool hasFile(const std::string& group, const std::string& name, BASE::E_TextureType type) {
    if (type != BASE::TEXTURES::CUBE) return TextureFiles::exists(group, name);
    const size_t dot = name.rfind('.');
    if (dot == std::string::npos) return false;
    return std::all_of(std::begin(CUBE_FACES), std::end(CUBE_FACES), [&](const char* face) {
        return TextureFiles::exists(group, name.substr(0, dot) + face + name.substr(dot));
    });
}

bool canBePreloaded(const std::string& group, const std::string& name, BASE::E_TextureType type) {
    return type >= BASE::TEXTURES::TEXTURE_1D && type <= BASE::TEXTURES::CUBE && hasFile(group, name, type);
}

Ogre::TexturePtr findTexture(const std::string& name) {
    return Ogre::TextureManager::getSingleton().getByName(name, TEXTURE_GROUP);
}

bool isLoaded(const std::string& name) {
    const Ogre::TexturePtr texture = findTexture(name);
    return texture && texture->isLoaded();
}

Ogre::TexturePtr takeTexture(const std::string& name, const char* group, BASE::E_TextureType type,
                             int mipMaps) {
    const Ogre::TexturePtr texture = Ogre::static_pointer_cast<Ogre::Texture>(
        Ogre::TextureManager::getSingleton().createOrRetrieve(name, group).first);
    if (texture->isLoaded()) return texture;
    texture->setTextureType(lookUp(TYPES, type, Ogre::TEX_TYPE_2D));
    texture->setNumMipmaps(static_cast<Ogre::uint32>(std::max(mipMaps, 0)));
    return texture;
}

/// Makes the smaller versions of the image itself: for the first ones that it is asked for, a software
/// renderer compiles a program, which takes a tenth of the start.
void loadWithMipMaps(Ogre::Texture& texture) {
    Ogre::Image file;
    file.load(texture.getName(), texture.getGroup());
    const Ogre::uint32 width = file.getWidth(), height = file.getHeight();
    const auto numMipMaps =
        std::min(texture.getNumMipmaps(), Ogre::uint32(std::log2(std::max({width, height, 1U}))));

    Ogre::Image image;
    image.create(file.getFormat(), width, height, 1, 1, numMipMaps);
    Ogre::PixelUtil::bulkPixelConversion(file.getPixelBox(), image.getPixelBox());
    for (Ogre::uint32 level = 1; level <= numMipMaps; ++level)
        Ogre::Image::scale(image.getPixelBox(0, level - 1), image.getPixelBox(0, level));
    texture.loadImage(image);
}

bool load(Ogre::Texture& texture) {
    try {
        const bool isOurs = texture.getGroup() == STATIC_TEXTURE_GROUP;
        if (isOurs && texture.getTextureType() == Ogre::TEX_TYPE_2D && texture.getNumMipmaps() > 0)
            loadWithMipMaps(texture);
        else
            texture.load();
    } catch (const Ogre::Exception& exception) {
        logError("Could not load the texture " + texture.getName() + ": " + exception.getDescription());
        TextureFiles::reportDamage(texture.getGroup(), texture.getName());
    }
    return texture.isLoaded();
}

} // namespace

bool MaterialGenerator::createTexture(SmartPtr<BASE::Texture> texture, Ogre::TextureUnitState* unit) {
    const BASE::Texture& source = *texture;
    const std::string name =
        QFile::encodeName(QFile::decodeName(source.getFileName().c_str()).toLower()).toStdString();

    // Loaded files aren't looked for again: a scene has thousands of materials.
    Ogre::TexturePtr image = findTexture(name);
    if (!image || !image->isLoaded() || image->isManuallyLoaded()) {
        const bool isInScene = hasFile(TEXTURE_GROUP, name, source.getType());
        const bool isStatic = !isInScene && hasFile(STATIC_TEXTURE_GROUP, name, source.getType());
        const int mipMaps = source.getMipMapLevel() == -1 ? ALL_MIP_MAPS : source.getMipMapLevel();
        if (!name.empty()) // OGRE has no texture without a name
            image =
                takeTexture(name, isStatic ? STATIC_TEXTURE_GROUP : TEXTURE_GROUP, source.getType(), mipMaps);
        if (isInScene || isStatic)
            load(*image);
        else
            logWarning(QString("Could not find Texture %1 of material %2 file: %3")
                           .arg(source.getName().c_str(),
                                m_material ? m_material->getCatalogId().c_str() : "",
                                QFile::decodeName(name.c_str())));
    }
    if (image) unit->setTexture(image);

    const auto repeatMode = [](BASE::E_TextureRepeatMode mode) {
        return lookUp(REPEAT_MODES, mode, Ogre::TAM_MIRROR);
    };
    unit->setTextureAddressingMode(repeatMode(source.getUAdressingMode()),
                                   repeatMode(source.getVAdressingMode()), Ogre::TAM_CLAMP);
    unit->setTextureBorderColour(toOgre(source.getBorderColor()));

    Ogre::TextureFilterOptions filter = lookUp(FILTERS, source.getFilterMode(), Ogre::TFO_BILINEAR);
    auto anisotropy = static_cast<unsigned int>(source.getMaxAnisotrop());
    if (filter == Ogre::TFO_ANISOTROPIC && !m_renderCapabilities.useAnisotropicFiltering()) {
        filter = Ogre::TFO_TRILINEAR;
        anisotropy = 1; // OpenGL goes by this number alone; in software one such frame can take minutes
    }
    if (filter == Ogre::TFO_TRILINEAR && !m_renderCapabilities.useTrilinearFiltering())
        filter = Ogre::TFO_BILINEAR;
    unit->setTextureFiltering(filter);
    unit->setTextureAnisotropy(anisotropy);

    unit->setTextureScale(float(1.0 / source.getUScale()), float(1.0 / source.getVScale()));
    unit->setTextureScroll(source.getUOffset(), source.getVOffset());
    unit->setTextureRotate(Ogre::Radian(float(source.getRotation())));
    unit->setTextureCoordSet(static_cast<unsigned int>(source.getCoordinateSet()));
    return true;
}

// Textures that are wanted soon

bool MaterialGenerator::isTextureInCache(std::string fileName, BASE::E_TextureType type) {
    return m_initialized && canBePreloaded(BOTH_GROUPS, fileName, type) && isLoaded(fileName);
}

bool MaterialGenerator::preloadTextures(std::string fileName, BASE::E_TextureType type, bool withMipMaps,
                                        bool isStatic) {
    const char* const group = isStatic ? STATIC_TEXTURE_GROUP : TEXTURE_GROUP;
    if (!m_initialized || !canBePreloaded(group, fileName, type)) return false;
    if (isLoaded(fileName)) return true;
    const Ogre::TexturePtr texture = takeTexture(fileName, group, type, withMipMaps ? ALL_MIP_MAPS : 0);
    if (!load(*texture)) return false;

    const Ogre::MaterialPtr material = takeNamedMaterial("PreloadMaterial", STATIC_MATERIAL_GROUP).first;
    material->removeAllTechniques();
    material->createTechnique()->createPass()->createTextureUnitState()->setTexture(texture);

    if (ProgressStep* const step = StateHandler::getInstance()->getActiveStep())
        for (size_t i = 0; i < (type == BASE::TEXTURES::CUBE ? std::size(CUBE_FACES) : 1); ++i)
            step->incrementCurrentProgressBarStep();
    return true;
}

bool MaterialGenerator::preloadTextures(SmartPtr<BASE::Material> material, bool withMipMaps, bool isStatic) {
    bool isComplete = true;
    for (const SmartPtr<BASE::Texture>& texture :
         {material->getDiffuseTexture(), material->getNormalTexture(), material->getSpecularTexture(),
          material->getDirtTexture(), material->getShininessTexture(), material->getHeightTexture(),
          material->getAnisotropyTexture(), material->getTransparencyTexture(), material->getGlowTexture(),
          material->getTranslucentTexture()})
        if (texture && !preloadTextures(texture->getFileName(), texture->getType(), withMipMaps, isStatic))
            isComplete = false;
    return isComplete;
}

bool MaterialGenerator::preloadTextures(SmartPtr<BASE::Geometry> geometry, bool withMipMaps, bool isStatic) {
    std::map<std::string, SmartPtr<BASE::Geometry>> geometries; // one id can stand at several places
    std::vector<SmartPtr<BASE::Geometry>> found{geometry};
    for (size_t i = 0; i < found.size(); ++i) {
        const SmartPtr<BASE::Geometry> next = found[i];
        if (!next) continue;
        geometries.emplace(next->getObjectId(), next);
        const auto& children = next->getAllChildGeometries();
        found.insert(found.end(), children.begin(), children.end());
    }
    bool isComplete = true;
    for (const auto& [id, part] : geometries)
        for (const SmartPtr<BASE::MaterialLayer>& layer : part->getAllMaterialLayer())
            if (const SmartPtr<BASE::Material> material = layer->getMaterial())
                isComplete = preloadTextures(material, withMipMaps, isStatic) && isComplete;
    return isComplete;
}

// Normal maps

void MaterialGenerator::convertBumpTextureToNormalTexture() {
    const SmartPtr<BASE::Texture> texture = m_material->getNormalTexture();
    const QFileInfo bump(QFile::decodeName(texture->getFileName().c_str()).toLower());
    QString stem = bump.completeBaseName();
    if (stem.endsWith("bump")) stem.chop(4);
    const QString normalName = bump.path() + '/' + stem + "normal." + bump.suffix();
    const QDir data(ConfigManager::getPath(E_PT_DATA));
    const QString normalFile = data.filePath(normalName);

    const auto fail = [this](const char* message, const QString& file) {
        logError(QString(message).arg(m_material->getCatalogId().c_str(), file));
        removeNormalTexture();
    };
    const char* const notSaved = "Could not save crypted image of material %1 to: %2";
    if (data.relativeFilePath(normalName).startsWith("..")) return fail(notSaved, normalFile);

    if (!QFile::exists(normalFile)) {
        const QString phrase = passPhrase(PassPhrase::NORMAL_MAPS);
        const QString bumpFile =
            TextureFiles::find(TEXTURE_GROUP, QFile::encodeName(bump.fileName()).toStdString());
        const QByteArray content = DataFileReader(bumpFile, phrase).getFileContent();
        if (content.isEmpty()) return fail("The image of material %1 is empty: %2", bump.filePath());
        QImage image;
        if (!image.loadFromData(content))
            return fail("The image of material %1 is invalid: %2", bump.filePath());
        image = convertBumpImageToNormalImage(image);
        if (image.isNull())
            return fail("The image of material %1 could not be converted: %2", bump.filePath());
        QBuffer buffer;
        if (!QImageWriter(&buffer, bump.suffix().toUtf8()).write(image))
            return fail("Could not write image data of material %1 to buffer: %2", bump.filePath());
        QDir().mkpath(QFileInfo(normalFile).path());
        if (!DataFileCreator().createArchivFromData({{QFileInfo(normalName).baseName(), buffer.data()}},
                                                    normalFile, phrase))
            return fail(notSaved, normalFile);
    }
    texture->setFileName(QFile::encodeName(normalName).toStdString());
    texture->setPurpose(BASE::TEXTURES::NORMAL);
}

void MaterialGenerator::removeNormalTexture() {
    // The material of the building keeps its image, which may still be on its way.
    m_hasNormalTexture = m_hasNormalMappingFeature = m_useNormalTexture = false;
}

} // namespace Brenlix::WRAPPER
