#include "tools/catalog/Mesh.h"

namespace Brenlix::CATALOG {

void Mesh::addGrid(const std::vector<Point>& grid, int columns) {
    const int first = int(points.size());
    points.insert(points.end(), grid.begin(), grid.end());
    for (int corner = first; corner + columns < int(points.size()); ++corner) {
        if ((corner - first) % columns == columns - 1) continue;
        const int above = corner + columns;
        for (const std::array triangle :
             {std::array{corner, corner + 1, above + 1}, {corner, above + 1, above}})
            if (!normalOf(triangle).isNull()) triangles.push_back(triangle);
    }
}

void Mesh::add(const Mesh& other) {
    const int first = int(points.size());
    points.insert(points.end(), other.points.begin(), other.points.end());
    for (const auto& [a, b, c] : other.triangles)
        triangles.push_back({first + a, first + b, first + c});
}

Mesh Mesh::transformed(const QMatrix4x4& matrix) const {
    Mesh mesh = *this;
    for (Point& point : mesh.points)
        point.position = matrix.map(point.position);
    if (matrix.determinant() < 0)
        for (auto& triangle : mesh.triangles)
            std::swap(triangle[1], triangle[2]);
    return mesh;
}

Mesh Mesh::faceted() const {
    Mesh mesh;
    for (const auto& [a, b, c] : triangles)
        mesh.add({{points[a], points[b], points[c]}, {{0, 1, 2}}});
    return mesh;
}

QVector3D Mesh::normalOf(const std::array<int, 3>& triangle) const {
    constexpr float NO_AREA = 0.05f;
    const QVector3D corner = points[triangle[0]].position;
    const QVector3D normal =
        QVector3D::crossProduct(points[triangle[1]].position - corner, points[triangle[2]].position - corner);
    return normal.length() < NO_AREA ? QVector3D() : normal.normalized();
}

std::vector<QVector3D> Mesh::pointNormals() const {
    std::vector<QVector3D> normals(points.size());
    for (const auto& triangle : triangles)
        for (const int corner : triangle)
            normals[corner] += normalOf(triangle);
    for (QVector3D& normal : normals)
        normal.normalize();
    return normals;
}

} // namespace Brenlix::CATALOG
