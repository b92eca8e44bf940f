#include "model/Plane.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/RoomBuilder.h"
#include "workbench/projectfile/catalogMaterial.h"
#include "workbench/scene/standardMaterials.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;
using BASE::Material;

void RoomBuilder::assignStdMaterialsToPlanes(const Planes& planes) {
    describeStep(tr("Erstelle Materialien."));
    const std::map<E_PresetValue, SmartPtr<Material>> materials = {
        {FLOOR_STANDARD.preset, getStandartFloorMaterial()},
        {WALL_STANDARD.preset, getStandartWallMaterial()},
        {OUTER_WALL_STANDARD.preset, getStandartOuterWallMaterial()},
        {CEILING_STANDARD.preset, getStandartCeilingMaterial()},
        {TOP_WALL_STANDARD.preset, getStandartTopWallMaterial()}};
    for (size_t i = 0; i < planes.size(); ++i) {
        countStep(tr("Fläche %1/%2"), i, planes.size());
        const SmartPtr<BASE::Geometry> geometry = planes[i]->getGeometry();
        if (!geometry) continue; // the mesher has given up on it
        const SmartPtr<Material> material =
            materials.at(standardMaterialOf(planes[i]->getPlaneType()).preset)->createCopy();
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
    return getPresetMaterial(FLOOR_STANDARD.preset, FLOOR_STANDARD.systemName);
}

SmartPtr<Material> RoomBuilder::getStandartWallMaterial() {
    return getPresetMaterial(WALL_STANDARD.preset, WALL_STANDARD.systemName);
}

SmartPtr<Material> RoomBuilder::getStandartOuterWallMaterial() {
    return getPresetMaterial(OUTER_WALL_STANDARD.preset, OUTER_WALL_STANDARD.systemName);
}

SmartPtr<Material> RoomBuilder::getStandartCeilingMaterial() {
    return getPresetMaterial(CEILING_STANDARD.preset, CEILING_STANDARD.systemName);
}

SmartPtr<Material> RoomBuilder::getStandartTopWallMaterial() {
    return getPresetMaterial(TOP_WALL_STANDARD.preset, TOP_WALL_STANDARD.systemName);
}

} // namespace Brenlix::WORKBENCH
