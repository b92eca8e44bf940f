#include "workbench/floorconstruct/ShapeGenerator.h"
#include "model/WallPoint.h"
#include "toolbox/MeasurementHandler.h"

#include <QPointF>
#include <algorithm>
#include <cmath>

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Vector2;
using Outline = ShapeGenerator::Outline;

namespace {

constexpr double PARALLEL_TOLERANCE = 1e-5; ///< of the cosine

/// The unit normal of each edge, away from the room. An edge without length has that of the one before it.
std::vector<QPointF> outwardNormals(const Outline& ring, bool counterClockwise) {
    const size_t count = ring.size();
    std::vector<QPointF> normals(count);
    QPointF normal;
    for (size_t i = 0; i < 2 * count; ++i) { // the first round only finds what comes before edge 0
        const Vector2 &start = ring[i % count], &end = ring[(i + 1) % count];
        const double x = double(end.x()) - start.x(), y = double(end.y()) - start.y();
        const double length = std::hypot(x, y);
        if (length > Vector2::EQUALITY_TOLERANCE)
            normal = QPointF(y, -x) / (counterClockwise ? length : -length);
        normals[i % count] = normal;
    }
    return normals;
}

/// For each corner, the way to where its two edges meet when both are moved outwards by 1: the one vector
/// whose dot product with both normals is 1. Parallel edges never meet; the one that leaves decides there.
std::vector<QPointF> mitresOf(const Outline& ring, bool counterClockwise) {
    const std::vector<QPointF> normals = outwardNormals(ring, counterClockwise);
    std::vector<QPointF> mitres;
    mitres.reserve(ring.size());
    for (size_t i = 0; i < ring.size(); ++i) {
        const QPointF &arriving = normals[(i + ring.size() - 1) % ring.size()], &leaving = normals[i];
        const double cosine = QPointF::dotProduct(arriving, leaving);
        const bool parallel = 1.0 - std::abs(cosine) < PARALLEL_TOLERANCE;
        mitres.push_back(parallel ? leaving : (arriving + leaving) / (1.0 + cosine));
    }
    return mitres;
}

ShapeGenerator::Shapes bandBetween(const Outline& inner, const Outline& outer, bool counterClockwise) {
    ShapeGenerator::Shapes shapes;
    shapes.reserve(inner.size());
    for (size_t i = 0; i < inner.size(); ++i) {
        size_t first = i, second = (i + 1) % inner.size();
        if (!counterClockwise) std::swap(first, second);
        shapes.emplace_back(inner[first], inner[second], outer[second], outer[first]);
    }
    return shapes;
}

Outline centreLineOf(const FloorConstruct& floorConstruct) {
    Outline line;
    for (const SmartPtr<MODEL::WallPoint>& point : floorConstruct.getWallPoints())
        line.push_back(point->getPos());
    return line;
}

} // namespace

ShapeGenerator::ShapeGenerator(SmartPtr<FloorConstruct> floorConstruct, float innerOffset)
    : m_floorConstruct(std::move(floorConstruct)), m_innerOffset(std::max(innerOffset, 0.0f)) {}

void ShapeGenerator::generateShapes(bool useConstructPoints) {
    const Outline ring =
        useConstructPoints ? m_floorConstruct->getPositions() : centreLineOf(*m_floorConstruct);
    const bool counterClockwise = TOOLBOX::MeasurementHandler::getInstance()->getPathWinding(ring);
    const std::vector<QPointF> mitres = mitresOf(ring, counterClockwise);
    const auto outwardsBy = [&](double distance) {
        Outline outline(ring.size());
        for (size_t i = 0; i < ring.size(); ++i)
            outline[i].set(float(ring[i].x() + mitres[i].x() * distance),
                           float(ring[i].y() + mitres[i].y() * distance));
        return outline;
    };

    const double halfWall = m_floorConstruct->getWallThickness() / 2.0;
    const double centre = useConstructPoints ? halfWall : 0.0;
    const double innerFace = useConstructPoints ? -m_innerOffset : -halfWall;
    m_innerWallPoints = outwardsBy(innerFace);
    m_wallPoints = outwardsBy(centre);
    m_outerWallPoints = outwardsBy(centre + halfWall);
    m_innerBaseBoardPoints = outwardsBy(innerFace - m_floorConstruct->getBaseBoardThickness());

    m_wallShapes = bandBetween(m_innerWallPoints, m_outerWallPoints, counterClockwise);
    m_baseBoardShapes = bandBetween(m_innerBaseBoardPoints, m_innerWallPoints, counterClockwise);
}

void ShapeGenerator::clear() {
    *this = ShapeGenerator(m_floorConstruct, m_innerOffset);
}

} // namespace Brenlix::FLOORCONSTRUCT
