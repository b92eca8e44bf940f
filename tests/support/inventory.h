#pragma once

#include <limits>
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

/// How much memory a hundred rounds of the same work leave, once the caches are full.
///
/// Every few runs the driver keeps some megabytes for a dozen rounds, so the least of many rounds counts.
class Leftovers {
public:
    void count(int round, OgreScene& ogre);
    long bytes() const { return m_last - m_first; }

private:
    long m_first = std::numeric_limits<long>::max(), m_last = m_first;
};

} // namespace Brenlix::TESTS
