#include "workbench/commands/GroundPlot.h"

#include "base/registry/BaseRegistry.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/StaticNames.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/scene/groundNames.h"

#include <utility>

namespace Brenlix::COMMANDS {

using namespace WRAPPER;

GroundPlot::GroundPlot() {
    const SmartPtr<BASE::BaseObject> area =
        BASE::BaseRegistry::getInstance()->getObjectByName(WORKBENCH::STATIC_CONSTRUCTION_AREA);
    if (!area || !area->isExactlyClass(MODEL::GroundArea::getRTTIst())) return;
    m_area = static_cast<MODEL::GroundArea*>(area.get());
    m_geometry = m_area->getGeometry();
}

BASE::AttributeGroup* GroundPlot::findGroup() const {
    return m_geometry && m_geometry->existAttributeGroup(GROUND_INFORMATION)
               ? &m_geometry->getAttributeGroup(GROUND_INFORMATION)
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
    return getPair(GROUND_WIDTH, GROUND_HEIGHT, {0.0f, 0.0f});
}

GroundPlot::Placement GroundPlot::read() const {
    Placement placement;
    if (const BASE::Attribute* const name = findAttribute(PLOT_FILE_NAME))
        placement.fileName = name->getTextValue();
    placement.translation = getPair(PLOT_TRANSLATION_U, PLOT_TRANSLATION_V, placement.translation);
    placement.scale = getPair(PLOT_SCALE_U, PLOT_SCALE_V, placement.scale);
    if (const BASE::Attribute* const angle = findAttribute(PLOT_ROTATION))
        placement.rotation = angle->getNumValue();
    return placement;
}

QPolygonF GroundPlot::getOutline() const {
    const Placement placement = read();
    if (placement.fileName.empty()) return {};
    const BASE::Vector2 area = getAreaSize();
    QRectF bounds(0, 0, area.x() * placement.scale.x(), area.y() * placement.scale.y());
    // A texture shifts against its coordinates.
    bounds.moveCenter(
        {-placement.translation.x() * bounds.width(), -placement.translation.y() * bounds.height()});
    return bounds;
}

bool GroundPlot::write(const Placement& placement) const {
    if (!findGroup()) return false;

    if (BASE::Attribute* const name = findAttribute(PLOT_FILE_NAME)) name->setTextValue(placement.fileName);
    const std::pair<const char*, double> numbers[] = {
        {PLOT_TRANSLATION_U, placement.translation.x()},
        {PLOT_TRANSLATION_V, placement.translation.y()},
        {PLOT_SCALE_U, placement.scale.x()},
        {PLOT_SCALE_V, placement.scale.y()},
        {PLOT_ROTATION, placement.rotation},
    };
    for (const auto& [name, number] : numbers)
        if (BASE::Attribute* const attribute = findAttribute(name)) attribute->setNumValue(number);

    UpdateMapping::getInstance()->updateConstructionArea(m_area, false, true);
    return true;
}

bool GroundPlot::show(const Placement& placement) const {
    if (!write(placement)) return false;
    if (WORKBENCH::Scene* const scene = WORKBENCH::Scene::getActive()) scene->states.triggerRendering();
    return true;
}

} // namespace Brenlix::COMMANDS
