#include "workbench/undo/NodeCmd.h"

namespace Brenlix::MODELCOMMANDS {

NodeCmd::NodeCmd(BASE::Node* node)
    : m_node(node), m_translation(node ? node->getTranslation() : BASE::Translation()),
      m_rotation(node ? node->getRotation() : BASE::Rotation()),
      m_scaling(node ? node->getScaling() : BASE::Scaling()), m_visibility(node && node->getVisibility()),
      m_geometry(node ? node->getGeometry() : nullptr) {}

void NodeCmd::setPreState(const BASE::Translation& translation, const BASE::Rotation& rotation,
                          const BASE::Scaling& scaling, bool visible) {
    setPreTranslation(translation);
    setPreRotation(rotation);
    setPreScaling(scaling);
    setPreVisibility(visible);
}

void NodeCmd::setPostState(const BASE::Translation& translation, const BASE::Rotation& rotation,
                           const BASE::Scaling& scaling, bool visible) {
    setPostTranslation(translation);
    setPostRotation(rotation);
    setPostScaling(scaling);
    setPostVisibility(visible);
}

bool NodeCmd::isChange() {
    // The way through the frames of other nodes leaves rounding errors, which are no move.
    return m_translation.pre.toVector3() != m_translation.post.toVector3() || m_rotation.differs() ||
           m_scaling.differs() || m_visibility.differs() || m_geometry.differs();
}

void NodeCmd::apply(Side side) {
    if (!m_node) return;
    m_translation.apply(side, *m_node, &BASE::Node::setTranslation);
    m_rotation.apply(side, *m_node, &BASE::Node::setRotation);
    m_scaling.apply(side, *m_node, &BASE::Node::setScaling);
    m_visibility.apply(side, *m_node, &BASE::Node::setVisibility);
    if (!m_geometry.differs()) return;
    if (m_geometry[side])
        m_node->setGeometry(m_geometry[side]);
    else
        m_node->removeGeometry();
}

} // namespace Brenlix::MODELCOMMANDS
