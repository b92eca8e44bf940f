#pragma once

#include "base/math/CentroidSphereVector.h"
#include "base/views/CubeMap.h"
#include "workbench/showroom/indexImages.h"

#include <map>

namespace Brenlix::WORKBENCH {

/// A task for any thread: in one strip of one face of a cube map, it sums up for each of the given colours
/// the directions in which its pixels are seen.
class CentroidIdRegionCenterRunner {
public:
    /// By packed colour. Only their directions count: a whole run of pixels is added as one point.
    using Centroids = std::map<unsigned int, BASE::CentroidSphereVector>;

    /// Adds to `centroids`, and skips the colours that it has no entry for.
    CentroidIdRegionCenterRunner(const QImage& image, E_CubeSide side, ColumnStrip strip, Centroids centroids)
        : m_image(image), m_side(side), m_strip(strip), m_centroids(std::move(centroids)) {}

    void run();
    const Centroids& getCentroids() const { return m_centroids; }

private:
    QImage m_image;
    E_CubeSide m_side;
    ColumnStrip m_strip;
    Centroids m_centroids;
};

} // namespace Brenlix::WORKBENCH
