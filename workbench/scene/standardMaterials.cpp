#include "workbench/scene/standardMaterials.h"

#include "model/Plane.h"

namespace Brenlix::WORKBENCH {

bool looksAsBuilt(const MODEL::Plane& plane) {
    const SmartPtr<BASE::Material> material =
        plane.getGeometry() ? plane.getGeometry()->getMaterial(0) : nullptr;
    if (!material || material->getCatalogId().empty()) return true; // the system's
    const QVariant standard = PresetManager::getPreset(standardMaterialOf(plane.getPlaneType()).preset);
    return material->getCatalogId() == standard.toString().toStdString();
}

} // namespace Brenlix::WORKBENCH
