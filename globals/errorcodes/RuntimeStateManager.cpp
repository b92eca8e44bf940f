#include "globals/errorcodes/RuntimeStateManager.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"

#include <QStringList>

namespace Brenlix {

namespace {

constexpr const char* STACK_KEY = "pec";
constexpr const char* STATE_KEY = "last_runtime_state";
constexpr qint64 SIGN_OF_LIFE_INTERVAL = 1000; ///< milliseconds
constexpr int ROOM_FOR_STACK = 60;             ///< letters: some ten steps, one within the other

struct RuntimeState {
    E_RuntimeState state;
    const char* name; ///< in the settings
    E_PotentialErrorCode code;
};

constexpr RuntimeState STATES[] = {
    {E_RS_INITIALIZING, "initializing", E_PEC_INITIALIZING},
    {E_RS_STARTED, "started", E_PEC_RUNNING},
    {E_RS_CLOSING, "closing", E_PEC_CLOSING},
    {E_RS_CRASHING, "crashing", E_PEC_CRASHING},
    {E_RS_SHUTDOWN, "shutdown", E_PEC_NONE},
    {E_RS_CRASHED, "crashed", E_PEC_NONE},
    {E_RS_UPDATING, "updating", E_PEC_NONE},
    {E_RS_FIRSTSTART, "firststart", E_PEC_NONE},
    {E_RS_RESTART, "restart", E_PEC_NONE},
};

/// Blanks keep the place for the steps to come. The next writing leaves them behind the text.
QString withRoom(const QString& stack) {
    return stack.leftJustified(ROOM_FOR_STACK);
}

} // namespace

void RuntimeStateManager::addPEC(E_PotentialErrorCode code) {
    m_stack.push_back(code);
    writePECStack();
}

void RuntimeStateManager::setCurrentPEC(E_PotentialErrorCode code) {
    m_stack.back() = code;
    writePECStack();
}

bool RuntimeStateManager::restoreLastPEC() {
    if (m_stack.size() < 2) return false;
    m_stack.pop_back();
    writePECStack();
    return true;
}

QString RuntimeStateManager::getPECStackString() const {
    QStringList codes;
    for (const E_PotentialErrorCode code : m_stack)
        codes.append(QString::number(code));
    return codes.join(';');
}

void RuntimeStateManager::setRuntimeState(E_RuntimeState state) {
    for (const RuntimeState& known : STATES) {
        if (known.state != state) continue;
        m_stack = {known.code};
        if (state == E_RS_FIRSTSTART) {
            m_config->removeSetting(APPLICATION_SETTINGS, STATE_KEY); // no entry is what a first start finds
        } else { // together with the stack, because each storing waits for the disk
            m_config->storeWithLifeTime(
                {{STATE_KEY, known.name}, {STACK_KEY, withRoom(getPECStackString())}});
            m_lastSignOfLife.start();
        }
        return writePECStack();
    }
    clearPECStack();
}

E_RuntimeState RuntimeStateManager::getLastRuntimeState() const {
    const QString name = m_config->getSetting(APPLICATION_SETTINGS, STATE_KEY).toString();
    for (const RuntimeState& known : STATES)
        if (name.compare(known.name, Qt::CaseInsensitive) == 0) return known.state;
    return E_RS_FIRSTSTART;
}

void RuntimeStateManager::writeToLog() const {
    logStatus(QString("PEC stack: %1").arg(getPECStackString()).toStdString());
}

void RuntimeStateManager::initPECStack() {
    for (const QString& code : m_config->getSetting(APPLICATION_SETTINGS, STACK_KEY).toString().split(';'))
        m_stack.push_back(static_cast<E_PotentialErrorCode>(code.toInt()));
}

void RuntimeStateManager::clearPECStack() {
    m_stack = {E_PEC_NONE};
    writePECStack();
}

void RuntimeStateManager::writePECStack() const {
    // Storing waits for the disk, and steps come by the hundred when a building is built.
    const QString stack = getPECStackString();
    const bool alive = m_lastSignOfLife.isValid() && !m_lastSignOfLife.hasExpired(SIGN_OF_LIFE_INTERVAL);
    if (alive && m_config->m_settings.overwrite(APPLICATION_SETTINGS, STACK_KEY, stack)) return;
    m_config->storeWithLifeTime({{STACK_KEY, withRoom(stack)}});
    m_config->m_settings.overwrite(APPLICATION_SETTINGS, STACK_KEY, stack);
    m_lastSignOfLife.start();
}

} // namespace Brenlix
