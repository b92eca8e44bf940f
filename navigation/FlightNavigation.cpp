#include "navigation/FlightNavigation.h"

#include <Ogre.h>

namespace Brenlix::NAVIGATION {

bool FlightNavigation::handleWheel(QWheelEvent* event) {
    return performWheel(*event, {{&Navigation::stepUp, 1},
                                 {&Navigation::stepDown, 1},
                                 {&Navigation::stepForward, 2},
                                 {&Navigation::stepBackward, 1},
                                 {&Navigation::stepLeft, 2},
                                 {&Navigation::stepRight, 1}});
}

void FlightNavigation::pitch(float degrees) {
    node().pitch(Ogre::Degree(degrees));
}

} // namespace Brenlix::NAVIGATION
