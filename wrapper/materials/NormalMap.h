#pragma once

#include <QImage>

namespace Brenlix::WRAPPER {

/// The directions of the surface whose heights the bump image shows, packed into colours.
QImage convertBumpImageToNormalImage(QImage bump);

} // namespace Brenlix::WRAPPER
