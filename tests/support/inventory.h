#pragma once

#include <set>
#include <string>

namespace Ogre {
class SceneManager;
}

/// For tests that look for what is left behind.
namespace Brenlix::TESTS {

class OgreScene;

using Names = std::set<std::string>;

Names inventory(Ogre::SceneManager& scene); ///< all that the registry and OGRE hold

/// Draws the scene first: until then the driver keeps buffers of the last picture, now more and now fewer.
long allocatedBytes(OgreScene& ogre);

} // namespace Brenlix::TESTS
