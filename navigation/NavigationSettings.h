#pragma once

namespace Brenlix::NAVIGATION {

/// How fast a navigation moves. A held key moves by one step in each period, however often the timer runs.
struct S_NavigationSettings {
    double movingStep = 5.0;
    double turningStep = 1.0; ///< in degrees; also what the mouse turns
    int movingTimerPeriod = 25;
    int turningTimerPeriod = 25; ///< both in milliseconds
    double mouseSensitivity = 0.1;
    double wheelSensitivity = 0.1; ///< steps for each 15 degrees of the wheel

    // For the satellite only: relative change of the size, and how much faster it is with Shift.
    double magnifyWheelStep = 0.0; ///< for each step of the wheel
    double magnifyKeyStep = 0.0;   ///< for each second
    double magnifyWheelRapidFactor = 1.0;
    double magnifyKeyRapidFactor = 1.0;
};

} // namespace Brenlix::NAVIGATION
