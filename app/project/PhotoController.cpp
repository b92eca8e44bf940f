#include "app/project/PhotoController.h"

#include "app/project/Waiting.h"
#include "app/project/WorkSpaceManager.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "gui/BrowserWidget.h"
#include "gui/Skin.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/ProjectHandler.h"
#include "rozozodozeri/WebWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/showroom/JsonIdMapGenerator.h"
#include "workbench/showroom/SceneImageGenerator.h"
#include "workbench/showroom/cubeCameras.h"

#include <QGuiApplication>
#include <QMessageBox>
#include <QPainter>
#include <QRegularExpression>
#include <QScopeGuard>
#include <QScreen>

namespace Brenlix::PROJECTMANAGER {

using GUI::WindowManager;
using namespace ROZOZODOZERI;
using namespace WORKBENCH;

namespace {

constexpr int MESSAGE_MS = 10000;
constexpr int NUM_FACES = 6;
constexpr int BOTTOM_FACE = 5;

/// The least width and height follow `aspectRatio` among the presets.
QImage takePicture(E_PresetValue aspectRatio) {
    const PECScopedPusher step(E_PEC_SCREENSHOT);
    const auto preset = [&](int offset) {
        return PresetManager::getPreset(E_PresetValue(aspectRatio + offset));
    };
    const QImage picture = SceneImageGenerator(WorkSpace::getActiveWorkspace()->getProject())
                               .getActiveNavigationCameraImage(E_OI_COLOR, {{E_OV_ASPECT_RATIO, preset(0)},
                                                                            {E_OV_MIN_WIDTH, preset(1)},
                                                                            {E_OV_MIN_HEIGHT, preset(2)}});
    if (picture.isNull()) logError("No picture of the scene could be taken.");
    return picture;
}

void addWatermark(QImage& picture) {
    if (ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getAccount() !=
        User::E_AC_STANDARD)
        return;
    constexpr int MARGIN = 16;
    const QImage mark = GUI::Skin::watermark();
    QPainter(&picture).drawImage(picture.width() - mark.width() - MARGIN,
                                 picture.height() - mark.height() - MARGIN, mark);
}

/// A name that no file has yet.
QString photoPath(QString projectName) {
    constexpr int LONGEST_NAME = 60;
    projectName.replace(QRegularExpression("[^\\w -]", QRegularExpression::UseUnicodePropertiesOption), "_");
    const QString stem = ConfigManager::getPath(E_PT_USER_SCREENSHOT) + projectName.left(LONGEST_NAME) +
                         QDateTime::currentDateTime().toString(" yyyy-MM-dd hh-mm-ss");
    QString path = stem + ".png";
    for (int number = 2; QFile::exists(path); ++number)
        path = QString("%1 (%2).png").arg(stem, QString::number(number));
    return path;
}

} // namespace

PhotoController::PhotoController(QObject* parent, WorkSpaceManager& projects)
    : BaseController(parent), m_projects(projects) {}

void PhotoController::initGui() {
    connectJob(Actions::PHOTO, &PhotoController::savePhoto);
    connectJob(Actions::PANORAMA, [this] { showPanorama(); });
}

QImage PhotoController::takePreview() {
    const QImage picture = takePicture(E_PV_PREVIEW_IMAGE_ASPECT_RATIO);
    if (picture.isNull()) return picture;
    // It is stored with each save and shown small: the desktop's pixels are enough also on a fine screen.
    return picture.scaledToWidth(qRound(picture.width() / qGuiApp->devicePixelRatio()),
                                 Qt::SmoothTransformation);
}

void PhotoController::savePhoto() {
    QImage photo = [] {
        Waiting waiting(tr("Foto"));
        waiting.beginStep(tr("Bild berechnen."), ProgressStep::E_PGT_TEXT);
        return takePicture(E_PV_SCREENSHOT_ASPECT_RATIO);
    }();
    if (photo.isNull())
        return WindowManager::showMessageBox(tr("Foto"), tr("Das Foto konnte nicht erstellt werden."),
                                             E_LL_ERROR);
    addWatermark(photo);

    WholeFile file(photoPath(workSpace().getProject()->getProjectFileName()));
    if (file.open(QIODevice::WriteOnly) && photo.save(&file, "PNG") && file.commit())
        return StateHandler::getInstance()->newStatusMessage(tr("Foto gespeichert.::%1").arg(file.fileName()),
                                                             E_ST_DONE, MESSAGE_MS);
    logError(QString("Could not write %1: %2").arg(file.fileName(), file.errorString()));
    WindowManager::showMessageBox(
        tr("Foto"),
        tr("Das Foto konnte nicht gespeichert werden. Bitte prüfen Sie den Ordner %1")
            .arg(ConfigManager::getPath(E_PT_USER_SCREENSHOT)),
        E_LL_ERROR);
}

void PhotoController::showPanorama() {
    if (!prepareForPanorama()) return;
    const HeldBackError reason;
    const QUrl page = createPanorama();
    if (page.isEmpty())
        return WindowManager::showMessageBox(
            tr("360°-Ansicht"), reason.explain(tr("Die 360°-Ansicht konnte nicht erstellt werden.")),
            E_LL_ERROR);
    showPage(page);
}

/// All in one, as each takes almost a hundred megabytes.
void PhotoController::showPage(const QUrl& panorama) {
    const QString id = "panorama";
    if (windowManager().switchAndShow(id))
        return static_cast<GUI::BrowserWidget*>(windowManager().getWidget(id))
            ->getWebWidget()
            ->load(panorama);
    auto* const page = new GUI::BrowserWidget(false, windowManager().getMainWidget(), panorama);
    windowManager().addWidget(id, page, WindowManager::E_DS_WEBVIEW, WindowManager::E_DA_CENTRAL, true, true);
}

bool PhotoController::prepareForPanorama() {
    if (!m_projects.finishFloorPlan(tr("Die 360°-Ansicht konnte nicht erstellt werden."))) return false;
    const ProjectPtr project = workSpace().getProject();
    if (project->hasFile() && !project->isDirty(false)) return true;
    const auto answer = QMessageBox::question(
        windowManager().getMainWidget(), tr("360°-Ansicht"),
        tr("Die 360°-Ansicht wird beim gespeicherten Projekt abgelegt. Soll es jetzt gespeichert werden?"),
        QMessageBox::Save | QMessageBox::Cancel, QMessageBox::Save);
    return answer == QMessageBox::Save && m_projects.save();
}

QUrl PhotoController::createPanorama() {
    const PECScopedPusher creating(E_PEC_CREATE_CUBE_MAP);
    Waiting waiting(tr("360°-Ansicht"));
    waiting.beginStep(tr("Bilder berechnen."), ProgressStep::E_PGT_TEXT);

    const ProjectPtr project = workSpace().getProject();
    const CubeCamera camera =
        cubeCameraForVisitors(NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation());
    SceneImageGenerator generator(project);
    const auto takeFaces = [&](E_OffscreenImage kind) {
        return generator.getCameraCubeMapImages(
            camera, ConfigManager::getInstance()->getCubeMapRenderSize(kind), kind, {});
    };
    const QVector<QImage> colors = takeFaces(E_OI_COLOR), indices = takeFaces(E_OI_ID);
    if (colors.size() != NUM_FACES || indices.size() != NUM_FACES) {
        logError("The faces of the 360-degree view could not be rendered.");
        return {};
    }

    JsonIdMapGenerator articles(&workSpace(), colors, indices, camera);
    const QString idMap = articles.getBaseObjectIDMap();
    QVector<QImage> faces = articles.getColorImages();
    addWatermark(faces[BOTTOM_FACE]);
    return ProjectHandler().uploadShowroom(
        QString::fromStdString(project->getProjectId()), faces, indices, idMap,
        waiting.beginStep(tr("Bilder hochladen."), ProgressStep::E_PGT_TRANSFER));
}

} // namespace Brenlix::PROJECTMANAGER
