#include "wrapper/rendering/Mirrors.h"

#include "wrapper/hardware/RenderCapabilities.h"
#include "wrapper/rendering/ReflectionTargetListener.h"

namespace Brenlix::WRAPPER {

Mirrors::Mirrors(const RenderCapabilities& capabilities) : m_capabilities(capabilities) {}
Mirrors::~Mirrors() = default;

ReflectionTargetListener* Mirrors::take(const std::string& name) {
    std::unique_ptr<ReflectionTargetListener>& listener = m_listeners[name];
    if (!listener) listener = std::make_unique<ReflectionTargetListener>();
    return listener.get();
}

ReflectionTargetListener* Mirrors::find(const std::string& name) const {
    const auto entry = m_listeners.find(name);
    return entry == m_listeners.end() ? nullptr : entry->second.get();
}

bool Mirrors::remove(const std::string& name) {
    return m_listeners.erase(name) > 0;
}

void Mirrors::clear() {
    m_listeners.clear();
}

void Mirrors::drawFor(const Ogre::Camera& viewer) const {
    for (const auto& [name, listener] : m_listeners)
        listener->drawFor(viewer, m_capabilities.getOffscreenAntialiasing());
}

} // namespace Brenlix::WRAPPER
