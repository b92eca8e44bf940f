#pragma once

#include <QStringList>

namespace Ogre {
class SceneManager;
}

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::TESTS {

/// Model, registries and scene, a line for each thing, sorted. What undo may replace by its equal, such as a
/// board or a material, is told by its place and looks and not by its id. The workspace has to be unlocked.
QStringList describeWorkSpace(WORKBENCH::WorkSpace& workSpace, const Ogre::SceneManager& scene);

} // namespace Brenlix::TESTS
