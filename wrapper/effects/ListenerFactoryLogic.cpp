#include "wrapper/effects/ListenerFactoryLogic.h"

namespace Brenlix::WRAPPER {

void ListenerFactoryLogic::compositorInstanceCreated(Ogre::CompositorInstance* instance) {
    m_listeners[instance].reset(makeInstanceListener(instance));
    instance->addListener(m_listeners[instance].get());
}

void ListenerFactoryLogic::compositorInstanceDestroyed(Ogre::CompositorInstance* instance) {
    const auto listener = m_listeners.find(instance);
    if (listener == m_listeners.end()) return;
    instance->removeListener(listener->second.get());
    m_listeners.erase(listener);
}

} // namespace Brenlix::WRAPPER
