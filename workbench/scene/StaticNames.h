#pragma once

/// The display names by which the registry finds what `WorkSpace::initScene` builds for all projects.
namespace Brenlix::WORKBENCH {

constexpr const char* STATIC_CONSTRUCTION_AREA = "STATIC_CONSTRUCTION_AREA"; ///< a ground area

// Geometries: cubes of edge 1 around the origin.
constexpr const char* STATIC_PERF_0_CUBE = "STATIC_PERF_0_CUBE";   ///< stands in for a model
constexpr const char* STATIC_PREVIEW_CUBE = "STATIC_PREVIEW_CUBE"; ///< shows where a model would be dropped

constexpr const char* DEFAULT_FLOOR_MATERIAL = "DEFAULT_FLOOR_MATERIAL";
constexpr const char* DEFAULT_CEILING_MATERIAL = "DEFAULT_CEILING_MATERIAL";
constexpr const char* DEFAULT_WALL_MATERIAL = "DEFAULT_WALL_MATERIAL";
constexpr const char* DEFAULT_TOP_WALL_MATERIAL = "DEFAULT_TOP_WALL_MATERIAL";
constexpr const char* DEFAULT_OUTER_WALL_MATERIAL = "DEFAULT_OUTER_WALL_MATERIAL";

} // namespace Brenlix::WORKBENCH
