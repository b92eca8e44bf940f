#pragma once

#include "server/Catalog.h"
#include "server/Storage.h"

#include <atomic>

namespace Brenlix::SERVER {

/// All that the server's handlers work with.
struct Site {
    static constexpr char CATALOG_INDEX[] = "catalog/index.xml";
    static constexpr char UNITS_COOKIE[] = "units"; ///< "construction-arrangement", such as "m-cm"

    Site(const QString& resourceFolder, const QString& dataFolder);

    QString resource(const QString& path) const { return resources + '/' + path; }

    const QString resources;
    const Catalog catalog;
    Storage storage;
    const QString userName; ///< of the one user: the system's
    /// From the start, so that a program that has outlived the server can save to its successor.
    std::atomic<bool> signedIn = true;
};

} // namespace Brenlix::SERVER
