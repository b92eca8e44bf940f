#pragma once

#include <map>
#include <memory>
#include <string>

namespace Ogre {
class Camera;
}

namespace Brenlix::WRAPPER {

class ReflectionTargetListener;
class RenderCapabilities;

/// The mirrors of the scene, by the names of their listeners.
class Mirrors {
public:
    explicit Mirrors(const RenderCapabilities& capabilities); ///< asked each time: they outlive it
    ~Mirrors();
    Mirrors(const Mirrors&) = delete;
    Mirrors& operator=(const Mirrors&) = delete;

    ReflectionTargetListener* take(const std::string& name); ///< a new one, or the one that is there
    ReflectionTargetListener* find(const std::string& name) const;
    bool remove(const std::string& name);
    void clear();

    void drawFor(const Ogre::Camera& viewer) const; ///< for a picture that is not the window's

private:
    const RenderCapabilities& m_capabilities;
    std::map<std::string, std::unique_ptr<ReflectionTargetListener>> m_listeners;
};

} // namespace Brenlix::WRAPPER
