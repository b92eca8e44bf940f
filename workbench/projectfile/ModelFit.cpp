#include "workbench/projectfile/ModelFit.h"

#include "globals/logging/logging.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "rozozodozeri/ModelMetaData.h"

namespace Brenlix::WORKBENCH {

namespace {

// In centimetres.
constexpr double SMALLEST_SIZE = 10.0;
constexpr double LARGEST_HEIGHT = 250.0;
constexpr double LARGEST_WIDTH = 500.0;

/// A flat model stays flat, and nothing collapses.
double factor(double wanted, double present) {
    return wanted > 0.0 && present > 0.0 ? wanted / present : 1.0;
}

double warned(double scale, const char* reason) {
    logWarning(QString("Scaled object by factor %1 because it was %2").arg(scale).arg(reason));
    return scale;
}

const MODEL::Wall* wallOf(const BASE::BaseObject* parent) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(parent);
    const auto* const wall = plane ? dynamic_cast<const MODEL::Wall*>(plane->getParent()) : nullptr;
    const bool isComplete =
        wall && wall->getStartPoint() && wall->getEndPoint() && wall->getBottomLevel() && wall->getTopLevel();
    return isComplete ? wall : nullptr;
}

} // namespace

BASE::Vector3 catalogSizeOf(const ROZOZODOZERI::ModelMetaData& metaData) {
    constexpr float MILLIMETRES = 10; // in a centimetre
    const auto& [height, width, depth] = metaData.getModelDimension();
    return BASE::Vector3(float(width), float(height), float(depth)) / MILLIMETRES;
}

ModelFit::ModelFit(const ROZOZODOZERI::ModelMetaData* metaData, const BASE::BaseObject* parent) {
    if (metaData && metaData->isValid()) {
        m_catalogSize = catalogSizeOf(*metaData);
    } else if (const MODEL::Wall* const wall = wallOf(parent)) {
        m_wall = {wall->getStartPoint()->getPos().distance(wall->getEndPoint()->getPos()),
                  wall->getTopLevel()->getHeight() - wall->getBottomLevel()->getHeight()};
    }
}

void ModelFit::apply(BASE::Geometry& geometry) const {
    const BASE::Vector3 min = geometry.getMin(), max = geometry.getMax();
    const BASE::Translation toOrigin((min + max) * -0.5f);
    geometry.transform(BASE::Matrix4x4(scalingFor(max - min)) * BASE::Matrix4x4(toOrigin));
}

BASE::Scaling ModelFit::scalingFor(const BASE::Vector3& size) const {
    if (m_catalogSize)
        return {factor(m_catalogSize->x(), size.x()), factor(m_catalogSize->y(), size.y()),
                factor(m_catalogSize->z(), size.z())};
    const double uniform = uniformFactorFor(size);
    return {uniform, uniform, uniform};
}

double ModelFit::uniformFactorFor(const BASE::Vector3& size) const {
    const double width = std::max(size.x(), size.z());
    const double largest = std::max<double>(width, size.y());
    if (largest < SMALLEST_SIZE)
        return warned(factor(SMALLEST_SIZE, largest), "to small to be seen. (< 10 cm)");

    if (m_wall) {
        if (size.x() > m_wall->length) return factor(m_wall->length, size.x());
        return size.y() > m_wall->height ? factor(m_wall->height, size.y()) : 1.0;
    }
    constexpr const char* TOO_BIG = "to big to be seen. (> 5 m)";
    if (size.y() > LARGEST_HEIGHT) return warned(factor(LARGEST_HEIGHT, size.y()), TOO_BIG);
    return width > LARGEST_WIDTH ? warned(factor(LARGEST_WIDTH, width), TOO_BIG) : 1.0;
}

} // namespace Brenlix::WORKBENCH
