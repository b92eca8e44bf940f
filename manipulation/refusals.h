#pragma once

#include "globals/progress/StateHandler.h"

namespace Brenlix::MANIPULATION {

/// Tells the user in the status line why nothing happens, or not what he wants. A text may be
/// "title::detail".
inline void showRefusal(const QString& text, E_StateType style = E_ST_ERROR) {
    constexpr int DURATION_MS = 5000;
    StateHandler::getInstance()->newStatusMessage(text, style, DURATION_MS);
}

} // namespace Brenlix::MANIPULATION
