#include "workbench/showroom/indexImages.h"

#include <QThread>
#include <algorithm>

namespace Brenlix::WORKBENCH {

std::vector<ColumnStrip> cutIntoStrips(const QImage& image) {
    if (image.isNull()) return {};
    static const int numProcessors = QThread::idealThreadCount(); // Linux reads a file for it
    const int count = std::clamp(numProcessors, 1, image.width());
    const int width = image.width() / count;
    std::vector<ColumnStrip> strips;
    for (int i = 0; i < count; ++i)
        strips.push_back({i * width, (i + 1) * width - 1});
    strips.back().last = image.width() - 1;
    return strips;
}

} // namespace Brenlix::WORKBENCH
