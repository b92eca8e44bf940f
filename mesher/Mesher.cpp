#include "mesher/Mesher.h"

#include "mesher/faces.h"
#include "mesher/meshFace.h"

#include <BRep_Tool.hxx>
#include <GeomConvert.hxx>
#include <Geom_BezierCurve.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <algorithm>

namespace Brenlix::MESHER {

namespace {

std::vector<gp_Pnt> cornersOf(const TopoDS_Shape& shape) {
    std::vector<gp_Pnt> corners;
    for (TopExp_Explorer explorer(shape, TopAbs_VERTEX); explorer.More(); explorer.Next())
        corners.push_back(BRep_Tool::Pnt(TopoDS::Vertex(explorer.Current())));
    return corners;
}

int countEdges(const TopoDS_Shape& shape) {
    int count = 0;
    for (TopExp_Explorer explorer(shape, TopAbs_EDGE); explorer.More(); explorer.Next())
        ++count;
    return count;
}

class SolidMesher : public Mesher {
public:
    TopoDS_Face makeFace(const std::vector<gp_Pnt>& corners) const override {
        return MESHER::makeFace(corners);
    }

    bool cutHoles(const TopoDS_Face& face, const std::vector<gp_Pnt>& boundary,
                  const std::vector<std::vector<gp_Pnt>>& holes,
                  std::vector<TopoDS_Face>& rest) const override {
        return MESHER::cutHoles(face, boundary, holes, rest);
    }

    std::optional<SurfaceMesh> meshFace(const TopoDS_Face& face) const override {
        return MESHER::meshFace(face);
    }

    bool areShapesEqual(const TopoDS_Shape& a, const TopoDS_Shape& b) const override {
        const std::vector<gp_Pnt> corners = cornersOf(a), others = cornersOf(b);
        return countEdges(a) == countEdges(b) &&
               std::is_permutation(corners.begin(), corners.end(), others.begin(), others.end(),
                                   [](const gp_Pnt& p, const gp_Pnt& q) { return p.IsEqual(q, 1e-10); });
    }

    Handle(Geom_BSplineCurve) makeLine(const gp_Pnt& from, const gp_Pnt& to) const override {
        TColgp_Array1OfPnt poles(1, 2);
        poles(1) = from;
        poles(2) = to;
        return GeomConvert::CurveToBSplineCurve(new Geom_BezierCurve(poles));
    }
};

} // namespace

const Mesher* getMesher() {
    static const SolidMesher mesher;
    return &mesher;
}

} // namespace Brenlix::MESHER
