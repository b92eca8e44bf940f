#pragma once

#include <QImage>

namespace Brenlix::RENDERHOST {

/// The image in a TGA file, of which Qt reads only the plainest kind. Null when the file is damaged.
QImage decodeTga(const QByteArray& file);

} // namespace Brenlix::RENDERHOST
