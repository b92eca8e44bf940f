#pragma once

#include <TopoDS_Face.hxx>
#include <gp_Pnt.hxx>
#include <vector>

class QString;

namespace Brenlix::MESHER {

// See the class Mesher.
TopoDS_Face makeFace(const std::vector<gp_Pnt>& corners);
bool cutHoles(const TopoDS_Face& face, const std::vector<gp_Pnt>& boundary,
              const std::vector<std::vector<gp_Pnt>>& holes, std::vector<TopoDS_Face>& rest);

/// For Netgen, and for whoever looks for an error in a shape.
bool writeShape(const TopoDS_Shape& shape, const QString& fileName);

} // namespace Brenlix::MESHER
