#pragma once

#include <QString>
#include <string>

namespace Brenlix {

/// Write one English line to the active log; nothing happens while no log is active.
void logDebug(const std::string& message);
void logStatus(const std::string& message);
void logWarning(const std::string& message);
void logError(const std::string& message);

inline void logWarning(const QString& message) {
    logWarning(message.toStdString());
}
inline void logError(const QString& message) {
    logError(message.toStdString());
}
inline void logWarning(const char* message) {
    logWarning(std::string(message));
}
inline void logError(const char* message) {
    logError(std::string(message));
}

} // namespace Brenlix
