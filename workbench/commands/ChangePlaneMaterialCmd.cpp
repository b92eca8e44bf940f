#include "workbench/commands/ChangePlaneMaterialCmd.h"

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/planeKinds.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/commands/reveals.h"
#include "workbench/projectfile/MaterialWriter.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/standardMaterials.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <algorithm>

namespace Brenlix::COMMANDS {

using BASE::Material;
using MODEL::Plane;

namespace {

/// What the surface wears, if it looks as built, else the system's; null for the kinds that keep theirs.
SmartPtr<Material> standardMaterial(const SmartPtr<Plane>& plane) {
    const MODEL::E_PlaneType type = plane->getPlaneType();
    if (!MODEL::kindOf(type).canBeDressed()) return nullptr;
    const SmartPtr<Material> present = materialOf(plane);
    if (present && WORKBENCH::looksAsBuilt(*plane)) return present;
    const std::string name = WORKBENCH::standardMaterialOf(type).systemName;
    return dynamic_cast<Material*>(BASE::BaseRegistry::getInstance()->getObjectByName(name).get());
}

std::vector<SmartPtr<Plane>> revealsIn(const MODEL::Wall& wall) {
    std::vector<SmartPtr<Plane>> reveals;
    for (const SmartPtr<MODEL::BreakthroughObject>& object : wall.getBreakthroughObjects())
        for (const SmartPtr<MODEL::Breakthrough>& opening : object->getBreakthroughs())
            reveals.insert(reveals.end(), opening->getFillPlanes().begin(), opening->getFillPlanes().end());
    return reveals;
}

bool hasSurface(const SmartPtr<Plane>& plane) {
    const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
    return geometry && geometry->getVertexDataRef().getNumVertices() >= 3 &&
           geometry->getTriangleDataRef().getNumTriangles() >= 1;
}

/// Replaces layer 0 and leaves the others where they are.
void dress(BASE::Geometry& geometry, const SmartPtr<Material>& material) {
    std::vector<SmartPtr<BASE::MaterialLayer>> layers = geometry.getAllMaterialLayer();
    auto place = std::find(layers.begin(), layers.end(), geometry.getMaterialLayer(0));
    if (place != layers.end()) place = layers.erase(place);
    layers.insert(place, new BASE::MaterialLayer(material, 0));
    geometry.setMaterialLayers(layers);
    TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(&geometry, material);
}

} // namespace

ChangePlaneMaterialCmd::ChangePlaneMaterialCmd(const std::string& planeId, const SmartPtr<Material>& material)
    : ProjectCmd(QObject::tr("Umgestalten der Wand.")) {
    const SmartPtr<Plane> plane =
        dynamic_cast<Plane*>(BASE::BaseRegistry::getInstance()->getObject(planeId).get());
    if (!m_scene || !plane || !plane->getGeometry()) return;
    SmartPtr<Material> chosen = material ? material : materialOf(floorAt(*plane));
    if (!chosen) chosen = standardMaterial(plane);
    if (!chosen) return;

    addSurface(plane, *chosen);
    addBoards(plane, *chosen);
    addReveals(plane, *chosen, !material);
}

void ChangePlaneMaterialCmd::addSurface(const SmartPtr<Plane>& plane, const Material& material) {
    m_surfaces.push_back({PlaneAddress(plane), material.createCopy(), {}});
    const SmartPtr<Material> present = materialOf(plane);
    if (!present || !WORKBENCH::MaterialWriter::writesAlike(*present, *m_surfaces.back().material))
        m_isChange = true;
}

void ChangePlaneMaterialCmd::addBoards(const SmartPtr<Plane>& plane, const Material& material) {
    std::vector<SmartPtr<MODEL::EndStrip>> boards;
    if (MODEL::isStripFace(plane->getPlaneType()))
        boards = {dynamic_cast<MODEL::EndStrip*>(plane->getParent())};
    const auto* const room = dynamic_cast<MODEL::Room*>(plane->getParent());
    if (plane->getPlaneType() == MODEL::E_PLANE_GROUND && room && room->getGround())
        boards = room->getGround()->getEndStrips();

    for (const SmartPtr<MODEL::EndStrip>& board : boards) {
        if (!board) continue;
        for (const SmartPtr<Plane>& face : board->getPlanes())
            if (face != plane) addSurface(face, material);
    }
}

void ChangePlaneMaterialCmd::addReveals(const SmartPtr<Plane>& plane, const Material& material, bool all) {
    const MODEL::E_PlaneType type = plane->getPlaneType();
    const auto* const wall = dynamic_cast<MODEL::Wall*>(plane->getParent());
    if (wall && (type == MODEL::E_PLANE_INNERWALL || type == MODEL::E_PLANE_OUTERWALL))
        for (const SmartPtr<Plane>& reveal : revealsIn(*wall)) {
            if (!all && !follows(reveal, plane)) continue;
            const SmartPtr<Material> ofFloor = materialOf(floorAt(*reveal));
            addSurface(reveal, ofFloor ? *ofFloor : material);
        }

    const auto* const room = dynamic_cast<MODEL::Room*>(plane->getParent());
    if (!room || type != MODEL::E_PLANE_GROUND) return;
    for (const SmartPtr<MODEL::Wall>& side : room->getWalls())
        for (const SmartPtr<Plane>& reveal : revealsIn(*side)) {
            // In older projects the floor in a doorway looks like the wall.
            const std::vector<SmartPtr<Plane>> faces = side->getPlanesByType(MODEL::E_PLANE_INNERWALL);
            const bool isChosen =
                !follows(reveal, plane) && (faces.empty() || !follows(reveal, faces.front()));
            if (floorAt(*reveal) && (all || !isChosen)) addSurface(reveal, material);
        }
}

/// The plane itself may have lost its surface.
bool ChangePlaneMaterialCmd::canApply() {
    return isValid() && hasSurface(m_surfaces.front().address.find());
}

void ChangePlaneMaterialCmd::apply(Side side) {
    WORKBENCH::ModelRegistry& registry = m_scene->registry;
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    for (Surface& surface : m_surfaces) {
        const SmartPtr<Plane> plane = surface.address.find();
        const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
        if (!geometry) continue;
        registry.unregisterPlaneMaterial(plane);
        // The plane glows while a material is dragged over it. The old one would come back like that.
        mapping.updateSystemGlow(plane, BASE::E_SG_OFF);
        if (side == Side::POST) {
            surface.before.emplace(*geometry);
            dress(*geometry, surface.material);
        } else if (surface.before) {
            surface.before->putOn(*geometry);
        }
        mapping.updatePlaneSurface(plane);
        registry.registerPlaneMaterial(plane);
    }
    m_scene->states.triggerRendering();
}

} // namespace Brenlix::COMMANDS
