#include "app/options/OptionsManager.h"

#include "app/JobQueue.h"
#include "app/project/WorkSpaceManager.h"
#include "app/server/ServerController.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "gui/options/GeneralOptionWidget.h"
#include "gui/widgetNames.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/WebWidget.h"
#include "rozozodozeri/transport/CookieJar.h"

#include <QDir>
#include <QDirIterator>
#include <QMessageBox>
#include <QNetworkAccessManager>
#include <QWebSettings>

#include <climits>

namespace Brenlix {

using GUI::GeneralOptionWidget;
using ROZOZODOZERI::ConnectionManager;
using ROZOZODOZERI::CookieJar;
using ROZOZODOZERI::WebWidget;

namespace {

constexpr const char* CACHE_GROUP = "Web_Cache";
constexpr const char* CACHE_SIZE_KEY = "MaxSize";
constexpr unsigned int STANDARD_CACHE_MB = 50;

const std::vector<E_PathType> MODEL_FOLDERS = {E_PT_MODEL_CACHE, E_PT_KMZ};
const std::vector<E_PathType> MATERIAL_FOLDERS = {E_PT_MATERIAL_CACHE};

ConfigManager& config() {
    return *ConfigManager::getInstance();
}

unsigned int sizeOf(const std::vector<E_PathType>& folders) {
    quint64 bytes = 0;
    for (const E_PathType folder : folders)
        bytes += config().getDirectoryContentSize(ConfigManager::getPath(folder));
    return unsigned(std::min<quint64>(bytes, UINT_MAX));
}

unsigned int webCacheLimit() {
    const QVariant stored = config().getSetting(CACHE_GROUP, CACHE_SIZE_KEY);
    return stored.isValid() ? stored.toUInt() : STANDARD_CACHE_MB;
}

/// The pages' pictures are cached in memory: the program's own server has another address at every start.
void limitWebCache() {
    const int bytes = int(std::min<qint64>(qint64(webCacheLimit()) << 20, INT_MAX));
    QWebSettings::setObjectCacheCapacities(0, bytes, bytes);
}

/// A null unit stays as it is: the page can't show feet, which older settings may hold.
void setUnits(E_MeasurementUnit construction, E_MeasurementUnit arrangement) {
    MeasurementManager& units = *MeasurementManager::getInstance();
    if (!construction) construction = units.getPrefferedConstructionUnit();
    if (!arrangement) arrangement = units.getPrefferedArrangementUnit();
    if (construction == units.getPrefferedConstructionUnit() &&
        arrangement == units.getPrefferedArrangementUnit())
        return;
    units.setPrefferedConstructionUnit(construction);
    units.setPrefferedArrangementUnit(arrangement);
    if (!ServerController::isSignedIn() ||
        !ConnectionManager::getInstance()->getStateHandler()->sendMeasurementUnits())
        return;
    // The catalog gives its sizes in them.
    for (auto* const view : GUI::WindowManager::getInstance()->getMainWidget()->findChildren<WebWidget*>())
        view->refresh();
}

constexpr const char* DATA_FOLDER_MARKER = "/.brenlix-data";

/// Folders like "tmp" in the data folder are emptied without a question, so they must be nobody else's. In a
/// folder that holds other things, the program makes one for itself.
QString ownDataFolderIn(const QDir& folder) {
    const bool isOwn = QFile::exists(folder.path() + DATA_FOLDER_MARKER) || folder.isEmpty();
    return isOwn ? folder.path() : folder.filePath("brenlix-data");
}

/// What the open project may need. All else in the data folder may be the user's own.
QStringList listDataFiles(const QDir& folder) {
    QStringList files; // before any is copied: the new folder may lie in one of these
    for (const E_PathType type :
         {E_PT_ENVIRONMENTS, E_PT_KMZ, E_PT_MATERIAL_CACHE, E_PT_MODEL_CACHE, E_PT_USER_PLOT_IMAGES}) {
        QDirIterator found(folder.filePath(ConfigManager::getDirName(type)), QDir::Files,
                           QDirIterator::Subdirectories);
        while (found.hasNext())
            files << folder.relativeFilePath(found.next());
    }
    return files;
}

/// With the folders that get empty: a theme counts as downloaded by its folder.
void removeFiles(const QStringList& files, const QDir& from) {
    for (QString path : files) {
        QFile::remove(from.filePath(path));
        while (from.rmdir(path = QFileInfo(path).path()))
            continue;
    }
}

/// All of them, or none. What is there already stays.
bool copyFiles(const QStringList& files, const QDir& from, const QDir& to) {
    QStringList copied;
    for (const QString& file : files) {
        if (to.exists(file)) continue;
        to.mkpath(QFileInfo(file).path());
        copied << file;
        if (QFile::copy(from.filePath(file), to.filePath(file))) continue;
        logError("Could not copy " + from.filePath(file) + " to " + to.path());
        removeFiles(copied, to);
        return false;
    }
    return true;
}

/// An empty path stands for the standard one. Where the files find no room, the folder stays as it is.
void moveDataFolder(const QString& path) {
    const QString former = ConfigManager::getPath(E_PT_DATA);
    if (!path.isEmpty() && QDir(path) == QDir(former)) return;
    config().resetPath(E_PT_DATA);
    const QString standard = ConfigManager::getPath(E_PT_DATA);
    const bool isStandard = path.isEmpty() || QDir(path) == QDir(standard);
    const QString target = isStandard ? standard : ownDataFolderIn(path);
    if (!copyFiles(listDataFiles(former), former, target)) {
        if (QDir(former) != QDir(standard)) config().setPath(E_PT_DATA, former);
        return GUI::WindowManager::showMessageBox(
            OptionsManager::tr("Einstellungen"),
            OptionsManager::tr(
                "Die heruntergeladenen Daten bleiben im bisherigen Ordner, weil sie sich nicht nach „%1“ "
                "kopieren lassen. Bitte prüfen Sie, ob dort genug Platz ist.")
                .arg(target),
            E_LL_WARNING);
    }
    if (isStandard) return;
    config().setPath(E_PT_DATA, target);
    QDir().mkpath(target);
    ConfigManager::writeDataToFile(target + DATA_FOLDER_MARKER, "\n", false); // it refuses empty files
}

void clearOldLogs() {
    QStringList inUse;
    for (const Log* const log : LogManager::getInstance()->getAllLogs())
        inUse << QString::fromStdString(log->getLogName());
    for (const QFileInfo& file : QDir(ConfigManager::getPath(E_PT_LOGS)).entryInfoList(QDir::Files))
        if (!inUse.contains(file.completeBaseName())) QFile::remove(file.filePath());
}

} // namespace

OptionsManager::OptionsManager(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects,
                               ServerController& server)
    : BaseController(parent), m_projects(projects), m_server(server) {}

void OptionsManager::initGui() {
    limitWebCache();
    watchStorage();
    m_page = new GeneralOptionWidget(windowManager().getMainWidget());
    m_page->hide();
    m_page->setApplyButtonEnabled(false);
    connect(action(Actions::OPTIONS), &QAction::triggered, this, [this] {
        m_page->hasChanges() ? showSizes() : showSettings();
        showMenuPage(GUI::GENERAL_OPTIONS, m_page);
    });

    const auto serve = [this](auto signal, std::function<void()> job) {
        connect(m_page, signal, this, [this, job] {
            JobQueue::getInstance()->add([this, job] {
                job();
                showSizes();
            });
        });
    };
    // The browser keeps no data for auto-completion, so that button has nothing to clear.
    serve(&GeneralOptionWidget::saveChanges, [this] { saveChanges(); });
    serve(&GeneralOptionWidget::resetChanges, [this] { showSettings(); });
    serve(&GeneralOptionWidget::resetSettingsToDefaults, [this] { resetToDefaults(); });
    serve(&GeneralOptionWidget::clearCookies, [this] { clearCookies(); });
    serve(&GeneralOptionWidget::clearModels, [this] { clearCatalogCache(MODEL_FOLDERS); });
    serve(&GeneralOptionWidget::clearMaterials, [this] { clearCatalogCache(MATERIAL_FOLDERS); });
    serve(&GeneralOptionWidget::clearLogs, clearOldLogs);
    serve(&GeneralOptionWidget::clearCache, [] {
        QWebSettings::clearMemoryCaches();
        config().deleteDirectory(ConfigManager::getPath(E_PT_WEB_CACHE));
    });
}

void OptionsManager::watchStorage() {
    QStringList lost;
    for (const E_PathType type : {E_PT_DATA, E_PT_USER_SCREENSHOT})
        if (const QString folder = ConfigManager::getLostPath(type); !folder.isEmpty())
            lost << tr("Ihr Ordner „%1“ ist nicht erreichbar. Das Programm benutzt solange „%2“.")
                        .arg(folder, ConfigManager::getPath(type));
    const auto warn = [](const QString& title, const QString& text) {
        JobQueue::getInstance()->add(
            [title, text] { GUI::WindowManager::showMessageBox(title, text, E_LL_WARNING); });
    };
    if (!lost.isEmpty()) warn(tr("Ordner nicht erreichbar"), lost.join("\n\n"));

    connect(&config(), &ConfigManager::settingsRefused, this, [this, warn] {
        disconnect(&config(), &ConfigManager::settingsRefused, this, nullptr); // once is enough
        warn(tr("Einstellungen"),
             tr("Ihre Einstellungen lassen sich nicht speichern. Bitte prüfen Sie, ob der Datenträger voll "
                "ist und ob in den Ordner „%1“ geschrieben werden kann.")
                 .arg(ConfigManager::getPath(E_PT_SETTINGS)));
    });
}

void OptionsManager::showSettings() {
    m_page->setConstructionUnit(MeasurementManager::getInstance()->getPrefferedConstructionUnit());
    m_page->setArrangementUnit(MeasurementManager::getInstance()->getPrefferedArrangementUnit());
    m_page->setMaxWebCacheSize(webCacheLimit());
    m_page->setScreenshotPath(ConfigManager::getPath(E_PT_USER_SCREENSHOT));
    m_page->setAppCachePath(ConfigManager::getPath(E_PT_DATA));
    m_page->setApplyButtonEnabled(false);
    m_page->setResetButtonEnabled(false);
    showSizes();
}

void OptionsManager::showSizes() {
    m_page->setWebCacheSize(sizeOf({E_PT_WEB_CACHE}));
    m_page->setCookiesSize(unsigned(QFileInfo(CookieJar::getFileName()).size()));
    m_page->setAutoCompDataSize(0);
    m_page->setModelsSize(sizeOf(MODEL_FOLDERS));
    m_page->setMaterialsSize(sizeOf(MATERIAL_FOLDERS));
    m_page->setLogsSize(sizeOf({E_PT_LOGS}));
}

void OptionsManager::saveChanges() {
    const QString photos = m_page->getScreenshotPath(), data = m_page->getAppCachePath();
    if (!acceptsFolder(photos) || !acceptsFolder(data)) return;
    if (QDir(photos) != QDir(ConfigManager::getPath(E_PT_USER_SCREENSHOT)))
        config().setPath(E_PT_USER_SCREENSHOT, photos);
    moveDataFolder(data);
    config().setSetting(CACHE_GROUP, CACHE_SIZE_KEY, m_page->getMaxWebCacheSize());
    limitWebCache();
    setUnits(m_page->getConstructionUnit(), m_page->getArrangementUnit());
    showSettings();
}

void OptionsManager::resetToDefaults() {
    config().resetPath(E_PT_USER_SCREENSHOT);
    moveDataFolder({});
    config().removeSetting(CACHE_GROUP, CACHE_SIZE_KEY);
    limitWebCache();
    setUnits(E_MU_M, E_MU_CM);
    showSettings();
}

bool OptionsManager::acceptsFolder(const QString& path) {
    if (QDir::isAbsolutePath(path) && QDir().mkpath(path) && QFileInfo(path).isWritable()) return true;
    GUI::WindowManager::showMessageBox(
        tr("Ungültiger Ordner"),
        tr("In den Ordner „%1“ kann nicht geschrieben werden. Bitte geben Sie den "
           "vollständigen Pfad eines beschreibbaren Ordners an.")
            .arg(path),
        E_LL_WARNING);
    return false;
}

bool OptionsManager::confirm(const QString& question) {
    return QMessageBox::question(m_page, tr("Daten löschen"), question, QMessageBox::Yes | QMessageBox::No,
                                 QMessageBox::No) == QMessageBox::Yes;
}

void OptionsManager::clearCookies() {
    if (confirm(tr("Sie werden dabei abgemeldet. Sollen die Cookies gelöscht werden?")) &&
        m_server.logOut(m_projects))
        ConnectionManager::getInstance()->clearCookies();
}

void OptionsManager::clearCatalogCache(const std::vector<E_PathType>& folders) {
    if (!confirm(
            tr("Das geöffnete Projekt wird dabei geschlossen. Sollen die heruntergeladenen Daten gelöscht "
               "werden?")) ||
        !m_projects.closeProject())
        return;
    for (const E_PathType folder : folders)
        config().deleteDirectory(ConfigManager::getPath(folder));
}

} // namespace Brenlix
