#include "rozozodozeri/ApplicationStateHandler.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/filenames.h"
#include "globals/files/DataFileCreator.h"
#include "globals/logging/Log.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "globals/units/MeasurementManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/Package.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/transport/DownloadQueue.h"
#include "rozozodozeri/transport/Request.h"

#include <QDir>
#include <QTemporaryDir>

namespace Brenlix::ROZOZODOZERI {

namespace {

constexpr unsigned int VERSION_COMPONENTS = 4;

// The update that the user has already, in the settings
constexpr char UPDATE_KEY[] = "downloaded_update";

QUrl urlOf(UrlManager::E_UrlType type) {
    return QUrl(UrlManager::getInstance()->getUrl(type));
}

void introduceProgram(Request& request) {
    request.addField("version", ConfigManager::getCurrentVersion(VERSION_COMPONENTS).toUtf8());
    request.addField("os", ConfigManager::getInstance()->getOSVersion().toUtf8());
}

Request createReport(const char* kind, Request::Manner manner) {
    Request request(Request::POST, UrlManager::getInstance()->getUrl(UrlManager::E_UT_REPORT, kind), manner);
    introduceProgram(request);
    return request;
}

QByteArray unitName(E_MeasurementUnit unit) {
    static const QMap<E_MeasurementUnit, QByteArray> NAMES = {
        {E_MU_MM, "mm"}, {E_MU_CM, "cm"}, {E_MU_M, "m"}, {E_MU_IN, "in"}, {E_MU_FT, "ft"}};
    return NAMES.value(unit, "cm");
}

/// The newest ones, but for those of single model files; empty when there is none.
QByteArray zipNewestLogs() {
    constexpr int COUNT = 3;
    QStringList logs;
    for (const QFileInfo& log :
         QDir(ConfigManager::getPath(E_PT_LOGS)).entryInfoList(QDir::Files, QDir::Time))
        if (logs.size() < COUNT && !log.fileName().startsWith(Log::MODEL_FILE_PREFIX))
            logs.append(log.absoluteFilePath());

    const QTemporaryDir folder;
    const QString archive = folder.filePath("logs.zip");
    if (logs.isEmpty() || !folder.isValid() || !DataFileCreator().createArchivFromFiles(logs, archive, {}))
        return {};
    bool read = false;
    return ConfigManager::readDataFromFile(archive, read);
}

} // namespace

bool ApplicationStateHandler::handshake(const QString& accessCode) {
    const PECScopedPusher step(E_PEC_AUTHENTICATE_CLIENT);
    Request request(Request::POST, urlOf(UrlManager::E_UT_HANDSHAKE));
    introduceProgram(request);
    if (!accessCode.isEmpty()) request.addField("code", accessCode.toUtf8());
    return askForUser(request);
}

bool ApplicationStateHandler::login() {
    Request request(Request::POST, urlOf(UrlManager::E_UT_LOGIN));
    return askForUser(request) && m_user.getState() == User::E_US_LOGGED_IN;
}

bool ApplicationStateHandler::logout() {
    Request request(Request::POST, urlOf(UrlManager::E_UT_LOGOUT));
    return askForUser(request) && m_user.getState() == User::E_US_LOGGED_OUT;
}

bool ApplicationStateHandler::askForUser(Request& request) {
    if (!request.send()) return false;
    if (request.getResponse().firstChildElement("User").isNull()) return request.reject("It names no user.");
    handleResponse(request.getResponse());
    return true;
}

bool ApplicationStateHandler::sendMeasurementUnits() {
    const PECScopedPusher step(E_PEC_MEASUREMENT_SETTINGS);
    const MeasurementManager* units = MeasurementManager::getInstance();
    Request request(Request::POST, urlOf(UrlManager::E_UT_UNITS));
    request.addField("construction", unitName(units->getPrefferedConstructionUnit()));
    request.addField("arrangement", unitName(units->getPrefferedArrangementUnit()));
    return request.send();
}

ApplicationStateHandler::E_GraphicsSupport
ApplicationStateHandler::getGraphicsSupport(const QString& device) {
    const PECScopedPusher step(E_PEC_GRAPHICS_CAPABILITY);
    Request request(Request::GET, urlOf(UrlManager::E_UT_HARDWARE), Request::QUIET);
    if (!request.send()) return E_GS_FULL;
    for (QDomElement card = request.getResponse().firstChildElement("Card"); !card.isNull();
         card = card.nextSiblingElement("Card")) {
        const QString match = card.attribute("match");
        if (match.isEmpty() || !device.contains(match, Qt::CaseInsensitive)) continue;
        const QString support = card.attribute("support");
        return support == "none" ? E_GS_NONE : support == "limited" ? E_GS_LIMITED : E_GS_FULL;
    }
    return E_GS_FULL;
}

bool ApplicationStateHandler::sendCrashReport(const QString& errorCodes) {
    const PECScopedPusher step(E_PEC_CRASH_REPORT);
    Request request = createReport("crash", Request::NORMAL);
    request.addField("codes", errorCodes.toUtf8());
    request.addField("logs", zipNewestLogs());
    return request.send();
}

bool ApplicationStateHandler::sendDefectReport(const QByteArray& project, const QString& reason) {
    const PECScopedPusher step(E_PEC_DEFECTIVE_PROJECT_REPORT);
    Request request = createReport("defect", Request::NORMAL);
    request.addField("text", reason.toUtf8());
    request.addField("project", project);
    return request.send();
}

void ApplicationStateHandler::sendCloseReport() {
    constexpr int TIME_LIMIT = 1000; // milliseconds
    Request request = createReport("close", Request::BRIEF);
    request.setTimeLimit(TIME_LIMIT);
    request.send();
}

void ApplicationStateHandler::handleResponse(const QDomElement& response) {
    const PECScopedPusher step(E_PEC_HANDLE_RESPONSE);
    const QDateTime time = QDateTime::fromString(response.firstChildElement("Time").text(), Qt::ISODate);
    ConfigManager::getInstance()->setCurrentServerTime(time.toLocalTime());
    if (const QDomElement user = response.firstChildElement("User"); !user.isNull()) setUser(User(user));
    if (const QDomElement update = response.firstChildElement("Update"); !update.isNull())
        downloadUpdate(update);
}

void ApplicationStateHandler::setUser(const User& user) {
    m_user = user;
    // Also for the same one, who signs in again when the server has ended the session.
    Q_EMIT userStateChanged(user.getState());
}

void ApplicationStateHandler::downloadUpdate(const QDomElement& update) {
    const QString version = update.attribute("version");
    if (ConfigManager::compareVersion(version, ConfigManager::getCurrentVersion(VERSION_COMPONENTS),
                                      VERSION_COMPONENTS) != E_VC_NEWER ||
        ConfigManager::getInstance()->getSetting(APPLICATION_SETTINGS, UPDATE_KEY) == version)
        return;
    const Package package(update);
    const QString name = package.getUrl().fileName();
    if (!package.isValid() || !isPlainFileName(name) || name.startsWith('.'))
        return logError("The server's description of an update is invalid.");

    DownloadQueue* downloads = ConnectionManager::getInstance()->getDownloads();
    if (downloads->find(E_DT_UPDATE, version)) return;
    downloads->order({E_DT_UPDATE,
                      version,
                      package.getUrl(),
                      ConfigManager::getPath(E_PT_UPDATE) + name,
                      package.getSha256(),
                      {}});
    if (const Download* download = downloads->find(E_DT_UPDATE, version))
        connect(download, &Download::fileFinished, this, [this, version](const QString& fileName) {
            ConfigManager::getInstance()->setSetting(APPLICATION_SETTINGS, UPDATE_KEY, version);
            Q_EMIT updateDownloaded(version, fileName);
        });
}

} // namespace Brenlix::ROZOZODOZERI
