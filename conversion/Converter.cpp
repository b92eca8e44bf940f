#include "conversion/Converter.h"

#include "base/registry/BaseRegistry.h"
#include "conversion/ModelBuilder.h"
#include "globals/files/DataFileReader.h"
#include "globals/logging/Log.h"
#include "model/Object.h"

namespace Brenlix::CONVERSION {

namespace {

bool canBeShared(const SmartPtr<BASE::MaterialLayer>& layer) {
    const SmartPtr<BASE::Material> material = layer->getMaterial();
    return !material || (material->getSystemGlowFactor() == 0.0 && !material->isMirroring());
}

/// Has the copy wear the same materials, until one of the two is highlighted. What glows already, or reflects
/// from its own place, it needs for itself.
void shareMaterials(const BASE::Geometry& original, BASE::Geometry& copy) {
    const auto& layers = original.getAllMaterialLayer();
    if (std::all_of(layers.begin(), layers.end(), canBeShared))
        copy.setMaterialLayers(layers);
    else
        for (const SmartPtr<BASE::MaterialLayer>& layer : copy.getAllMaterialLayer())
            if (layer->getMaterial()) layer->getMaterial()->setSystemGlowFactor(0.0);
    for (unsigned int i = 0; i < original.getNumChildGeometries(); ++i)
        shareMaterials(*original.getChildGeometry(i), *copy.getChildGeometry(i));
}

/// The name of a geometry that was read from the file.
std::string nameFor(const QFileInfo& file) {
    return file.absoluteFilePath().toStdString();
}

} // namespace

Converter::Converter() = default;

Converter::~Converter() = default;

long Converter::Convert(SmartPtr<MODEL::Object>& object) {
    m_geometryRestored = false;
    if (!object || !m_file) return FAILURE;

    const QFileInfo file(m_file->getFilename());
    SmartPtr<BASE::Geometry> geometry = isShared() ? copyInUse(file) : nullptr;
    m_geometryRestored = geometry != nullptr;
    if (!geometry) {
        geometry = build(true);
        if (!geometry) return FAILURE;
        if (isShared()) geometry->setName(nameFor(file));
    }
    object->setGeometry(geometry);
    m_object = object;
    return SUCCESS;
}

long Converter::GetExtents(float& minX, float& maxX, float& minY, float& maxY, float& minZ, float& maxZ) {
    const SmartPtr<BASE::Geometry> geometry = m_file ? build(false) : nullptr;
    if (!geometry) return FAILURE;
    const BASE::Vector3 min = geometry->getMin(), max = geometry->getMax();
    std::tie(minX, minY, minZ) = std::tuple(min.x(), min.y(), min.z());
    std::tie(maxX, maxY, maxZ) = std::tuple(max.x(), max.y(), max.z());
    return SUCCESS;
}

SmartPtr<BASE::Geometry> Converter::copyInUse(const QFileInfo& file) {
    const SmartPtr<BASE::BaseObject> found =
        BASE::BaseRegistry::getInstance()->getObjectByName(nameFor(file));
    const auto* const original = dynamic_cast<BASE::Geometry*>(found.get());
    if (!original || original->getNumAllTriangles() == 0) return nullptr;
    const SmartPtr<BASE::Geometry> copy = original->createCopy();
    shareMaterials(*original, *copy);
    return copy;
}

SmartPtr<MODEL::Object> Converter::GetObject() const {
    return m_object;
}

void Converter::SetInputFileHandle(DataFileReader* file) {
    m_file.reset(file);
}

bool Converter::fail(const std::string& message) const {
    if (m_log) m_log->logErrorMessage(message, __FILE__, __LINE__);
    return false;
}

void Converter::warn(const std::string& message) const {
    if (m_log) m_log->logWarningMessage(message, __FILE__, __LINE__);
}

SmartPtr<BASE::Geometry> Converter::build(bool withImages) {
    try {
        ModelBuilder builder(m_scale);
        if (!read(*m_file, builder, withImages)) {
            if (builder.error()) fail(builder.error());
            return nullptr;
        }
        const SmartPtr<BASE::Geometry> geometry = builder.finish();
        if (!geometry) fail("The model has no triangles.");
        return geometry;
    } catch (const std::bad_alloc&) {
        fail("There is not enough memory for the model.");
        return nullptr;
    }
}

bool Converter::isShared() const {
    // The name doesn't tell the scale, so only models in their own size are shared.
    return m_scale == BASE::Vector3(1.0f, 1.0f, 1.0f);
}

} // namespace Brenlix::CONVERSION
