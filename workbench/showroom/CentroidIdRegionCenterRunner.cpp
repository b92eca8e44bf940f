#include "workbench/showroom/CentroidIdRegionCenterRunner.h"

namespace Brenlix::WORKBENCH {

namespace {

/// Where a pixel lies on its face: from -1 for the first to 1 for the last of `count`.
float placeOnFace(int pixel, int count) {
    return count > 1 ? 2.0f * float(pixel) / float(count - 1) - 1.0f : -1.0f;
}

} // namespace

void CentroidIdRegionCenterRunner::run() {
    const BASE::CubeMap cube;
    const BASE::Vector3& ahead = cube.getCubeDirVectors()[m_side - 1];
    const BASE::Vector3& up = cube.getCubeUpVectors()[m_side - 1];
    const BASE::Vector3& left = cube.getCubeLeftVectors()[m_side - 1];
    const int width = m_image.width(), height = m_image.height();

    for (int row = 0; row < height; ++row) {
        const QRgb* const pixels = rowOf(m_image, row);
        const BASE::Vector3 middleOfRow = ahead - up * placeOnFace(row, height);
        // Colours come in long runs, and are looked up once for each.
        for (int column = m_strip.first; column <= m_strip.last;) {
            const unsigned int color = packedColor(pixels[column]);
            const auto centroid = m_centroids.find(color);
            for (; column <= m_strip.last && packedColor(pixels[column]) == color; ++column) {
                if (centroid == m_centroids.end()) continue;
                const BASE::Vector3 direction =
                    (middleOfRow - left * placeOnFace(column, width)).normalized();
                centroid->second.addCoord(direction.x(), direction.y(), direction.z());
            }
        }
    }
}

} // namespace Brenlix::WORKBENCH
