#pragma once

#include "server/LocalServer.h"

#include <QString>

namespace Brenlix::TESTS {

/// The real local server for as long as it lives, with the client connected to it and the user signed in.
///
/// `stop` and `start` take it away and bring it back at the same address.
class TestServer : public SERVER::LocalServer {
public:
    /// Serves the catalog, pages and schemas of that folder; by default those of the build.
    explicit TestServer(const QString& resourceFolder = {});
};

} // namespace Brenlix::TESTS
