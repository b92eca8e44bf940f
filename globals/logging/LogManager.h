#pragma once

#include <QObject>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace Brenlix {

class Log;

/// Knows every log by name, and which of them is written to at the moment.
class LogManager : public QObject {
    Q_OBJECT

public:
    static LogManager* getInstance();
    ~LogManager() override; ///< deletes the logs that are left

    // Logs come and go here by themselves, in their constructor and destructor.

    void addLog(Log* log); ///< in place of one with the same name
    void removeLog(Log* log);
    void updateLogName(const std::string& name, Log* log); ///< renames the log as well
    std::vector<Log*> getAllLogs() const;                  ///< in the order of their names

    /// The log for everything that is written from now on, until the previous one is restored.
    void setActiveLog(Log* log);
    void restorePreviousLog();
    Log* getActiveLog() const; ///< null while there is none

Q_SIGNALS:
    void logAdded(Log* log);

protected:
    LogManager() = default;
    void clear();

private:
    void forgetName(Log* log);

    static LogManager* s_instance;

    mutable std::mutex m_mutex;
    std::vector<Log*> m_active; ///< the last one is written to
    std::map<std::string, Log*> m_logs;
};

} // namespace Brenlix
