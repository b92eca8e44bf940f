#include "base/materials/MaterialLayer.h"

#include <QObject>

namespace Brenlix::BASE {

const ClassRecord MaterialLayer::ms_kRTTI("MaterialLayer", &BaseObject::ms_kRTTI);

MaterialLayer::MaterialLayer() : MaterialLayer(nullptr, 0) {}

MaterialLayer::MaterialLayer(SmartPtr<Material> material, const unsigned int& textureCoordinateIndex)
    : m_material(std::move(material)), m_textureCoordinateIndex(textureCoordinateIndex) {
    registerAs(QObject::tr("Material-Schicht"));
}

SmartPtr<MaterialLayer> MaterialLayer::createCopy() const {
    return new MaterialLayer(m_material ? m_material->createCopy() : nullptr, m_textureCoordinateIndex);
}

} // namespace Brenlix::BASE
