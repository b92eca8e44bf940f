#include "workbench/showroom/CentroidIdRegionCenterRunner.h"

namespace Brenlix::WORKBENCH {

namespace {

/// Where a pixel lies on its face: from -1 for the first to 1 for the last of `count`.
float placeOnFace(int pixel, int count) {
    return count > 1 ? 2.0f * float(pixel) / float(count - 1) - 1.0f : -1.0f;
}

/// Of the unit vectors towards `middle - left * x` for each of the places x; `left` is at right angles to
/// `middle`, and of length 1.
BASE::Vector3 sumOfDirections(const BASE::Vector3& middle, const BASE::Vector3& left, const float* places,
                              int count) {
    const float squared = middle.squared();
    float ahead = 0.0f, sideways = 0.0f;
    for (int i = 0; i < count; ++i) {
        const float shortening = 1.0f / std::sqrt(squared + places[i] * places[i]);
        ahead += shortening;
        sideways += shortening * places[i];
    }
    return middle * ahead - left * sideways;
}

} // namespace

void CentroidIdRegionCenterRunner::run() {
    const BASE::CubeMap cube;
    const BASE::Vector3& ahead = cube.getCubeDirVectors()[m_side - 1];
    const BASE::Vector3& up = cube.getCubeUpVectors()[m_side - 1];
    const BASE::Vector3& left = cube.getCubeLeftVectors()[m_side - 1];
    std::vector<float> toTheRight(m_strip.last + 1);
    for (int column = m_strip.first; column <= m_strip.last; ++column)
        toTheRight[column] = placeOnFace(column, m_image.width());

    for (int row = 0; row < m_image.height(); ++row) {
        const QRgb* const pixels = rowOf(m_image, row);
        const BASE::Vector3 middleOfRow = ahead - up * placeOnFace(row, m_image.height());
        // Colours come in long runs, and are looked up once for each.
        for (int begin = m_strip.first, end = begin; begin <= m_strip.last; begin = end) {
            const unsigned int color = packedColor(pixels[begin]);
            while (end <= m_strip.last && packedColor(pixels[end]) == color)
                ++end;
            const auto sum = m_centroids.find(color);
            if (sum == m_centroids.end()) continue;
            const BASE::Vector3 run =
                sumOfDirections(middleOfRow, left, toTheRight.data() + begin, end - begin);
            sum->second.addCoord(run.x(), run.y(), run.z());
        }
    }
}

} // namespace Brenlix::WORKBENCH
