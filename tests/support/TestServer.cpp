#include "tests/support/TestServer.h"

#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"

#include <stdexcept>

namespace Brenlix::TESTS {

TestServer::TestServer(const QString& resourceFolder) : LocalServer(Options{{}, resourceFolder, 0, {}}) {
    if (!start()) throw std::runtime_error("The local server does not start.");
    ROZOZODOZERI::ConnectionManager* connection = ROZOZODOZERI::ConnectionManager::getInstance();
    connection->setServer(getUrl(), getPassword());
    if (!connection->getStateHandler()->handshake()) throw std::runtime_error("The handshake has failed.");
}

} // namespace Brenlix::TESTS
