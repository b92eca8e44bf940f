#include "tests/app/Program.h"

#include "app/window/language.h"
#include "globals/settings/ConfigManager.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/transport/TimeLimits.h"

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
    window().gotoTab(mode); // the menu has the first one
}

void Program::click(const QPoint& place) {
    QWidget* const view = window().getRenderWidget();
    const QPoint position = view->rect().center() + place;
    QMouseEvent move(QEvent::MouseMove, position, Qt::NoButton, Qt::NoButton, Qt::NoModifier);
    QCoreApplication::sendEvent(view, &move);
    QTest::mouseClick(view, Qt::LeftButton, {}, position);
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
