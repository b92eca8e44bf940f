#include "workbench/commands/SurfaceLook.h"

#include "base/scene/Geometry.h"
#include "toolbox/GeometryToolbox.h"

#include <algorithm>

namespace Brenlix::COMMANDS {

SurfaceLook::SurfaceLook(BASE::Geometry& geometry) : m_vertices(geometry.getVertexDataRef().getVertices()) {
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry.getAllMaterialLayer())
        if (layer->getMaterial())
            m_layers.push_back({layer->getMaterial(), layer->getTextureCoordinateIndex()});
}

void SurfaceLook::putOn(BASE::Geometry& geometry) const {
    std::vector<SmartPtr<BASE::MaterialLayer>> layers;
    for (const Layer& layer : m_layers)
        layers.push_back(new BASE::MaterialLayer(layer.material, layer.textureCoordinateIndex));
    geometry.setMaterialLayers(layers);

    const std::vector<BASE::Vertex> present = geometry.getVertexDataRef().getVertices();
    const auto inOnePlace = [](const BASE::Vertex& a, const BASE::Vertex& b) {
        return a.getPoint() == b.getPoint();
    };
    if (std::equal(present.begin(), present.end(), m_vertices.begin(), m_vertices.end(), inOnePlace))
        geometry.getVertexDataRef().setVertices(m_vertices);
    else
        TOOLBOX::GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(&geometry,
                                                                                 geometry.getMaterial(0));
}

} // namespace Brenlix::COMMANDS
