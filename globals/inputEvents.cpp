#include "globals/inputEvents.h"

#include <algorithm>
#include <chrono>
#include <limits>

namespace Brenlix {

qint64 now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

qint64 timeOf(const QInputEvent& event) {
    // The window system has a clock of its own. The event that was handled soonest tells best how they
    // differ.
    static qint64 ahead = std::numeric_limits<qint64>::max();
    const auto time = qint64(event.timestamp());
    if (!time) return now(); // the program has made it
    const qint64 difference = now() - time;
    ahead = std::min(ahead, difference);
    constexpr qint64 LONGEST_DELAY = 60'000;
    if (difference > ahead + LONGEST_DELAY) ahead = difference; // that clock has begun anew, as X11's does
    return time + ahead;
}

} // namespace Brenlix
