#pragma once

#include <QByteArray>
#include <lib3ds/types.h>
#include <memory>

namespace Brenlix::CONVERSION {

using File3ds = std::unique_ptr<Lib3dsFile, void (*)(Lib3dsFile*)>;

/// Has lib3ds read a 3DS file from memory; null when it fails. Only for what `sanitize3ds` has written.
File3ds read3ds(const QByteArray& content);

} // namespace Brenlix::CONVERSION
