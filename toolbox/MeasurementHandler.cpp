#include "toolbox/MeasurementHandler.h"

#include "globals/logging/logging.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/distances.h"
#include "toolbox/standingSpace.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

Vector3 scaled(const Vector3& point, const BASE::Scaling& scaling) {
    return Vector3(static_cast<float>(point.x() * scaling.xScale()),
                   static_cast<float>(point.y() * scaling.yScale()),
                   static_cast<float>(point.z() * scaling.zScale()));
}

bool calculateDistOnGroundPlane(MODEL::Object& object, Distances& distances) {
    distances.parent = std::abs(object.getNodeMin().y());
    return true;
}

/// The wall's face on which a door or window stands.
SmartPtr<MODEL::Plane> frontPlane(const MODEL::Object& object) {
    const auto* opening = dynamic_cast<const MODEL::BreakthroughObject*>(&object);
    if (!opening || opening->getBreakthroughs().empty()) return nullptr;
    const SmartPtr<MODEL::Breakthrough>& breakthrough = opening->getBreakthroughs().front();
    return breakthrough ? breakthrough->getFrontPlane() : nullptr;
}

/// On a wall's face, or in the wall itself. The face is centred on the plane's origin.
bool calculateDistOnInnerPlane(MODEL::Object& object, BASE::BaseObject& parent, Distances& distances) {
    auto* wall = dynamic_cast<MODEL::Wall*>(&parent);
    const bool standsInWall = wall != nullptr;
    const SmartPtr<MODEL::Plane> plane =
        standsInWall ? frontPlane(object) : SmartPtr<MODEL::Plane>(dynamic_cast<MODEL::Plane*>(&parent));
    if (!plane || !plane->getGeometry() || !object.getGeometry()) return false;
    if (!standsInWall) wall = dynamic_cast<MODEL::Wall*>(plane->getParent());
    const std::optional<Vector2> faceSize = Toolboxhelpers::getWallFaceSize(wall);
    if (!faceSize) return false;

    Vector3 min, max;
    if (standsInWall) {
        // Without what hangs below it: the reveals reach through the whole wall.
        object.getGeometry()->getTransformedMinMax(
            plane->getWorldMatrix().inverted() * object.getWorldMatrix(), min, max);
    } else {
        min = scaled(object.getNodeMin(), plane->getScaling());
        max = scaled(object.getNodeMax(), plane->getScaling());
    }

    const float halfLength = faceSize->x() / 2;
    const float halfHeight = faceSize->y() / 2;
    distances.west = min.x() + halfLength;
    distances.east = halfLength - max.x();
    distances.north = min.z() + halfHeight;
    distances.south = halfHeight - max.z();
    distances.parent = min.y();
    return true;
}

/// On another object, which has the north at its front. To its edges the object's origin counts, and not its
/// extent.
bool calculateDistOnObject(MODEL::Object& object, MODEL::Object& parent, Distances& distances) {
    const SmartPtr<BASE::Geometry> carrier = parent.getGeometry();
    if (!object.getGeometry() || !carrier) return false;
    const Vector3 place = object.getTranslation().toVector3();
    const Vector3 fromMin = scaled(place - carrier->getMin(), parent.getScaling());
    const Vector3 toMax = scaled(carrier->getMax() - place, parent.getScaling());
    distances.west = fromMin.x();
    distances.east = toMax.x();
    distances.south = fromMin.z();
    distances.north = toMax.z();
    const float board = findStandingSpace(object, parent).min.y();
    distances.parent = (object.getNodeMin().y() - board) * parent.getScaling().yScale();
    return true;
}

bool measure(MODEL::Object& object, Distances& distances) {
    BASE::BaseObject* const parent = object.getParent();
    if (!parent) return false;
    if (const auto* plane = dynamic_cast<MODEL::Plane*>(parent)) {
        switch (plane->getPlaneType()) {
        case MODEL::E_PLANE_GROUND:
        case MODEL::E_PLANE_BOTTOMCEILING:
            return calculateDistOnGroundPlane(object, distances);
        case MODEL::E_PLANE_INNERWALL:
            return calculateDistOnInnerPlane(object, *parent, distances);
        default:
            return false;
        }
    }
    if (auto* below = dynamic_cast<MODEL::Object*>(parent))
        return calculateDistOnObject(object, *below, distances);
    return dynamic_cast<MODEL::Wall*>(parent) && calculateDistOnInnerPlane(object, *parent, distances);
}

