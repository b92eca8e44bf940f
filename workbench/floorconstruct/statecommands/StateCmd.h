#pragma once

#include "workbench/floorconstruct/panel/GuiStateDelegate.h"

#include <QUndoCommand>
#include <QVariant>
#include <map>
#include <utility>

namespace Brenlix::STATECOMMANDS {

/// Lets the floor-plan panel follow undo and redo: sends it values from before or after an edit, in the order
/// of the enumeration `State`. It changes neither the drawing nor the scene.
template<typename State>
class StateCmd : public QUndoCommand {
public:
    // The first value that a state is given counts for both sides. What is no state is ignored.
    void setPreState(State state, const QVariant& value) {
        if (Values* values = enter(state, value)) values->pre = value;
    }
    void setPostState(State state, const QVariant& value) {
        if (Values* values = enter(state, value)) values->post = value;
    }

    void undo() override { setStates(&Values::pre); }
    void redo() override { setStates(&Values::post); }

protected:
    using Delegate = FLOORCONSTRUCT::GuiStateDelegate;

    struct Sender {
        void (*send)(Delegate& panel, const QVariant& value);
        /// Whether the state is worth sending; null for always.
        bool (*differ)(const QVariant& pre, const QVariant& post) = nullptr;
    };
    using Senders = std::map<State, Sender>;

    /// The table has to outlive the command.
    StateCmd(Delegate* panel, const Senders& senders) : m_panel(panel), m_senders(senders) {}

    /// A sender for a value that goes to one operation of the delegate.
    template<typename T, void (Delegate::*changed)(T)>
    static void sendAs(Delegate& panel, const QVariant& value) {
        (panel.*changed)(value.value<T>());
    }
    /// A sender for the flag that tells whether the element is selected.
    template<void (Delegate::*selected)()>
    static void sendSelection(Delegate& panel, const QVariant& value) {
        (panel.*(value.toBool() ? selected : &Delegate::constructVoidSelection))();
    }

private:
    struct Values {
        QVariant pre, post;
    };

    Values* enter(State state, const QVariant& value) {
        if (!m_senders.count(state)) return nullptr;
        return &m_states.try_emplace(state, Values{value, value}).first->second;
    }
    void setStates(QVariant Values::*side) {
        for (const auto& [state, values] : m_states) {
            const Sender& sender = m_senders.at(state);
            if (!sender.differ || sender.differ(values.pre, values.post)) sender.send(*m_panel, values.*side);
        }
    }

    Delegate* m_panel;
    const Senders& m_senders;
    std::map<State, Values> m_states;
};

} // namespace Brenlix::STATECOMMANDS
