#include "app/server/ServerController.h"

#include "app/JobQueue.h"
#include "app/Workplace.h"
#include "app/project/WorkSpaceManager.h"
#include "globals/logging/logging.h"
#include "gui/WindowManager.h"
#include "gui/dialogs/PasswordDialog.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/HeldBackError.h"
#include "server/LocalServer.h"

#include <QAuthenticator>
#include <QDrag>
#include <QPointer>
#include <QScopedValueRollback>

namespace Brenlix {

using GUI::WindowManager;
using namespace ROZOZODOZERI;

namespace {

ApplicationStateHandler& stateHandler() {
    return *ConnectionManager::getInstance()->getStateHandler();
}

/// Stores or forgets the answer, as the user wishes. Begins with the stored one, or else with the `proposed`.
std::optional<Credentials> askForCredentials(E_AuthenticationType type, const QString& description,
                                             const QString& key, const Credentials& proposed) {
    CredentialStore& store = *ConnectionManager::getInstance()->getCredentialStore();
    GUI::PasswordDialog dialog(type, nullptr, Qt::FramelessWindowHint);
    dialog.setDescription(description);
    const std::optional<Credentials> stored = store.find(key);
    const Credentials shown = stored.value_or(proposed);
    dialog.setUser(shown.user);
    dialog.setPassword(shown.password);
    if (type == E_AT_PROXY) dialog.setDomain(shown.domain);
    dialog.setSaveAuthentication(stored.has_value());
    if (!dialog.exec()) return std::nullopt;

    const Credentials given{dialog.getUser(), dialog.getPassword(),
                            dialog.hasDomain() ? dialog.getDomain() : QString()};
    if (dialog.saveAuthentication())
        store.store(key, given);
    else
        store.remove(key);
    return given;
}

} // namespace

ServerController::ServerController(QObject* parent) : BaseController(parent) {
    const ConnectionManager* const connection = ConnectionManager::getInstance();
    connect(connection, &ConnectionManager::connectionError, this, &ServerController::showError);
    connect(connection, &ConnectionManager::requireAuthentication, this, &ServerController::authenticate);
    connect(&stateHandler(), &ApplicationStateHandler::userStateChanged, this, [] {
        if (isSignedIn()) stateHandler().sendMeasurementUnits(); // the pages are loaded after this
    });
    connect(&stateHandler(), &ApplicationStateHandler::updateDownloaded, this,
            &ServerController::announceUpdate);
}

ServerController::~ServerController() = default;

bool ServerController::isSignedIn() {
    return stateHandler().getCurrentUser().getState() == User::E_US_LOGGED_IN;
}

QString ServerController::getUserName() {
    return QString::fromStdString(stateHandler().getCurrentUser().getName());
}

bool ServerController::connectToServer(const QString& accessCode) {
    if (!UrlManager::isServerConfigured() && !startLocalServer()) return false;
    return m_isConnected = stateHandler().handshake(accessCode);
}

bool ServerController::startLocalServer() {
    m_localServer = std::make_unique<SERVER::LocalServer>();
    if (const QStringList missing = m_localServer->getMissingResources(); !missing.isEmpty()) {
        logError("Files of the server are missing: " + missing.join(", "));
        Workplace::reportDamagedInstallation(missing.first());
        return false;
    }
    if (!m_localServer->start()) {
        WindowManager::showMessageBox(tr("Start nicht möglich"),
                                      tr("Der eingebaute Server lässt sich nicht starten. Bitte prüfen Sie, "
                                         "ob der Ordner %1 beschreibbar "
                                         "ist und kein anderes Programm ihn benutzt.\n\n%2")
                                          .arg(m_localServer->getDataFolder(), m_localServer->getError()),
                                      E_LL_ERROR);
        return false;
    }
    ConnectionManager::getInstance()->setServer(m_localServer->getUrl(), m_localServer->getPassword());
    return true;
}

void ServerController::disconnectFromServer() {
    ConnectionManager::getInstance()->disconnect(this); // no more boxes
    if (std::exchange(m_isConnected, false)) stateHandler().sendCloseReport();
    ConnectionManager::getInstance()->release();
    m_localServer.reset();
}

bool ServerController::logOut(PROJECTMANAGER::WorkSpaceManager& projects) {
    if (!isSignedIn()) return true;
    if (!projects.closeProject([] { return stateHandler().logout(); })) return false;
    windowManager().resetBrowserWidgets();
    windowManager().switchState(WindowManager::E_DS_WEBVIEW);
    return true;
}

void ServerController::showError(const ConnectionError& error) {
    if (HeldBackError::take(error)) return;
    if (m_isShowingError) return; // a dead server fails every request that is under way
    const QScopedValueRollback showing(m_isShowingError, true);
    QDrag::cancel(); // one that is under way would keep mouse and keys from the box
    WindowManager::showMessageBox(error.getTitle(), error.getText(), E_LL_ERROR);
}

void ServerController::announceUpdate(const QString& version, const QString& fileName) {
    JobQueue::getInstance()->add([version, fileName] {
        WindowManager::showMessageBox(
            tr("Neue Version"),
            tr("Die Version %1 wurde heruntergeladen. Sie finden sie hier:\n%2").arg(version, fileName));
    });
}

void ServerController::authenticate(E_AuthenticationType type, const QString& description, const QString& key,
                                    QAuthenticator* authenticator, size_t requester) {
    std::optional<Credentials> credentials =
        ConnectionManager::getInstance()->getCredentialStore()->find(key);
    const bool isRefused = std::exchange(m_lastRequester, 0) == requester;
    if (isRefused || !credentials)
        credentials = askForCredentials(
            type, isRefused ? tr("Benutzername oder Passwort ist falsch.") + '\n' + description : description,
            key, isRefused ? m_lastGiven : Credentials());
    if (!credentials) return;
    m_lastRequester = requester;
    m_lastGiven = {credentials->user, {}, credentials->domain};
    authenticator->setUser(credentials->domain.isEmpty() ? credentials->user
                                                         : credentials->domain + '\\' + credentials->user);
    authenticator->setPassword(credentials->password);
}

} // namespace Brenlix
