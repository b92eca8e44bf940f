#include "globals/logging/LogManager.h"

#include "globals/logging/Log.h"

#include <algorithm>

namespace Brenlix {

LogManager* LogManager::s_instance = nullptr;

LogManager* LogManager::getInstance() {
    if (!s_instance) s_instance = new LogManager;
    return s_instance;
}

LogManager::~LogManager() {
    clear();
    s_instance = nullptr;
}

void LogManager::addLog(Log* log) {
    const std::string name = log->getLogName();
    {
        const std::lock_guard lock(m_mutex);
        m_logs[name] = log;
    }
    Q_EMIT logAdded(log);
}

void LogManager::removeLog(Log* log) {
    const std::lock_guard lock(m_mutex);
    forgetName(log);
    m_active.erase(std::remove(m_active.begin(), m_active.end(), log), m_active.end());
}

/// Another log may have taken over the name meanwhile: its entry stays.
void LogManager::forgetName(Log* log) {
    const auto isLog = [log](const auto& entry) { return entry.second == log; };
    const auto entry = std::find_if(m_logs.begin(), m_logs.end(), isLog);
    if (entry != m_logs.end()) m_logs.erase(entry);
}

void LogManager::updateLogName(const std::string& name, Log* log) {
    // The log comes back here once it has the name.
    if (log->getLogName() != name) return log->setLogName(name, false);

    const std::lock_guard lock(m_mutex);
    forgetName(log);
    m_logs[name] = log;
}

std::vector<Log*> LogManager::getAllLogs() const {
    const std::lock_guard lock(m_mutex);
    std::vector<Log*> logs;
    for (const auto& entry : m_logs)
        logs.push_back(entry.second);
    return logs;
}

void LogManager::setActiveLog(Log* log) {
    const std::lock_guard lock(m_mutex);
    m_active.push_back(log);
}

void LogManager::restorePreviousLog() {
    const std::lock_guard lock(m_mutex);
    if (!m_active.empty()) m_active.pop_back();
}

Log* LogManager::getActiveLog() const {
    const std::lock_guard lock(m_mutex);
    return m_active.empty() ? nullptr : m_active.back();
}

void LogManager::clear() {
    std::map<std::string, Log*> logs;
    {
        const std::lock_guard lock(m_mutex);
        m_active.clear();
        logs.swap(m_logs);
    }
    // Every log calls `removeLog` as it goes.
    for (const auto& entry : logs)
        delete entry.second;
}

} // namespace Brenlix
