#include "app/Workplace.h"

#include "app/JobQueue.h"
#include "app/options/GraphicsController.h"
#include "app/options/OptionsManager.h"
#include "app/panels/panelControllers.h"
#include "app/project/PhotoController.h"
#include "app/project/WorkSpaceManager.h"
#include "app/server/ServerController.h"
#include "app/server/WebActionHandler.h"
#include "app/view/InputController.h"
#include "app/view/NavigationManager.h"
#include "app/window/DockController.h"
#include "app/window/ToolController.h"
#include "app/window/WindowController.h"
#include "globals/errorcodes/PECSetter.h"
#include "globals/logging/LogManager.h"
#include "globals/sceneNames.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "gui/Skin.h"
#include "gui/WindowManager.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"
#include "renderhost/ResourceLoader.h"
#include "renderhost/SceneBuilder.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QDrag>
#include <QFileInfo>
#include <QMessageBox>
#include <QPushButton>
#include <QTimer>

#include <algorithm>

namespace Brenlix {

using GUI::WindowManager;
using RENDERHOST::OgreWidget;
using ROZOZODOZERI::Action;
using ROZOZODOZERI::ActionTarget;
using ROZOZODOZERI::ActionType;
using WORKBENCH::WorkSpace;

namespace {

void reportFailedStart(const QString& text) {
    WindowManager::showMessageBox(Workplace::tr("Start nicht möglich"), text, E_LL_ERROR);
}

bool loadsProject(const Action& action) {
    return action.type == ActionType::LOAD && action.target == ActionTarget::PROJECT;
}

} // namespace

Workplace::Workplace() : m_server(new ServerController(this)) {}

void Workplace::beginStep(E_PotentialErrorCode code, const QString& text) {
    const PECSetter step(code);
    Q_EMIT stepBegun(text);
}

void Workplace::reportDamagedInstallation(const QString& detail) {
    reportFailedStart(tr("Eine Datei des Programms fehlt oder ist beschädigt. Bitte installieren Sie das "
                         "Programm neu.\n\n%1")
                          .arg(detail));
}

// The start

bool Workplace::connectToServer(const QString& accessCode) {
    beginStep(E_PEC_START_SKIN, tr("Lade Skin.")); // first, for the boxes that may come from here on
    if (!GUI::Skin::load()) {
        reportDamagedInstallation(GUI::Skin::fileName());
        return false;
    }
    GUI::Skin::apply();

    beginStep(E_PEC_START_SERVER_CONNECTION, tr("Verbindung zum Server herstellen."));
    return m_server->connectToServer(accessCode);
}

bool Workplace::open() {
    beginStep(E_PEC_START_RESOURCE_INITIALISATION, tr("Ressourcen initialisieren."));
    PresetManager::getInstance();
    if (!checkMedia() || !startRenderer()) return false;

    beginStep(E_PEC_START_WINDOW_CREATION, tr("Fenster erstellen."));
    createWindow();

    beginStep(E_PEC_START_WORKSPACE, tr("Arbeitsplatz initialisieren."));
    createControllers();
    m_graphics->applyOptions(); // once the scene is built, shadows can't be switched off

    beginStep(E_PEC_START_RESOURCE_LOADING, tr("Ressourcen laden."));
    BaseController::tellAll(&BaseController::initData);

    beginStep(E_PEC_START_USER_INTERFACE, tr("GUI initialisieren"));
    BaseController::tellAll(&BaseController::initGui);
    createScene();

    beginStep(E_PEC_START_INTERACTION, tr("Interaktion initialisieren."));
    showWindow();
    return true;
}

bool Workplace::checkMedia() {
    for (const E_PathType type :
         {E_PT_FONTS, E_PT_OBJECTS, E_PT_SCRIPTS, E_PT_SHADER, E_PT_STATIC, E_PT_TEXTURES}) {
        const QString folder = ConfigManager::getPath(type);
        if (QFileInfo(folder).isDir()) continue;
        reportDamagedInstallation(folder);
        return false;
    }
    return true;
}

bool Workplace::startRenderer() {
    beginStep(E_PEC_START_GRAPHICS_ENGINE, tr("Grafik Engine starten."));
    OgreWidget::initOgre();
    if (!OgreWidget::hasRenderSystem()) {
        reportFailedStart(tr("Die 3D-Grafik lässt sich nicht starten. Bitte prüfen Sie, ob ein Grafiktreiber "
                             "mit OpenGL installiert ist. Näheres steht in der Logdatei in %1")
                              .arg(ConfigManager::getPath(E_PT_LOGS)));
        return false;
    }
    if (!RENDERHOST::ResourceLoader().loadResources()) {
        reportDamagedInstallation(
            tr("Näheres steht in der Logdatei in %1").arg(ConfigManager::getPath(E_PT_LOGS)));
        return false;
    }

    const PECSetter step(E_PEC_START_GRAPHICS_CHECK);
    m_graphics = new GraphicsController(this);
    connect(m_graphics, &GraphicsController::restartRequested, this, [this] { Q_EMIT endRequested(true); });
    return true;
}

void Workplace::createWindow() {
    WindowManager* const window = WindowManager::getInstance();
    window->setLog(LogManager::getInstance()->getActiveLog());
    window->init();
    m_scene = std::make_unique<RENDERHOST::SceneBuilder>(RENDER_WINDOW);
    GUI::BrenlixWaitingWidget::getInstance();

    const auto requestEnd = [this] { Q_EMIT endRequested(false); };
    connect(window, &WindowManager::applicationShutdown, this, requestEnd);
    connect(Actions::getInstance()->get(Actions::QUIT), &QAction::triggered, this, requestEnd);
}

void Workplace::createControllers() {
    m_projects = new PROJECTMANAGER::WorkSpaceManager(this);
    m_input = new InputController(this);
    new NavigationManager(this);
    m_window = new WindowController(this, *m_projects);
    new DockController(this);
    createPanelControllers(this);
    new ToolController(this);
    new OptionsManager(this, *m_projects, *m_server);
    new PROJECTMANAGER::PhotoController(this, *m_projects);
    m_webActions = new SCRIPTAPI::WebActionHandler(this, *m_projects);

    connect(WindowManager::getInstance(), &WindowManager::requestUserLogout, this,
            [this] { JobQueue::getInstance()->add([this] { m_server->logOut(*m_projects); }); });
    connect(ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler(),
            &ROZOZODOZERI::ApplicationStateHandler::userStateChanged, this, [this] {
                // Not at once: all pages load anew for the user first, and would then show what was open
                // before.
                QTimer::singleShot(0, this, &Workplace::performWaiting);
            });
}

void Workplace::createScene() {
    WorkSpace::getActiveWorkspace()->initScene();
    WORKBENCH::ConstructionSpace::getInstance()->initialize(); // it needs the overlays of the scene
    BaseController::tellAll(&BaseController::initScene);
    BaseController::tellAll(&BaseController::updateLanguage);
    m_projects->startEmptyProject();
}

void Workplace::showWindow() {
    WindowManager::getInstance()->setRenderEventHandler(m_input->getEventHandler());
    const PECSetter showing(E_PEC_START_MAIN_WINDOW);
    WindowManager::getInstance()->switchState(ServerController::isSignedIn() ? WindowManager::E_DS_RENDERVIEW
                                                                             : WindowManager::E_DS_WEBVIEW);
    m_window->showWindow();
    const PECSetter settingUp(E_PEC_START_WINDOW_SETUP);
    m_isOpen = true;
}

void Workplace::begin(const std::vector<Action>& actions) {
    m_graphics->showHint();
    JobQueue::getInstance()->setOpen(true);
    if (actions.empty()) m_projects->offerRestore();
    perform(actions);
}

void Workplace::perform(const std::vector<Action>& actions) {
    if (ServerController::isSignedIn() || std::none_of(actions.begin(), actions.end(), loadsProject))
        m_webActions->perform(actions);
    else
        m_waitingActions = actions;
}

void Workplace::performWaiting() {
    if (!ServerController::isSignedIn()) return;
    const std::vector<Action> actions = std::exchange(m_waitingActions, {});
    // Who has drawn something meanwhile goes on with that.
    if (!WorkSpace::getActiveWorkspace()->getProject()->isDirty(false)) perform(actions);
}

// The end

bool Workplace::mayClose() {
    return m_projects->mayClose();
}

std::vector<Action> Workplace::getActionsToResume() const {
    const QString project = m_projects->getIdToResume();
    if (project.isEmpty()) return {};
    return {{ActionType::LOAD, ActionTarget::PROJECT, project}};
}

bool Workplace::keepWork() {
    if (!m_isOpen) return true;
    if (JobQueue::getInstance()->isBusy())
        m_input->finishEditing(); // what is dragged into the view is part of the building meanwhile
    else
        BaseController::finishAllEditing();
    return m_projects->rescue() || !m_projects->hasUnsavedWork();
}

bool Workplace::mayLoseWork() {
    QDrag::cancel(); // one that is under way would keep mouse and keys from the box
    QMessageBox box(QMessageBox::Warning, tr("Ungespeicherte Änderungen"),
                    tr("Ihre Änderungen lassen sich nicht sichern. Bitte prüfen Sie, ob der Datenträger voll "
                       "ist. Wenn die Sitzung jetzt endet, gehen sie verloren."),
                    QMessageBox::Discard | QMessageBox::Cancel,
                    WindowManager::getInstance()->getMainWidget());
    box.button(QMessageBox::Discard)->setText(tr("Sitzung beenden"));
    box.button(QMessageBox::Cancel)->setText(tr("Weiterarbeiten"));
    box.setDefaultButton(QMessageBox::Cancel);
    return box.exec() == QMessageBox::Discard;
}

void Workplace::stopRendering() {
    WRAPPER::SceneRenderingManager::getInstance()->disableRendering();
    if (m_input) m_input->stop();
    WindowManager::getInstance()->setAutoUpdate(false, 0);
    WindowManager::getInstance()->setRenderEventHandler(nullptr);
}

void Workplace::stopWork() {
    JobQueue::getInstance()->setOpen(false);
    if (m_isOpen) stopRendering();
}

bool Workplace::rescue() {
    const bool isWritten = m_isOpen && m_projects->rescue(); // first: what follows may end the process
    stopWork();
    return isWritten && m_projects->rescue(); // without what was being dragged
}

Workplace::~Workplace() {
    JobQueue::getInstance()->setOpen(false);
    if (m_isOpen) {
        const PECSetter rendering(E_PEC_CLOSE_1);
        BaseController::finishAllEditing();
        stopRendering();
        const PECSetter window(E_PEC_CLOSE_2);
        m_window->storeGeometry();
        WindowManager::getInstance()->getMainWidget()->closeWindow();
    }
    const PECSetter server(E_PEC_CLOSE_3);
    m_server->disconnectFromServer();
    takeDownScene();
}

/// Without the event loop, which would bring timers and repaints for what is gone.
void Workplace::takeDownScene() {
    const PECSetter controllers(E_PEC_CLOSE_4);
    if (m_projects) WorkSpace::getActiveWorkspace()->clearUndoStack(0);
    if (m_isOpen) BaseController::tellAll(&BaseController::releaseScene);
    while (!children().isEmpty())
        delete children().last();

    const PECSetter resources(E_PEC_CLOSE_5);
    RENDERHOST::ResourceLoader().unloadResources();
    m_scene.reset();
    const PECSetter renderer(E_PEC_CLOSE_6);
    OgreWidget::quitOgre();

    const PECSetter window(E_PEC_CLOSE_7);
    if (WindowManager::hasInstance()) delete WindowManager::getInstance();
}

} // namespace Brenlix
