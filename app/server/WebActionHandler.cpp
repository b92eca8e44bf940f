#include "app/server/WebActionHandler.h"

#include "app/JobQueue.h"
#include "app/project/WorkSpaceManager.h"
#include "app/window/DockController.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "gui/DockContainerWidget.h"
#include "gui/WindowManager.h"
#include "gui/widgetNames.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/ModelHandler.h"

#include <map>

namespace Brenlix::SCRIPTAPI {

using namespace ROZOZODOZERI;

namespace {

const std::map<QString, Actions::Id> MENU_PAGES = {{GUI::PROJECT_LIST, Actions::OPEN_PROJECT},
                                                   {GUI::GENERAL_OPTIONS, Actions::OPTIONS},
                                                   {GUI::GRAPHIC_OPTIONS, Actions::GRAPHICS}};

} // namespace

WebActionHandler::WebActionHandler(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects)
    : BaseController(parent), m_projects(projects) {
    connect(ConnectionManager::getInstance(), &ConnectionManager::actionsReceived, this,
            &WebActionHandler::perform);
}

void WebActionHandler::perform(const std::vector<Action>& actions) {
    for (const Action& request : actions)
        JobQueue::getInstance()->add([this, request] {
            const PECScopedPusher step(E_PEC_PROCESS_ACTION_0);
            if (!process(request))
                logWarning(QString("Skipped an action of type %1 on target %2 with the path \"%3\".")
                               .arg(int(request.type))
                               .arg(int(request.target))
                               .arg(request.path));
        });
}

bool WebActionHandler::process(const Action& request) {
    const auto is = [&request](ActionType type, ActionTarget target) {
        return request.type == type && request.target == target;
    };
    if (is(ActionType::NEW, ActionTarget::PROJECT)) {
        m_projects.newProject();
    } else if (is(ActionType::LOAD, ActionTarget::PROJECT)) {
        m_projects.loadProject(request.path);
    } else if (is(ActionType::LOAD, ActionTarget::MODEL)) {
        ModelHandler().startDownloadModel(ModelHandler().getModelMetaData(request.path));
    } else if (is(ActionType::LOAD, ActionTarget::MATERIAL)) {
        MaterialHandler().startDownloadMaterial(MaterialHandler().getMaterialMetaData(request.path));
    } else {
        return (is(ActionType::OPEN, ActionTarget::DIALOG) || is(ActionType::OPEN, ActionTarget::DOCK)) &&
               showWidget(request.path);
    }
    return true;
}

bool WebActionHandler::showWidget(const QString& name) {
    if (rightDock()->hasWidget(name)) return DockController::showPage(name);
    const auto page = MENU_PAGES.find(name);
    if (page == MENU_PAGES.end()) return windowManager().switchAndShow(name);
    action(page->second)->trigger();
    return true;
}

} // namespace Brenlix::SCRIPTAPI
