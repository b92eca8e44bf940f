#pragma once

#include <QMetaType>
#include <QString>
#include <vector>

namespace Brenlix::ROZOZODOZERI {

enum class ActionType { NEW, LOAD, OPEN };
enum class ActionTarget { PROJECT, MODEL, MATERIAL, DIALOG, DOCK };

/// Which of the target's kind: the id of a project, model or material, the object name of a dialog or dock.
using ActionPath = QString;

/// Something that a web page asks the program to do: make a new project, load a project, model or material,
/// or open a dialog or dock.
struct Action {
    /// The actions of an `<Actions>` script, in its order. Unknown ones are logged and skipped.
    static std::vector<Action> readScript(const QByteArray& xml);

    bool operator==(const Action& other) const {
        return type == other.type && target == other.target && path == other.path;
    }

    ActionType type = ActionType::NEW;
    ActionTarget target = ActionTarget::PROJECT;
    ActionPath path; ///< empty only for a new project
};

} // namespace Brenlix::ROZOZODOZERI

Q_DECLARE_METATYPE(Brenlix::ROZOZODOZERI::Action)
