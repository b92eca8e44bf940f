#pragma once

#include "rozozodozeri/Action.h"

#include <QStringList>

#include <optional>
#include <vector>

namespace Brenlix {

/// What the program is asked for when it is started.
struct CommandLine {
    static constexpr const char* USAGE =
        "usage: brenlix [access code] [newproject | loadproject ID]\n"
        "BRENLIX_ACCESS_CODE can hold the access code as well, where no other account reads it.";

    /// The variable that brings the access code unseen: every account of the machine can read the words of a
    /// start.
    static constexpr const char* ACCESS_CODE = "BRENLIX_ACCESS_CODE";

    /// From the words after the program's name; nothing when they make no sense.
    static std::optional<CommandLine> parse(QStringList words);

    QStringList actionWords() const; ///< which `parse` makes the same actions of

    QString accessCode; ///< for the handshake
    std::vector<ROZOZODOZERI::Action> actions;
};

} // namespace Brenlix
