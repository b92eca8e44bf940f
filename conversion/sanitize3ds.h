#pragma once

#include <QByteArray>
#include <string>

namespace Brenlix::CONVERSION {

/// Rewrites a 3DS file into one that is safe for lib3ds, which trusts every size, count and index: a damaged
/// file makes it crash or hang, and even reads that merely fail overflow a static buffer in the end.
///
/// Only materials, meshes and object nodes with their first keys are kept. Nodes are numbered in the order
/// of the file. The answer is empty for a damaged file, and `error` says what is wrong with it.
QByteArray sanitize3ds(const QByteArray& content, std::string& error);

} // namespace Brenlix::CONVERSION
