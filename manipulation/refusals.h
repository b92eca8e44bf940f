#pragma once

#include "globals/progress/StateHandler.h"

namespace Brenlix::MANIPULATION {

/// Tells the user in the status line why nothing happens, or not what he wants. A text may be
/// "title::detail".
void showRefusal(const QString& text, E_StateType style = E_ST_ERROR);

void withdrawLastRefusal(); ///< for who has gone on to something else

} // namespace Brenlix::MANIPULATION
