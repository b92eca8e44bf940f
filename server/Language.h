#pragma once

#include <QString>
#include <array>

namespace Brenlix::SERVER {

enum Language { GERMAN, ENGLISH };

using Bilingual = std::array<QString, 2>; ///< by `Language`

} // namespace Brenlix::SERVER
