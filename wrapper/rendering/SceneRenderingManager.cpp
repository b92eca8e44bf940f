#include "wrapper/rendering/SceneRenderingManager.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "wrapper/effects/AmbientOcclusionLogic.h"
#include "wrapper/effects/EffectSchemes.h"
#include "wrapper/effects/PhotoScheme.h"
#include "wrapper/hardware/FpsPerformanceListener.h"
#include "wrapper/hardware/GraphicsHardwareTest.h"
#include "wrapper/labels/OverlayFrameListener.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneLayout.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <Ogre.h>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

namespace {

constexpr int SHORTEST_FRAME = 30; // milliseconds

Ogre::SceneManager* takeScene() {
    Ogre::Root& root = Ogre::Root::getSingleton();
    return root.hasSceneManager(SCENE_MANAGER)
               ? root.getSceneManager(SCENE_MANAGER)
               : root.createSceneManager("DefaultSceneManager", SCENE_MANAGER);
}

/// Keeps the effects in step with the view. It has to hear of a frame before the compositors do.
class EffectUpdater : public Ogre::RenderTargetListener {
public:
    void preRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override {
        for (unsigned short i = 0; i < event.source->getNumViewports(); ++i)
            updateCompositors(*event.source->getViewport(i));
    }
};

} // namespace

SceneRenderingManager* SceneRenderingManager::s_instance = nullptr;

SceneRenderingManager* SceneRenderingManager::getInstance() {
    if (!s_instance) new SceneRenderingManager;
    return s_instance;
}

SceneRenderingManager::SceneRenderingManager()
    : m_sceneManager(takeScene()), m_imageRenderer(std::make_unique<ImageRenderer>()),
      m_capabilityTester(std::make_unique<GraphicsHardwareTest>()) {
    s_instance = this; // the mapping, which is created below, asks for it

    m_capabilityTester->detectGpu();
    m_capabilityTester->run();
    m_capabilities = m_capabilityTester->loadShadowSettings();
    m_imageRenderer->setSceneState(m_sceneState);
    distributeCapabilities();
}

SceneRenderingManager::~SceneRenderingManager() = default;

void SceneRenderingManager::distributeCapabilities() {
    m_imageRenderer->setRenderCapabilities(m_capabilities);
    UpdateMapping::getInstance()->setRenderCapabilities(m_capabilities);
}

void SceneRenderingManager::initialize() {
    if (m_initialized) return;
    m_renderWindow = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    m_mainCamera = m_sceneManager->hasCamera(MAIN_CAMERA) ? m_sceneManager->getCamera(MAIN_CAMERA) : nullptr;
    Ogre::Viewport* const view = m_mainCamera ? findViewport(*m_mainCamera) : nullptr;
    if (!view) {
        logError("The scene can't be drawn before a window shows it.");
        return;
    }
    if (m_capabilities.useRenderToTexture()) {
        m_photoCamera = takeCamera(*m_sceneManager, PHOTO_CAMERA, PHOTO_CAMERA_NODE);
        m_photoCamera->setAutoAspectRatio(true);
    }
    if (!m_fpsListener) createListeners();
    m_frameTimer.start();

    const bool hasEffects = m_capabilities.useAmbientOcclusion();
    if (hasEffects) {
        addSSAOCompositor();
        addGlowCompositor();
    }
    view->setShadowsEnabled(hasEffects);
    if (m_capabilities.useShadows()) setupShadowTechnique();
    m_initialized = m_imageRenderer->initialize();
    applyScheme();
}

void SceneRenderingManager::createListeners() {
    m_effectUpdater = std::make_unique<EffectUpdater>();
    m_renderWindow->addListener(m_effectUpdater.get());
    m_overlayFrameListener = std::make_unique<OverlayFrameListener>();
    m_renderWindow->addListener(m_overlayFrameListener.get());
    m_imageRenderer->setMirrorsAndLabels(m_mirrors, *m_overlayFrameListener);
    m_shadowTargetListener = std::make_unique<ShadowTargetListener>();
    m_sceneManager->addListener(m_shadowTargetListener.get());
    m_ambientOcclusionLogic = std::make_unique<AmbientOcclusionLogic>();
    Ogre::CompositorManager::getSingleton().registerCompositorLogic("AmbientOcclusionLogic",
                                                                    m_ambientOcclusionLogic.get());
    m_effectSchemes = std::make_unique<EffectSchemes>();
    m_photoScheme = std::make_unique<PhotoScheme>();

    m_fpsListener = std::make_unique<FpsPerformanceListener>();
    connect(this, &SceneRenderingManager::renderingStarted, m_fpsListener.get(),
            &FpsPerformanceListener::handleRenderingStarted);
    connect(this, &SceneRenderingManager::renderingFinished, m_fpsListener.get(),
            &FpsPerformanceListener::handleRenderingFinished);
    connect(m_fpsListener.get(), &FpsPerformanceListener::performanceDecrease, this,
            &SceneRenderingManager::handlePerformanceDecrease);
    connect(m_fpsListener.get(), &FpsPerformanceListener::performanceIncrease, this,
            &SceneRenderingManager::handlePerformanceIncrease);
}

