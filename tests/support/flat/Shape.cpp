#include "tests/support/flat/Shape.h"

#include <cmath>

namespace Brenlix::TESTS {

using BASE::Vector2;
using BASE::Vector3;

Shape& Shape::of(const SmartPtr<BASE::Material>& material) {
    m_part = new BASE::Geometry(m_whole.get());
    m_part->addMaterialLayer(new BASE::MaterialLayer(material->createCopy(), 0));
    if (m_whole)
        m_whole->addChildGeometry(m_part);
    else
        m_whole = m_part;
    return *this;
}

void Shape::addVertex(const Vector3& point, const Vector3& normal, const Vector2& onSurface) {
    const SmartPtr<BASE::Material> material = m_part->getMaterial(0);
    BASE::Vertex vertex(point, normal);
    vertex.addTexCoord(onSurface / float(material->useFixedBaseSize() ? material->getFixedBaseWidth() : 100));
    m_part->getVertexDataRef() << vertex << BASE::DataArrayRef::end;
}

void Shape::addQuad() {
    const unsigned int first = m_part->getVertexDataRef().getNumVertices() - 4;
    m_part->getTriangleDataRef() << BASE::Triangle(first, first + 1, first + 2)
                                 << BASE::Triangle(first, first + 2, first + 3) << BASE::DataArrayRef::end;
}

Shape& Shape::box(const Vector3& min, const Vector3& max) {
    for (const unsigned int axis : {0, 1, 2})
        for (const bool isUpper : {false, true}) {
            const unsigned int u = (axis + (isUpper ? 1 : 2)) % 3, v = (axis + (isUpper ? 2 : 1)) % 3;
            Vector3 normal, corner = isUpper ? max : min;
            normal[axis] = isUpper ? 1 : -1;
            for (const auto& [alongU, alongV] :
                 {std::pair{&min, &min}, {&max, &min}, {&max, &max}, {&min, &max}}) {
                corner[u] = (*alongU)[u];
                corner[v] = (*alongV)[v];
                addVertex(corner, normal, {corner[v], corner[u]});
            }
            addQuad();
        }
    return *this;
}

Shape& Shape::legs(const Vector3& min, const Vector3& max, float thickness) {
    for (const float x : {min.x(), max.x() - thickness})
        for (const float z : {min.z(), max.z() - thickness})
            box({x, min.y(), z}, {x + thickness, max.y(), z + thickness});
    return *this;
}

Shape& Shape::frame(const Vector3& min, const Vector3& max, float thickness, bool hasSill) {
    const float left = min.x() + thickness, right = max.x() - thickness;
    box(min, {left, max.y(), max.z()});
    box({right, min.y(), min.z()}, max);
    box({left, max.y() - thickness, min.z()}, {right, max.y(), max.z()});
    if (hasSill) box({left, min.y(), min.z()}, {right, min.y() + thickness, max.z()});
    return *this;
}

Shape& Shape::turned(const Vector3& foot, const std::vector<Vector2>& profile) {
    constexpr int NUM_SIDES = 24;
    constexpr float SMOOTHEST_EDGE = 0.6f; // radians: where the profile bends less, it looks round
    const auto normalOf = [&profile](size_t stretch, size_t neighbour) {
        const auto across = [&profile](size_t i) {
            return (profile[i] - profile[i + 1]).getOrthogonal().normalized();
        };
        const bool isRound =
            neighbour < profile.size() - 1 && across(stretch).angular(across(neighbour)) < SMOOTHEST_EDGE;
        return isRound ? (across(stretch) + across(neighbour)).normalized() : across(stretch);
    };
    for (size_t i = 0; i + 1 < profile.size(); ++i)
        for (int side = 0; side < NUM_SIDES; ++side) {
            for (const auto& [turn, at] :
                 {std::pair{side, i}, {side, i + 1}, {side + 1, i + 1}, {side + 1, i}}) {
                const float angle = 2 * float(M_PI) * float(turn) / NUM_SIDES;
                const auto inSpace = [angle](const Vector2& point) {
                    return Vector3(point.x() * std::cos(angle), point.y(), point.x() * std::sin(angle));
                };
                addVertex(foot + inSpace(profile[at]), inSpace(normalOf(i, at == i ? i - 1 : i + 1)),
                          {angle * profile[at].x(), profile[at].y()});
            }
            addQuad();
        }
    return *this;
}

Shape& Shape::ball(const Vector3& centre, float radius) {
    constexpr int NUM_RINGS = 12;
    std::vector<Vector2> profile;
    for (int ring = 0; ring <= NUM_RINGS; ++ring) {
        const float angle = float(M_PI) * float(ring) / NUM_RINGS;
        profile.emplace_back(radius * std::sin(angle), -radius * std::cos(angle));
    }
    return turned(centre, profile);
}

} // namespace Brenlix::TESTS
