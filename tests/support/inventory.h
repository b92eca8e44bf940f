#pragma once

#include <set>
#include <string>

namespace Ogre {
class SceneManager;
}

/// For tests that look for what is left behind.
namespace Brenlix::TESTS {

using Names = std::set<std::string>;

Names inventory(Ogre::SceneManager& scene); ///< all that the registry and OGRE hold
long allocatedBytes();

} // namespace Brenlix::TESTS
