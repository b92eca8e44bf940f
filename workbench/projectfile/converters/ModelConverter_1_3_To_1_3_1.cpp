#include "workbench/projectfile/converters/ModelConverter_1_3_To_1_3_1.h"

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "toolbox/Triangulation.h"
#include "workbench/projectfile/converters/converting.h"
#include "workbench/scene/StaticNames.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

struct Caps {
    SmartPtr<Plane> front, back;
};

/// False, with a warning, unless there is one of each, with a geometry.
bool findCaps(const Wall& wall, Caps& caps) {
    caps = {onlyPlane(wall, E_PLANE_CAPFRONT), onlyPlane(wall, E_PLANE_CAPBACK)};
    if (!caps.front || !caps.back) return warn("There is no ap front or cap back plane to convert!");
    return (caps.front->getGeometry() && caps.back->getGeometry()) ||
           warn("Geometry of cap front or cap back plane is null and cannot be converted");
}

/// A wrong cap was turned about z where it should have been about y. True when it has been put right.
bool setUpright(Plane& cap, const std::string& which) {
    const auto isAt = [](double angle, double degrees) { return std::abs(angle - degrees) < 1e-10; };
    Rotation rotation = cap.getRotation();
    if (isAt(std::abs(rotation.firstRot()), 180)) return false;
    rotation.convertToAxisOrder(E_AO_XYZ);
    if (!isAt(rotation.firstRot(), -90)) return warn("Could not convert wrong cap " + which + " rotation ");

    rotation.set(-90, rotation.thirdRot(), 0);
    rotation.convertToAxisOrder(E_AO_YXY);
    cap.setRotation(rotation);
    return true;
}

/// What the reveals are to wear; null when there is nothing.
SmartPtr<MaterialLayer> revealLayerFor(const Geometry& innerFace) {
    if (innerFace.getMaterial(0)) return innerFace.getAllMaterialLayer().front();
    const SmartPtr<Material> standard = findStandardMaterial(DEFAULT_WALL_MATERIAL);
    return standard ? new MaterialLayer(standard, 0) : nullptr;
}

/// A reveal that has a material keeps it.
void coatReveal(const Plane& reveal, const MaterialLayer& layer) {
    const Geometry& geometry = *reveal.getGeometry();
    if (geometry.getNumMaterialLayer() == 0) return addLayer(reveal, layer.createCopy());
    if (geometry.getMaterial(0)) return;
    geometry.getAllMaterialLayer().front()->setMaterial(layer.getMaterial()->createCopy());
    updatePlaneTexcoords(reveal);
}

/// In the frame of the outer face, which differs from that of the inner one only by its origin.
bool collectOuterHoles(const Wall& wall, Plane& innerFace, std::vector<Outline>& holes) {
    const Matrix4x4 toFace = innerFace.getWorldMatrix().inverted();
    const float overhang = (toFace * cornerOf(wall, E_BB3_BOTTOM_LOWER_LEFT)).x() -
                           (toFace * cornerOf(wall, E_BB3_BOTTOM_UPPER_LEFT)).x();
    const float shift = (outerLengthOf(wall) - innerLengthOf(wall)) / 2 - overhang;

    for (const SmartPtr<BreakthroughObject>& object : wall.getBreakthroughObjects()) {
        if (object->getBreakthroughs().size() != 1) return false;
        const Breakthrough& opening = *object->getBreakthroughs().front();
        if (!opening.getFrontHoleGeometry() || !opening.getBackHoleGeometry()) {
            warn("A hole geometry of a breakthrough is null");
            continue;
        }
        Outline& hole = holes.emplace_back();
        for (const Vertex& corner : opening.getFrontHoleGeometry()->getVertexDataRef().getVertices()) {
            const Vector3 point = toFace * (object->getWorldMatrix() * corner.getPoint());
            hole.emplace_back(point.x() - shift, 0.0f, point.z());
        }
    }
    return true;
}

} // namespace

