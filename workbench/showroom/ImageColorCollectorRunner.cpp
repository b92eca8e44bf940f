#include "workbench/showroom/ImageColorCollectorRunner.h"

namespace Brenlix::WORKBENCH {

void ImageColorCollectorRunner::run() {
    constexpr unsigned int BACKGROUND = 0xFFFFFF;
    unsigned int previous = BACKGROUND;
    for (int row = 0; row < m_image.height(); ++row) {
        const QRgb* const pixels = rowOf(m_image, row);
        for (int column = m_strip.first; column <= m_strip.last; ++column) {
            const unsigned int color = packedColor(pixels[column]);
            if (color == previous) continue;
            previous = color;
            m_foundColors.insert(color);
        }
    }
    m_foundColors.erase(BACKGROUND);
}

} // namespace Brenlix::WORKBENCH
