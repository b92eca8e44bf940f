#pragma once

#include "base/math/BoundingBox3.h"
#include "model/EndStrip.h"
#include "model/Plane.h"
#include "model/Wall.h"

#include <string>

/// What the converters share.
namespace Brenlix::WORKBENCH::CONVERTING {

using Outline = std::vector<BASE::Vector3>;

// Both write a line to the log and answer false.
bool fail(const std::string& error);
bool warn(const std::string& warning);

// Walls that have their levels and their box.

BASE::Vector3 cornerOf(const MODEL::Wall& wall, BASE::E_BoundingBox3VertexType corner);
float innerLengthOf(const MODEL::Wall& wall);
float outerLengthOf(const MODEL::Wall& wall);
float heightOf(const MODEL::Wall& wall);
double thicknessOf(const MODEL::Wall& wall);

/// Null when the structure has none or several of that type.
SmartPtr<MODEL::Plane> onlyPlane(const MODEL::RoomStructure& structure, MODEL::E_PlaneType type);

// Meshes

/// In the x-z plane, and facing down or up.
Outline rectangleFacingDown(float x, float z);
Outline rectangleFacingUp(float x, float z);

void emptyMesh(BASE::Geometry& geometry); ///< it keeps what it wears

/// Gives a plane with a geometry a new mesh, centred on its node, and puts the node where the outline would
/// lie with this translation and rotation. `facing` is the type of plane that the mesher takes the normal of.
bool rebuildPlane(MODEL::Plane& plane, const Outline& outline, MODEL::E_PlaneType facing,
                  BASE::Translation translation, BASE::Rotation rotation);

/// For the material of the first layer, if there is one.
void updatePlaneTexcoords(const MODEL::Plane& plane);

/// Stores the areas of its planes and of all planes on them: strips, solids and the reveals of its openings.
void measurePlanes(const MODEL::RoomStructure& structure);

// Materials

SmartPtr<BASE::Material> findStandardMaterial(const char* name); ///< null without a workspace
void addLayer(const MODEL::Plane& plane, const SmartPtr<BASE::MaterialLayer>& layer); ///< and fits it
void applyStandardMaterial(const MODEL::Plane& plane, const char* name); ///< adds a layer with a copy

// What lies on planes

std::vector<BASE::Node*> coatsAndSolidsOn(const MODEL::Plane& plane);
std::vector<BASE::Node*> allOn(const MODEL::Plane& plane); ///< its objects too, but not its strips

void turnNode(BASE::Node& node, const BASE::Quaternion& turn); ///< about its own origin, in its parent's axes

/// Takes the places of nodes as those in the world, and makes them the same places relative to the plane.
void moveIntoFrame(const std::vector<BASE::Node*>& nodes, MODEL::Plane& plane);

} // namespace Brenlix::WORKBENCH::CONVERTING
