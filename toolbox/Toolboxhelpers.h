#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"

#include <TopoDS_Face.hxx>
#include <gp_Pln.hxx>
#include <gp_Pnt.hxx>
#include <optional>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class BaseObject;
class BoundingBox3;
class Matrix4x4;
class Translation;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {
class BreakthroughObject;
class Object;
class Plane;
class Wall;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

class MeasurementHandler;

/// Small computations on planes, polygons and objects of the building that many callers share.
class Toolboxhelpers {
public:
    static Toolboxhelpers* getInstance();
    Toolboxhelpers(const Toolboxhelpers&) = delete;
    Toolboxhelpers& operator=(const Toolboxhelpers&) = delete;

    /// From a to b in radians, positive when a turns counter-clockwise as seen from the tip of `reference`.
    /// 0 when one of them has no direction.
    static double angleWithRef(BASE::Vector3 a, BASE::Vector3 b, BASE::Vector3 reference);

    /// Of the side from which a, b, c run counter-clockwise; zero when they lie on one line.
    static BASE::Vector3 createNormal(const BASE::Vector3& a, const BASE::Vector3& b, const BASE::Vector3& c);
    static gp_Pnt createNormal(const gp_Pnt& a, const gp_Pnt& b, const gp_Pnt& c);

    static double getPolygonArea(const std::vector<BASE::Vector2>& points); ///< negative when clockwise
    /// The mean of the points when there is no area; the zero vector for fewer than three of them.
    static BASE::Vector2 getPolygonCentroid(const std::vector<BASE::Vector2>& points);

    /// The corners of the object's geometry in the world. Null for an object without geometry.
    static SmartPtr<BASE::BoundingBox3> getDerivedBoundingBox(SmartPtr<MODEL::Object> object);

    /// The outer face for the inner one and the reverse; null for other planes.
    static SmartPtr<MODEL::Plane> getOppositePlaneOfWall(SmartPtr<MODEL::Plane> plane,
                                                         SmartPtr<MODEL::Wall> wall);

    /// Length and height of the wall's faces, which are centred on their planes' origins. Nothing for a wall
    /// without outline or levels.
    static std::optional<BASE::Vector2> getWallFaceSize(const MODEL::Wall* wall);

    /// Of an object, a plane or a wall; false for anything else.
    static bool getWorldMatrixOfBaseObject(SmartPtr<BASE::BaseObject> object, BASE::Matrix4x4& matrix);

    /// The plane with this id in the world; the x-y plane when there is none or it has no surface.
    static gp_Pln makeOccPlaneFromModelPlane(std::string id);

    /// The face of the wall's box where one of its six planes lies; a null face for other planes.
    static TopoDS_Face makePlaneFaceFromPlane(SmartPtr<MODEL::Plane> plane);

    /// True when the point moved: one that lies in the plane already gives false and itself.
    bool projectPointOnPlane(const BASE::Vector3& point, const gp_Pln& plane, BASE::Vector3& result);
    static bool projectPointOnPlane(const BASE::Vector3& point, SmartPtr<MODEL::Plane> plane,
                                    BASE::Vector3& result);
    /// Along a direction, forwards or backwards; true when the plane was met.
    static bool projectPointOnPlane(const BASE::Vector3& point, SmartPtr<MODEL::Plane> plane,
                                    const BASE::Vector3& direction, BASE::Vector3& result);

    /// Whether both have equally many edges, and their corners in the same places.
    static bool areShapesEqual(const TopoDS_Shape& a, const TopoDS_Shape& b);

    /// Where a door or window stands in its wall's frame: within the wall, or in front of it. False when it
    /// does not stand in a wall.
    bool resetObjectTranslation(SmartPtr<MODEL::BreakthroughObject> object, bool inFront,
                                BASE::Translation& translation);

private:
    Toolboxhelpers();

    MeasurementHandler* m_measurementHandler;
};

} // namespace Brenlix::TOOLBOX
