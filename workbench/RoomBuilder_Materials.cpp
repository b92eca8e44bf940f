#include "model/Plane.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/RoomBuilder.h"
#include "workbench/StaticNames.h"
#include "workbench/catalogMaterial.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;
using BASE::Material;

namespace {

struct StandardMaterials {
    SmartPtr<Material> floor, wall, outerWall, ceiling, topWall;

    const SmartPtr<Material>& of(E_PlaneType type) const {
        switch (type) {
        case E_PLANE_BOTTOMCEILING:
            return ceiling;
        case E_PLANE_BOTTOMEXTCEILING:
        case E_PLANE_TOPCEILING:
        case E_PLANE_TOPWALL:
            return topWall;
        case E_PLANE_SIDECEILING:
        case E_PLANE_OUTERWALL:
            return outerWall;
        case E_PLANE_INNERWALL:
        case E_PLANE_INNERBOTTOMEXT:
        case E_PLANE_INNERTOPEXT:
        case E_PLANE_INNERSIDEEXT:
        case E_PLANE_CAPFRONT:
        case E_PLANE_CAPBACK:
            return wall;
        default:
            return floor;
        }
    }
};

} // namespace

void RoomBuilder::assignStdMaterialsToPlanes(const Planes& planes) {
    describeStep(tr("Erstelle Materialien."));
    const StandardMaterials materials{getStandartFloorMaterial(), getStandartWallMaterial(),
                                      getStandartOuterWallMaterial(), getStandartCeilingMaterial(),
                                      getStandartTopWallMaterial()};
    for (size_t i = 0; i < planes.size(); ++i) {
        countStep(tr("Fläche %1/%2"), i, planes.size());
        const SmartPtr<BASE::Geometry> geometry = planes[i]->getGeometry();
        if (!geometry) continue; // the mesher has given up on it
        const SmartPtr<Material> material = materials.of(planes[i]->getPlaneType())->createCopy();
        geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
        TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(geometry, material);
    }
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
