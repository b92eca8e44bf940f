#pragma once

#include <QImage>

namespace Brenlix::RENDERHOST {

/// The image in a file of any format that models may bring: BMP, GIF, JPEG, PNG, TGA or TIFF. Its content
/// tells which one. What is larger than every graphics card takes comes smaller. Null when the file is
/// damaged; it may claim whatever it likes.
QImage decodeImage(const QByteArray& file);

/// Whether that much memory may be taken because a file says so.
bool mayHaveRoom(const QSize& size);

} // namespace Brenlix::RENDERHOST
