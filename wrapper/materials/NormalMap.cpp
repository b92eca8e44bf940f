#include "wrapper/materials/NormalMap.h"

#include "base/math/Vector3.h"
#include "globals/Constants.h"
#include "globals/logging/logging.h"

#include <vector>

namespace Brenlix::WRAPPER {

namespace {

/// The slopes between the pixels of a bump image. It goes on for two pixels beyond each border, where the
/// image begins again.
class Slopes {
public:
    explicit Slopes(const QImage& bump)
        : m_width(bump.width() + 2 * MARGIN), m_slopes(size_t(m_width) * size_t(bump.height() + 2 * MARGIN)) {
        std::vector<double> row = heights(bump, -MARGIN);
        for (int y = -MARGIN; y < bump.height() + MARGIN; ++y) {
            const std::vector<double> next = heights(bump, y + 1);
            Slope* const slopes = &m_slopes[size_t(y + MARGIN) * size_t(m_width)];
            for (size_t x = 0; x + 1 < row.size(); ++x)
                slopes[x] = {float(row[x + 1] - row[x]), float(next[x] - row[x])};
            row = next;
        }
    }

    /// The direction of the surface around a pixel, of any length.
    BASE::Vector3 normalAt(int x, int y) const {
        static constexpr float WEIGHTS[4][4] = {
            {0.0f, -0.25f, -0.25f, 0.0f},
            {-0.25f, 0.75f, 0.75f, -0.25f},
            {-0.25f, 0.75f, 0.75f, -0.25f},
            {0.0f, -0.25f, -0.25f, 0.0f},
        };
        const Slope* const first = &m_slopes[size_t(y) * size_t(m_width) + size_t(x)];
        float sumX = 0.0f, sumY = 0.0f;
        for (int column = 0; column < 4; ++column)
            for (int row = 0; row < 4; ++row) {
                const Slope& slope = first[row * m_width + column];
                sumX -= WEIGHTS[column][row] * slope.x;
                sumY -= WEIGHTS[column][row] * slope.y;
            }
        return {sumX, sumY, 1.0f};
    }

private:
    struct Slope {
        float x, y;
    };
    static constexpr int MARGIN = 2;

    /// From 0 to 1. Only the red channel counts.
    static std::vector<double> heights(const QImage& bump, int y) {
        std::vector<double> heights(size_t(bump.width() + 2 * MARGIN));
        // An image of one pixel doesn't reach over the margin: there it is flat ground.
        const int row = wrapToRange(y, 0, bump.height());
        if (row < 0 || row >= bump.height()) return heights;
        const auto* const pixels = reinterpret_cast<const QRgb*>(bump.constScanLine(row));
        for (size_t x = 0; x < heights.size(); ++x) {
            const int column = wrapToRange(int(x) - MARGIN, 0, bump.width());
            if (column >= 0 && column < bump.width()) heights[x] = qRed(pixels[column]) / 255.0;
        }
        return heights;
    }

    const int m_width;
    std::vector<Slope> m_slopes;
};

int toChannel(float component) {
    return int((component + 1.0) * 0.5 * 255.0);
}

} // namespace

QImage convertBumpImageToNormalImage(QImage bump) {
    if (bump.isNull()) {
        logWarning("The given bump image is NULL and can not be converted");
        return {};
    }
    const Slopes slopes(bump.convertToFormat(QImage::Format_ARGB32));
    QImage result(bump.size(), QImage::Format_RGB32);
    for (int y = 0; y < result.height(); ++y) {
        auto* const pixels = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < result.width(); ++x) {
            constexpr float STRENGTH = 2.0f;
            BASE::Vector3 normal = slopes.normalAt(x, y).normalized();
            normal.set(normal.x() * STRENGTH, normal.y() * STRENGTH, normal.z());
            normal.normalize();
            pixels[x] = qRgb(toChannel(normal.x()), toChannel(normal.y()), toChannel(normal.z()));
        }
    }
    return result;
}

} // namespace Brenlix::WRAPPER
