#include "globals/logging/Log.h"

#include "globals/logging/LogManager.h"
#include "globals/settings/ConfigManager.h"

#include <QCoreApplication>

namespace Brenlix {

namespace {

/// Not under a log's lock: a folder that cannot be made is reported to the active log. For the same reason
/// the instance has to be there before the first entry asks it for the time.
QString pathOf(const std::string& name) {
    // Some names hold an id that came from the server: it stays in this folder.
    const QString fileName = QString::fromStdString(name + ".log").replace('/', '_');
    return ConfigManager::getInstance()->getPath(E_PT_LOGS) + fileName;
}

/// What a worker thread creates outlives it: signals and deletion are the main thread's.
void giveToMainThread(QObject& object) {
    const QCoreApplication* application = QCoreApplication::instance();
    if (application && object.thread() != application->thread()) object.moveToThread(application->thread());
}

const char* tagOf(E_LogLevel level) {
    switch (level) {
    case E_LL_DEBUG:
        return "DEBUG    ";
    case E_LL_STATUS:
        return "INFO     ";
    case E_LL_WARNING:
        return "WARNING  ";
    default:
        return "ERROR    ";
    }
}

} // namespace

Log::Log(std::string name, bool overwrite)
    : m_name(std::move(name)), m_append(!overwrite), m_file(pathOf(m_name)) {
    giveToMainThread(*this);
    LogManager::getInstance()->addLog(this);
}

Log::~Log() {
    LogManager::getInstance()->removeLog(this);
}

void Log::logDebugMessage(const std::string& message, const std::string& file, unsigned int line) {
    logMessage(E_LL_DEBUG, message, file, line);
}

void Log::logStatusMessage(const std::string& message, const std::string& file, unsigned int line) {
    logMessage(E_LL_STATUS, message, file, line);
}

void Log::logWarningMessage(const std::string& message, const std::string& file, unsigned int line) {
    logMessage(E_LL_WARNING, message, file, line);
}

void Log::logErrorMessage(const std::string& message, const std::string& file, unsigned int line) {
    logMessage(E_LL_ERROR, message, file, line);
}

void Log::logMessage(E_LogLevel level, const std::string& message, const std::string&, unsigned int) {
    {
        const std::lock_guard lock(m_mutex);
        m_entries.push_back(std::make_unique<LogEntry>(level, message));
        giveToMainThread(*m_entries.back());
        writeEntry(m_entries.back().get());
    }
    Q_EMIT contentChanged();
}

void Log::writeEntry(LogEntry* entry) {
    if (entry->isWritten()) return;
    // One write for each line, which needs no buffer.
    const QIODevice::OpenMode mode = m_append ? QIODevice::Append : QIODevice::WriteOnly;
    if (!m_file.isOpen() && !m_file.open(mode | QIODevice::Unbuffered)) return;

    const std::string line = tagOf(entry->getLevel()) +
                             entry->getTimeStamp().toString("dd.MM.yyyy hh:mm:ss").toStdString() + "  " +
                             entry->getMessage() + "\r\n";
    const auto size = static_cast<qint64>(line.size());
    if (m_file.write(line.data(), size) == size) entry->setWritten();
}

void Log::clear() {
    m_entries.clear();
    m_file.close();
}

void Log::resetLog(bool overwrite) {
    {
        const std::lock_guard lock(m_mutex);
        clear();
        m_append = !overwrite;
    }
    Q_EMIT contentChanged();
}

void Log::setLogName(const std::string& name, bool overwrite) {
    const QString path = pathOf(name);
    {
        const std::lock_guard lock(m_mutex);
        m_name = name;
        m_append = !overwrite;
        m_file.close();
        if (path != m_file.fileName()) {
            QFile::rename(m_file.fileName(), path);
            m_file.setFileName(path);
        }
    }
    LogManager::getInstance()->updateLogName(name, this);
}

std::string Log::getLogName() const {
    const std::lock_guard lock(m_mutex);
    return m_name;
}

std::vector<LogEntry*> Log::getEntries() const {
    const std::lock_guard lock(m_mutex);
    std::vector<LogEntry*> entries;
    for (const auto& entry : m_entries)
        entries.push_back(entry.get());
    return entries;
}

unsigned int Log::getNumEntries() const {
    const std::lock_guard lock(m_mutex);
    return static_cast<unsigned int>(m_entries.size());
}

LogEntry* Log::getEntry(unsigned int index) const {
    const std::lock_guard lock(m_mutex);
    if (index < m_entries.size()) return m_entries[index].get();
    return new LogEntry(E_LL_WARNING, "Index out of range.");
}

} // namespace Brenlix
