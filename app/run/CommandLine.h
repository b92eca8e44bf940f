#pragma once

#include "rozozodozeri/Action.h"

#include <QStringList>

#include <optional>
#include <vector>

namespace Brenlix {

/// What the program is asked for when it is started.
struct CommandLine {
    static constexpr const char* USAGE = "usage: brenlix [access code] [newproject | loadproject ID]";

    /// From the words after the program's name; nothing when they make no sense.
    static std::optional<CommandLine> parse(QStringList words);

    QStringList actionWords() const; ///< which `parse` makes the same actions of

    QString accessCode; ///< for the handshake
    std::vector<ROZOZODOZERI::Action> actions;
};

} // namespace Brenlix
