#pragma once

#include "globals/options/OffscreenImage.h"
#include "globals/settings/PathType.h"
#include "globals/settings/SettingsStore.h"

#include <QDateTime>
#include <QFont>
#include <QMap>
#include <QObject>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>

class QFileInfo;

namespace Brenlix {

class RuntimeStateManager;

enum E_VersionCompare {
    E_VC_OLDER = 1, ///< the first version is older than the second
    E_VC_EQUAL = 2,
    E_VC_NEWER = 3,
    E_VC_FIRST_INVALID = 4, ///< a compared component is not a number
    E_VC_SECOND_INVALID = 5
};

enum E_SystemArchitecture { E_SA_X86 = 1, E_SA_X64 = 2, E_SA_OTHER = 3 };

enum E_FontType : int {
    E_FT_MEASUREMENT = 1 ///< lengths, areas and volumes in the scene
};

/// The one place for settings, folders and what the program knows about its surroundings.
///
/// The application makes the first call of `getInstance` on its main thread; from then on any thread
/// may use it. It is a child of the application object and goes with it.
class ConfigManager : public QObject {
    Q_OBJECT

public:
    static ConfigManager* getInstance();

    RuntimeStateManager* getRuntimeStateManager() const { return m_runtimeState.get(); }

    // The settings file. Every reading sees what other programs wrote, every change is on the disk at once.

    QVariant getSetting(const QString& group, const QString& key) const; ///< invalid when absent
    void setSetting(const QString& group, const QString& key, const QVariant& value);
    bool hasSetting(const QString& group, const QString& key) const;
    bool hasSettingGroup(const QString& group) const; ///< whether it has keys of its own, sub-groups aside
    void removeSetting(const QString& group, const QString& key);
    void removeSettingGroup(const QString& group);
    void clearSettings();

    /// Drops what another Qt version may have stored in its own way.
    void handleQtVersionChanged();

    // Versions are numbers joined by dots.

    static QString getCurrentVersion(unsigned int components);
    static QString getCurrentDisplayVersion();

    /// Texts of different length are equal when they agree as far as the shorter one goes.
    static E_VersionCompare compareVersion(const QString& first, const QString& second,
                                           unsigned short components);

    // The clock of the server, once it is known, and the last sign of life.

    void setCurrentServerTime(const QDateTime& serverTime);
    QDateTime getCurrentServerTime() const; ///< the local time until the server's is known
    QDateTime syncToServerTime(const QDateTime& localTime) const;

    /// When the previous run was last alive, and whether that is in the server's time.
    std::pair<bool, QDateTime> getLastLifeTime() const;

    // The user and the system.

    QString getPrefferedLang() const; ///< "de" or "en"
    void setPrefferedLang(const QString& code);
    QString getOSVersion() const;
    E_SystemArchitecture getSystemArch() const;

    QString getEnterpriseCustomer();
    bool hasEnterpriseCustomer();
    void setEnterpriseCustomer(QString name); ///< an empty name removes the customer

    // Folders. Missing ones are created; where that fails, the answer is a folder that doesn't exist.

    static QString getPath(E_PathType type);
    static QString
    findPath(E_PathType type); ///< the same, but creates nothing: for a look at what may be there
    static QString getDirName(E_PathType type); ///< the bare name of the folder

    /// The user's own choice, for the folders that can be moved; an empty text takes it back. While it can't
    /// be used, as when its drive is unplugged, `getPath` answers the standard folder.
    bool setPath(E_PathType type, const QString& path);
    void resetPath(E_PathType type);
    static QString getLostPath(E_PathType type); ///< the choice that can't be used, or empty

    static QString getFileSuffix(E_FileSuffixType type); ///< with its dot
    QString getProjectFilename(const QString& projectName) const;
    QString getStdProjectName() const;

    /// Users without a name share the archive of the guest. With `lookUp` the answer is an archive that
    /// exists, the user's or else the guest's, or empty.
    QString getAutosaveFilepath(const QString& userName, bool lookUp) const;
    bool existAutoSave(const QString& userName) const;

