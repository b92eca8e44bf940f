#pragma once

#include "tools/catalog/Line.h"

#include <QImage>

namespace Brenlix::CATALOG {

/// A square of a surface that repeats without a seam, painted from the options "pattern", "colour", "size"
/// (its side in millimetres), "pixels" and those of the pattern.
class Pattern {
public:
    explicit Pattern(const Line& line);

    float size() const { return m_size; }
    const QImage& colours() const { return m_colours; }

    /// The normal map: red points right on the image, green down.
    QImage normals() const;

    /// The surface with light on it from the upper left.
    QImage lit() const;

private:
    QVector3D normalAt(int x, int y) const;

    float m_size;
    QImage m_colours;
    std::vector<float> m_heights; ///< in millimetres, row by row
};

QRgb toRgb(const Colour& colour, float opacity = 1);
Colour fromRgb(QRgb rgb);

} // namespace Brenlix::CATALOG
