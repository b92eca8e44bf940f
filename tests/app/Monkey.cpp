#include "tests/app/Monkey.h"

#include "app/JobQueue.h"
#include "base/scene/Light.h"
#include "gui/DockContainerWidget.h"
#include "gui/controls/SectionHeader.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/UrlManager.h"
#include "tests/gui/sliders.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QAbstractItemView>
#include <QAbstractSlider>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QDir>
#include <QFileDialog>
#include <QLineEdit>
#include <QMetaEnum>
#include <QMimeData>
#include <QScrollBar>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

#include <iostream>

namespace Brenlix::TESTS {

using BASE::Vector3;
using ROZOZODOZERI::UrlManager;
using WORKBENCH::WorkSpace;

namespace {

constexpr int PAUSE_MS = 70;     ///< as long as one looks at what has come up
constexpr int FOLDING_MS = 1000; ///< of the highest section of a panel

constexpr int MODELS[] = {1001, 1003, 1006, 1008, 1016, 1019, 1026, 1026, 1027,
                          1028, 1030, 1031, 1031, 1032, 1033, 1033, 1034};
constexpr int MATERIALS[] = {253, 302, 491, 492, 2001, 2004, 2008, 2012, 2015};

WorkSpace::E_WorkingMode mode() {
    return Program::workSpace().getWorkingMode();
}

std::vector<Vector3> placesInPlan() {
    const auto corners = WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct()->getPositions();
    std::vector<Vector3> places;
    for (size_t index = 0; index < corners.size(); ++index) {
        const BASE::Vector2 corner = corners[index], next = corners[(index + 1) % corners.size()];
        places.emplace_back(corner.x(), 0, corner.y());
        places.emplace_back((corner.x() + next.x()) / 2, 0, (corner.y() + next.y()) / 2);
    }
    return places;
}

/// Of the lights for the tool that moves them, else of the objects.
std::vector<Vector3> placesInRoom() {
    std::vector<Vector3> places;
    const SmartPtr<MODEL::Floorplan> floorplan = Program::project().getFloorplan(0);
    if (!floorplan) return places;
    if (Program::workSpace().getInputUsageHint() == WorkSpace::E_IU_MOVE_LIGHT) {
        for (const SmartPtr<BASE::Light>& light : floorplan->getLights())
            places.push_back(light->getPosition());
        return places;
    }
    MODEL::ModelParser parser(floorplan);
    parser.parse();
    for (const auto& object : parser.getFoundObjects())
        places.push_back((object->getWorldMin() + object->getWorldMax()) * 0.5f);
    return places;
}

bool isOffered(const QAction& action) {
    const QList<QWidget*> places = action.associatedWidgets();
    return action.isEnabled() && std::any_of(places.begin(), places.end(), [](const QWidget* place) {
               return place->isVisible() && !place->isWindow();
           });
}

bool isControl(const QWidget* widget) {
    if (!widget->isVisible() || !widget->isEnabled() || qobject_cast<const QScrollBar*>(widget)) return false;
    if (qobject_cast<const QAbstractSpinBox*>(widget->parent())) return false;
    return widget->inherits("QAbstractButton") || widget->inherits("QAbstractSlider") ||
           widget->inherits("QAbstractSpinBox") || widget->inherits("QComboBox") ||
           widget->inherits("QLineEdit");
}

bool foldsSection(const QWidget* control) {
    const auto* const header = qobject_cast<const GUI::SectionHeader*>(control);
    return header && header->isChecked();
}

QString textOf(const QPoint& pixel) {
    return QString("%1,%2").arg(pixel.x()).arg(pixel.y());
}

} // namespace

Monkey::Monkey(Program& program, unsigned int seed)
    : m_program(program), m_view(*Program::window().getRenderWidget()), m_random(seed) {
    // It never gets out: the next thing that it does is as after a new start.
    QObject::connect(&program.workplace, &Workplace::endRequested, &program.workplace, [&program] {
        JobQueue::getInstance()->add([&program] { program.workplace.mayClose(); });
    });
}

void Monkey::note(const QString& line) {
    std::cout << qPrintable(line) << std::endl;
}

void Monkey::step() {
    const struct {
        void (Monkey::*take)();
        int weights[3]; ///< by mode
    } steps[] = {
        {&Monkey::click, {20, 10, 12}},      {&Monkey::drag, {15, 6, 20}},
        {&Monkey::holdKeys, {6, 1, 10}},     {&Monkey::drop, {1, 25, 16}},
        {&Monkey::moveCamera, {2, 3, 3}},    {&Monkey::editPanel, {20, 15, 20}},
        {&Monkey::pressButton, {6, 4, 5}},   {&Monkey::changeMode, {16, 12, 4}},
        {&Monkey::undoOrRedo, {10, 10, 10}}, {&Monkey::layImageUnder, {1, 0, 0}},
        {&Monkey::typeAndLeave, {2, 2, 2}},
    };
    std::vector<void (Monkey::*)()> lots;
    for (const auto& [take, weights] : steps)
        lots.insert(lots.end(), size_t(weights[mode() - WorkSpace::E_WM_FLOORPLAN]), take);

    const auto answer = [this] { return oneIn(3) ? QMessageBox::No : QMessageBox::Yes; };
    m_program.messageBoxes.answer({answer(), answer(), answer()});
    QApplication::setActiveWindow(Program::window().getMainWidget()); // as a window manager does after a box
    QEvent enter(QEvent::Enter), leave(QEvent::Leave);
    QApplication::sendEvent(&m_view, &enter);
    (this->*anyOf(lots))();
    letGo();
    QApplication::sendEvent(&m_view, &leave); // or the drawing tool would still be at work
    for (const QString& title : m_program.messageBoxes.takeTitles())
        note("  box " + title);
}

// In the view

void Monkey::click() {
    takeTool({Actions::DRAW_WALLS, Actions::DRAW_WALLS, Actions::SELECT_WALL_POINT,
              Actions::DELETE_WALL_POINT, Actions::SELECT_SURFACE, Actions::REMOVE_MATERIAL,
              Actions::SELECT_OBJECT, Actions::SELECT_OBJECT, Actions::DELETE_OBJECT});
    if (oneIn(8)) setKey(anyOf({Qt::Key_Control, Qt::Key_Shift}), true);
    clickAt(interesting());
    if (oneIn(6)) {
        note("  and again");
        press(Qt::LeftButton);
        hand().hold();
        if (oneIn(3)) moveTo(interesting());
    }
    letGo();
    disturb();
    if (oneIn(3)) click();
}

void Monkey::drag() {
    takeTool({Actions::SELECT_WALL_POINT, Actions::SELECT_WALL_POINT, Actions::MOVE_IMAGE,
              Actions::SCALE_IMAGE, Actions::MOVE_LIGHT, Actions::MOVE_OBJECT, Actions::MOVE_OBJECT,
              Actions::MOVE_OBJECT, Actions::ROTATE_OBJECT, Actions::SCALE_OBJECT});
    const QPoint from = interesting();
    const QPoint to = oneIn(3) ? interesting() : from + QPoint(between(-50, 50), between(-50, 50));
    note(QString("  drag %1 to %2").arg(textOf(from), textOf(to)));
    moveTo(from);
    press(Qt::LeftButton);
    moveTo((from + to) / 2);
    if (oneIn(3)) setKey(anyOf({Qt::Key_Control, Qt::Key_Shift, Qt::Key_Alt}), true);
    disturb();
    moveTo(to);
}

void Monkey::holdKeys() {
    takeTool({Actions::SELECT_WALL_POINT, Actions::MOVE_IMAGE, Actions::SCALE_IMAGE, Actions::MOVE_OBJECT,
              Actions::ROTATE_OBJECT, Actions::SCALE_OBJECT});
    m_view.setFocus();
    if (oneIn(2)) clickAt(interesting()); // keys move what is selected
    if (oneIn(3)) setKey(anyOf({Qt::Key_Control, Qt::Key_Shift}), true);
    for (int keys = between(1, 2); keys > 0; --keys) {
        setKey(anyOf({Qt::Key_Left, Qt::Key_Right, Qt::Key_Up, Qt::Key_Down, Qt::Key_Plus, Qt::Key_Minus}),
               true);
        QTest::qWait(between(0, 2 * PAUSE_MS));
        if (oneIn(2)) letGo();
        disturb();
    }
    if (oneIn(5)) actAtOnce();
}

void Monkey::drop() {
    const bool isModel = (mode() == WorkSpace::E_WM_OBJECTS) != oneIn(20);
    const int id = isModel ? anyOf(MODELS) : anyOf(MATERIALS);
    QMimeData data;
    data.setUrls({UrlManager::getInstance()->getUrl(
        isModel ? UrlManager::E_UT_MODEL : UrlManager::E_UT_MATERIAL, QString::number(id))});
    const auto send = [&](auto&& event) {
        return QApplication::sendEvent(&m_view, &event) && event.isAccepted();
    };
    const auto hover = [&](Qt::KeyboardModifiers keys) {
        return send(QDragMoveEvent(m_pointer, Qt::CopyAction, &data, Qt::LeftButton, keys));
    };
    note(QString("  bring %1").arg(id));
    if (!send(QDragEnterEvent(somewhere(), Qt::CopyAction, &data, Qt::LeftButton, {}))) return;

    // Like a user, it looks for a place that takes the thing.
    bool isWelcome = false;
    for (int tries = 0; tries < 12 && !isWelcome; ++tries) {
        m_pointer = oneIn(2) ? interesting() : somewhere();
        isWelcome = hover({}) && hover({});
        if (isWelcome && oneIn(6)) {
            note("  mark " + textOf(m_pointer));
            hover(Qt::AltModifier);
            isWelcome = false;
        }
    }
    if (isWelcome && !oneIn(10)) {
        note("  drop at " + textOf(m_pointer));
        send(QDropEvent(m_pointer, Qt::CopyAction, &data, Qt::LeftButton, {}));
    } else {
        send(QDragLeaveEvent());
    }
}

void Monkey::moveCamera() {
    if (!oneIn(3)) return trigger(Program::action(Actions::RESET_CAMERA));
    note("  look around");
    moveTo(somewhere());
    QWheelEvent wheel(m_pointer, m_view.mapToGlobal(m_pointer), {}, {0, anyOf({-120, 120})}, {}, {},
                      Qt::NoScrollPhase, false);
    QApplication::sendEvent(&m_view, &wheel);
    press(Qt::RightButton);
    moveTo(m_pointer + QPoint(between(-30, 30), between(-30, 30)));
    disturb();
}

void Monkey::disturb() {
    switch (between(0, 20)) {
    case 0:
        return setKey(Qt::Key_Escape, true);
    case 1:
        note("  another window comes up");
        m_buttons = {}; // it gets the releases
        Hand::letSlip();
        m_keys.clear();
        return QApplication::setActiveWindow(nullptr);
    case 2:
        note("  right button");
        return press(Qt::RightButton);
    case 3:
        return setKey(anyOf({Qt::Key_Space, Qt::Key_Up, Qt::Key_W}), true);
    case 4:
        return undoOrRedo();
    case 5:
        return trigger(Program::action(anyOf({Actions::DELETE_SELECTION, Actions::RENDER_NOW})));
    case 6:
        note("  time for the autosave");
        return m_program.projects().autosave();
    case 7:
        if (mode() != WorkSpace::E_WM_FLOORPLAN) trigger(Program::action(Actions::QUICK_SAVE));
        return;
    case 8: { // in the middle of a gesture, or right after it
        const Qt::Key key =
            mode() == WorkSpace::E_WM_FLOORPLAN ? Qt::Key_Z : anyOf({Qt::Key_S, Qt::Key_Z, Qt::Key_Y});
        note(QString("  key Ctrl+%1").arg(QChar(key)));
        bringWindowUp();
        return QTest::keyClick(&m_view, key, Qt::ControlModifier);
    }
    }
}

void Monkey::actAtOnce() {
    (this->*anyOf({&Monkey::undoOrRedo, &Monkey::click, &Monkey::drag, &Monkey::drop, &Monkey::editPanel,
                   &Monkey::pressButton, &Monkey::changeMode}))();
}

// Around the view

QWidget* Monkey::turnToPanel() {
    auto& dock = *qobject_cast<GUI::DockContainerWidget*>(Program::window().getWidget(GUI::RIGHT_DOCK));
    const char* const name =
        mode() == WorkSpace::E_WM_FLOORPLAN
            ? GUI::FLOORPLAN_PAGE
            : anyOf({GUI::OBJECT_PAGE, GUI::OBJECT_PAGE, GUI::LIGHT_PAGE, GUI::LIGHT_PAGE, GUI::SUN_PAGE});
    QWidget* const tab = dock.getButtonForWidget(name);
    if (dock.getActiveWidgetId() != name && tab && tab->isVisible()) clickOn(*tab);
    return dock.getActiveWidgetId() == name ? dock.getWidget(name) : nullptr;
}

void Monkey::editPanel() {
    const QWidget* const panel = turnToPanel();
    if (!panel) return;
    for (int edits = between(1, 3); edits > 0; --edits) {
        QCoreApplication::processEvents();
        QList<QWidget*> controls;
        for (QWidget* const widget : panel->findChildren<QWidget*>())
            if (isControl(widget) && (!foldsSection(widget) || oneIn(20))) controls << widget;
        if (!controls.isEmpty()) operate(*anyOf(controls));
    }
    if (oneIn(3)) actAtOnce();
    m_view.setFocus();
}

void Monkey::typeAndLeave() {
    const QWidget* const panel = turnToPanel();
    QList<QAbstractSpinBox*> fields;
    if (panel)
        for (auto* const field : panel->findChildren<QAbstractSpinBox*>())
            if (isControl(field)) fields << field;
    if (fields.isEmpty()) return;

    QAbstractSpinBox& field = *anyOf(fields);
    const QString number = QString::number(between(1, 400));
    const bool quits = oneIn(3);
    note(QString("  type %1 and %2").arg(number, quits ? "quit" : "save"));
    clickOn(field);
    QTest::keyClicks(&field, number);
    if (quits)
        m_program.messageBoxes.answer({anyOf({QMessageBox::Save, QMessageBox::Discard, QMessageBox::Cancel}),
                                       QMessageBox::Yes, QMessageBox::Yes});
    QTest::keyClick(&field, quits ? Qt::Key_Q : Qt::Key_S, Qt::ControlModifier);
    EXPECT_NE(field.text().toStdString(), number.toStdString()) << "it was never entered";
}

void Monkey::operate(QWidget& control) {
    note(QString("  %1 '%2' in '%3'")
             .arg(control.metaObject()->className(), control.objectName(), control.parent()->objectName()));
    if (auto* const slider = qobject_cast<QSlider*>(&control))
        return hand().drag(slider, handleOf(slider),
                           {between(0, slider->width() - 1), between(0, slider->height() - 1)});
    clickOn(control);
    if (qobject_cast<GUI::SectionHeader*>(&control)) return QTest::qWait(FOLDING_MS);
    if (qobject_cast<QAbstractButton*>(&control) || qobject_cast<QAbstractSlider*>(&control)) return;
    if (auto* const field = qobject_cast<QAbstractSpinBox*>(&control)) return enterNumber(*field);
    if (qobject_cast<QComboBox*>(&control)) {
        const QWidget* const popup = QApplication::activePopupWidget();
        QWidget* const list = popup ? popup->findChild<QAbstractItemView*>() : nullptr;
        if (!list) return;
        QTest::keyClick(list, anyOf({Qt::Key_Up, Qt::Key_Down}));
        return QTest::keyClick(list, anyOf({Qt::Key_Return, Qt::Key_Return, Qt::Key_Escape}));
    }
    QTest::keyClicks(&control, anyOf({"a", " ", "<&\"", "Wall_1"}));
    QTest::keyClick(&control, Qt::Key_Return);
}

void Monkey::enterNumber(QAbstractSpinBox& field) {
    if (oneIn(3)) return QTest::keyClick(&field, anyOf({Qt::Key_Up, Qt::Key_Down, Qt::Key_PageUp}));
    const int number = anyOf({0, between(1, 9), between(10, 99), between(100, 400), between(-400, 0), 99999});
    note(QString("  type %1").arg(number));
    QTest::keyClicks(&field, QString::number(number));
    if (!oneIn(4)) QTest::keyClick(&field, Qt::Key_Return);
}

void Monkey::pressButton() {
    std::vector<Actions::Id> offered;
    for (int id = Actions::FLY; id < Actions::NUM_ACTIONS; ++id)
        if (id != Actions::LOAD_IMAGE && isOffered(Program::action(Actions::Id(id))))
            offered.push_back(Actions::Id(id));
    if (!offered.empty()) trigger(Program::action(anyOf(offered)));
}

void Monkey::changeMode() {
    const auto next =
        anyOf({WorkSpace::E_WM_FLOORPLAN, WorkSpace::E_WM_WALLS_AND_FLOORS, WorkSpace::E_WM_OBJECTS});
    if (next == mode()) return changeMode();
    note(QString("  mode %1").arg(next));
    Program::chooseMode(next);
}

void Monkey::undoOrRedo() {
    const WORKBENCH::RedoUndoManager& history = *Program::workSpace().getRedoUndoManager();
    for (int times = between(1, oneIn(5) ? 30 : 3); times > 0; --times) {
        const bool redoes = history.canRedo() && oneIn(2);
        QAction& action = redoes ? *history.getRedoAction() : *history.getUndoAction();
        if (!action.isEnabled()) return;
        note(redoes ? "  redo " + history.redoText() : "  undo " + history.undoText());
        trigger(action);
    }
}

void Monkey::layImageUnder() {
    QImage image(between(1, 300), between(1, 300), QImage::Format_RGB32);
    image.fill(Qt::gray);
    const QString path = QDir::temp().filePath("plan.png");
    image.save(path);

    QTimer user;
    user.callOnTimeout([&path] {
        if (auto* const dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget())) {
            dialog->findChild<QLineEdit*>("fileNameEdit")->setText(path);
            static_cast<QDialog*>(dialog)->accept();
        }
    });
    user.start(PAUSE_MS);
    trigger(Program::action(Actions::LOAD_IMAGE));
}

