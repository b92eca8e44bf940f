#include "renderhost/ResourceLoader.h"

#include "globals/logging/logging.h"
#include "globals/sceneNames.h"
#include "globals/settings/ConfigManager.h"

#include <Ogre.h>
#include <OgreFontManager.h>
#include <QFileInfo>
#include <QGuiApplication>

namespace Brenlix::RENDERHOST {

namespace {

/// What is created in a group that nobody made is an error, so all of them are there from the start.
constexpr const char* GROUPS[] = {
    GENERATED_MATERIAL_GROUP,
    TEXTURE_GROUP,
    STATIC_TEXTURE_GROUP,
    STATIC_MATERIAL_GROUP,
    EFFECT_TEXTURE_GROUP,
    SHADER_GROUP,
    SCRIPT_GROUP,
    FONT_GROUP,
    MESH_GROUP,
};

/// Folders with scripts that OGRE reads at the start, programs before the materials that use them.
constexpr std::pair<const char*, E_PathType> FOLDERS[] = {
    {SHADER_GROUP, E_PT_SHADER},
    {SCRIPT_GROUP, E_PT_SCRIPTS},
    {FONT_GROUP, E_PT_FONTS},
};

/// What the labels call their fonts, and the files that hold them.
constexpr std::pair<const char*, const char*> LABEL_FONTS[] = {
    {"Arial", "LiberationSans-Regular.ttf"},
    {"OpenSansSemibold", "OpenSans-Semibold.ttf"},
};

/// With this size a line of Arial is as high as the labels, 18 pixels, which are then drawn pixel by pixel.
constexpr float POINTS = 14.0f;
constexpr double DPI = 72; ///< at scale 1

bool addFolder(const char* group, const QString& folder) {
    if (!QFileInfo(folder).isDir()) {
        logError(QString("The folder %1 is missing.").arg(folder));
        return false;
    }
    Ogre::ResourceGroupManager& resources = Ogre::ResourceGroupManager::getSingleton();
    const std::string location = QFile::encodeName(folder).toStdString();
    if (!resources.resourceLocationExists(location, group))
        resources.addResourceLocation(location, "FileSystem", group);
    return true;
}

bool addFont(const char* name, const char* file) {
    Ogre::FontManager& fonts = Ogre::FontManager::getSingleton();
    if (fonts.resourceExists(name, FONT_GROUP)) return true;
    if (!Ogre::ResourceGroupManager::getSingleton().resourceExists(FONT_GROUP, file)) {
        logError(QString("The font %1 is missing.").arg(file));
        return false;
    }
    const Ogre::FontPtr font = fonts.create(name, FONT_GROUP);
    font->setType(Ogre::FT_TRUETYPE);
    font->setSource(file);
    font->setTrueTypeSize(POINTS);
    font->setTrueTypeResolution(Ogre::uint(DPI * qGuiApp->devicePixelRatio()));
    // The letters of Europe; the two kinds of space between them have no picture.
    font->addCodePointRange({33, 159});
    font->addCodePointRange({161, 383});
    return true;
}

/// Furniture whose image is missing is white then, not striped in yellow and black.
void paintWhite(Ogre::HardwarePixelBuffer& picture) {
    std::vector<Ogre::uchar> pixels(picture.getSizeInBytes(), 0xff); // white in every format
    picture.blitFromMemory({picture.getWidth(), picture.getHeight(), 1, picture.getFormat(), pixels.data()});
}

} // namespace

bool ResourceLoader::loadResources() {
    Ogre::ResourceGroupManager* resources = Ogre::ResourceGroupManager::getSingletonPtr();
    if (!resources) {
        logError("Resources can't be loaded before OGRE is started.");
        return false;
    }
    try {
        for (const char* group : GROUPS)
            if (!resources->resourceGroupExists(group)) resources->createResourceGroup(group, true);

        bool complete = addFolder("OgreInternal", OGRE_MEDIA_DIR "/ShadowVolume");
        for (const auto& [group, folder] : FOLDERS) {
            complete = addFolder(group, ConfigManager::getPath(folder)) && complete;
            resources->initialiseResourceGroup(group);
        }
        resources->initialiseAllResourceGroups();

        for (const auto& [name, file] : LABEL_FONTS)
            complete = addFont(name, file) && complete;

        // What OGRE shows for a missing texture would be made in the middle of a frame, in place of the
        // texture that was bound last. It needs no mipmaps, for which a software renderer compiles a program.
        Ogre::TextureManager& textures = Ogre::TextureManager::getSingleton();
        const Ogre::uint32 numMipmaps = textures.getDefaultNumMipmaps();
        textures.setDefaultNumMipmaps(0);
        paintWhite(*textures._getWarningTexture()->getBuffer());
        textures.setDefaultNumMipmaps(numMipmaps);
        return complete;
    } catch (const Ogre::Exception& exception) {
        logError("Could not load the resources: " + exception.getFullDescription());
        return false;
    }
}

void ResourceLoader::unloadResources() {
    Ogre::ResourceGroupManager* resources = Ogre::ResourceGroupManager::getSingletonPtr();
    if (!resources) return;
    for (const char* group : GROUPS)
        if (group != FONT_GROUP && resources->resourceGroupExists(group)) // OGRE can't load a font twice
            resources->unloadResourceGroup(group);
}

} // namespace Brenlix::RENDERHOST
