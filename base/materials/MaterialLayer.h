#pragma once

#include "base/materials/Material.h"

namespace Brenlix::BASE {

/// One material of a geometry, and which of the mesh's texture coordinates it uses.
class MaterialLayer : public BaseObject {
    BRENLIX_OBJECT
public:
    MaterialLayer();
    MaterialLayer(SmartPtr<Material> material, const unsigned int& textureCoordinateIndex);

    /// Lets go of the material. Other holders keep it whole, with its attribute groups.
    virtual void clear() { m_material = nullptr; }

    /// A layer with a copy of this one's material.
    SmartPtr<MaterialLayer> createCopy() const;

    SmartPtr<Material> getMaterial() const { return m_material; }
    void setMaterial(SmartPtr<Material> material) { m_material = material; }

    const unsigned int& getTextureCoordinateIndex() const { return m_textureCoordinateIndex; }
    void setTextureCoordinateIndex(const unsigned int& index) { m_textureCoordinateIndex = index; }

private:
    SmartPtr<Material> m_material;
    unsigned int m_textureCoordinateIndex = 0;
};

} // namespace Brenlix::BASE
