#include "globals/settings/ConfigManager.h"

#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/logging/logName.h"
#include "globals/logging/logging.h"
#include "globals/settings/platform.h"
#include "globals/settings/sharedSettings.h"

#include <QCoreApplication>
#include <QFile>
#include <QLocale>
#include <QSysInfo>

namespace Brenlix {

namespace {

constexpr const char* LAST_LIFE_TIME = "last_life_time";
constexpr const char* TIME_SYNCHRONISED = "time_sync"; ///< whether it was the server's time

} // namespace

ConfigManager* ConfigManager::s_instance = nullptr;

ConfigManager* ConfigManager::getInstance() {
    return s_instance ? s_instance : new ConfigManager;
}

ConfigManager::ConfigManager()
    : QObject(QCoreApplication::instance()), m_runtimeState(new RuntimeStateManager(this)) {
    // From here on: a failure below is logged, and the log asks this object for the time.
    s_instance = this;
    checkAndClean();
    // Autosaves and logs lie there too, and on many systems every account may look into the user's home.
    const QString folder = getPath(E_PT_SETTINGS);
    QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    m_settings.open(folder + "settings.ini");
    m_runtimeState->initPECStack();
}

ConfigManager::~ConfigManager() {
    s_instance = nullptr;
}

QString ConfigManager::getCurrentVersion(unsigned int components) {
    const QStringList version = QString(BRENLIX_VERSION).split('.');
    return version.mid(0, static_cast<int>(qMin(components, 4U))).join('.');
}

QString ConfigManager::getCurrentDisplayVersion() {
    return getCurrentVersion(4);
}

E_VersionCompare ConfigManager::compareVersion(const QString& first, const QString& second,
                                               unsigned short components) {
    const QStringList firstParts = first.split('.');
    const QStringList secondParts = second.split('.');
    for (int i = 0; i < components && i < firstParts.size() && i < secondParts.size(); ++i) {
        bool valid = false;
        const int firstNumber = firstParts[i].toInt(&valid);
        if (!valid) return E_VC_FIRST_INVALID;
        const int secondNumber = secondParts[i].toInt(&valid);
        if (!valid) return E_VC_SECOND_INVALID;
        if (firstNumber != secondNumber) return firstNumber < secondNumber ? E_VC_OLDER : E_VC_NEWER;
    }
    return E_VC_EQUAL;
}

void ConfigManager::setCurrentServerTime(const QDateTime& serverTime) {
    if (!serverTime.isValid()) return;

    constexpr qint64 NOTICEABLE_SECONDS = 120;
    const qint64 offset = qRound64(QDateTime::currentDateTime().msecsTo(serverTime) / 1000.0);
    qint64 change = 0;
    {
        const std::lock_guard lock(m_valuesMutex);
        change = offset - m_serverClockOffset;
        m_serverClockOffset = offset;
        m_timeSynchronised = true;
    }
    if (qAbs(change) <= NOTICEABLE_SECONDS) return;

    if (Log* log = LogManager::getInstance()->getActiveLog())
        log->setLogName(logNameAt(getCurrentServerTime()), false);
    logStatus("Synchronized to server time.");
    updateLifeTime();
}

QDateTime ConfigManager::getCurrentServerTime() const {
    return syncToServerTime(QDateTime::currentDateTimeUtc()).toLocalTime(); // every log entry asks
}

QDateTime ConfigManager::syncToServerTime(const QDateTime& localTime) const {
    const std::lock_guard lock(m_valuesMutex);
    return localTime.addSecs(m_serverClockOffset);
}

void ConfigManager::updateLifeTime() {
    storeWithLifeTime({});
    if (!m_settings.isStored()) Q_EMIT settingsRefused();
}

void ConfigManager::storeWithLifeTime(QVariantMap values) {
    values[LAST_LIFE_TIME] = getCurrentServerTime();
    {
        const std::lock_guard lock(m_valuesMutex);
        values[TIME_SYNCHRONISED] = m_timeSynchronised;
    }
    m_settings.setValues(APPLICATION_SETTINGS, values);
}

std::pair<bool, QDateTime> ConfigManager::getLastLifeTime() const {
    const QDateTime time = getSetting(APPLICATION_SETTINGS, LAST_LIFE_TIME).toDateTime();
    if (getSetting(APPLICATION_SETTINGS, TIME_SYNCHRONISED).toBool()) return {true, time};

    const std::lock_guard lock(m_valuesMutex);
    return {m_timeSynchronised, time.addSecs(m_serverClockOffset)};
}

void ConfigManager::handleQtVersionChanged() {
    const QStringList kept{APPLICATION_SETTINGS, SERVER_SETTINGS, ENVIRONMENT_SETTINGS, PATH_SETTINGS};
    for (const QString& group : m_settings.groups())
        if (!kept.contains(group)) removeSettingGroup(group);
    for (const char* key : {LAST_LIFE_TIME, TIME_SYNCHRONISED})
        removeSetting(APPLICATION_SETTINGS, key);
}

QString ConfigManager::getPrefferedLang() const {
    const QString chosen = getSetting("Locale", "Language").toString();
    if (chosen == "en" || chosen == "de") return chosen;

    switch (QLocale::system().language()) {
    case QLocale::German:
    case QLocale::SwissGerman:
    case QLocale::LowGerman:
        return "de";
    default:
        return "en";
    }
}

void ConfigManager::setPrefferedLang(const QString& code) {
    setSetting("Locale", "Language", code);
}

QString ConfigManager::getOSVersion() const {
    switch (platform().osVersionCode()) {
    case QSysInfo::WV_DOS_based:
        return "WinDOS";
    case QSysInfo::WV_NT:
        return "WinNT";
    case QSysInfo::WV_2000:
        return "Win2000";
    case QSysInfo::WV_XP:
        return "WinXP";
    case QSysInfo::WV_2003:
        return "Win2003";
    case QSysInfo::WV_VISTA:
        return "WinVista";
    case QSysInfo::WV_WINDOWS7:
        return "Win7";
    case QSysInfo::WV_WINDOWS8:
        return "Win8";
    case QSysInfo::WV_CE_based:
        return "WinCE";
    default:
        return "Win";
    }
}

E_SystemArchitecture ConfigManager::getSystemArch() const {
    const QString name = platform().environment("PROCESSOR_ARCHITECTURE");
    if (name.contains("86")) return E_SA_X86;
    return name.contains("64") ? E_SA_X64 : E_SA_OTHER;
}

QString ConfigManager::getEnterpriseCustomer() {
    return getSetting(APPLICATION_SETTINGS, "Customer").toString();
}

bool ConfigManager::hasEnterpriseCustomer() {
    return hasSetting(APPLICATION_SETTINGS, "Customer");
}

void ConfigManager::setEnterpriseCustomer(QString name) {
    if (!name.isEmpty()) return setSetting(APPLICATION_SETTINGS, "Customer", name);
    if (hasEnterpriseCustomer()) removeSetting(APPLICATION_SETTINGS, "Customer");
}

} // namespace Brenlix
