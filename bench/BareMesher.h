#pragma once

#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepTools.hxx>
#include <cstddef>
#include <iostream>
#include <string>
#include <vector>

namespace nglib {
#include <nglib.h>
}

/// What a face costs without any code of ours around the mesher.
namespace BareMesher {

inline void writeFace(const std::vector<gp_Pnt>& corners, const std::string& file) {
    BRepBuilderAPI_MakePolygon outline;
    for (const gp_Pnt& corner : corners)
        outline.Add(corner);
    outline.Close();
    BRepTools::Write(BRepBuilderAPI_MakeFace(outline.Wire()).Shape(), file.c_str());
}

inline void meshFace(const std::string& file) {
    using namespace nglib;
    Ng_Init();
    std::streambuf* const console = std::cout.rdbuf(nullptr); // it would be the slowest part
    Ng_OCC_Geometry* geometry = Ng_OCC_Load_BREP(file.c_str());
    Ng_Mesh* mesh = Ng_NewMesh();
    Ng_Meshing_Parameters parameters;
    parameters.maxh = 50;
    Ng_OCC_SetLocalMeshSize(geometry, mesh, &parameters);
    Ng_OCC_GenerateEdgeMesh(geometry, mesh, &parameters);
    Ng_OCC_GenerateSurfaceMesh(geometry, mesh, &parameters);
    Ng_DeleteMesh(mesh);
    Ng_OCC_DeleteGeometry(geometry);
    std::cout.rdbuf(console);
}

} // namespace BareMesher
