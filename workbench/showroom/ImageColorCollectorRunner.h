#pragma once

#include "workbench/showroom/indexImages.h"

#include <set>

namespace Brenlix::WORKBENCH {

/// A task for any thread: it collects the packed colours in one strip of a picture of objects, all but the
/// white of the background.
class ImageColorCollectorRunner {
public:
    ImageColorCollectorRunner(const QImage& image, ColumnStrip strip) : m_image(image), m_strip(strip) {}

    void run();
    const std::set<unsigned int>& getFoundColors() const { return m_foundColors; }

private:
    QImage m_image;
    ColumnStrip m_strip;
    std::set<unsigned int> m_foundColors;
};

} // namespace Brenlix::WORKBENCH
