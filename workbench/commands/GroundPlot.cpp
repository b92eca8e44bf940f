#include "workbench/commands/GroundPlot.h"

#include "base/registry/BaseRegistry.h"
#include "workbench/StaticNames.h"
#include "workbench/WorkSpace.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <utility>

namespace Brenlix::COMMANDS {

namespace {

constexpr const char* FILE_NAME = "Construction_Ground_Plot_File_Name";
constexpr const char* TRANSLATION_U = "Construction_Ground_Plot_Trans_U";
constexpr const char* TRANSLATION_V = "Construction_Ground_Plot_Trans_V";
constexpr const char* SCALE_U = "Construction_Ground_Plot_Scale_U";
constexpr const char* SCALE_V = "Construction_Ground_Plot_Scale_V";
constexpr const char* ROTATION = "Construction_Ground_Plot_Rot";

} // namespace

GroundPlot::GroundPlot() {
    const SmartPtr<BASE::BaseObject> area =
        BASE::BaseRegistry::getInstance()->getObjectByName(WORKBENCH::STATIC_CONSTRUCTION_AREA);
    if (!area || !area->isExactlyClass(MODEL::GroundArea::getRTTIst())) return;
    m_area = static_cast<MODEL::GroundArea*>(area.get());
    m_geometry = m_area->getGeometry();
}

BASE::AttributeGroup* GroundPlot::findGroup() const {
    return m_geometry && m_geometry->existAttributeGroup(WORKBENCH::GEOMETRY_INFORMATION)
               ? &m_geometry->getAttributeGroup(WORKBENCH::GEOMETRY_INFORMATION)
               : nullptr;
}

BASE::Attribute* GroundPlot::findAttribute(const char* name) const {
    BASE::AttributeGroup* const group = findGroup();
    return group && group->existAttribute(name) ? &group->getAttribute(name) : nullptr;
}

BASE::Vector2 GroundPlot::getPair(const char* first, const char* second, BASE::Vector2 otherwise) const {
    const auto number = [this](const char* name, float missing) {
        const BASE::Attribute* const attribute = findAttribute(name);
        return attribute ? static_cast<float>(attribute->getNumValue()) : missing;
    };
    return BASE::Vector2(number(first, otherwise.x()), number(second, otherwise.y()));
}

BASE::Vector2 GroundPlot::getAreaSize() const {
    return getPair("Construction_Ground_Width", "Construction_Ground_Height", {0.0f, 0.0f});
}

GroundPlot::Placement GroundPlot::read() const {
    Placement placement;
    if (const BASE::Attribute* const name = findAttribute(FILE_NAME))
        placement.fileName = name->getTextValue();
    placement.translation = getPair(TRANSLATION_U, TRANSLATION_V, placement.translation);
    placement.scale = getPair(SCALE_U, SCALE_V, placement.scale);
    if (const BASE::Attribute* const angle = findAttribute(ROTATION))
        placement.rotation = angle->getNumValue();
    return placement;
}

bool GroundPlot::write(const Placement& placement) const {
    if (!findGroup()) return false;

    if (BASE::Attribute* const name = findAttribute(FILE_NAME)) name->setTextValue(placement.fileName);
    const std::pair<const char*, double> numbers[] = {
        {TRANSLATION_U, placement.translation.x()},
        {TRANSLATION_V, placement.translation.y()},
        {SCALE_U, placement.scale.x()},
        {SCALE_V, placement.scale.y()},
        {ROTATION, placement.rotation},
    };
    for (const auto& [name, number] : numbers)
        if (BASE::Attribute* const attribute = findAttribute(name)) attribute->setNumValue(number);

    WRAPPER::UpdateMapping::getInstance()->updateConstructionArea(m_area, false, true);
    return true;
}

bool GroundPlot::show(const Placement& placement) const {
    if (!write(placement)) return false;
    if (const auto workspace = WORKBENCH::WorkSpace::getActiveWorkspace()) workspace->triggerRendering();
    return true;
}

} // namespace Brenlix::COMMANDS
