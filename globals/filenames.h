#pragma once

#include <QString>

namespace Brenlix {

/// Whether `name` can be one component of a path and nothing else.
///
/// To be asked of every name from the server, a file or the user before it becomes part of a path: ".." or
/// "a/b" would lead somewhere else.
bool isPlainFileName(const QString& name);

} // namespace Brenlix
