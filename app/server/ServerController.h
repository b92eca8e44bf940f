#pragma once

#include "app/BaseController.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/CredentialStore.h"

#include <memory>

namespace Brenlix::SERVER {
class LocalServer;
}

namespace Brenlix::PROJECTMANAGER {
class WorkSpaceManager;
}

namespace Brenlix {

/// The server as the user meets it: starts the program's own unless the settings name another, asks for
/// passwords, and tells of errors and updates.
class ServerController : public BaseController {
    Q_OBJECT

public:
    explicit ServerController(QObject* parent);
    ~ServerController() override;

    bool connectToServer(const QString& accessCode); ///< false when the user has been told why not
    void disconnectFromServer();

    /// A job, which also closes the project. False when the user keeps it, or the server fails.
    bool logOut(PROJECTMANAGER::WorkSpaceManager& projects);

    static bool isSignedIn();
    static QString getUserName();

private:
    bool startLocalServer();
    void showError(const ROZOZODOZERI::ConnectionError& error);
    void announceUpdate(const QString& version, const QString& fileName);
    void authenticate(ROZOZODOZERI::E_AuthenticationType type, const QString& description, const QString& key,
                      QAuthenticator* authenticator, size_t requester);

    std::unique_ptr<SERVER::LocalServer> m_localServer;
    bool m_isConnected = false;
    bool m_isShowingError = false;
    size_t m_lastRequester = 0;            ///< to be given a password; if it asks again, that was wrong
    ROZOZODOZERI::Credentials m_lastGiven; ///< without the password
};

} // namespace Brenlix