/// Positive when the path runs counter-clockwise.
double getPurePathArea(const std::vector<Vector2>& path) {
    if (path.size() < 3) return 0.0;

    // Whole hundredths, so that equal paths give equal areas wherever they start. A double holds their
    // products exactly for any house, and does not overflow on the coordinates of a damaged project.
    const auto hundredths = [](float value) { return std::trunc(double(value * 100 + 0.5f)); };
    double sum = 0;
    const Vector2* previous = &path.back();
    for (const Vector2& point : path) {
        sum += hundredths(previous->x()) * hundredths(point.y()) -
               hundredths(point.x()) * hundredths(previous->y());
        previous = &point;
    }
    return std::trunc(sum / 2 / 10000) + 0.0; // never -0
}

} // namespace

MeasurementHandler* MeasurementHandler::getInstance() {
    static auto* const instance = new MeasurementHandler;
    return instance;
}

bool MeasurementHandler::update(SmartPtr<MODEL::Object> object) {
    Distances distances;
    if (!object || !measure(*object, distances)) return false;
    storeDistances(*object, distances);
    return true;
}

bool MeasurementHandler::calculateObjectDimension(SmartPtr<MODEL::Object> object, double& x, double& z,
                                                  double& y) {
    if (!object) return false;
    const SmartPtr<BASE::Geometry> geometry = object->getGeometry();
    const Vector3 size = geometry ? geometry->getMax() - geometry->getMin() : Vector3();
    x = size.x() * object->getScaling().xScale();
    z = size.z() * object->getScaling().zScale();
    y = size.y() * object->getScaling().yScale();
    return true;
}

bool MeasurementHandler::calculateObjectDimensionOnParent(SmartPtr<MODEL::Object> object, double& x,
                                                          double& z, double& y) {
    if (!object || !object->getParent()) return false;
    const auto* below = dynamic_cast<MODEL::Object*>(object->getParent());
    const BASE::Scaling scaling = below ? below->getScaling() : BASE::Scaling();
    const Vector3 size = object->getNodeMax() - object->getNodeMin();
    x = size.x() * scaling.xScale();
    z = size.z() * scaling.zScale();
    y = size.y() * scaling.yScale();
    return true;
}

double MeasurementHandler::getPlaneArea(SmartPtr<MODEL::Plane> plane) {
    const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
    if (!geometry) return 0.0;

    const BASE::VertexDataRef vertices = geometry->getVertexDataRef();
    const BASE::TriangleDataRef triangles = geometry->getTriangleDataRef();
    double area = 0.0;
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i) {
        const auto corner = [&, triangle = triangles.getTriangleRef(i)](unsigned int k) {
            const Vector3 point = vertices.getVertexRef(triangle.getIndex(k)).getPoint();
            return Vector2(point.x(), point.z());
        };
        area += std::abs((corner(1) - corner(0)).cross(corner(2) - corner(0))) / 2;
    }
    return area;
}

double MeasurementHandler::getPathArea(const std::vector<Vector2>& path) {
    return std::abs(getPurePathArea(path));
}

bool MeasurementHandler::getPathWinding(const std::vector<Vector2>& path) {
    return getPurePathArea(path) > 0.0;
}

void MeasurementHandler::addFloorplan(SmartPtr<MODEL::Floorplan> floorplan) {
    if (!floorplan) return;
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls()) {
        if (!wall) continue;
        const auto innerPlanes = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
        if (innerPlanes.size() == 1) addPlane(innerPlanes.front());
    }
}

bool MeasurementHandler::addPlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane || m_planeIds.count(plane->getObjectId())) return false;

    const auto* wall = dynamic_cast<const MODEL::Wall*>(plane->getParent());
    if (!wall) {
        logWarning("Could not add plane to measurementhandler because parent of plane is no wall");
        return false;
    }
    if (wall->getSegments().empty()) {
        logWarning("Could not add plane to measurementhandler because there are no segments in the wall");
        return false;
    }

    // Recorded before the last two checks, so that their errors come once for each plane.
    m_planeIds.insert(plane->getObjectId());
    if (!plane->getGeometry()) {
        logError("Geometry of plane to add to the measurementhandler is null");
        return false;
    }
    switch (plane->getPlaneType()) {
    case MODEL::E_PLANE_INNERWALL:
    case MODEL::E_PLANE_GROUND:
    case MODEL::E_PLANE_BOTTOMCEILING:
        return true;
    default:
        logError("Plane to add to the measurementhandler neither innerwall, ground nor ceiling");
        return false;
    }
}

} // namespace Brenlix::TOOLBOX