void Monkey::takeTool(std::initializer_list<Actions::Id> tools) {
    std::vector<Actions::Id> offered;
    std::copy_if(tools.begin(), tools.end(), std::back_inserter(offered),
                 [](Actions::Id id) { return isOffered(Program::action(id)); });
    if (!offered.empty() && !oneIn(4)) trigger(Program::action(anyOf(offered)));
}

void Monkey::trigger(QAction& action) {
    if (!isOffered(action)) return;
    note("  " + action.objectName());
    const auto buttons = Program::window().getMainWidget()->findChildren<QToolButton*>();
    const auto button = std::find_if(buttons.begin(), buttons.end(), [&action](const QToolButton* each) {
        return each->isVisible() && each->defaultAction() == &action;
    });
    if (button == buttons.end() || m_buttons) return action.trigger(); // by its key
    bool isTaken = false;
    const QObject ear;
    QObject::connect(&action, &QAction::triggered, &ear, [&isTaken] { isTaken = true; });
    clickOn(**button);
    EXPECT_TRUE(isTaken) << "a lost click on " << action.objectName().toStdString();
}

void Monkey::clickOn(QWidget& control) {
    if (oneIn(2)) {
        bringWindowUp();
        return hand().click(&control);
    }
    // With a steady hand. A move would press a button anew that has forgotten it.
    hand().moveTo(&control, control.rect().center());
    press(Qt::LeftButton);
    QTest::qWait(Hand::PRESS_MS);
    letGo(Qt::LeftButton);
}

