#include "navigation/WalkNavigation.h"

#include <Ogre.h>

namespace Brenlix::NAVIGATION {

bool WalkNavigation::handleWheel(QWheelEvent* event) {
    return performWheel(*event, {{&Navigation::stepUp, 1},
                                 {&Navigation::stepDown, 1},
                                 {&Navigation::stepForward, 1},
                                 {&Navigation::stepBackward, 2},
                                 {&Navigation::stepLeft, 1},
                                 {&Navigation::stepRight, 2}});
}

void WalkNavigation::pitch(float degrees) {
    m_camera->pitch(Ogre::Degree(degrees));
}

} // namespace Brenlix::NAVIGATION
