#pragma once

#include <QDateTime>
#include <QStringList>
#include <QVariant>
#include <atomic>
#include <functional>
#include <mutex>

class QSettings;

namespace Brenlix {

/// One settings file in groups of keys, for all threads and beside other programs that write it.
///
/// Every reading sees what is on the disk, and every change is there when the call returns. Until a
/// file is open nothing is found and nothing is stored. Binary values that are damaged are dropped. The log
/// tells when the file can't be written.
class SettingsStore {
public:
    void open(const QString& fileName);

    QVariant value(const QString& group, const QString& key) const;  ///< invalid when absent
    void setValues(const QString& group, const QVariantMap& values); ///< written at once, together
    /// Writes a plain text over the value that the key has in the file, without waiting for the disk: it
    /// outlives this process, though perhaps not a power failure. False when there is no room for it.
    bool overwrite(const QString& group, const QString& key, const QString& text);
    bool contains(const QString& group, const QString& key) const;
    bool hasDirectKeys(const QString& group) const; ///< keys of sub-groups do not count
    void remove(const QString& group, const QString& key);
    void removeGroup(const QString& group);
    void clear();
    QStringList groups() const; ///< the top-level ones

    /// Whether the last change is in the file.
    bool isStored() const { return m_isStored; }

private:
    using Change = std::function<void(QSettings&)>;

    template<typename Access>
    auto inGroup(const QString& group, Access access) const;
    void change(const QString& group, const Change& change);
    bool changeFile(const QString& group, const Change& change);
    bool noticeOtherWriters() const;

    // What Qt has read it keeps for as long as the program runs, also for a store that opens the file anew.
    static inline std::mutex s_mutex;
    static inline QDateTime s_knownTime; ///< of the file, when Qt last read it

    QString m_fileName;
    mutable QByteArray m_knownContent; ///< that Qt has read; empty after a change of our own
    std::atomic_bool m_isStored = true;
    std::atomic_bool m_hasComplained = false;
};

} // namespace Brenlix
