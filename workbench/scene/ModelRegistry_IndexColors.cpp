#include "workbench/scene/ModelRegistry.h"

#include "base/scene/Node.h"
#include "globals/logging/logging.h"
#include "wrapper/materials/MaterialGenerator.h"

namespace Brenlix::WORKBENCH {

namespace {

constexpr unsigned int maxColorIds = 0xFFFFFF; ///< all colours but white

/// Red counts fastest.
BASE::Color colorOf(unsigned int index) {
    const auto byte = [index](int position) { return static_cast<unsigned char>(index >> (8 * position)); };
    return BASE::Color(byte(0), byte(1), byte(2), static_cast<unsigned char>(255));
}

void paint(WRAPPER::MaterialGenerator& generator, const SmartPtr<BASE::Geometry>& geometry,
           const BASE::Color& color) {
    if (!geometry) return;
    generator.updateObjectIndexColor(geometry, color);
    for (const SmartPtr<BASE::Geometry>& child : geometry->getAllChildGeometries())
        paint(generator, child, color);
}

} // namespace

void ModelRegistry::buildBaseObjectColorIdMap() {
    if (m_baseObjects.size() > maxColorIds)
        logError("The user has more then" + std::to_string(maxColorIds) +
                 " base object items in the scene. This not unrepresentable with the current maximal "
                 "ColorMap size.");

    m_baseObjectColorIdMap.clear();
    unsigned int index = 0;
    for (auto object = m_baseObjects.begin(); object != m_baseObjects.end() && index < maxColorIds; ++object)
        m_baseObjectColorIdMap.emplace((*object)->getObjectId(), colorOf(index++));
}

ModelRegistry::IndexColors ModelRegistry::getBaseObjectIdColorMap() const {
    IndexColors colors;
    for (const auto& [id, color] : m_baseObjectColorIdMap)
        if (m_baseObjectsById.count(id)) colors.emplace_hint(colors.end(), id, color);
    return colors;
}

void ModelRegistry::updateBaseObjectIndexColors() {
    buildBaseObjectColorIdMap();
    for (const auto& [id, color] : m_baseObjectColorIdMap)
        updateBaseObjectIndexColor(m_baseObjectsById.at(id), color);
}

void ModelRegistry::updateBaseObjectIndexColor(const SmartPtr<BASE::BaseObject>& object, BASE::Color color) {
    const auto* const node = dynamic_cast<const BASE::Node*>(object.get());
    if (!node) return;
    WRAPPER::MaterialGenerator generator(false);
    paint(generator, node->getGeometry(), color);
}

} // namespace Brenlix::WORKBENCH
