#include "app/BaseController.h"

#include "app/JobQueue.h"
#include "gui/DockContainerWidget.h"
#include "gui/WindowManager.h"
#include "gui/controls/Gesture.h"
#include "gui/controls/enterFocusedField.h"
#include "gui/widgetNames.h"
#include "workbench/WorkSpace.h"

#include <algorithm>

namespace Brenlix {

BaseController::BaseController(QObject* parent) : QObject(parent) {
    s_all.push_back(this);
}

BaseController::~BaseController() {
    s_all.erase(std::find(s_all.begin(), s_all.end(), this));
}

void BaseController::tellAll(void (BaseController::*event)()) {
    for (BaseController* const controller : s_all)
        (controller->*event)();
}

void BaseController::finishAllEditing() {
    GUI::enterFocusedField();
    GUI::Gesture::finishOpen(); // before the tool in the 3D view, which was there when it began
    tellAll(&BaseController::finishEditing);
}

WORKBENCH::WorkSpace& BaseController::workSpace() {
    return *WORKBENCH::WorkSpace::getActiveWorkspace();
}

GUI::WindowManager& BaseController::windowManager() {
    return *GUI::WindowManager::getInstance();
}

GUI::DockContainerWidget* BaseController::rightDock() {
    return qobject_cast<GUI::DockContainerWidget*>(windowManager().getWidget(GUI::RIGHT_DOCK));
}

void BaseController::addPage(const QString& name, QWidget* page) {
    rightDock()->addWidget(name, page, true, false, {});
}

void BaseController::showMenuPage(const QString& id, QWidget* page) {
    using GUI::WindowManager;
    windowManager().switchState(WindowManager::E_DS_MANAGEMENTVIEW);
    if (!windowManager().hasWidget(id))
        windowManager().addWidget(id, page, WindowManager::E_DS_MANAGEMENTVIEW, WindowManager::E_DA_COLUMN_1,
                                  false, false);
}

void BaseController::connectJob(Actions::Id id, const std::function<void()>& job) {
    connect(action(id), &QAction::triggered, this, [job] { JobQueue::getInstance()->add(job); });
}

void BaseController::showChange() {
    workSpace().handleManipulation(true);
}

} // namespace Brenlix
