#include "model/Plane.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/RoomBuilder.h"
#include "workbench/StaticNames.h"
#include "workbench/catalogMaterial.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;
using BASE::Material;

namespace {

/// The preset that names the standard material of such a surface.
E_PresetValue presetFor(E_PlaneType type) {
    switch (type) {
    case E_PLANE_BOTTOMCEILING:
        return E_PV_DEFAULT_CEILING_MATERIAL_ID;
    case E_PLANE_BOTTOMEXTCEILING:
    case E_PLANE_TOPCEILING:
    case E_PLANE_TOPWALL:
        return E_PV_DEFAULT_TOP_WALL_MATERIAL_ID;
    case E_PLANE_SIDECEILING:
    case E_PLANE_OUTERWALL:
        return E_PV_DEFAULT_OUTER_WALL_MATERIAL_ID;
    case E_PLANE_INNERWALL:
    case E_PLANE_INNERBOTTOMEXT:
    case E_PLANE_INNERTOPEXT:
    case E_PLANE_INNERSIDEEXT:
    case E_PLANE_CAPFRONT:
    case E_PLANE_CAPBACK:
        return E_PV_DEFAULT_WALL_MATERIAL_ID;
    default:
        return E_PV_DEFAULT_FLOOR_MATERIAL_ID;
    }
}

} // namespace

void RoomBuilder::assignStdMaterialsToPlanes(const Planes& planes) {
    describeStep(tr("Erstelle Materialien."));
    const std::map<E_PresetValue, SmartPtr<Material>> materials = {
        {E_PV_DEFAULT_FLOOR_MATERIAL_ID, getStandartFloorMaterial()},
        {E_PV_DEFAULT_WALL_MATERIAL_ID, getStandartWallMaterial()},
        {E_PV_DEFAULT_OUTER_WALL_MATERIAL_ID, getStandartOuterWallMaterial()},
        {E_PV_DEFAULT_CEILING_MATERIAL_ID, getStandartCeilingMaterial()},
        {E_PV_DEFAULT_TOP_WALL_MATERIAL_ID, getStandartTopWallMaterial()}};
    for (size_t i = 0; i < planes.size(); ++i) {
        countStep(tr("Fläche %1/%2"), i, planes.size());
        const SmartPtr<BASE::Geometry> geometry = planes[i]->getGeometry();
        if (!geometry) continue; // the mesher has given up on it
        const SmartPtr<Material> material = materials.at(presetFor(planes[i]->getPlaneType()))->createCopy();
        geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
        TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry, material);
    }
}

bool RoomBuilder::isStandard(const Plane& plane) {
    const SmartPtr<Material> material = plane.getGeometry() ? plane.getGeometry()->getMaterial(0) : nullptr;
    if (!material || material->getCatalogId().empty()) return true; // the system's
    const QVariant standard = PresetManager::getPreset(presetFor(plane.getPlaneType()));
    return material->getCatalogId() == standard.toString().toStdString();
}

SmartPtr<Material> RoomBuilder::getPresetMaterial(E_PresetValue preset, const std::string& systemName) {
    const QVariant catalogId = PresetManager::getPreset(preset);
    const SmartPtr<Material> material =
        catalogId.isNull() ? nullptr : fetchCatalogMaterial(QString::number(catalogId.toUInt()));
    return material ? material : getSystemMaterial(systemName);
}

SmartPtr<Material> RoomBuilder::getSystemMaterial(const std::string& name) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObjectByName(name);
    const SmartPtr<Material> material = dynamic_cast<Material*>(object.get());
    return material ? material : new Material;
}

SmartPtr<Material> RoomBuilder::getStandartFloorMaterial() {
    return getPresetMaterial(E_PV_DEFAULT_FLOOR_MATERIAL_ID, DEFAULT_FLOOR_MATERIAL);
}

SmartPtr<Material> RoomBuilder::getStandartWallMaterial() {
    return getPresetMaterial(E_PV_DEFAULT_WALL_MATERIAL_ID, DEFAULT_WALL_MATERIAL);
}

SmartPtr<Material> RoomBuilder::getStandartOuterWallMaterial() {
    return getPresetMaterial(E_PV_DEFAULT_OUTER_WALL_MATERIAL_ID, DEFAULT_OUTER_WALL_MATERIAL);
}

SmartPtr<Material> RoomBuilder::getStandartCeilingMaterial() {
    return getPresetMaterial(E_PV_DEFAULT_CEILING_MATERIAL_ID, DEFAULT_CEILING_MATERIAL);
}

SmartPtr<Material> RoomBuilder::getStandartTopWallMaterial() {
    return getPresetMaterial(E_PV_DEFAULT_TOP_WALL_MATERIAL_ID, DEFAULT_TOP_WALL_MATERIAL);
}

} // namespace Brenlix::WORKBENCH
