#include "conversion/collada/transforms.h"

#include "conversion/MeshPart.h"
#include "conversion/ModelBuilder.h"
#include "conversion/collada/Collada.h"

#include <QString>
#include <QtMath>

namespace Brenlix::CONVERSION {

using BASE::Matrix4x4;
using BASE::Vector3;

namespace {

Matrix4x4 fromRows(const std::array<double, 16>& numbers) {
    Matrix4x4 matrix;
    for (unsigned int i = 0; i < numbers.size(); ++i)
        matrix(i / 4, i % 4) = numbers[i];
    return matrix;
}

Matrix4x4 rotation(const std::array<double, 4>& numbers) {
    const Vector3 axis = directionOf(numbers[0], numbers[1], numbers[2]);
    if (axis.squared() == 0.0f) return {};
    const double angle = qDegreesToRadians(numbers[3]), cosine = std::cos(angle), sine = std::sin(angle);
    Matrix4x4 matrix;
    for (unsigned int r = 0; r < 3; ++r) {
        const unsigned int next = (r + 1) % 3, last = (r + 2) % 3;
        matrix(r, r) = (1 - cosine) * axis[r] * axis[r] + cosine;
        matrix(r, next) = (1 - cosine) * axis[r] * axis[next] - sine * axis[last];
        matrix(r, last) = (1 - cosine) * axis[r] * axis[last] + sine * axis[next];
    }
    return matrix;
}

/// Shifts all points along the second axis, by as much as turns the first axis by the angle.
Matrix4x4 skew(const std::array<double, 7>& numbers) {
    const Vector3 turning = directionOf(numbers[1], numbers[2], numbers[3]);
    const Vector3 along = directionOf(numbers[4], numbers[5], numbers[6]);
    const Vector3 across = (turning - along * (turning * along)).normalized();
    const double before = std::atan2(turning * along, turning * across);
    const double after = before + qDegreesToRadians(numbers[0]);
    if (!(std::abs(after) < M_PI_2)) return {}; // no shift turns it that far
    Matrix4x4 matrix;
    for (unsigned int r = 0; r < 3; ++r)
        for (unsigned int c = 0; c < 3; ++c)
            matrix(r, c) += (std::tan(after) - std::tan(before)) * along[r] * across[c];
    return matrix;
}

Matrix4x4 matrixOf(const DAE_Node& node, const DAE_Transform& transform) {
    const size_t i = transform.index;
    Matrix4x4 matrix;
    switch (transform.kind) {
    case DAE_Transform::MATRIX:
        return fromRows(node.matrices[i]);
    case DAE_Transform::ROTATE:
        return rotation(node.rotates[i]);
    case DAE_Transform::SKEW:
        return skew(node.skews[i]);
    case DAE_Transform::SCALE:
        matrix.loadScale(node.scales[i][0], node.scales[i][1], node.scales[i][2]);
        break;
    case DAE_Transform::TRANSLATE:
        matrix.loadTranslate(node.translates[i][0], node.translates[i][1], node.translates[i][2]);
        break;
    }
    return matrix;
}

} // namespace

Matrix4x4 localMatrixOf(const DAE_Node& node) {
    Matrix4x4 matrix;
    for (const DAE_Transform& transform : node.transforms)
        matrix *= matrixOf(node, transform);
    return matrix;
}

Matrix4x4 documentToScene(const DAE_Asset& asset) {
    constexpr double CENTIMETRES_PER_METRE = 100.0;
    // A unit that is no number reads as 0, which would leave nothing of the model.
    const double unit = (asset.unit_meter > 0.0 ? asset.unit_meter : 1.0) * CENTIMETRES_PER_METRE;
    Matrix4x4 scale;
    scale.loadScale(unit, unit, unit);
    const QString up = QString::fromStdString(asset.up_axis).trimmed();
    if (up == "Z_UP") return ModelBuilder::zUpToScene() * scale;
    if (up == "X_UP") return Matrix4x4::INV_X * Matrix4x4::SWAP_XY * scale;
    return scale;
}

} // namespace Brenlix::CONVERSION
