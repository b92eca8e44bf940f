#include "app/window/WindowController.h"

#include "app/JobQueue.h"
#include "app/project/WorkSpaceManager.h"
#include "app/window/language.h"
#include "globals/settings/ConfigManager.h"
#include "gui/BrowserWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/WindowManager.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "rozozodozeri/EnvironmentThemeHandler.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/WebWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QGuiApplication>
#include <QScreen>
#include <QWebSettings>

namespace Brenlix {

using GUI::WindowManager;
using ROZOZODOZERI::UrlManager;
using namespace WORKBENCH;

namespace {

constexpr const char* WINDOW_GROUP = "Main_Window";
constexpr QSize FIRST_SIZE(1280, 800);

/// The stored place, or the nearest one where a screen of today shows all of the window.
QRect placeOnScreen(const QRect& stored) {
    const QScreen* const screen = stored.isValid() ? QGuiApplication::screenAt(stored.center()) : nullptr;
    const QRect free = (screen ? screen : QGuiApplication::primaryScreen())->availableGeometry();
    QRect place({}, (stored.isValid() ? stored.size() : FIRST_SIZE).boundedTo(free.size()));
    place.moveCenter(screen ? stored.center() : free.center());
    place.moveLeft(std::clamp(place.left(), free.left(), free.right() + 1 - place.width()));
    place.moveTop(std::clamp(place.top(), free.top(), free.bottom() + 1 - place.height()));
    return place;
}

} // namespace

WindowController::WindowController(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects)
    : BaseController(parent), m_projects(projects) {}

void WindowController::initGui() {
    fillMenu();
    fillTitleBar();

    m_projectList = new GUI::BrowserWidget(true, windowManager().getMainWidget(), QUrl());
    m_projectList->setObjectName(GUI::PROJECT_LIST);
    m_projectList->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    windowManager().addWidget(GUI::PROJECT_LIST, m_projectList, WindowManager::E_DS_MANAGEMENTVIEW,
                              WindowManager::E_DA_COLUMN_1, false, false);
    action(Actions::OPEN_PROJECT)->setChecked(true);

    connect(&windowManager(), &WindowManager::prepareDisplayStateChange, this, [] { finishAllEditing(); });
    connect(&windowManager(), &WindowManager::displayStateChanged, this,
            &WindowController::updateProjectList);
    connect(&m_projects, &PROJECTMANAGER::WorkSpaceManager::saveFinished, this, [this] {
        showProjectState();
        if (windowManager().getCurrentState() == WindowManager::E_DS_MANAGEMENTVIEW)
            m_projectList->getWebWidget()->refresh(); // which keeps the projects in their order
        if (windowManager().getCurrentState() == WindowManager::E_DS_WEBVIEW)
            windowManager().updateCurrentWebViews();
    });
    connect(&workSpace(), &WorkSpace::newProject, this, &WindowController::watchProject);
    connect(&workSpace(), &WorkSpace::workingModeChanged, this, &WindowController::showProjectState);
    connect(&workSpace(), &WorkSpace::lockLocked, this, &WindowController::enableSaving);
    connect(&workSpace(), &WorkSpace::lockReleased, this, &WindowController::enableSaving);
    watchProject();
}

void WindowController::fillMenu() {
    for (const Actions::Id id :
         {Actions::NEW_PROJECT, Actions::OPEN_PROJECT, Actions::SAVE, Actions::EXPORT_OBJ, Actions::OPTIONS,
          Actions::GRAPHICS, Actions::LANGUAGE, Actions::HELP, Actions::QUIT}) {
        windowManager().addAction(action(id));
        windowManager().getMainWidget()->addAction(action(id)); // its key works in every view
    }
    // These are jobs: their keys are also taken while the waiting dialog blocks the main window.
    for (const Actions::Id id : {Actions::NEW_PROJECT, Actions::SAVE, Actions::QUIT}) {
        action(id)->setShortcutContext(Qt::ApplicationShortcut);
        GUI::BrenlixWaitingWidget::getInstance()->addAction(action(id));
    }
    connect(action(Actions::OPEN_PROJECT), &QAction::triggered, this, &WindowController::showProjectList);
    connect(action(Actions::HELP), &QAction::triggered, &windowManager(),
            &WindowManager::handleShowHelpRequest);
    connectJob(Actions::LANGUAGE, [this] { switchLanguage(); });
}

void WindowController::fillTitleBar() {
    const RedoUndoManager& steps = *workSpace().getRedoUndoManager();
    for (QAction* const each : {action(Actions::QUICK_SAVE), steps.getUndoAction(), steps.getRedoAction(),
                                GUI::GuiElementFactory::generateSeparatorAction(this, "main_menu-seperator"),
                                action(Actions::PHOTO), action(Actions::PANORAMA)})
        windowManager().addActionForRenderWidget(each);
}

// The project

void WindowController::watchProject() {
    const Project* const project = workSpace().getProject().get();
    connect(project, &Project::projectDirty, this, &WindowController::showProjectState);
    connect(project, &Project::projectClean, this, &WindowController::showProjectState);
}

void WindowController::showProjectState() {
    const ProjectPtr project = workSpace().getProject();
    const bool isDirty = project->isDirty(false);
    windowManager().setMainWindowTitle("brenlix - " + project->getProjectFileName() + (isDirty ? " *" : ""));
    enableSaving();
}

void WindowController::enableSaving() {
    const bool isDirty = workSpace().getProject()->isDirty(false);
    action(Actions::QUICK_SAVE)->setEnabled(isDirty);
    action(Actions::SAVE)->setEnabled(isDirty || workSpace().isLocked()); // for the change that is under way
}

void WindowController::showProjectList() {
    const bool wasInMenu = windowManager().getCurrentState() == WindowManager::E_DS_MANAGEMENTVIEW;
    showMenuPage(GUI::PROJECT_LIST, m_projectList);
    if (wasInMenu || m_projectList->getWebWidget()->isModified())
        loadProjectList(); // or else the switch of the view has done it
}

void WindowController::updateProjectList() {
    QWebSettings::clearMemoryCaches(); // or the pictures of earlier lists, also in the portal, would pile up
    if (!m_projectList->getWebWidget()->isModified()) loadProjectList(); // or feedback is being written there
}

void WindowController::loadProjectList() {
    if (windowManager().getCurrentState() == WindowManager::E_DS_MANAGEMENTVIEW)
        m_projectList->getWebWidget()->load(UrlManager::getInstance()->getUrl(UrlManager::E_UT_PROJECT_LIST));
}

// The language

void WindowController::switchLanguage() {
    ConfigManager& config = *ConfigManager::getInstance();
    config.setPrefferedLang(config.getPrefferedLang() == "de" ? "en" : "de");
    applyLanguage();
    ROZOZODOZERI::EnvironmentThemeHandler().refreshEnvironments(); // their names come from the server
    ROZOZODOZERI::ModelHandler().refreshModels();
    tellAll(&BaseController::updateLanguage);
}

void WindowController::updateLanguage() {
    Actions::getInstance()->updateLanguage();
    windowManager().updateLanguage();
    ConstructionSpace::getInstance()->updateLanguage();
    showProjectState();
    updateProjectList();
}

// The place on the screen

void WindowController::showWindow() {
    const ConfigManager& config = *ConfigManager::getInstance();
    GUI::MainFrame* const frame = windowManager().getMainWidget();
    frame->setGeometry(placeOnScreen(config.getSetting(WINDOW_GROUP, "Geometry").toRect()));
    windowManager().showMainWindow();
    if (config.getSetting(WINDOW_GROUP, "Maximized").toBool()) frame->setMaximized(true);
}

void WindowController::storeGeometry() const {
    const GUI::MainFrame& frame = *windowManager().getMainWidget();
    const QRect normal = frame.isMax() ? QRect(frame.getNormPos(), frame.getNormSize()) : frame.geometry();
    ConfigManager::getInstance()->setSetting(WINDOW_GROUP, "Geometry", normal);
    ConfigManager::getInstance()->setSetting(WINDOW_GROUP, "Maximized", frame.isMax());
}

} // namespace Brenlix
