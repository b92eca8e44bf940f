#pragma once

#include <QImage>
#include <vector>

/// How pictures of objects are scanned in several tasks at once. They have 32 bits a pixel.
namespace Brenlix::WORKBENCH {

/// Red, green and blue as one number, 0xRRGGBB.
inline unsigned int packedColor(QRgb pixel) {
    return pixel & RGB_MASK;
}

inline const QRgb* rowOf(const QImage& image, int row) {
    return reinterpret_cast<const QRgb*>(image.constScanLine(row));
}

/// The columns of one task.
struct ColumnStrip {
    int first;
    int last; ///< it counts too
};

/// One strip for each processor, as far as the columns go; the last takes those that are left over.
std::vector<ColumnStrip> cutIntoStrips(const QImage& image);

} // namespace Brenlix::WORKBENCH
