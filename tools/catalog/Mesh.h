#pragma once

#include <QMatrix4x4>
#include <QVector2D>
#include <QVector3D>
#include <array>
#include <vector>

namespace Brenlix::CATALOG {

/// Triangles, counter-clockwise from outside. Millimetres; z is up and the front looks along -y.
/// A surface is smooth where its triangles share a point.
struct Mesh {
    struct Point {
        QVector3D position;
        QVector2D texel; ///< in millimetres along the surface; u follows the grain
    };
    std::vector<Point> points;
    std::vector<std::array<int, 3>> triangles;

    /// Rows of `columns` points each. Seen from outside, a row runs to the right and the next lies above it.
    void addGrid(const std::vector<Point>& grid, int columns);
    void add(const Mesh& other);

    /// Keeps the outside outside, also in a mirror.
    Mesh transformed(const QMatrix4x4& matrix) const;

    /// With points of its own for every triangle.
    Mesh faceted() const;

    QVector3D normalOf(const std::array<int, 3>& triangle) const;
    std::vector<QVector3D> pointNormals() const;
};

} // namespace Brenlix::CATALOG
