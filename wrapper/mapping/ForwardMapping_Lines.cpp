#include "base/mesh/Line.h"
#include "base/mesh/Vertex.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/LineObject.h"

#include <OgreSceneManager.h>
#include <OgreSceneNode.h>

namespace Brenlix::WRAPPER {

bool ForwardMapping::mapAndAddLines(std::string name, std::vector<BASE::Line> lines,
                                    std::vector<BASE::Vertex> vertices, Ogre::SceneNode* parent) {
    if (lines.empty()) return true;
    if (vertices.empty() || !parent || !m_layout.scene.hasSceneNode(parent->getName())) return false;
    return showLines(*parent, name, name + "_Material", lines, vertices);
}

} // namespace Brenlix::WRAPPER
