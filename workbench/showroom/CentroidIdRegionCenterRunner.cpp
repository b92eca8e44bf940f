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
    const int width = m_strip.last - m_strip.first + 1;
    const QSize size = m_faces.front().size();
    std::vector<double> ahead(width + 1), toTheRight(width + 1);
    std::vector<std::vector<Run>> runs(m_faces.size());
    for (int row = 0; row < size.height(); ++row) {
        // The unit vectors towards the pixels of a row are the same on all faces, each in its own frame.
        // Their sums up to each column give that of any run of pixels.
        const float down = placeOnFace(row, size.height());
        for (int i = 0; i < width; ++i) {
            const float right = placeOnFace(m_strip.first + i, size.width());
            const float shortening = 1.0f / std::sqrt(1.0f + down * down + right * right);
            ahead[i + 1] = ahead[i] + shortening;
            toTheRight[i + 1] = toTheRight[i] + shortening * right;
        }
        for (int face = 0; face < m_faces.size(); ++face) {
            // Most rows repeat the one above.
            const QRgb* const pixels = rowOf(m_faces.at(face), row) + m_strip.first;
            if (row == 0 ||
                !std::equal(pixels, pixels + width, rowOf(m_faces.at(face), row - 1) + m_strip.first))
                runs[face] = findRuns(pixels);
            const BASE::Vector3 middleOfRow =
                cube.getCubeDirVectors()[face] - cube.getCubeUpVectors()[face] * down;
            for (const Run& run : runs[face]) {
                const BASE::Vector3 sum =
                    middleOfRow * float(ahead[run.end] - ahead[run.begin]) -
                    cube.getCubeLeftVectors()[face] * float(toTheRight[run.end] - toTheRight[run.begin]);
                run.centroid->addCoord(sum.x(), sum.y(), sum.z());
            }
        }
    }
}

std::vector<CentroidIdRegionCenterRunner::Run> CentroidIdRegionCenterRunner::findRuns(const QRgb* pixels) {
    std::vector<Run> runs;
    const int width = m_strip.last - m_strip.first + 1;
    for (int begin = 0, end = 0; begin < width; begin = end) {
        const unsigned int color = packedColor(pixels[begin]);
        while (end < width && packedColor(pixels[end]) == color)
            ++end;
        runs.push_back({begin, end, &m_centroids[color]});
    }
    return runs;
}

} // namespace Brenlix::WORKBENCH
