#pragma once

#include <OgreMovableObject.h>

namespace Brenlix::WRAPPER {

/// While shadows are drawn, gives an object all lights of the view, whether they reach it or not.
///
/// OGRE finds the shadow maps of a light by its place among the object's lights, but has drawn them by its
/// place among those of the view. Left to itself it drops a spot light for what is outside of its cone, and
/// every later light throws the shadows of another.
class LightsInView : public Ogre::MovableObject::Listener {
public:
    static void giveTo(Ogre::MovableObject& object);

private:
    const Ogre::LightList* objectQueryLights(const Ogre::MovableObject* object) override;
};

} // namespace Brenlix::WRAPPER
