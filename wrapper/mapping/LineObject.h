#pragma once

#include <OgrePrerequisites.h>

#include <string>
#include <vector>

namespace Brenlix::BASE {
class Line;
class Vertex;
} // namespace Brenlix::BASE

namespace Brenlix::WRAPPER {

/// Shows glowing lines below the node, all in the colour of the first, in place of those that have the name
/// already. A line without an end shows none and is answered with false.
bool showLines(Ogre::SceneNode& parent, const std::string& name, const std::string& materialName,
               const std::vector<BASE::Line>& lines, const std::vector<BASE::Vertex>& vertices);

void removeLines(Ogre::SceneManager& scene, const std::string& name);

} // namespace Brenlix::WRAPPER
