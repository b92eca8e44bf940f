#include "wrapper/mapping/SkirtingListener.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

SkirtingListener& SkirtingListener::getInstance() {
    static auto* const instance = new SkirtingListener; // has to outlast the scene
    return *instance;
}

bool SkirtingListener::objectRendering(const Ogre::MovableObject* face, const Ogre::Camera* camera) {
    const Ogre::Node* board = face->getParentNode();
    for (int level = 0; board && level < 2; ++level) // from the level of detail to the face, and to the board
        board = board->getParent();
    if (!board) return true;

    const bool isParallel = camera->getProjectionType() == Ogre::PT_ORTHOGRAPHIC;
    const Ogre::Vector3 toViewer = isParallel ? -camera->getDerivedDirection()
                                              : camera->getDerivedPosition() - board->_getDerivedPosition();
    constexpr float TOLERANCE = 0.001f; // straight from above, rounding must not decide
    return (board->_getDerivedOrientation() * Ogre::Vector3::UNIT_Z).dotProduct(toViewer) > -TOLERANCE;
}

} // namespace Brenlix::WRAPPER
