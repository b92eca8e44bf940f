#pragma once

#include <set>
#include <string>
#include <vector>

namespace Ogre {
class SceneManager;
}

/// For tests that look for what is left behind.
namespace Brenlix::TESTS {

class OgreScene;

using Names = std::set<std::string>;

Names inventory(Ogre::SceneManager& scene); ///< all that the registry and OGRE hold

/// How much memory a hundred rounds of the same work leave, once the caches are full.
///
/// Every few runs the driver keeps some megabytes more or less for a dozen rounds, so what is usual counts.
class Leftovers {
public:
    void count(int round, OgreScene& ogre);
    long bytes() const;

private:
    std::vector<long> m_first, m_last; ///< in use after each of the rounds that count
};

} // namespace Brenlix::TESTS
