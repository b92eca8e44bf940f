#pragma once

#include "rozozodozeri/User.h"

#include <QObject>
#include <QString>

class QDomElement;

namespace Brenlix::ROZOZODOZERI {

class Request;

/// What the program and the server tell each other about themselves: the handshake, who is signed in, the
/// user's units, supported graphics cards, reports and updates.
///
/// The calls wait for their answer. One that fails has signalled `ConnectionManager::connectionError`, unless
/// it says otherwise.
class ApplicationStateHandler : public QObject {
    Q_OBJECT

public:
    enum E_GraphicsSupport : int { E_GS_FULL = 1, E_GS_LIMITED = 2, E_GS_NONE = 3 };

    using QObject::QObject;

    /// Learns the server's time and the user, and starts to download an update if there is a new one.
    bool handshake(const QString& accessCode = {});

    bool login();
    bool logout();
    const User& getCurrentUser() const { return m_user; }

    bool sendMeasurementUnits(); ///< the user's preferred ones, for the sizes on the pages

    /// What the server's list says of that graphics device. Full when it isn't listed or no list comes, which
    /// is only logged.
    E_GraphicsSupport getGraphicsSupport(const QString& device);

    /// Sends the newest logs and the error codes of the run that ended badly. Ask the user first.
    bool sendCrashReport(const QString& errorCodes);
    /// Sends a project that can't be read. Ask the user first.
    bool sendDefectReport(const QByteArray& project, const QString& reason);
    void sendCloseReport(); ///< waits a second at most; a failure is only logged

    /// Takes the time, the user and the update out of a `<Response>`.
    void handleResponse(const QDomElement& response);

Q_SIGNALS:
    /// Also when somebody has signed in again.
    void userStateChanged(Brenlix::ROZOZODOZERI::User::E_UserState state);

    /// A newer version of the program lies in that file, and its check sum is right. Once for each version.
    void updateDownloaded(const QString& version, const QString& fileName);

private:
    bool askForUser(Request& request);
    void setUser(const User& user);
    void downloadUpdate(const QDomElement& update);

    User m_user;
};

} // namespace Brenlix::ROZOZODOZERI
