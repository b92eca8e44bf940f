#include "wrapper/materials/NormalMap.h"
#include "base/math/Vector3.h"
#include "globals/Constants.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using BASE::Vector3;

namespace {

/// One pixel, step by step as the conversion is defined.
QRgb normalAt(const QImage& bump, int x, int y) {
    double heights[5][5];
    for (int i = 0; i < 5; ++i)
        for (int j = 0; j < 5; ++j) {
            const QPoint point(wrapToRange(x + i - 2, 0, bump.width()),
                               wrapToRange(y + j - 2, 0, bump.height()));
            heights[i][j] = bump.valid(point) ? qRed(bump.pixel(point)) / 255.0 : 0.0;
        }
    Vector3 sum(0, 0, 0);
    for (int r = 0; r < 4; ++r)
        for (int c = 0; c < 4; ++c) {
            const bool isMiddle = (r == 1 || r == 2) && (c == 1 || c == 2);
            const bool isCorner = (r == 0 || r == 3) && (c == 0 || c == 3);
            const Vector3 right(1, 0, float(heights[r + 1][c] - heights[r][c]));
            const Vector3 down(0, 1, float(heights[r][c + 1] - heights[r][c]));
            sum += right.cross(down) * (isMiddle ? 0.75f : isCorner ? 0.0f : -0.25f);
        }
    sum.normalize();
    sum.set(sum.x() * 2.0f, sum.y() * 2.0f, sum.z());
    sum.normalize();
    const auto channel = [](float component) { return int((component + 1.0) * 0.5 * 255.0); };
    return qRgb(channel(sum.x()), channel(sum.y()), channel(sum.z()));
}

} // namespace

TEST(NormalMap, HasTheDefinedColourAtEveryPixel) {
    for (const QSize size : {QSize(17, 11), QSize(1, 6), QSize(6, 1), QSize(2, 2), QSize(1, 1)})
        for (const QImage::Format format :
             {QImage::Format_RGB32, QImage::Format_ARGB32, QImage::Format_Grayscale8, QImage::Format_RGB16}) {
            QImage bump(size, QImage::Format_ARGB32);
            unsigned int random = 1;
            for (int y = 0; y < size.height(); ++y)
                for (int x = 0; x < size.width(); ++x)
                    bump.setPixel(x, y, random = random * 1664525u + 1013904223u);
            bump = bump.convertToFormat(format);
            const QImage normals = WRAPPER::convertBumpImageToNormalImage(bump);
            ASSERT_EQ(normals.size(), size);
            EXPECT_EQ(normals.format(), QImage::Format_RGB32);
            for (int y = 0; y < size.height(); ++y)
                for (int x = 0; x < size.width(); ++x)
                    ASSERT_EQ(normals.pixel(x, y), normalAt(bump, x, y))
                        << size.width() << 'x' << size.height() << " format " << format << " at " << x << ", "
                        << y;
        }
}

TEST(NormalMap, IsEvenWhereTheImageIs) {
    QImage bump(3, 3, QImage::Format_RGB32);
    bump.fill(qRgb(200, 0, 0));
    QImage even(3, 3, QImage::Format_RGB32);
    even.fill(qRgb(127, 127, 255));
    EXPECT_EQ(WRAPPER::convertBumpImageToNormalImage(bump), even);
    EXPECT_TRUE(WRAPPER::convertBumpImageToNormalImage(QImage()).isNull());
}

} // namespace Brenlix::TESTS
