#pragma once

#include "base/materials/Color.h"
#include "globals/Constants.h"
#include "globals/SmartPtr.h"
#include "globals/errorcodes/PotentialErrorCode.h"
#include "wrapper/hardware/RenderCapabilities.h"
#include "wrapper/rendering/Mirrors.h"
#include "wrapper/scene/OgreCompat.h"

#include <OgreColourValue.h>
#include <QElapsedTimer>
#include <QImage>
#include <QObject>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Ogre {
class Camera;
class CompositorInstance;
class Light;
class RenderTarget;
class RenderTargetListener;
class SceneManager;
class Viewport;
} // namespace Ogre

namespace Brenlix::BASE {
class Camera;
}

namespace Brenlix::WIDGETS {
class OverlayWidget;
}

namespace Brenlix::WRAPPER {

class AmbientOcclusionLogic;
class EffectSchemes;
class FpsPerformanceListener;
class GraphicsHardwareTest;
class ImageRenderer;
class OverlayFrameListener;
class PhotoScheme;
class ReflectionTargetListener;
class ShadowTargetListener;

/// Draws the 3D view: when a frame is due, how the scene looks in each scene state, with which effects,
/// lights and shadows.
///
/// There is one, created on first use after the renderer was started, and it stays until the process ends.
class SceneRenderingManager : public QObject {
    Q_OBJECT

public:
    static SceneRenderingManager* getInstance();

    void initialize(); ///< once the scene and its window exist; again after a failure

    /// Draws a frame if one is due: after `triggerOneFrame`, in continuous mode, or by force.
    void renderFrame(bool force);
    void triggerOneFrame();
    void prepareScene(); ///< draws it unseen: its first frame takes long, and the next ones don't
    void setRenderContinuous(bool continuous);
    void disableRendering(); ///< until as many calls have enabled it: prefer a `RenderingPause`
    void enableRendering();
    void renderWindowResized(int width, int height);

    void setupPhotoCamera(BASE::Camera* camera);

    // The scene and the wall construction as the window showed them last. The pictures are drawn when they
    // are asked for: reading each frame back would hold up the next one.

    void updateRenderImages(bool); ///< notes what the window shows, which each frame does by itself
    void clearRenderImages();
    QImage getLastSceneImage() { return drawAgain(m_lastScene); }
    QImage getLastConstrucionImage() { return drawAgain(m_lastConstruction); }

    ImageRenderer* getImageRenderer() const { return m_imageRenderer.get(); }
    OverlayFrameListener* getOverlayFrameListener() const { return m_overlayFrameListener.get(); }
    ShadowTargetListener* getShadowTargetListener() const { return m_shadowTargetListener.get(); }
    const RenderCapabilities& getRenderCapabilities() const { return m_capabilities; }
    QByteArray getHardwareHash() const { return m_capabilities.getHardwareHash(); }

    // Scene states and effects

    void setSceneState(E_SceneState state);
    E_SceneState getSceneState() const { return m_sceneState; }

    void addSSAOCompositor();
    void addGlowCompositor();
    void enableSSAOCompositor(bool enable,
                              bool unload); ///< `unload` frees the textures of what is switched off
    void enableGlowCompositor(bool enable, bool unload);
    void enableRefractionCompositor(bool enable, bool unload); ///< does nothing, like its twin
    void removeSSAOCompositor();
    void removeGlowCompositor();
    void removeRefractionCompositor();

    QMap<E_GraphicOption, QVariant> getGraphicOptions();
    void setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options);

    // Lights, which belong to the scene. Their names are "Light_" and the id of the light in the model.

    bool addLight(Ogre::Light* light);
    bool removeLight(Ogre::Light* light);
    bool removeLight(std::string name);
    void removeAllLight();
    unsigned int getNumLights() const { return static_cast<unsigned int>(m_lights.size()); }
    Ogre::Light* getLight(unsigned int index);
    Ogre::Light* getLight(std::string name);

    void setAmbientLight(BASE::Color color, bool apply);
    BASE::Color getAmbientLight(bool effective); ///< as it shines, or as it was set

    // The sun brightens the rooms, so lamps and ambient light count for less by day.
    void setSunDerivedAmbientLightFactor(double factor);
    double getSunDerivedAmbientLightFactor() const { return m_sunDerivedAmbientLightFactor; }
    void setSunDerivedLightFactor(double factor);
    double getSunDerivedLightFactor() const { return m_sunDerivedLightFactor; }
    void updateLightsBrightness();

    void setupShadowTechnique();
    void prepareShadows(); ///< after each change of the lights: their shadow textures

    // Mirrors, by the name of their listener

    ReflectionTargetListener* createNewReflectionListener(std::string name); ///< or the one that is there
    ReflectionTargetListener* getReflectionListener(std::string name);
    bool removeListener(std::string name);
    bool removeAllReflectionListener();

