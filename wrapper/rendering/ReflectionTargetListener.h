#pragma once

#include <OgreRenderTargetListener.h>
#include <string>
#include <vector>

namespace Ogre {
class Camera;
class MovableObject;
class SceneNode;
} // namespace Ogre

namespace Brenlix::WRAPPER {

/// While the view moves, this part of the width and height of a mirror's picture is used: it has to be fast.
constexpr float MOVING_MIRROR_SIZE = 0.5f;

/// Prepares the picture in a mirror: before its texture is drawn, the mirror's camera takes the place of the
/// one that the window shows, and the mirror itself is hidden with all that is behind it.
///
/// What hangs on child nodes of the mirror stays in the picture.
class ReflectionTargetListener : public Ogre::RenderTargetListener {
public:
    ReflectionTargetListener();
    ~ReflectionTargetListener() override; ///< also takes it off the textures that it was added to
    ReflectionTargetListener(const ReflectionTargetListener&) = delete;
    ReflectionTargetListener& operator=(const ReflectionTargetListener&) = delete;

    /// Only the first call counts. Without the name of its mesh, a mirror is hidden with all that is attached
    /// to its node; with it, what the scene didn't create itself stays.
    void initialize(Ogre::SceneNode* mirrorNode, Ogre::Camera* reflectionCamera, Ogre::Camera* viewCamera,
                    std::string mirrorMesh);

    /// Draws the texture at once, as another camera sees the mirror, with so many samples for each pixel.
    void drawFor(const Ogre::Camera& viewer, unsigned int antialiasing);

    void preRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;
    void postRenderTargetUpdate(const Ogre::RenderTargetEvent& event) override;

protected:
    Ogre::SceneNode* m_planeNode = nullptr; ///< of the mirror
    Ogre::Camera* m_mirrorCamera = nullptr;
    Ogre::Camera* m_mainCamera = nullptr;
    std::string m_meshName;
    bool m_initialized = false;

private:
    const Ogre::Camera& viewer() const;
    bool isInSight() const;
    void drawSmoothly(unsigned int antialiasing);
    void showAgain();

    const Ogre::Camera* m_otherViewer = nullptr; ///< during `drawFor`
    std::vector<Ogre::MovableObject*> m_hidden;  ///< while the texture is drawn, or since that failed
};

} // namespace Brenlix::WRAPPER
