#pragma once

#include "base/materials/Texture.h"
#include "base/math/Vector3.h"
#include "base/registry/AttributedBaseObject.h"
#include "globals/SmartPtr.h"

namespace Brenlix::BASE {

/// How a surface looks, whatever renders it: colours, factors, textures by purpose and the size of a tile.
///
/// Setters keep their values in range: factors without a comment are cut to 0 to 1. Copies share the
/// textures. The system glow is not the material's own: it highlights the object that wears it.
///
/// Read and saved, but never drawn: anisotropy, dirt, height, translucency, thickness, the factor and the
/// texture of transparency, the texture of shininess, and the factors of environment and Fresnel.
class Material : public AttributedBaseObject {
    BRENLIX_OBJECT
public:
    Material();
    Material(const Color& ambient, const Color& diffuse, const Color& specular);

    /// Everything but the attribute groups; named after the catalog entry if there is one.
    SmartPtr<Material> createCopy() const;

    const E_ShadingModel& getShadingModel() const { return m_look.shadingModel; }
    void setShadingModel(const E_ShadingModel& model) { m_look.shadingModel = model; }

    // Features: any combination of bits.
    const E_ObjectFeature& getObjectFeatures() const { return m_look.features; }
    void setObjectFeatures(const E_ObjectFeature& features) { m_look.features = features; }
    void addFeature(const E_ObjectFeature& features) {
        m_look.features = E_ObjectFeature(m_look.features | features);
    }
    void removeFeatures(const E_ObjectFeature& features) {
        m_look.features = E_ObjectFeature(m_look.features & ~features);
    }
    bool hasEnvironmentMapping() const { return m_look.features & ENVIRONMENTMAPPING; }
    bool isMirroring() const { return m_look.features & MIRRORING; }
    bool isAnisotrop() const { return m_look.features & ANISOTROP; }
    bool isTransparent() const { return m_look.features & TRANSPARENT; }
    bool isGlowing() const { return m_look.features & GLOW; }
    bool isTranslucent() const { return m_look.features & TRANSLUCENT; }

    // Light that the surface sends back.
    const Color& getAmbientColor() const { return m_look.ambientColor; }
    void setAmbientColor(const Color& color) { m_look.ambientColor = color; }

    const Color& getDiffuseColor() const { return m_look.diffuseColor; }
    void setDiffuseColor(const Color& color) { m_look.diffuseColor = color; }
    const double& getDiffuseFactor() const { return m_look.diffuseFactor; }
    void setDiffuseFactor(const double& factor) { m_look.diffuseFactor = fraction(factor); }
    SmartPtr<Texture> getDiffuseTexture() const { return m_look.diffuseTexture; }
    void setDiffuseTexture(SmartPtr<Texture> texture) { m_look.diffuseTexture = texture; }

    const Color& getSpecularColor() const { return m_look.specularColor; }
    void setSpecularColor(const Color& color) { m_look.specularColor = color; }
    const double& getSpecularFactor() const { return m_look.specularFactor; }
    void setSpecularFactor(const double& factor) { m_look.specularFactor = fraction(factor); }
    SmartPtr<Texture> getSpecularTexture() const { return m_look.specularTexture; }
    void setSpecularTexture(SmartPtr<Texture> texture) { m_look.specularTexture = texture; }

    /// 1 to 128.
    const double& getShininess() const { return m_look.shininess; }
    void setShininess(const double& shininess) { m_look.shininess = std::clamp(shininess, 1.0, 128.0); }
    SmartPtr<Texture> getShininessTexture() const { return m_look.shininessTexture; }
    void setShininessTexture(SmartPtr<Texture> texture) { m_look.shininessTexture = texture; }

    const double& getRoughness() const { return m_look.roughness; }
    void setRoughness(const double& roughness) { m_look.roughness = fraction(roughness); }

    /// -1 to 1.
    const double& getFresnelFactor() const { return m_look.fresnelFactor; }
    void setFresnelFactor(const double& factor) { m_look.fresnelFactor = std::clamp(factor, -1.0, 1.0); }

    /// The direction of a brushed surface's grain, as long as it was given; never the zero vector.
    const Vector2& getAnisotropVector() const { return m_look.anisotropyVector; }
    void setAnisotropyVector(const Vector2& direction) {
        if (direction.length() > 0.0f) m_look.anisotropyVector = direction;
    }
    const double& getAnisotropyFactor() const { return m_look.anisotropyFactor; }
    void setAnisotropyFactor(const double& factor) { m_look.anisotropyFactor = fraction(factor); }
    SmartPtr<Texture> getAnisotropyTexture() const { return m_look.anisotropyTexture; }
    void setAnisotropyTexture(SmartPtr<Texture> texture) { m_look.anisotropyTexture = texture; }

