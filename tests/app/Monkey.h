#pragma once

#include "tests/app/Program.h"
#include "tests/support/Hand.h"

#include <QRandomGenerator>

class QAbstractSpinBox;

namespace Brenlix::TESTS {

/// A user without a plan. Each step is one thing that can be done in the window as it is: a gesture in the 3D
/// view, which may be disturbed half-way, a drop, an edit in a panel, a button. Questions get any answer.
///
/// The seed decides what is done, but the program's timers decide how far a held key gets: a run repeats only
/// roughly, and so each step is written into the diary before it is taken.
class Monkey {
public:
    Monkey(Program& program, unsigned int seed);

    void step();
    bool oneIn(int times) { return m_random.bounded(times) == 0; }

    static void note(const QString& line); ///< into the diary, which is the standard output

private:
    // What a step can be
    void click();
    void drag();
    void holdKeys();
    void drop();
    void moveCamera();
    void editPanel();
    void typeAndLeave(); ///< without the return key
    void pressButton();
    void changeMode();
    void undoOrRedo();
    void layImageUnder();

    void disturb();         ///< now and then
    void actAtOnce();       ///< before a pause has ended the edit of keys or a panel
    QWidget* turnToPanel(); ///< null where the mode has no such page
    void operate(QWidget& control);
    void enterNumber(QAbstractSpinBox& field);

    QPoint somewhere();   ///< in the view
    QPoint interesting(); ///< mostly on something that the mode works with
    void takeTool(std::initializer_list<Actions::Id> tools);
    void trigger(QAction& action); ///< by its button, if the user could

    Hand hand() const; ///< with the keys that are down
    void moveTo(const QPoint& pixel);
    void clickAt(const QPoint& pixel);
    void clickOn(QWidget& control);
    void press(Qt::MouseButton button);
    Qt::KeyboardModifiers modifiers() const;
    void bringWindowUp();
    void setKey(int key, bool down);
    void letGo(Qt::MouseButton button);
    void letGo(); ///< of all buttons and keys

    int between(int least, int most) { return m_random.bounded(least, most + 1); }
    template<typename List>
    auto anyOf(const List& list) {
        return *std::next(std::begin(list), m_random.bounded(int(std::size(list))));
    }
    template<typename Value>
    Value anyOf(std::initializer_list<Value> list) {
        return anyOf<std::initializer_list<Value>>(list);
    }

    Program& m_program;
    QWidget& m_view;
    QRandomGenerator m_random;
    QPoint m_pointer;
    Qt::MouseButtons m_buttons;
    QList<int> m_keys; ///< that are down
};

} // namespace Brenlix::TESTS
