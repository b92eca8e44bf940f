#pragma once

#include "globals/LogEntry.h"

#include <QFile>
#include <QMutex>
#include <QObject>
#include <memory>
#include <string>
#include <vector>

namespace Brenlix {

/// A named log: a text file in the logs folder and the list of its entries. Any thread may write.
class Log : public QObject {
    Q_OBJECT

public:
    /// With `overwrite` the first entry empties a file that is there already.
    Log(std::string name, bool overwrite);
    ~Log() override;

    /// The source file and line are taken for the callers' convenience and not written.
    void logDebugMessage(const std::string& message, const std::string& file, unsigned int line);
    void logStatusMessage(const std::string& message, const std::string& file, unsigned int line);
    void logWarningMessage(const std::string& message, const std::string& file, unsigned int line);
    void logErrorMessage(const std::string& message, const std::string& file, unsigned int line);

    void resetLog(bool overwrite);
    void setLogName(const std::string& name, bool overwrite); ///< renames the file as well
    std::string getLogName() const;

    /// The entries stay owned by the log.
    std::vector<LogEntry*> getEntries() const;
    unsigned int getNumEntries() const;

    /// Past the end: a new warning "Index out of range." that belongs to the caller.
    LogEntry* getEntry(unsigned int index) const;

    bool writeToFile(); ///< always true: every entry is written when it is logged

Q_SIGNALS:
    void contentChanged();
};

} // namespace Brenlix
