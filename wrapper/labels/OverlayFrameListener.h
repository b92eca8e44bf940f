#pragma once

#include "globals/SmartPtr.h"

#include <OgreRenderTargetListener.h>
#include <vector>

namespace Ogre {
class Camera;
class SceneManager;
} // namespace Ogre

namespace Brenlix::WIDGETS {
class OverlayWidget;
class SceneOverlayWidget;
class ScreenOverlayWidget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::WRAPPER {

/// Puts the labels in their places before each frame: those of the scene above their points in space, the
/// others where they belong on the screen.
class OverlayFrameListener : public Ogre::RenderTargetListener {
public:
    OverlayFrameListener();
    ~OverlayFrameListener() override;

    void addOverlay(SmartPtr<WIDGETS::OverlayWidget> widget);
    void removeOverlay(SmartPtr<WIDGETS::OverlayWidget> widget);

    void setRenderCamera(Ogre::Camera* camera); ///< the labels are laid out for its viewport from now on
    void restoreMainCamera();

    void preRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;
    void postRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;

private:
    Ogre::SceneManager* m_scene = nullptr;
    Ogre::Camera* m_camera = nullptr;
    std::vector<SmartPtr<WIDGETS::SceneOverlayWidget>> m_sceneOverlays;
    std::vector<SmartPtr<WIDGETS::ScreenOverlayWidget>> m_screenOverlays;
    SmartPtr<WIDGETS::ScreenOverlayWidget> m_debugOverlay; ///< shows the frame rate
    float m_aspectRatio = 1.0f;                            ///< for which texts were measured last
};

} // namespace Brenlix::WRAPPER
