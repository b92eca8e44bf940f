#pragma once

#include "globals/logging/LogEntry.h"

#include <QFile>
#include <QObject>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace Brenlix {

/// A named log: a text file in the logs folder and the list of its entries. Any thread may write.
class Log : public QObject {
    Q_OBJECT

public:
    /// Begins the names of logs about single model files, of which there may be hundreds.
    static constexpr const char* MODEL_FILE_PREFIX = "loadfile_";

    /// With `overwrite` the first entry empties a file that is there already.
    Log(std::string name, bool overwrite);
    ~Log() override;

    /// The source file and line are taken for the callers' convenience and not written.
    void logDebugMessage(const std::string& message, const std::string& file, unsigned int line);
    void logStatusMessage(const std::string& message, const std::string& file, unsigned int line);
    void logWarningMessage(const std::string& message, const std::string& file, unsigned int line);
    void logErrorMessage(const std::string& message, const std::string& file, unsigned int line);

    void resetLog(bool overwrite);                            ///< drops the entries and begins again
    void setLogName(const std::string& name, bool overwrite); ///< renames the file as well
    std::string getLogName() const;

    /// The entries stay owned by the log.
    std::vector<LogEntry*> getEntries() const;
    unsigned int getNumEntries() const;

    /// Past the end: a new warning "Index out of range." that belongs to the caller.
    LogEntry* getEntry(unsigned int index) const;

    bool writeToFile() { return true; } ///< every entry is written when it is logged

Q_SIGNALS:
    void contentChanged();

protected:
    void logMessage(E_LogLevel level, const std::string& message, const std::string& file, unsigned int line);

    // Without a lock of their own.
    void writeEntry(LogEntry* entry);
    void clear();
    bool initWriting(bool) { return true; } ///< the file is opened by its first entry

private:
    mutable std::mutex m_mutex; ///< over everything below
    std::string m_name;
    std::vector<std::unique_ptr<LogEntry>> m_entries;
    bool m_append; ///< whether a file that is opened keeps its content
    QFile m_file;
};

} // namespace Brenlix