    // Relief and dirt.
    bool hasNormalTexture() const { return m_look.normalTexture != nullptr; }
    SmartPtr<Texture> getNormalTexture() const { return m_look.normalTexture; }
    void setNormalTexture(SmartPtr<Texture> texture) { m_look.normalTexture = texture; }
    const double& getNormalFactor() const { return m_look.normalFactor; }
    void setNormalFactor(const double& factor) { m_look.normalFactor = fraction(factor); }

    SmartPtr<Texture> getHeightTexture() const { return m_look.heightTexture; }
    void setHeightTexture(SmartPtr<Texture> texture) { m_look.heightTexture = texture; }

    bool hasDirtTexture() const { return m_look.dirtTexture != nullptr; }
    SmartPtr<Texture> getDirtTexture() const { return m_look.dirtTexture; }
    void setDirtTexture(SmartPtr<Texture> texture) { m_look.dirtTexture = texture; }
    const double& getDirtFactor() const { return m_look.dirtFactor; }
    void setDirtFactor(const double& factor) { m_look.dirtFactor = fraction(factor); }

    // Reflections.
    const double& getEnvironmentFactor() const { return m_look.environmentFactor; }
    void setEnvironmentFactor(const double& factor) { m_look.environmentFactor = fraction(factor); }

    const double& getMirroringFactor() const { return m_look.mirroringFactor; }
    void setMirroringFactor(const double& factor) { m_look.mirroringFactor = fraction(factor); }

    /// The mirror's plane. The normal has length 1, or 0 until it is set to a vector with a direction.
    const Vector3& getMirrorNormal() const { return m_look.mirrorNormal; }
    void setMirrorNormal(const Vector3& normal);
    const Vector3& getMirrorPoint() const { return m_look.mirrorPoint; }
    void setMirrorPoint(const Vector3& point) { m_look.mirrorPoint = point; }

    // Light that passes through the surface.
    /// 1 to 4.
    const double& getRefractionIndex() const { return m_look.refractionIndex; }
    void setRefractionIndex(const double& index) { m_look.refractionIndex = std::clamp(index, 1.0, 4.0); }

    const double& getTransparencyFactor() const { return m_look.transparencyFactor; }
    void setTransparencyFactor(const double& factor) { m_look.transparencyFactor = fraction(factor); }
    SmartPtr<Texture> getTransparencyTexture() const { return m_look.transparencyTexture; }
    void setTransparencyTexture(SmartPtr<Texture> texture) { m_look.transparencyTexture = texture; }

    const Color& getTranslucentColor() const { return m_look.translucentColor; }
    void setTranslucentColor(const Color& color) { m_look.translucentColor = opaque(color); }
    const double& getTranslucentFactor() const { return m_look.translucentFactor; }
    void setTranslucentFactor(const double& factor) { m_look.translucentFactor = fraction(factor); }
    SmartPtr<Texture> getTranslucentTexture() const { return m_look.translucentTexture; }
    void setTranslucentTexture(SmartPtr<Texture> texture) { m_look.translucentTexture = texture; }

    // Light of its own.
    const Color& getGlowColor() const { return m_look.glowColor; }
    void setGlowColor(const Color& color) { m_look.glowColor = color; }
    const double& getGlowFactor() const { return m_look.glowFactor; }
    void setGlowFactor(const double& factor) { m_look.glowFactor = fraction(factor); }
    SmartPtr<Texture> getGlowTexture() const { return m_look.glowTexture; }
    void setGlowTexture(SmartPtr<Texture> texture) { m_look.glowTexture = texture; }

    const Color& getSystemGlowColor() const { return m_look.systemGlowColor; }
    void setSystemGlowColor(const Color& color) { m_look.systemGlowColor = opaque(color); }
    const double& getSystemGlowFactor() const { return m_look.systemGlowFactor; }
    void setSystemGlowFactor(const double& factor) { m_look.systemGlowFactor = fraction(factor); }

    const bool& getReceiveSunShadow() const { return m_look.receiveSunShadow; }
    void setReceiveSunShadow(const bool& receive) { m_look.receiveSunShadow = receive; }
    const bool& getReceiveLightShadow() const { return m_look.receiveLightShadow; }
    void setReceiveLightShadow(const bool& receive) { m_look.receiveLightShadow = receive; }