void SceneRenderingManager::handlePerformanceDecrease() {
    Q_EMIT requestHardwarePerformanceChange(true);
}

void SceneRenderingManager::handlePerformanceIncrease() {
    Q_EMIT requestHardwarePerformanceChange(false);
}

void SceneRenderingManager::triggerOneFrame() {
    m_frameDone = false;
}

void SceneRenderingManager::setRenderContinuous(bool continuous) {
    m_renderOnDemand = !continuous;
    if (m_renderOnDemand) triggerOneFrame();
}

void SceneRenderingManager::enableRendering() {
    if (m_numPauses > 0) --m_numPauses;
}

void SceneRenderingManager::disableRendering() {
    ++m_numPauses;
}

void SceneRenderingManager::renderFrame(bool force) {
    // Whoever is told of a frame may let events run, and with them comes the wish for the next one.
    if (m_isDrawing || m_numPauses > 0 || m_reconfiguring) return;
    const QScopedValueRollback drawing(m_isDrawing, true);
    if (!force && m_frameTimer.isValid() && m_frameTimer.elapsed() < SHORTEST_FRAME) return;
    m_frameTimer.start();
    if (!force && m_renderOnDemand && m_frameDone) return;

    renderingFrameStarted();
    drawSafely([] { Ogre::Root::getSingleton().renderOneFrame(); });
    m_frameDone = true;
    renderingFrameFinished();
}

void SceneRenderingManager::drawSafely(const std::function<void()>& draw) {
    try {
        Ogre::Viewport* const view = findView();
        std::optional<DrawingScope> drawing;
        if (view) drawing.emplace(*view);
        draw();
    } catch (const Ogre::Exception& exception) {
        logWarning("Ogre Render Error: " + exception.getFullDescription());
        validateRenderTextures();
    } catch (...) {
        logWarning("Ogre Render Unknown Error: ");
        validateRenderTextures();
    }
}

void SceneRenderingManager::renderingFrameStarted() {
    if (m_sceneState == PHOTO_STATE) return;
    Q_EMIT renderingStarted(m_sceneState);
    if (!m_renderOnDemand) return;
    StateHandler::getInstance()->newStatusMessage(tr("Die Szene wird aufbereitet und gezeichnet."), E_ST_WAIT,
                                                  0);
    Q_EMIT shaderedRenderingStarted();
}

void SceneRenderingManager::renderingFrameFinished() {
    if (m_sceneState == PHOTO_STATE) return;
    if (m_renderOnDemand) {
        Q_EMIT shaderedRenderingFinished();
        StateHandler::getInstance()->newStatusMessage("", E_ST_INFO, 1);
    }
    updateRenderImages(false);
    Q_EMIT renderingFinished(m_sceneState);
}

void SceneRenderingManager::updateRenderImages(bool) {
    if (!m_mainCamera || !m_windowSized) return;
    const Shown shown{m_sceneState, CameraView(*m_mainCamera)};
    if (m_sceneState == WALL_CONSTRUCTION_STATE)
        m_lastConstruction = shown;
    else if (m_sceneState == MOVE_STATE || isStill(m_sceneState))
        m_lastScene = shown;
}

QImage SceneRenderingManager::drawAgain(const std::optional<Shown>& shown) {
    if (!shown) return {};
    const PECScopedPusher drawing(E_PEC_UPDATE_RENDER_IMAGES);
    const Shown now{m_sceneState, CameraView(*m_mainCamera)};
    const auto show = [this](const Shown& what) {
        UpdateMapping::getInstance()->changeSceneState(what.state);
        what.view.applyTo(*m_mainCamera);
    };
    show(*shown);
    drawSafely([this] { m_renderWindow->update(false); }); // the user doesn't get to see it
    const QImage image = m_imageRenderer->getImageFromRenderTarget(m_renderWindow);
    show(now);
    if (image.isNull()) logWarning("Could not save or genrate the rendered Image");
    return image;
}

void SceneRenderingManager::prepareScene() {
    drawAgain(Shown{MOVE_STATE, CameraView(*m_mainCamera)});
}

void SceneRenderingManager::clearRenderImages() {
    m_lastScene = m_lastConstruction = std::nullopt;
}

void SceneRenderingManager::setupPhotoCamera(BASE::Camera* camera) {
    m_imageRenderer->setupCamera(m_photoCamera, camera);
}

void SceneRenderingManager::renderWindowResized(int, int) {
    m_windowSized = true;
    if (!isStill(m_sceneState)) return;
    const PECScopedPusher resizing(E_PEC_RESIZE_RENDER_WINDOW);
    // The textures of the effects are as large as the window.
    enableSSAOCompositor(false, true);
    enableGlowCompositor(false, true);
    showEffects();
}

} // namespace Brenlix::WRAPPER
