#pragma once

#include <OgreCompositorInstance.h>
#include <OgreCompositorLogic.h>
#include <map>
#include <memory>

namespace Brenlix::WRAPPER {

/// Gives every instance of a compositor a listener of its own.
class ListenerFactoryLogic : public Ogre::CompositorLogic {
public:
    void compositorInstanceCreated(Ogre::CompositorInstance* instance) override;
    void compositorInstanceDestroyed(Ogre::CompositorInstance* instance) override;

protected:
    virtual Ogre::CompositorInstance::Listener* makeInstanceListener(Ogre::CompositorInstance* instance) = 0;

private:
    std::map<Ogre::CompositorInstance*, std::unique_ptr<Ogre::CompositorInstance::Listener>> m_listeners;
};

} // namespace Brenlix::WRAPPER
