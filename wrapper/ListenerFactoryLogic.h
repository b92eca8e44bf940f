#pragma once

#include <OgreCompositorInstance.h>
#include <OgreCompositorLogic.h>
#include <map>

namespace Brenlix::WRAPPER {

/// Gives every instance of a compositor a listener of its own.
class ListenerFactoryLogic : public Ogre::CompositorLogic {
public:
    void compositorInstanceCreated(Ogre::CompositorInstance* instance) override;
    void compositorInstanceDestroyed(Ogre::CompositorInstance* instance) override;

protected:
    virtual Ogre::CompositorInstance::Listener* makeInstanceListener(Ogre::CompositorInstance* instance) = 0;

private:
    std::map<Ogre::CompositorInstance*, Ogre::CompositorInstance::Listener*> m_listeners;
};

} // namespace Brenlix::WRAPPER
