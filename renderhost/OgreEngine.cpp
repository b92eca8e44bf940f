#include "renderhost/OgreEngine.h"

#include "renderhost/OgreWidget.h"
#include "renderhost/TextureFiles.h"

namespace Brenlix::RENDERHOST {

OgreEngine::OgreEngine() {
    m_logs.createLog("ogre", true, false, true)->addListener(this);
    m_root = std::make_unique<Ogre::Root>("", "", "");
    // The GL render system is the one that draws without shaders. The first codec is the faster one, the
    // second takes over the formats that it leaves.
    for (const char* plugin : {"RenderSystem_GL", "Codec_STBI", "Codec_FreeImage"})
        m_root->loadPlugin(std::string(OGRE_PLUGIN_DIR "/") + plugin);
    m_root->setRenderSystem(m_root->getAvailableRenderers().at(0));
    m_overlays = std::make_unique<Ogre::OverlaySystem>();
    m_root->initialise(false);

    const Ogre::NameValuePairList hidden{{"hidden", "true"}};
    Ogre::RenderWindow* context = m_root->createRenderWindow("ogre_Context", 1, 1, false, &hidden);
    context->setAutoUpdated(false);
    context->setActive(false);

    m_textureOpener = TextureFiles::makeOpener();
    Ogre::ResourceGroupManager::getSingleton().setLoadingListener(m_textureOpener.get());
}

OgreEngine::~OgreEngine() = default;

void OgreEngine::messageLogged(const Ogre::String& message, Ogre::LogMessageLevel level, bool,
                               const Ogre::String&, bool&) {
    if (level >= Ogre::LML_WARNING)
        OgreWidget::log(level == Ogre::LML_WARNING ? E_LL_WARNING : E_LL_ERROR, "OGRE: " + message);
}

} // namespace Brenlix::RENDERHOST
