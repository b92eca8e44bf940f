#include "renderhost/OgreEngine.h"

#include "renderhost/OgreWidget.h"

#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QOpenGLFunctions>

#include <clocale>
#include <stdexcept>

namespace Brenlix::RENDERHOST {

namespace {

/// OGRE calls functions that older ones lack, without looking. Answers how many samples a pixel can have.
int requireUsableOpenGL() {
    QOffscreenSurface surface;
    surface.create();
    QOpenGLContext context;
    if (!context.create() || !context.makeCurrent(&surface)) return 0; // OGRE will say what is wrong
    if (context.format().majorVersion() < 2 || !context.hasExtension("GL_EXT_framebuffer_object"))
        throw std::runtime_error("OpenGL 2 with framebuffer objects is needed.");
    GLint mostSamples = 0;
    context.functions()->glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    return mostSamples;
}

} // namespace

OgreEngine::OgreEngine() {
    std::setlocale(LC_NUMERIC, "C"); // Qt sets the user's, and with a decimal comma OGRE misreads its scripts
    try {
        m_mostSamples = requireUsableOpenGL();
        start();
    } catch (const std::exception& exception) {
        // It may be a plug-in's, whose code and texts go when it is unloaded together with the root.
        throw std::runtime_error(exception.what());
    }
}

void OgreEngine::start() {
    m_logs.createLog("ogre", true, false, true)->addListener(this);
    m_root = std::make_unique<Ogre::Root>("", "", "");
    // Of the render systems only this one draws without shaders as well.
    m_root->loadPlugin(OGRE_PLUGIN_DIR "/RenderSystem_GL");
    for (const char* suffix : TextureCodec::SUFFIXES)
        m_textureCodecs.push_back(std::make_unique<TextureCodec>(suffix));
    m_root->setRenderSystem(m_root->getAvailableRenderers().at(0));
    m_overlays = std::make_unique<Ogre::OverlaySystem>();
    m_root->initialise(false);

    const Ogre::NameValuePairList hidden{{"hidden", "true"}};
    m_hiddenWindow = m_root->createRenderWindow("ogre_Context", 1, 1, false, &hidden);
    m_hiddenWindow->setAutoUpdated(false);
    m_hiddenWindow->setActive(false);

    Ogre::ResourceGroupManager::getSingleton().setLoadingListener(&m_textureOpener);
}

OgreEngine::~OgreEngine() = default;

void OgreEngine::leaveViews() {
    m_root->getRenderSystem()->_setRenderTarget(m_hiddenWindow);
}

void OgreEngine::messageLogged(const Ogre::String& message, Ogre::LogMessageLevel level, bool,
                               const Ogre::String&, bool&) {
    if (level >= Ogre::LML_WARNING)
        OgreWidget::log(level == Ogre::LML_WARNING ? E_LL_WARNING : E_LL_ERROR, "OGRE: " + message);
}

} // namespace Brenlix::RENDERHOST
