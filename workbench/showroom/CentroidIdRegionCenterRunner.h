#pragma once

#include "base/math/CentroidSphereVector.h"
#include "base/views/CubeMap.h"
#include "workbench/showroom/indexImages.h"

#include <map>

namespace Brenlix::WORKBENCH {

/// A task for any thread: in one strip of all faces of a cube map, it sums up for each colour the directions
/// in which its pixels are seen.
class CentroidIdRegionCenterRunner {
public:
    /// By packed colour. Only their directions count: a whole run of pixels is added as one point.
    using Centroids = std::map<unsigned int, BASE::CentroidSphereVector>;

    /// The faces have one size.
    CentroidIdRegionCenterRunner(const QVector<QImage>& faces, ColumnStrip strip)
        : m_faces(faces), m_strip(strip) {}

    void run();
    const Centroids& getCentroids() const { return m_centroids; }

private:
    /// Neighbouring pixels of one colour, counted from the strip's first column; `end` isn't among them.
    struct Run {
        int begin, end;
        BASE::CentroidSphereVector* centroid;
    };
    std::vector<Run> findRuns(const QRgb* pixels);

    QVector<QImage> m_faces;
    ColumnStrip m_strip;
    Centroids m_centroids;
};

} // namespace Brenlix::WORKBENCH
