#include "app/run/CrashCheck.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"

#include <QMessageBox>

namespace Brenlix {

namespace {

constexpr const char* QT_VERSION_KEY = "Qt-Version";
constexpr const char* VERSION_KEY = "Version";

bool hasChanged(const char* key, const QString& current) {
    const QVariant stored = ConfigManager::getInstance()->getSetting(APPLICATION_SETTINGS, key);
    return stored.isValid() && stored.toString() != current;
}

} // namespace

CrashCheck::CrashCheck(bool livesOn) : m_livesOn(livesOn) {
    ConfigManager& config = *ConfigManager::getInstance();
    RuntimeStateManager& runtime = *config.getRuntimeStateManager();
    if (hasChanged(QT_VERSION_KEY, qVersion())) config.handleQtVersionChanged();
    if (hasChanged(VERSION_KEY, ConfigManager::getCurrentDisplayVersion())) {
        runtime.setRuntimeState(E_RS_FIRSTSTART);
        config.removeSettingGroup(GRAPHIC_SETTINGS);
    }
    m_state = runtime.getLastRuntimeState();
    m_outermostStep = runtime.getPECStack().front();
    m_errorCodes = runtime.getPECStackString();
    m_lastSignOfLife = config.getLastLifeTime().second;
}

bool CrashCheck::endedBadly() const {
    // A full disk takes no new state, but the steps are written over the old ones.
    return !m_livesOn && (m_outermostStep != E_PEC_NONE || m_state == E_RS_CRASHED);
}

void CrashCheck::logPreviousRun() const {
    if (!endedBadly()) return;
    logWarning(QString("The previous run did not end normally. State: %1, PEC stack: %2, last alive: %3")
                   .arg(m_state)
                   .arg(m_errorCodes, m_lastSignOfLife.toString(Qt::ISODate)));
}

void CrashCheck::offerReport() const {
    if (!endedBadly()) return;
    const auto answer = QMessageBox::question(
        nullptr, tr("Fehlerbericht"),
        tr("Das Programm wurde beim letzten Mal nicht ordnungsgemäß beendet.\nSoll ein Fehlerbericht mit den "
           "letzten Logdateien an den Server gesendet werden?"),
        QMessageBox::Yes | QMessageBox::No, QMessageBox::No);
    if (answer == QMessageBox::Yes)
        ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->sendCrashReport(m_errorCodes);
}

void CrashCheck::storeVersions() {
    ConfigManager::getInstance()->setSetting(APPLICATION_SETTINGS, QT_VERSION_KEY, qVersion());
    ConfigManager::getInstance()->setSetting(APPLICATION_SETTINGS, VERSION_KEY,
                                             ConfigManager::getCurrentDisplayVersion());
}

} // namespace Brenlix
