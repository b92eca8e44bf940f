#include "tests/app/Program.h"

#include "app/window/language.h"
#include "globals/settings/ConfigManager.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "tests/support/Hand.h"

#include <QInputDialog>
#include <QTest>

#include <stdexcept>

namespace Brenlix::TESTS {

using WORKBENCH::WorkSpace;

Program::Program() {
    qApp->installEventFilter(this);
    ConfigManager::getInstance()->setPrefferedLang("de");
    applyLanguage();
    ROZOZODOZERI::timeLimits().brief = 60000; // a server on a busy machine isn't dead
    if (!workplace.connectToServer({}) || !workplace.open())
        throw std::runtime_error("The start has failed.");
    workplace.begin({});
    if (!QTest::qWaitForWindowExposed(window().getMainWidget(), 60000))
        throw std::runtime_error("The window does not appear.");
    QCoreApplication::processEvents();
}

bool Program::eventFilter(QObject* watched, QEvent* event) {
    if (auto* const dialog = event->type() == QEvent::Show ? qobject_cast<QInputDialog*>(watched) : nullptr)
        QTimer::singleShot(0, dialog, [this, dialog] {
            dialog->setTextValue(projectName);
            dialog->done(!projectName.isEmpty());
        });
    return false;
}

void Program::chooseMode(WorkSpace::E_WorkingMode mode) {
    const auto tabs = window().getMainWidget()->findChildren<QWidget*>("main_menu-tab_render");
    Hand().click(tabs.at(mode - WorkSpace::E_WM_FLOORPLAN));
}

void Program::click(const QPoint& place) {
    QWidget* const view = window().getRenderWidget();
    Hand().click(view, view->rect().center() + place);
}

void Program::drawRoom() {
    for (const QPoint& corner : {QPoint(-120, -90), {120, -90}, {120, 90}, {-120, 90}, {-120, -90}})
        click(corner);
}

void Program::buildRoom() {
    drawRoom();
    chooseMode(WorkSpace::E_WM_OBJECTS);
    if (project().getNumRooms() != 1) throw std::runtime_error("The room can't be built.");
}

} // namespace Brenlix::TESTS