    // Labels

    void registerOverlay(SmartPtr<WIDGETS::OverlayWidget> widget);
    void unregisterOverlay(SmartPtr<WIDGETS::OverlayWidget> widget);

Q_SIGNALS:
    void shaderedRenderingStarted();
    void shaderedRenderingFinished();
    void requestHardwarePerformanceChange(bool decrease);
    void renderingStarted(E_SceneState scene_state);
    void renderingFinished(E_SceneState scene_state);

public Q_SLOTS:
    void handlePerformanceDecrease();
    void handlePerformanceIncrease();

protected:
    SceneRenderingManager();
    ~SceneRenderingManager() override;

    void renderingFrameStarted();
    void renderingFrameFinished();

    void updateLightFactor(double factor);
    void updateAmbientLightFactor(double factor);
    void registerShadowCameraSetups();
    void unregisterShadowCameraSetups();

    int getHardwareMaxAntialiasing() const;

    static SceneRenderingManager* s_instance;

    Mirrors m_mirrors{m_capabilities};
    Ogre::SceneManager* m_sceneManager = nullptr;
    bool m_ssaoCompositorActive = false;
    bool m_glowCompositorActive = false;
    std::unique_ptr<ShadowTargetListener> m_shadowTargetListener;
    std::vector<Ogre::Light*> m_lights;
    std::unique_ptr<OverlayFrameListener> m_overlayFrameListener;
    Ogre::Camera* m_mainCamera = nullptr;
    bool m_frameDone = false;
    bool m_renderOnDemand = true;
    QElapsedTimer m_frameTimer;   ///< since the last frame, or the last time that none was due
    bool m_reconfiguring = false; ///< effects or shadows are being rebuilt: no frame meanwhile
    double m_sunDerivedAmbientLightFactor = 1.0;
    double m_sunDerivedLightFactor = 1.0;
    Ogre::ColourValue m_ambientLight{0.3f, 0.3f, 0.3f, 1.0f};
    Ogre::ColourValue m_effectiveAmbientLight{0.3f, 0.3f, 0.3f, 1.0f};
    bool m_ssaoEnabled = false; ///< wanted by the user; the active flags tell what is running
    bool m_glowEnabled = false;
    bool m_initialized = false;
    bool m_windowSized = false; ///< before that there is nothing to take a picture of
    E_SceneState m_sceneState = STILL_STATE;
    std::unique_ptr<FpsPerformanceListener> m_fpsListener;
    bool m_isDrawing = false;
    Ogre::Camera* m_photoCamera = nullptr;
    Ogre::RenderTarget* m_renderWindow = nullptr;
    std::unique_ptr<ImageRenderer> m_imageRenderer;
    std::unique_ptr<GraphicsHardwareTest> m_capabilityTester;
    RenderCapabilities m_capabilities;

private:
    struct Effect;
    static const Effect SSAO;
    static const Effect GLOW;

    /// What a view for a time looks different in, to be put back afterwards.
    struct ViewSettings {
        E_SceneState state;
        bool skies;
        bool shadows;
    };

    /// What the window showed.
    struct Shown {
        E_SceneState state;
        CameraView view;
    };

    void distributeCapabilities();
    void createListeners();

    /// An exception ends the drawing, not the program; an effect that can't be drawn is switched off.
    void drawSafely(const std::function<void()>& draw);
    QImage drawAgain(const std::optional<Shown>& shown); ///< null when nothing was

    static bool isStill(E_SceneState state) { return state == STILL_STATE || state == AO_STILL_STATE; }
    Ogre::Viewport* findView() const;
    void changeView(Ogre::Viewport& view, E_SceneState state);
    void showWireframe(Ogre::Viewport& view, bool show);
    void restoreView(Ogre::Viewport& view, E_SceneState state);
    void showEffects();
    void applyScheme();

    Ogre::CompositorInstance* findInstance(const Effect& effect) const;
    void rebuildEffect(const Effect& effect, E_PotentialErrorCode step, const std::function<void()>& rebuild);
    void addEffect(const Effect& effect);
    void enableEffect(const Effect& effect, bool enable, bool unload);
    void removeEffect(const Effect& effect);
    bool hasValidTextures(const Effect& effect);
    bool validateRenderTextures();

    void scaleDiffuseLight();

    std::unique_ptr<AmbientOcclusionLogic> m_ambientOcclusionLogic;
    std::unique_ptr<EffectSchemes> m_effectSchemes;
    std::unique_ptr<PhotoScheme> m_photoScheme;
    std::unique_ptr<Ogre::RenderTargetListener> m_effectUpdater;
    int m_numPauses = 0;
    std::optional<ViewSettings> m_usualView; ///< while the view is a special one
    std::optional<Shown> m_lastScene, m_lastConstruction;
};

} // namespace Brenlix::WRAPPER
