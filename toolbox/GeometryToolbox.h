#pragma once

#include "base/math/Vector3.h"
#include "base/mesh/Triangle.h"
#include "globals/SmartPtr.h"

#include <gp_Pnt.hxx>

namespace Brenlix::BASE {
class Geometry;
class Material;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {
class WallPoint;
}

namespace Brenlix::TOOLBOX {

/// Texture coordinates that keep a tile's real size, and what the coating of walls asks about a surface.
class GeometryToolbox {
public:
    static GeometryToolbox* getInstance();
    GeometryToolbox(const GeometryToolbox&) = delete;
    GeometryToolbox& operator=(const GeometryToolbox&) = delete;

    /// Gives every vertex one set of texture coordinates, in which the material's texture repeats at its real
    /// size along x and z. Nothing changes for a material without a size.
    void updateGeometryMaterialTexcoords(SmartPtr<BASE::Geometry> geometry,
                                         SmartPtr<BASE::Material> material);

    /// Of the triangle in which the point lies; the zero vector when it lies in none.
    BASE::Vector3 getNormalFromPointOnGeometry(const BASE::Vector3& point, SmartPtr<BASE::Geometry> geometry);

    /// Two tangents to a normal, the second one pointing downwards on walls. All three get length 1.
    void buildONBFromNormal(BASE::Vector3 normal, BASE::Vector3& firstTangent, BASE::Vector3& unitNormal,
                            BASE::Vector3& secondTangent);

    /// Whether the point lies in the triangle, or straight above or below it. Edges are outside.
    bool pointInsideTriangle(SmartPtr<BASE::Geometry> geometry, const BASE::Triangle& triangle,
                             const BASE::Vector3& point);

protected:
    GeometryToolbox() = default;
};

gp_Pnt makeOccPointFromVector3(const BASE::Vector3& point);
BASE::Vector3 makeVector3FromOccPoint(const gp_Pnt& point);

// The plan's y axis is the world's z axis.
BASE::Vector3 makeVector3FromOccPointAtHeight(const gp_Pnt& point, double height);
gp_Pnt makeOccPointFromWallPoint(SmartPtr<MODEL::WallPoint> wallPoint, double height);

} // namespace Brenlix::TOOLBOX