    // Sizes in centimetres. Their setters ignore what is not greater than 0.
    const bool& useThickness() const { return m_look.useThickness; }
    void enableThickness(const bool& enable) { m_look.useThickness = enable; }
    const double& getThickness() const { return m_look.thickness; }
    void setThickness(const double& thickness) {
        if (thickness > 0.0) m_look.thickness = thickness;
    }

    /// Whether one tile of the textures has a size of its own; so once width and height are set.
    const bool& useFixedBaseSize() const { return m_look.useFixedBaseSize; }
    void enableFixedBaseSize(const bool& enable) { m_look.useFixedBaseSize = enable; }
    const double& getFixedBaseWidth() const { return m_look.fixedBaseWidth; }
    const double& getFixedBaseHeight() const { return m_look.fixedBaseHeight; }
    void setFixedBaseWidth(const double& width) { setFixedBase(m_look.fixedBaseWidth, width); }
    void setFixedBaseHeight(const double& height) { setFixedBase(m_look.fixedBaseHeight, height); }

    // Where the material comes from.
    const std::string& getFileName() const { return m_look.fileName; }
    void setFileName(const std::string& fileName) { m_look.fileName = fileName; }
    const std::string& getCatalogId() const { return m_look.catalogId; }
    void setCatalogId(const std::string& id) { m_look.catalogId = id; }
    const std::string& getCatalogName() const { return m_look.catalogName; }
    void setCatalogName(const std::string& name) { m_look.catalogName = name; }

    /// Moves the file names of all textures into another folder, also for other users of the same textures.
    /// The folder ends with its separator: the file names are appended as they are.
    void setTexturePath(const std::string& directory);

private:
    /// All that a copy takes over.
    struct Look {
        E_ShadingModel shadingModel = BLINNPHONG;
        E_ObjectFeature features = {};
        Color ambientColor{0.0f, 0.0f, 0.0f, 1.0f};
        Color diffuseColor;
        Color specularColor{0.0f, 0.0f, 0.0f, 1.0f};
        double shininess = 32.0;
        double roughness = 0.5;
        double diffuseFactor = 1.0;
        double specularFactor = 1.0;
        double normalFactor = 1.0;
        double dirtFactor = 1.0;
        double environmentFactor = 1.0;
        double mirroringFactor = 1.0;
        Vector3 mirrorNormal;
        Vector3 mirrorPoint;
        double fresnelFactor = 0.5;
        Vector2 anisotropyVector{1.0f, 0.0f};
        double anisotropyFactor = 1.0;
        double refractionIndex = 1.0;
        double transparencyFactor = 1.0;
        double glowFactor = 0.0;
        Color glowColor{0.0f, 0.0f, 0.0f, 1.0f};
        double translucentFactor = 1.0;
        Color translucentColor{0.0f, 0.0f, 0.0f, 1.0f};
        double systemGlowFactor = 0.0;
        Color systemGlowColor{0.0f, 0.0f, 0.0f, 1.0f};
        SmartPtr<Texture> diffuseTexture;
        SmartPtr<Texture> specularTexture;
        SmartPtr<Texture> shininessTexture;
        SmartPtr<Texture> normalTexture;
        SmartPtr<Texture> heightTexture;
        SmartPtr<Texture> dirtTexture;
        SmartPtr<Texture> anisotropyTexture;
        SmartPtr<Texture> transparencyTexture;
        SmartPtr<Texture> glowTexture;
        SmartPtr<Texture> translucentTexture;
        bool useThickness = false;
        double thickness = 0.0;
        bool useFixedBaseSize = false;
        double fixedBaseWidth = 0.0;
        double fixedBaseHeight = 0.0;
        bool receiveSunShadow = true;
        bool receiveLightShadow = true;
        std::string fileName;
        std::string catalogId;
        std::string catalogName;
    };

    static double fraction(double value) { return std::clamp(value, 0.0, 1.0); }
    static Color opaque(const Color& color) { return Color(color.red(), color.green(), color.blue(), 255); }
    void setFixedBase(double& size, double value) {
        if (value > 0.0) size = value;
        m_look.useFixedBaseSize = m_look.fixedBaseWidth > 0.0 && m_look.fixedBaseHeight > 0.0;
    }

    Look m_look;
};

} // namespace Brenlix::BASE