// Hands

QPoint Monkey::somewhere() {
    return {between(0, m_view.width() - 1), between(0, m_view.height() - 1)};
}

QPoint Monkey::interesting() {
    const std::vector<Vector3> places = mode() == WorkSpace::E_WM_FLOORPLAN ? placesInPlan() : placesInRoom();
    double x = 0, y = 0;
    if (places.empty() || oneIn(4)) return (somewhere() + m_view.rect().center()) / 2;
    WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen(anyOf(places), x, y);
    return QRectF(m_view.rect()).contains(x, y) ? QPointF(x, y).toPoint() : somewhere();
}

Hand Monkey::hand() const {
    return Hand(modifiers());
}

void Monkey::moveTo(const QPoint& pixel) {
    m_pointer = pixel;
    hand().moveTo(&m_view, pixel);
}

void Monkey::press(Qt::MouseButton button) {
    if (m_buttons & button) return;
    bringWindowUp();
    m_buttons |= button;
    hand().press(button);
}

void Monkey::clickAt(const QPoint& pixel) {
    note("  click " + textOf(pixel));
    m_pointer = pixel;
    bringWindowUp();
    hand().click(&m_view, pixel);
}

Qt::KeyboardModifiers Monkey::modifiers() const {
    Qt::KeyboardModifiers held;
    held.setFlag(Qt::ShiftModifier, m_keys.contains(Qt::Key_Shift));
    held.setFlag(Qt::ControlModifier, m_keys.contains(Qt::Key_Control));
    held.setFlag(Qt::AltModifier, m_keys.contains(Qt::Key_Alt));
    return held;
}

/// In a window that isn't up, nobody presses anything.
void Monkey::bringWindowUp() {
    if (!QApplication::activeWindow()) QApplication::setActiveWindow(Program::window().getMainWidget());
}

void Monkey::setKey(int key, bool down) {
    if (m_keys.contains(key) == down) return;
    if (down) {
        note(QString("  key %1").arg(QMetaEnum::fromType<Qt::Key>().valueToKey(key)));
        bringWindowUp();
    }
    QKeyEvent event(down ? QEvent::KeyPress : QEvent::KeyRelease, key, modifiers(), quint32(key), 0, 0);
    if (down)
        m_keys << key;
    else
        m_keys.removeOne(key);
    QApplication::sendEvent(&m_view, &event);
}

void Monkey::letGo(Qt::MouseButton button) {
    if (!(m_buttons & button)) return;
    m_buttons &= ~button;
    hand().release(button);
}

void Monkey::letGo() {
    letGo(Qt::LeftButton);
    letGo(Qt::RightButton);
    while (!m_keys.isEmpty())
        setKey(anyOf(m_keys), false);
}

} // namespace Brenlix::TESTS
