#pragma once

#include <OgrePrerequisites.h>

/// What has to be asked differently since OGRE 1.12.
namespace Brenlix::WRAPPER {

/// The viewport of the main window that shows the camera, or null. `Camera::getViewport` gives the one that
/// was drawn last, also after it was destroyed.
Ogre::Viewport* findViewport(const Ogre::Camera& camera);

/// What places the camera: those that the renderer makes for shadow textures hang on turned nodes, and their
/// own position counts relative to that.
Ogre::SceneNode& nodeOf(const Ogre::Camera& camera);

/// Compositors draw the scene with the settings that the viewport had in the last frame, and always with its
/// sky. After this they use the present ones.
void updateCompositors(Ogre::Viewport& viewport);

} // namespace Brenlix::WRAPPER
