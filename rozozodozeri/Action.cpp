#include "rozozodozeri/Action.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/files/parseXml.h"
#include "globals/logging/logging.h"

#include <QDomDocument>
#include <optional>

namespace Brenlix::ROZOZODOZERI {

namespace {

struct KnownAction {
    const char* typeName;
    const char* targetName;
    ActionType type;
    ActionTarget target;
};

constexpr KnownAction KNOWN_ACTIONS[] = {
    {"new", "project", ActionType::NEW, ActionTarget::PROJECT},
    {"load", "project", ActionType::LOAD, ActionTarget::PROJECT},
    {"load", "model", ActionType::LOAD, ActionTarget::MODEL},
    {"load", "material", ActionType::LOAD, ActionTarget::MATERIAL},
    {"open", "dialog", ActionType::OPEN, ActionTarget::DIALOG},
    {"open", "dock", ActionType::OPEN, ActionTarget::DOCK},
};

std::optional<Action> readAction(const QDomElement& element) {
    const QString type = element.attribute("type");
    const QString target = element.attribute("target");
    const ActionPath path = element.attribute("path");
    for (const KnownAction& known : KNOWN_ACTIONS)
        if (type == known.typeName && target == known.targetName &&
            (known.type == ActionType::NEW || !path.isEmpty()))
            return Action{known.type, known.target, path};
    logWarning(QString("Skipped the unknown action \"%1 %2\".").arg(type, target).simplified());
    return {};
}

} // namespace

std::vector<Action> Action::readScript(const QByteArray& xml) {
    const PECScopedPusher step(E_PEC_READ_ACTION_SCRIPT);
    QDomDocument script;
    if (!parseXml(xml, false, script) || script.documentElement().tagName() != "Actions") {
        logError("The action script is invalid.");
        return {};
    }
    std::vector<Action> actions;
    for (QDomElement element = script.documentElement().firstChildElement("Action"); !element.isNull();
         element = element.nextSiblingElement("Action"))
        if (const std::optional<Action> action = readAction(element)) actions.push_back(*action);
    return actions;
}

} // namespace Brenlix::ROZOZODOZERI
