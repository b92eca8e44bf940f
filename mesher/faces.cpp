#include "mesher/faces.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "mesher/outlines.h"

#include <BRepAdaptor_Surface.hxx>
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepTools.hxx>
#include <ElSLib.hxx>
#include <QFile>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

namespace Brenlix::MESHER {

namespace {

constexpr double SNAPPING_DISTANCE = 0.2; ///< from a hole to the boundary, in centimetres

/// Into the boundary's plane, and onto its sides where it is close to them.
gp_Pnt snapToBoundary(const gp_Pnt& point, const gp_Pln& plane, const gp_Pnt& corner,
                      const gp_Pnt& opposite) {
    const auto project = [&plane](const gp_Pnt& p) {
        double x, y;
        ElSLib::Parameters(plane, p, x, y);
        return ElSLib::Value(x, y, plane);
    };
    gp_Pnt result = project(point);
    for (int axis = 1; axis <= 3; ++axis)
        for (const gp_Pnt& side : {corner, opposite})
            if (std::abs(result.Coord(axis) - side.Coord(axis)) < SNAPPING_DISTANCE)
                result.SetCoord(axis, side.Coord(axis));
    return project(result);
}

bool warn(const char* message) {
    logWarning(message);
    return false;
}

} // namespace

TopoDS_Face makeFace(const std::vector<gp_Pnt>& corners) {
    const auto fail = [](const char* reason) {
        logError(reason);
        return TopoDS_Face();
    };
    try {
        BRepBuilderAPI_MakePolygon outline;
        for (const gp_Pnt& corner : corners) {
            outline.Add(corner);
            if (!outline.Added() && &corner != &corners.front())
                return fail("Error in triangulation while building an edge");
        }
        if (!isMeshable(corners)) return fail("face isn't valid -> brep check analyzer");
        outline.Close();
        return BRepBuilderAPI_MakeFace(outline.Wire());
    } catch (const Standard_Failure&) {
        return fail("Error in triangulation while building a face");
    }
}

bool cutHoles(const TopoDS_Face& face, const std::vector<gp_Pnt>& boundary,
              const std::vector<std::vector<gp_Pnt>>& holes, std::vector<TopoDS_Face>& rest) try {
    const gp_Pln plane = BRepAdaptor_Surface(face).Plane();
    TopTools_ListOfShape faces, tools;
    faces.Append(face);
    for (std::vector<gp_Pnt> hole : holes) {
        for (gp_Pnt& corner : hole)
            corner = snapToBoundary(corner, plane, boundary[0], boundary[2]);
        const TopoDS_Face tool = makeFace(hole);
        if (tool.IsNull()) return warn("Error in triangulation");
        tools.Append(tool);
    }

    BRepAlgoAPI_Cut cut;
    cut.SetArguments(faces);
    cut.SetTools(tools);
    cut.Build();
    if (!cut.IsDone() || cut.HasErrors()) return warn("Error in cutting the holes from the plane");
    for (const char* name : {"Cut_operator_shape.brep", "Boundary_Shape.brep"})
        writeShape(cut.Shape(), ConfigManager::getPath(E_PT_TMP) + name);
    for (TopExp_Explorer explorer(cut.Shape(), TopAbs_FACE); explorer.More(); explorer.Next())
        rest.push_back(TopoDS::Face(explorer.Current()));
    return true;
} catch (const Standard_Failure&) {
    return warn("Error in cutting the holes from the plane");
}

bool writeShape(const TopoDS_Shape& shape, const QString& fileName) {
    // File systems that guard against power failures wait for the disk when an old file is written over.
    QFile::remove(fileName);
    return BRepTools::Write(shape, QFile::encodeName(fileName));
}

} // namespace Brenlix::MESHER
