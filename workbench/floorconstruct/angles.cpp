#include "workbench/floorconstruct/angles.h"

#include <cmath>

namespace Brenlix::FLOORCONSTRUCT {

double getAngle(const BASE::Vector2& a, const BASE::Vector2& b) {
    return -getClockwiseAngle(b, a);
}

double getClockwiseAngle(const BASE::Vector2& a, const BASE::Vector2& b) {
    const double sine = double(a.y()) * b.x() - double(a.x()) * b.y();
    const double cosine = double(a.x()) * b.x() + double(a.y()) * b.y();
    if (sine == 0.0) return cosine < 0.0 ? M_PI : 0.0; // the sign of a zero must not decide
    const double angle = std::atan2(sine, cosine);
    return angle < 0.0 ? angle + 2.0 * M_PI : angle;
}

} // namespace Brenlix::FLOORCONSTRUCT
