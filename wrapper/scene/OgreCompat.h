#pragma once

#include <OgreQuaternion.h>
#include <OgreVector.h>
#include <exception>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Camera;
}

/// What has to be asked differently since OGRE 1.12.
namespace Brenlix::WRAPPER {

/// The viewport of the main window that shows the camera, or null. `Camera::getViewport` gives the one that
/// was drawn last, also after it was destroyed.
Ogre::Viewport* findViewport(const Ogre::Camera& camera);

/// The size of a picture in the pixels that the mouse and the labels count in. On a fine screen the desktop
/// makes each of them out of several.
Ogre::Vector2 inDesktopPixels(int width, int height);

/// What places the camera: those that the renderer makes for shadow textures hang on turned nodes, and their
/// own position counts relative to that.
Ogre::SceneNode& nodeOf(const Ogre::Camera& camera);

/// Stands, looks and projects as a saved view does; only clipping and proportions stay as they are.
void copyView(const BASE::Camera& source, Ogre::Camera& target);

/// How a camera sees the scene, to have it or another one see the same. Clipping and proportions don't count.
///
/// Who walks looks up and down with the camera itself, while its node stays level.
class CameraView {
public:
    explicit CameraView(const Ogre::Camera& camera);
    void applyTo(Ogre::Camera& camera) const;

private:
    Ogre::Vector3 m_nodePosition, m_position;
    Ogre::Quaternion m_nodeOrientation, m_orientation;
    bool m_isOrthographic;
    Ogre::Radian m_fieldOfView;
    float m_orthographicHeight;
};

/// Compositors draw the scene with the settings that the viewport had in the last frame, and always with its
/// sky. After this they use the present ones.
void updateCompositors(Ogre::Viewport& viewport);

/// Compositors change the viewport, its camera and the scene while they draw, and leave them so when an
/// exception ends the frame. Around a frame, this puts everything back.
class DrawingScope {
public:
    explicit DrawingScope(Ogre::Viewport& viewport);
    ~DrawingScope();
    DrawingScope(const DrawingScope&) = delete;
    DrawingScope& operator=(const DrawingScope&) = delete;

private:
    Ogre::Viewport& m_viewport;
    const std::string m_scheme;
    const bool m_shadows;
    const Ogre::uint32 m_visibilityMask;
    Ogre::Camera& m_camera;
    const float m_lodBias;
    const bool m_findVisibleObjects;
    const std::vector<Ogre::RenderQueueListener*> m_listeners;
    const int m_exceptions = std::uncaught_exceptions();
};

} // namespace Brenlix::WRAPPER
