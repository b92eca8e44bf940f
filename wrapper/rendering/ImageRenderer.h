#pragma once

#include "globals/Constants.h"
#include "globals/options/OffscreenImage.h"
#include "wrapper/hardware/RenderCapabilities.h"

#include <QImage>

namespace Ogre {
class Camera;
class RenderTarget;
class SceneManager;
} // namespace Ogre

namespace Brenlix::BASE {
class Camera;
}

namespace Brenlix::WRAPPER {

class Mirrors;
class OverlayFrameListener;

/// Takes pictures of the scene without showing them: the scene in its colours, or its depth, its normals or
/// its objects in one colour each. A null image means that none could be made.
class ImageRenderer {
public:
    using Values = QMap<E_OffscreenValue, QVariant>;

    bool initialize(); ///< once the scene and its main camera exist
    void setRenderCapabilities(const RenderCapabilities& capabilities);
    void setSceneState(E_SceneState state); ///< pictures in colour look like this state
    /// They belong to the window's picture as well, and are drawn anew for each camera.
    void setMirrorsAndLabels(const Mirrors& mirrors, OverlayFrameListener& labels);

    /// Sizes are in pixels. What the card can't hold is made smaller, with the same proportions.
    QImage getCameraImage(BASE::Camera* camera, unsigned int width, E_OffscreenImage kind,
                          Values values) const;
    QImage getCameraImage(BASE::Camera* camera, unsigned int width, unsigned int height,
                          E_OffscreenImage kind, Values values) const;
    QImage getCameraImage(Ogre::Camera* camera, unsigned int width, unsigned int height,
                          E_OffscreenImage kind, Values values) const;

    QImage getImageFromRenderTarget(Ogre::RenderTarget* target) const;

    /// Makes a camera of the renderer see what a stored view saw.
    void setupCamera(Ogre::Camera* camera, BASE::Camera* view) const;

protected:
    void checkRttSize(unsigned int& width, unsigned int& height) const;

private:
    const Mirrors* m_mirrors = nullptr;
    OverlayFrameListener* m_labels = nullptr;
    RenderCapabilities m_capabilities;
    Ogre::SceneManager* m_scene = nullptr;
    Ogre::Camera* m_renderCamera = nullptr;
    Ogre::Camera* m_mainCamera = nullptr;
    E_SceneState m_state = {};
};

} // namespace Brenlix::WRAPPER