    // Cached files of the catalog. Names come from the server: one that is not a plain file name has none.

    QString getListOfObjectAddFiles(const QString& objectName) const; ///< one path a line
    void removeModelVersions(const QString& name);
    void removeMaterialVersions(const QString& name);
    void removeEnvironmentVersions(const QString& name);

    // Files and folders. Hidden files are left alone.

    bool createDirectory(const QString& path);

    /// Asks the user before it replaces a file. `suffixes` limits the files that are copied.
    bool copyDirectory(const QString& source, const QString& target, bool recursive, bool move,
                       QStringList suffixes);

    /// Empties the folder, which itself stays. Links in it are removed, never followed.
    bool deleteDirectory(const QString& path);

    unsigned int getDirectoryContentSize(const QString& path) const; ///< in bytes, at most 4 GiB - 1

    static QByteArray readDataFromFile(const QString& fileName, bool& success);
    static bool writeDataToFile(const QString& fileName, const QByteArray& data, bool append);

    // Fonts. The program loads its own font files and registers their families here.

    bool addFontFamily(const QString& family, int fontId); ///< false when the family has an id already
    bool removeFont(int fontId);                           ///< with all its families
    QMap<QString, QStringList> getFonts() const;           ///< every family of the system with its styles

    /// The nearest font there is; a missing family or style is logged.
    QFont getFont(const QString& family, const QString& style, int size) const;
    QFont getFont(E_FontType type, int size) const;

    // Autosave and navigation.

    unsigned int getAutosaveInterval() const; ///< in milliseconds
    void setAutosaveInterval(unsigned int milliseconds);
    bool getAutosaveSessionState() const; ///< whether the run left an autosave and didn't end normally
    void setAutosaveSessionState(bool state);
    bool forceNavigation() const;
    void setForceNavigation(bool force);

    // Images of cube maps. These are fixed; what the setters store is for others to read.

    QString getCubeMapFormat(E_OffscreenImage image) const;
    QString getCubeMapFormatSuffix(E_OffscreenImage image) const; ///< with its dot
    unsigned int getCubeMapImageQuality(E_OffscreenImage image) const;
    unsigned int getCubeMapRenderSize(E_OffscreenImage image) const; ///< pixels of a side
    void setCubeMapFormat(E_OffscreenImage image, const QString& format);
    void setCubeMapImageQuality(E_OffscreenImage image, unsigned int quality);
    void setCubeMapRenderSize(E_OffscreenImage image, unsigned int size);

Q_SIGNALS:
    void autosaveIntervalChanged(unsigned int interval);
    void navigationForceChanged(bool force);
    void settingsRefused(); ///< with every sign of life that can't be written

public Q_SLOTS:
    /// Leaves a sign of life in the settings, for the next start to find.
    void updateLifeTime();

protected:
    ConfigManager();
    ~ConfigManager() override;

    /// Takes over the data of an earlier installation, once.
    void checkAndClean();

private:
    friend class RuntimeStateManager;

    /// Writes values of the group "Application" together with a sign of life.
    void storeWithLifeTime(QVariantMap values);
    bool removeEntry(const QFileInfo& entry);
    void removeVersions(const QString& name, E_PathType cache, std::optional<E_PathType> adds);
    void storeCubeMapSetting(const QString& name, E_OffscreenImage image, const QVariant& value);

    static ConfigManager* s_instance;

    mutable std::mutex m_valuesMutex; ///< over the values up to the settings
    qint64 m_serverClockOffset = 0;   ///< seconds that the server's clock is ahead
    bool m_timeSynchronised = false;
    unsigned int m_autosaveInterval = 60000;
    bool m_forceNavigation = false;
    std::map<QString, int> m_fonts; ///< ids in the font database by family

    SettingsStore m_settings;
    const std::unique_ptr<RuntimeStateManager> m_runtimeState;
};

} // namespace Brenlix
