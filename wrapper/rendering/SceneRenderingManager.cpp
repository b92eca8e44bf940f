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
#include <mutex>

namespace Brenlix::WRAPPER {

namespace {

// In milliseconds
constexpr int SHORTEST_FRAME = 30;
constexpr int LONGEST_LIFE_OF_IMAGES = 500;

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

/// Calls back when a frame is drawn but not shown yet: the last moment at which it can be read.
class FrameReader : public Ogre::FrameListener {
public:
    explicit FrameReader(std::function<void()> read) : m_read(std::move(read)) {
        Ogre::Root::getSingleton().addFrameListener(this);
    }
    ~FrameReader() override { Ogre::Root::getSingleton().removeFrameListener(this); }

    bool frameRenderingQueued(const Ogre::FrameEvent&) override {
        m_read();
        return true;
    }

private:
    std::function<void()> m_read;
};

} // namespace

SceneRenderingManager* SceneRenderingManager::_instance = nullptr;

SceneRenderingManager* SceneRenderingManager::getInstance() {
    if (!_instance) new SceneRenderingManager;
    return _instance;
}

SceneRenderingManager::SceneRenderingManager()
    : sceneManager(takeScene()), imageRenderer(std::make_unique<ImageRenderer>()),
      capabilityTester(std::make_unique<GraphicsHardwareTest>()) {
    _instance = this; // the mapping, which is created below, asks for it

    capabilityTester->detectGpu();
    capabilityTester->run();
    capabilities = capabilityTester->loadShadowSettings();
    imageRenderer->setSceneState(sceneState);
    distributeCapabilities();
}

SceneRenderingManager::~SceneRenderingManager() = default;

void SceneRenderingManager::distributeCapabilities() {
    imageRenderer->setRenderCapabilities(capabilities);
    UpdateMapping::getInstance()->setRenderCapabilities(capabilities);
}

void SceneRenderingManager::initialize() {
    if (initialized) return;
    renderWindow = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    mainCamera = sceneManager->hasCamera(MAIN_CAMERA) ? sceneManager->getCamera(MAIN_CAMERA) : nullptr;
    Ogre::Viewport* const view = mainCamera ? findViewport(*mainCamera) : nullptr;
    if (!view) {
        logError("The scene can't be drawn before a window shows it.");
        return;
    }
    if (capabilities.useRenderToTexture()) {
        photoCamera = takeCamera(*sceneManager, PHOTO_CAMERA, PHOTO_CAMERA_NODE);
        photoCamera->setAutoAspectRatio(true);
    }
    if (!fpsListener) createListeners();
    frameTimer.start();

    const bool hasEffects = capabilities.useAmbientOcclusion();
    if (hasEffects) {
        addSSAOCompositor();
        addGlowCompositor();
    }
    view->setShadowsEnabled(hasEffects);
    if (capabilities.useShadows()) setupShadowTechnique();
    initialized = imageRenderer->initialize();
    applyScheme();
}

void SceneRenderingManager::createListeners() {
    m_effectUpdater = std::make_unique<EffectUpdater>();
    renderWindow->addListener(m_effectUpdater.get());
    overlayFrameListener = std::make_unique<OverlayFrameListener>();
    renderWindow->addListener(overlayFrameListener.get());
    shadowTargetListener = std::make_unique<ShadowTargetListener>();
    sceneManager->addListener(shadowTargetListener.get());
    m_ambientOcclusionLogic = std::make_unique<AmbientOcclusionLogic>();
    Ogre::CompositorManager::getSingleton().registerCompositorLogic("AmbientOcclusionLogic",
                                                                    m_ambientOcclusionLogic.get());
    m_effectSchemes = std::make_unique<EffectSchemes>();
    m_photoScheme = std::make_unique<PhotoScheme>();

    fpsListener = std::make_unique<FpsPerformanceListener>();
    connect(this, &SceneRenderingManager::renderingStarted, fpsListener.get(),
            &FpsPerformanceListener::handleRenderingStarted);
    connect(this, &SceneRenderingManager::renderingFinished, fpsListener.get(),
            &FpsPerformanceListener::handleRenderingFinished);
    connect(fpsListener.get(), &FpsPerformanceListener::performanceDecrease, this,
            &SceneRenderingManager::handlePerformanceDecrease);
    connect(fpsListener.get(), &FpsPerformanceListener::performanceIncrease, this,
            &SceneRenderingManager::handlePerformanceIncrease);
}

void SceneRenderingManager::handlePerformanceDecrease() {
    Q_EMIT requestHardwarePerformanceChange(true);
}

void SceneRenderingManager::handlePerformanceIncrease() {
    Q_EMIT requestHardwarePerformanceChange(false);
}

void SceneRenderingManager::triggerOneFrame() {
    frameDone = false;
}

void SceneRenderingManager::setRenderContinuous(bool continuous) {
    renderOnDemand = !continuous;
    if (renderOnDemand) triggerOneFrame();
}

void SceneRenderingManager::enableRendering() {
    if (m_numPauses > 0) --m_numPauses;
}

void SceneRenderingManager::disableRendering() {
    ++m_numPauses;
}

void SceneRenderingManager::renderFrame(bool force) {
    // Whoever is told of a frame may let events run, and with them comes the wish for the next one.
    const std::unique_lock<QMutex> lock(renderMutex, std::try_to_lock);
    if (!lock || m_numPauses > 0 || reconfiguring) return;
    if (!force && frameTimer.isValid() && frameTimer.elapsed() < SHORTEST_FRAME) return;
    frameTimer.start();
    if (!force && renderOnDemand && frameDone) return;

    renderingFrameStarted();
    drawSafely([this] {
        const FrameReader reader([this] {
            if (sceneState != PHOTO_STATE && isImageDue(false)) storeImage();
        });
        Ogre::Root::getSingleton().renderOneFrame();
    });
    frameDone = true;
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
    if (sceneState == PHOTO_STATE) return;
    Q_EMIT renderingStarted(sceneState);
    if (!renderOnDemand) return;
    imagesOutdated = true;
    StateHandler::getInstance()->newStatusMessage(tr("Die Szene wird aufbereitet und gezeichnet."), E_ST_WAIT,
                                                  0);
    Q_EMIT shaderedRenderingStarted();
}

void SceneRenderingManager::renderingFrameFinished() {
    if (sceneState == PHOTO_STATE) return;
    if (renderOnDemand) {
        Q_EMIT shaderedRenderingFinished();
        StateHandler::getInstance()->newStatusMessage("", E_ST_INFO, 1);
    }
    Q_EMIT renderingFinished(sceneState);
}

void SceneRenderingManager::updateRenderImages(bool force) {
    if (!isImageDue(force)) return;
    // The last frame can't be read any more once it is shown.
    drawSafely([this] { renderWindow->update(false); });
    storeImage();
}

bool SceneRenderingManager::isImageDue(bool force) {
    if (frameTimer.isValid()) imageTimeAccumulator += frameTimer.elapsed();
    return renderWindow && windowSized &&
           (force || imagesOutdated || imageTimeAccumulator > LONGEST_LIFE_OF_IMAGES);
}

void SceneRenderingManager::storeImage() {
    const PECScopedPusher reading(E_PEC_UPDATE_RENDER_IMAGES);
    const QImage image = imageRenderer->getImageFromRenderTarget(renderWindow);
    if (image.isNull())
        logWarning("Could not save or genrate the rendered Image");
    else if (sceneState == WALL_CONSTRUCTION_STATE)
        lastConstructionImage = image;
    else if (sceneState == MOVE_STATE || isStill(sceneState))
        lastSceneImage = image;
    imageTimeAccumulator = 0;
    imagesOutdated = false;
}

void SceneRenderingManager::clearRenderImages() {
    lastSceneImage = lastConstructionImage = QImage();
}

void SceneRenderingManager::setupPhotoCamera(BASE::Camera* camera) {
    imageRenderer->setupCamera(photoCamera, camera);
}

void SceneRenderingManager::renderWindowResized(int, int) {
    windowSized = true;
    if (!isStill(sceneState)) return;
    const PECScopedPusher resizing(E_PEC_RESIZE_RENDER_WINDOW);
    // The textures of the effects are as large as the window.
    enableSSAOCompositor(false, true);
    enableGlowCompositor(false, true);
    showEffects();
}

} // namespace Brenlix::WRAPPER