bool ModelConverter_1_3_To_1_3_1::convert() {
    const bool needsRepairs = wasWrittenBy("1.3.0");
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls()) {
        applyCapMaterials(*wall);
        applyOuterPlaneMaterial(*wall);
        applyFillPlaneMaterials(*wall);
        if (needsRepairs && !(rebuildOuterPlaneHoles(*wall) && repairCapRotations(*wall))) return false;
    }
    return true;
}

bool ModelConverter_1_3_To_1_3_1::applyCapMaterials(const Wall& wall) {
    Caps caps;
    if (!findCaps(wall, caps)) return false;
    applyStandardMaterial(*caps.front, DEFAULT_WALL_MATERIAL);
    applyStandardMaterial(*caps.back, DEFAULT_WALL_MATERIAL);
    return true;
}

bool ModelConverter_1_3_To_1_3_1::applyOuterPlaneMaterial(const Wall& wall) {
    const SmartPtr<Plane> face = onlyPlane(wall, E_PLANE_OUTERWALL);
    if (!face) return warn("Wall to convert has more or less than one outer plane");
    const SmartPtr<Geometry> geometry = face->getGeometry();
    if (!geometry) return warn("Outer plane to convert has no geometry");
    if (geometry->getNumMaterialLayer() > 1)
        return fail("There are more than 1 material layers in an outer plane geometry to convert");

    if (geometry->getNumMaterialLayer() == 0)
        applyStandardMaterial(*face, DEFAULT_OUTER_WALL_MATERIAL);
    else
        updatePlaneTexcoords(*face);
    return geometry->getNumMaterialLayer() == 1;
}

bool ModelConverter_1_3_To_1_3_1::applyFillPlaneMaterials(const Wall& wall) {
    constexpr size_t NUM_REVEALS = 4;
    const SmartPtr<Plane> face = onlyPlane(wall, E_PLANE_INNERWALL);
    if (!face) return warn("Wall to convert has more or less than one inner plane");
    if (!face->getGeometry()) return warn("Inner plane to convert has no geometry");
    const SmartPtr<MaterialLayer> layer = revealLayerFor(*face->getGeometry());
    if (!layer) return false;

    for (const SmartPtr<BreakthroughObject>& object : wall.getBreakthroughObjects()) {
        if (object->getBreakthroughs().size() != 1)
            return fail("There are more or less than 1 breakthroughs in an aperutreobject to convert");
        const std::vector<SmartPtr<Plane>>& reveals = object->getBreakthroughs().front()->getFillPlanes();
        if (reveals.size() != NUM_REVEALS)
            return fail("There are more or less than 4 fillplanes in the breakthrough to convert");
        for (const SmartPtr<Plane>& reveal : reveals) {
            if (!reveal->getGeometry()) return false;
            coatReveal(*reveal, *layer);
        }
    }
    return true;
}

bool ModelConverter_1_3_To_1_3_1::rebuildOuterPlaneHoles(const Wall& wall) {
    const SmartPtr<Plane> outer = onlyPlane(wall, E_PLANE_OUTERWALL),
                          inner = onlyPlane(wall, E_PLANE_INNERWALL);
    if (!outer || !inner) return warn("Wall to convert has more or less than one outer or inner plane");
    if (!outer->getGeometry() || !inner->getGeometry())
        return warn("Outer or inner plane to convert has no geometry");
    if (wall.getBreakthroughObjects().empty()) return true;

    std::vector<Outline> holes;
    if (!collectOuterHoles(wall, *inner, holes)) return false;
    const float x = outerLengthOf(wall) / 2, z = heightOf(wall) / 2;
    emptyMesh(*outer->getGeometry());
    if (!TOOLBOX::Triangulation::triangulateWithHoles(outer->getGeometry(),
                                                      {{-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}}, holes,
                                                      {0, 1, 0}, nullptr, nullptr, false))
        return false;
    outer->refresh();
    updatePlaneTexcoords(*outer);
    return true;
}

bool ModelConverter_1_3_To_1_3_1::repairCapRotations(const Wall& wall) {
    Caps caps;
    if (!findCaps(wall, caps)) return false;
    if (setUpright(*caps.front, "front")) caps.front->setTranslation({0, heightOf(wall) / 2, 0});
    setUpright(*caps.back, "back");
    return true;
}

} // namespace Brenlix::WORKBENCH
