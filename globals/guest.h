#pragma once

#include <QString>

namespace Brenlix {

constexpr const char* GUEST = "Gast"; ///< who saves a project without being signed in

/// Whether files call somebody so who wasn't signed in; programs in English wrote another word.
inline bool isGuest(const QString& userName) {
    return userName == GUEST || userName == "Guest";
}

} // namespace Brenlix
