#pragma once

#include <QByteArray>

namespace Brenlix {

/// The content of a settings file without the lines whose binary values are damaged.
///
/// Qt believes what such a value says of its own size: one flipped bit has it ask for gigabytes, at every
/// start of the program. Pictures and shapes count as damaged: they are no settings.
QByteArray withoutDamagedValues(const QByteArray& settings);

} // namespace Brenlix
