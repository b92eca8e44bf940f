#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"
#include "model/PlaneType.h"

#include <TopoDS_Face.hxx>
#include <vector>

namespace Brenlix::BASE {
class Geometry;
class Rotation;
class Translation;
} // namespace Brenlix::BASE

namespace Brenlix::TOOLBOX {

/// Turns plane polygons into meshes, with edges of about half a metre, and appends them to a geometry. All
/// vertices of one call share one normal, and the triangles face along it.
///
/// `centre` moves the polygon's mean to the origin and `translation` to where the mean was, turned by
/// `rotation`: a node placed there shows the polygon where it would have been. Only then are the two used.
///
/// Operations answer false when there is no mesh, and say why in the log. The mesher keeps state for the
/// whole process: one thread only.
class Triangulation {
public:
    static Triangulation* getInstance(); ///< the first call has the mesher opened in the background
    Triangulation(const Triangulation&) = delete;
    Triangulation& operator=(const Triangulation&) = delete;

    /// The outline's corners become the first vertices, in their order. Type and corners tell the normal.
    static bool triangulateWithoutHoles(SmartPtr<BASE::Geometry> geometry, std::vector<BASE::Vector3> points,
                                        MODEL::E_PlaneType type, BASE::Translation* translation,
                                        BASE::Rotation* rotation, bool centre);

    /// The boundary has four corners. Holes that end just beside it are taken to end on it.
    static bool triangulateWithHoles(SmartPtr<BASE::Geometry> geometry, std::vector<BASE::Vector3> boundary,
                                     std::vector<std::vector<BASE::Vector3>> holes, BASE::Vector3 normal,
                                     BASE::Translation* translation, BASE::Rotation* rotation, bool centre);

    static bool triangulateWithNetgen(SmartPtr<BASE::Geometry> geometry,
                                      const std::vector<TopoDS_Face>& faces, const BASE::Vector3& normal);

    /// Two triangles, without the mesher. They are made of the geometry's first four vertices: it must be
    /// empty.
    static bool triangulateWithFourPoints(SmartPtr<BASE::Geometry> geometry,
                                          std::vector<BASE::Vector3> points, BASE::Vector3 normal,
                                          BASE::Translation* translation, BASE::Rotation* rotation,
                                          bool centre);

private:
    Triangulation();
};

} // namespace Brenlix::TOOLBOX
