#pragma once

#include "base/math/Vector3.h"
#include "base/mesh/Triangle.h"

#include <Geom_BSplineCurve.hxx>
#include <TopoDS_Face.hxx>
#include <gp_Pnt.hxx>
#include <optional>
#include <vector>

namespace Brenlix::MESHER {

/// A plane surface, before it becomes part of a geometry.
struct SurfaceMesh {
    std::vector<BASE::Vector3> points;
    std::vector<BASE::Triangle> triangles;
};

/// Faces and what is made of them, by the solid modeller of Open CASCADE and by Netgen.
///
/// These need more libraries than all the rest of the program. So nothing links this one: the toolbox opens
/// it, and uses it through this class.
///
/// Operations answer a null shape, nothing or false when they fail, and say why in the log.
class Mesher {
public:
    virtual ~Mesher() = default;

    virtual TopoDS_Face makeFace(const std::vector<gp_Pnt>& corners) const = 0;

    /// Adds to `rest` what the holes leave of the face, whose boundary has four corners. Holes that end just
    /// beside it are taken to end on it.
    virtual bool cutHoles(const TopoDS_Face& face, const std::vector<gp_Pnt>& boundary,
                          const std::vector<std::vector<gp_Pnt>>& holes,
                          std::vector<TopoDS_Face>& rest) const = 0;

    /// Cuts a face into triangles with edges of about half a metre.
    virtual std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face) const = 0;

    /// Whether both have equally many edges, and their corners in the same places.
    virtual bool areShapesEqual(const TopoDS_Shape& a, const TopoDS_Shape& b) const = 0;

    virtual Handle(Geom_BSplineCurve) makeLine(const gp_Pnt& from, const gp_Pnt& to) const = 0;
};

extern "C" const Mesher* getMesher();

} // namespace Brenlix::MESHER
