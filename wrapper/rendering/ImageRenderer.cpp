#include "wrapper/rendering/ImageRenderer.h"

#include "base/views/Camera.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "wrapper/labels/OverlayFrameListener.h"
#include "wrapper/rendering/IndexColors.h"
#include "wrapper/rendering/Mirrors.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/OgreValues.h"
#include "wrapper/scene/SceneLayout.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgreCompositorInstance.h>
#include <OgreOverlayManager.h>
#include <QScopeGuard>
#include <optional>
#include <vector>

namespace Brenlix::WRAPPER {

namespace {

constexpr const char* TEXTURE = "CameraTexture";
constexpr float SMALLEST_NEAR_CLIP = 0.001f;

/// How a kind of picture is drawn.
struct Look {
    std::string scheme;
    Ogre::ColourValue background = Ogre::ColourValue::White;
    bool overlays = false;
    bool skies = false;
    bool shadows = false;
    bool wireframe = false;
    std::vector<const char*> effects; ///< compositors
    unsigned int antialiasing = 0;
    std::optional<float> nearClip, farClip; ///< or else as the main camera has them
};

Look lookOf(E_SceneState state, bool stillQuality, const RenderCapabilities& capabilities) {
    Look look;
    look.antialiasing = capabilities.getOffscreenAntialiasing();
    const bool isUsual = state == MOVE_STATE || state == STILL_STATE || state == AO_STILL_STATE;
    if (state == WALL_CONSTRUCTION_STATE) {
        look.scheme = E_SceneStateNames[state - 1];
        look.overlays = look.skies = true;
    } else if (state == POLYGON_VIEW_STATE) {
        look.scheme = E_SceneStateNames[state - 1];
        look.background = Ogre::ColourValue::Black;
        look.wireframe = true;
    } else if (isUsual && stillQuality) {
        const bool isOccluded = capabilities.useAmbientOcclusion();
        look.scheme = E_SceneStateNames[(isOccluded ? AO_STILL_STATE : STILL_STATE) - 1];
        if (isOccluded) look.effects.push_back(AO_COMPOSITOR);
        if (capabilities.useGlow()) look.effects.push_back(GLOW_COMPOSITOR);
        look.shadows = capabilities.useShadows();
        look.skies = true;
    } else {
        look.scheme = E_SceneStateNames[MOVE_STATE - 1];
        look.skies = true;
    }
    return look;
}

Look lookOf(const char* scheme) {
    Look look;
    look.scheme = scheme;
    return look;
}

Look lookOfDepth(const ImageRenderer::Values& values) {
    Look look = lookOf(CAMERA_DEPTH_SCHEME);
    if (values.contains(E_OV_NEAR_CLIP))
        look.nearClip = std::max(values[E_OV_NEAR_CLIP].toFloat(), SMALLEST_NEAR_CLIP);
    if (values.contains(E_OV_FAR_CLIP)) look.farClip = values[E_OV_FAR_CLIP].toFloat();
    return look;
}

Look lookOf(E_OffscreenImage kind, E_SceneState state, const ImageRenderer::Values& values,
            const RenderCapabilities& capabilities) {
    switch (kind) {
    case E_OI_COLOR:
        return lookOf(state, values.value(E_OV_STILL_QUALITY, true).toBool(), capabilities);
    case E_OI_DEPTH:
        return lookOfDepth(values);
    case E_OI_NORMAL:
        return lookOf(NORMAL_SCHEME);
    case E_OI_ID:
        return lookOf(ID_SCHEME);
    default: // as while something moves
        Look look = lookOf(E_SceneStateNames[MOVE_STATE - 1]);
        look.skies = true;
        return look;
    }
}

void prepare(Ogre::Viewport& picture, const Look& look) {
    Ogre::Camera& camera = *picture.getCamera();
    picture.setClearEveryFrame(true);
    picture.setBackgroundColour(look.background);
    picture.setOverlaysEnabled(look.overlays);
    picture.setSkiesEnabled(look.skies && camera.getProjectionType() == Ogre::PT_PERSPECTIVE);
    picture.setMaterialScheme(look.scheme);
    picture.setShadowsEnabled(look.shadows);
    camera.setAspectRatio(float(picture.getActualWidth()) / float(picture.getActualHeight()));
    camera.setPolygonMode(look.wireframe ? Ogre::PM_WIREFRAME : Ogre::PM_SOLID);

    Ogre::CompositorManager& compositors = Ogre::CompositorManager::getSingleton();
    for (const char* const name : look.effects)
        if (Ogre::CompositorInstance* const effect = compositors.addCompositor(&picture, name))
            effect->setEnabled(true);
    updateCompositors(picture);
}

/// Lays the labels out for a picture that isn't shown, and then for the window again.
class LabelsInPicture {
public:
    /// Without a layout only their size changes.
    LabelsInPicture(const Ogre::Viewport& picture, OverlayFrameListener* layout, float enlargement)
        : m_target(*picture.getTarget()), m_layout(layout) {
        m_labels.setPixelRatio(m_windowRatio * enlargement);
        if (!m_layout) return;
        m_layout->setRenderCamera(picture.getCamera());
        m_target.addListener(m_layout);
    }
    ~LabelsInPicture() {
        m_labels.setPixelRatio(m_windowRatio);
        if (!m_layout) return;
        m_target.removeListener(m_layout);
        m_layout->restoreMainCamera();
    }
    LabelsInPicture(const LabelsInPicture&) = delete;
    LabelsInPicture& operator=(const LabelsInPicture&) = delete;

private:
    Ogre::OverlayManager& m_labels = Ogre::OverlayManager::getSingleton();
    const float m_windowRatio = m_labels.getPixelRatio();
    Ogre::RenderTarget& m_target;
    OverlayFrameListener* const m_layout;
};

} // namespace

bool ImageRenderer::initialize() {
    Ogre::Root& root = Ogre::Root::getSingleton();
    if (!root.hasSceneManager(SCENE_MANAGER)) return false;
    m_scene = root.getSceneManager(SCENE_MANAGER);
    if (!m_scene->hasCamera(MAIN_CAMERA)) return false;
    m_mainCamera = m_scene->getCamera(MAIN_CAMERA);
    if (!m_capabilities.useRenderToTexture()) return true;
    m_renderCamera = takeCamera(*m_scene, RENDER_CAMERA, RENDER_CAMERA_NODE);
    return true;
}

void ImageRenderer::setRenderCapabilities(const RenderCapabilities& capabilities) {
    m_capabilities = capabilities;
}

void ImageRenderer::setSceneState(E_SceneState state) {
    m_state = state;
}

void ImageRenderer::setMirrorsAndLabels(const Mirrors& mirrors, OverlayFrameListener& labels) {
    m_mirrors = &mirrors;
    m_labels = &labels;
}

void ImageRenderer::setupCamera(Ogre::Camera* camera, BASE::Camera* view) const {
    if (!m_capabilities.useRenderToTexture() || !camera || !view) return;
    copyView(*view, *camera);
    if (!m_mainCamera) return;
    camera->setCastShadows(m_mainCamera->getCastShadows());
    camera->setFarClipDistance(m_mainCamera->getFarClipDistance());
    camera->setNearClipDistance(m_mainCamera->getNearClipDistance());
}

QImage ImageRenderer::getCameraImage(BASE::Camera* camera, unsigned int width, E_OffscreenImage kind,
                                     Values values) const {
    if (!camera || !(camera->getAspectRatio() > 0)) return {};
    const double height = std::clamp(width / camera->getAspectRatio(), 1.0, 1e9);
    return getCameraImage(camera, width, static_cast<unsigned int>(height), kind, values);
}

QImage ImageRenderer::getCameraImage(BASE::Camera* camera, unsigned int width, unsigned int height,
                                     E_OffscreenImage kind, Values values) const {
    if (!camera) return {};
    setupCamera(m_renderCamera, camera);
    return getCameraImage(m_renderCamera, width, height, kind, values);
}

QImage ImageRenderer::getCameraImage(Ogre::Camera* camera, unsigned int width, unsigned int height,
                                     E_OffscreenImage kind, Values values) const {
    if (!m_capabilities.useRenderToTexture() || !m_mainCamera || !camera || !width || !height) return {};

    const Look look = lookOf(kind, m_state, values, m_capabilities);
    try {
        // Whatever happens below, the next picture finds everything as it was. Guards work backwards.
        checkRttSize(width, height);
        const auto restoreViewport = qScopeGuard([&] { camera->_notifyViewport(findViewport(*camera)); });
        Ogre::TextureManager& textures = Ogre::TextureManager::getSingleton();
        const Ogre::TexturePtr texture =
            textures.createManual(TEXTURE, Ogre::RGN_DEFAULT, Ogre::TEX_TYPE_2D, width, height, 0,
                                  Ogre::PF_R8G8B8, Ogre::TU_RENDERTARGET, nullptr, false, look.antialiasing);
        const auto removeTexture = qScopeGuard([&] { textures.remove(texture); });
        Ogre::RenderTarget& target = *texture->getBuffer()->getRenderTarget();
        Ogre::Viewport& picture = *target.addViewport(camera);
        const auto removeViewport = qScopeGuard([&] { target.removeAllViewports(); });
        prepare(picture, look);
        camera->setNearClipDistance(look.nearClip.value_or(m_mainCamera->getNearClipDistance()));
        camera->setFarClipDistance(look.farClip.value_or(m_mainCamera->getFarClipDistance()));

        // Labels are as large in the window as they have to be. In a larger picture they grow with the plan.
        const Ogre::Viewport* const window = look.overlays ? findViewport(*m_mainCamera) : nullptr;
        const LabelsInPicture labels(picture, m_labels,
                                     window ? float(height) / float(window->getActualHeight()) : 1);

        const DrawingScope drawing(picture);
        if (look.skies && m_mirrors) m_mirrors->drawFor(*camera); // each that shows the scene's colours
        std::optional<IndexColors> ownColors;
        if (kind == E_OI_ID) ownColors.emplace(*m_scene);
        target.update();
        return getImageFromRenderTarget(&target);
    } catch (const Ogre::Exception& exception) {
        logError("Could not render the camera image: " + exception.getFullDescription());
        return {};
    }
}

void ImageRenderer::checkRttSize(unsigned int& width, unsigned int& height) const {
    unsigned int maxWidth = m_capabilities.getMaxTextureWidth();
    unsigned int maxHeight = m_capabilities.getMaxTextureHeight();
    if (const Ogre::Viewport* const window = findViewport(*m_mainCamera)) { // the card holds that, too
        maxWidth = std::max(maxWidth, unsigned(window->getActualWidth()));
        maxHeight = std::max(maxHeight, unsigned(window->getActualHeight()));
    }
    if (width <= maxWidth && height <= maxHeight) return;
    const double ratio = double(width) / height;
    const auto rounded = [](double size) { return std::max(static_cast<unsigned int>(size + 0.5), 1u); };
    if (height > maxHeight && width <= std::max(height, maxWidth)) {
        height = maxHeight;
        width = rounded(maxHeight * ratio);
    } else {
        width = maxWidth;
        height = rounded(maxWidth / ratio);
    }
}

QImage ImageRenderer::getImageFromRenderTarget(Ogre::RenderTarget* target) const {
    if (!target) return {};
    const PECScopedPusher reading(E_PEC_READ_IMAGE);
    try {
        QImage image(int(target->getWidth()), int(target->getHeight()), QImage::Format_RGB32);
        const Ogre::Box all(0, 0, target->getWidth(), target->getHeight());
        target->copyContentsToMemory(all, Ogre::PixelBox(all, Ogre::PF_X8R8G8B8, image.bits()));
        return image;
    } catch (const Ogre::Exception& exception) {
        logError("Could not read FrameBuffer Image: Error Description: " + exception.getFullDescription());
    } catch (...) {
        logError("An unknown error occured in getImageFromRenderTarget(Ogre::RenderTarget* render_target)");
    }
    return {};
}

} // namespace Brenlix::WRAPPER
