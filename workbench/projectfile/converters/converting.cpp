#include "workbench/projectfile/converters/converting.h"

#include "globals/logging/logging.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Level.h"
#include "model/TextureArea.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/Triangulation.h"

namespace Brenlix::WORKBENCH::CONVERTING {

using namespace BASE;
using namespace MODEL;

namespace {

void measure(const std::vector<SmartPtr<Plane>>& planes) {
    for (const SmartPtr<Plane>& plane : planes) {
        plane->setArea(TOOLBOX::MeasurementHandler::getInstance()->getPlaneArea(plane));
        for (const SmartPtr<EndStrip>& strip : plane->getEndStrips())
            measure(strip->getPlanes());
        for (const SmartPtr<ExtrusionObject>& solid : plane->getExtrusionObjects())
            measure(solid->getPlanes());
    }
}

Quaternion worldRotationOf(const Node& node) {
    const Node* const parent = node.getParentNode();
    return (parent ? worldRotationOf(*parent) : Quaternion()) * node.getRotationQuaternion();
}

} // namespace

bool fail(const std::string& error) {
    logError(error);
    return false;
}

bool warn(const std::string& warning) {
    logWarning(warning);
    return false;
}

Vector3 cornerOf(const Wall& wall, E_BoundingBox3VertexType corner) {
    return wall.getBoundingBox()->getVertex(corner);
}

float innerLengthOf(const Wall& wall) {
    return cornerOf(wall, E_BB3_BOTTOM_LOWER_LEFT).distance(cornerOf(wall, E_BB3_BOTTOM_LOWER_RIGHT));
}

float outerLengthOf(const Wall& wall) {
    return cornerOf(wall, E_BB3_BOTTOM_UPPER_LEFT).distance(cornerOf(wall, E_BB3_BOTTOM_UPPER_RIGHT));
}

float heightOf(const Wall& wall) {
    return static_cast<float>(wall.getTopLevel()->getHeight() - wall.getBottomLevel()->getHeight());
}

double thicknessOf(const Wall& wall) {
    return wall.getLeftThickness() + wall.getRightThickness();
}

SmartPtr<Plane> onlyPlane(const RoomStructure& structure, E_PlaneType type) {
    const std::vector<SmartPtr<Plane>> planes = structure.getPlanesByType(type);
    return planes.size() == 1 ? planes.front() : nullptr;
}

Outline rectangleFacingDown(float x, float z) {
    return {{0, 0, 0}, {x, 0, 0}, {x, 0, z}, {0, 0, z}};
}

Outline rectangleFacingUp(float x, float z) {
    return {{0, 0, 0}, {0, 0, z}, {x, 0, z}, {x, 0, 0}};
}

void emptyMesh(Geometry& geometry) {
    geometry.getVertexDataRef().setVertices({});
    geometry.getTriangleDataRef().setTriangles({});
}

bool rebuildPlane(Plane& plane, const Outline& outline, E_PlaneType facing, Translation translation,
                  Rotation rotation) {
    if (!plane.getGeometry()) return fail("Geometry to convert is null");
    emptyMesh(*plane.getGeometry());
    if (!TOOLBOX::Triangulation::triangulateWithoutHoles(plane.getGeometry(), outline, facing, &translation,
                                                         &rotation, true))
        return false;
    plane.setTranslation(translation);
    plane.setRotation(rotation);
    updatePlaneTexcoords(plane);
    return true;
}

void updatePlaneTexcoords(const Plane& plane) {
    const SmartPtr<Geometry> geometry = plane.getGeometry();
    TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry,
                                                                             geometry->getMaterial(0));
}

void measurePlanes(const RoomStructure& structure) {
    measure(structure.getPlanes());
    for (const SmartPtr<BreakthroughObject>& object : structure.getBreakthroughObjects())
        for (const SmartPtr<Breakthrough>& opening : object->getBreakthroughs())
            measure(opening->getFillPlanes());
}

SmartPtr<Material> findStandardMaterial(const char* name) {
    const BaseObjectPtr object = BaseRegistry::getInstance()->getObjectByName(name);
    return dynamic_cast<Material*>(object.get());
}

void addLayer(const Plane& plane, const SmartPtr<MaterialLayer>& layer) {
    plane.getGeometry()->addMaterialLayer(layer);
    TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(plane.getGeometry(),
                                                                             layer->getMaterial());
}

void applyStandardMaterial(const Plane& plane, const char* name) {
    if (const SmartPtr<Material> material = findStandardMaterial(name))
        addLayer(plane, new MaterialLayer(material->createCopy(), 0));
}

std::vector<Node*> coatsAndSolidsOn(const Plane& plane) {
    std::vector<Node*> nodes;
    for (const SmartPtr<TextureArea>& coat : plane.getTextureAreas())
        nodes.push_back(coat.get());
    for (const SmartPtr<ExtrusionObject>& solid : plane.getExtrusionObjects())
        nodes.push_back(solid.get());
    return nodes;
}

std::vector<Node*> allOn(const Plane& plane) {
    std::vector<Node*> nodes = coatsAndSolidsOn(plane);
    for (const SmartPtr<Object>& object : plane.getObjects())
        nodes.push_back(object.get());
    return nodes;
}

void turnNode(Node& node, const Quaternion& turn) {
    node.setRotation((turn * node.getRotationQuaternion()).getAxisRotation(E_AO_YXY));
}

void moveIntoFrame(const std::vector<Node*>& nodes, Plane& plane) {
    for (Node* const node : nodes) {
        turnNode(*node, worldRotationOf(plane).conjugated());
        node->setTranslation(transformWorldToNodeCoordinates(node->getTranslation().toVector3(), &plane));
    }
}

} // namespace Brenlix::WORKBENCH::CONVERTING
