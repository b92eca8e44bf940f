#pragma once

#include <QDateTime>
#include <QObject>
#include <string>

namespace Brenlix {

enum E_LogLevel { E_LL_DEBUG = 1024, E_LL_STATUS = 2048, E_LL_WARNING = 4096, E_LL_ERROR = 8192 };

/// One message of a log, stamped with the server's time as far as it is known.
class LogEntry : public QObject {
public:
    LogEntry(E_LogLevel level, std::string message);

    std::string getMessage() const { return m_message; }
    E_LogLevel getLevel() const { return m_level; }
    QDateTime getTimeStamp() const { return m_timeStamp; }
    bool isWritten() const { return m_written; }
    void setWritten() { m_written = true; }

private:
    std::string m_message;
    QDateTime m_timeStamp;
    E_LogLevel m_level;
    bool m_written = false; ///< whether the entry is in the log's file
};

} // namespace Brenlix
