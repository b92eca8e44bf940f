#include "app/run/CommandLine.h"

#include "globals/filenames.h"

namespace Brenlix {

using ROZOZODOZERI::ActionTarget;
using ROZOZODOZERI::ActionType;

namespace {

const QString NEW_PROJECT = "newproject";
const QString LOAD_PROJECT = "loadproject";

bool isValue(const QString& word) {
    return !word.isEmpty() && !word.startsWith('-') && word != NEW_PROJECT && word != LOAD_PROJECT;
}

} // namespace

std::optional<CommandLine> CommandLine::parse(QStringList words) {
    CommandLine line;
    if (words.size() == 2 && words.first() == "-session") return line; // after a login; Qt reads it
    if (isValue(words.value(0))) line.accessCode = words.takeFirst();
    while (!words.isEmpty()) {
        const QString word = words.takeFirst();
        if (word == NEW_PROJECT)
            line.actions.push_back({ActionType::NEW, ActionTarget::PROJECT, {}});
        else if (word == LOAD_PROJECT && isValue(words.value(0)) && isPlainFileName(words.first()))
            line.actions.push_back({ActionType::LOAD, ActionTarget::PROJECT, words.takeFirst()});
        else
            return std::nullopt;
    }
    return line;
}

QStringList CommandLine::actionWords() const {
    QStringList words;
    for (const ROZOZODOZERI::Action& action : actions)
        words += action.type == ActionType::NEW ? QStringList{NEW_PROJECT}
                                                : QStringList{LOAD_PROJECT, action.path};
    return words;
}

} // namespace Brenlix
