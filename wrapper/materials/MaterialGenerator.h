#pragma once

#include "base/materials/Color.h"
#include "base/materials/MaterialTypes.h"
#include "globals/SmartPtr.h"
#include "globals/options/LightTypes.h"
#include "wrapper/hardware/RenderCapabilities.h"

#include <OgreGpuProgram.h>
#include <OgreLight.h>
#include <string>

namespace Brenlix::BASE {
class Geometry;
class Material;
class Texture;
} // namespace Brenlix::BASE

namespace Brenlix::WIDGETS {
class OverlayWidget;
class Widget;
} // namespace Brenlix::WIDGETS

namespace Brenlix::WRAPPER {

class SceneRenderingManager;
struct ProgramFeatures;

/// Turns a material, the colours of a mesh, or a widget into a material of the renderer, with one technique
/// for each scene state and each kind of picture.
///
/// Made for one job. The renderer's material outlives it under its name, "Material_" and the id of what it
/// was made from, until an update builds it anew.
class MaterialGenerator {
public:
    MaterialGenerator(SmartPtr<BASE::Geometry> geometry, bool transparent);
    MaterialGenerator(SmartPtr<BASE::Material> material, bool transparent);
    /// Of `geometry`, or of the widget's own one when that is null.
    MaterialGenerator(SmartPtr<WIDGETS::Widget> widget, bool transparent, SmartPtr<BASE::Geometry> geometry);
    explicit MaterialGenerator(bool transparent = false); ///< for what needs no source
    MaterialGenerator(const MaterialGenerator& other);
    MaterialGenerator& operator=(const MaterialGenerator& other);
    ~MaterialGenerator();

    // Materials of the catalogue

    Ogre::MaterialPtr createMaterial(bool sunOnly); ///< or the one that is there
    bool updateMaterial();                          ///< after the source has changed

    // The light around what is selected

    bool updateGlowInMaterial();
    bool updateGlowInVertexMaterial(double factor, BASE::Color color);

    // Textures that are wanted soon

    bool isTextureInCache(std::string fileName, BASE::E_TextureType type);
    bool preloadTextures(SmartPtr<BASE::Geometry> geometry, bool withMipMaps, bool isStatic);
    bool preloadTextures(SmartPtr<BASE::Material> material, bool withMipMaps, bool isStatic);
    bool preloadTextures(std::string fileName, BASE::E_TextureType type, bool withMipMaps, bool isStatic);

    bool updateCubeMapMaterial(std::string fileName, bool unused); ///< the sky

    // What the building stands on

    Ogre::MaterialPtr createConstructionPlaneMaterial();
    bool updateConstructionPlaneMaterial();
    Ogre::MaterialPtr createGroundPlaneMaterial();

    // Plain colours

    static Ogre::MaterialPtr createMaterialFromColor(std::string name, BASE::Color color);
    static Ogre::MaterialPtr createGlowMaterialFromColor(std::string name, BASE::Color color);
    Ogre::MaterialPtr createMaterialFromFixedName(std::string name);
    Ogre::MaterialPtr createMaterialFromVertexColor();
    bool updateObjectIndexColor(SmartPtr<BASE::Geometry> geometry, BASE::Color color);

    // Guides and labels

    Ogre::MaterialPtr createWidgetMaterial();
    bool updateWidgetMaterial();
    Ogre::MaterialPtr createOverlayMaterial(SmartPtr<WIDGETS::OverlayWidget> widget, bool byName);

protected:
    void init();           ///< finds the scene; without one the generator makes nothing
    void readMaterial();   ///< what `m_material` has, and what of that is used
    void lightBySunOnly(); ///< there are no lamps outside
    bool takeMaterial();   ///< finds or creates `m_ogreMaterial`; true when it has to be built

    // Techniques of the scene states. `vertexColour`: the mesh has the colours, not the material.

    void createStillStateTechnique(bool vertexColour);
    void createMoveStateTechnique(bool vertexColour);
    void createNoShaderTechnique();
    bool createPolygonViewTechnique();
    void createStillStateAmbientPass(Ogre::Technique* technique, bool vertexColour);
    void createStillStateGlowPass(Ogre::Technique* technique, bool vertexColour);
    void createStillStateIlluminationPass(Ogre::Technique* technique, E_LightType type, bool vertexColour);
    void setTransparency(bool transparent, bool firstPass, Ogre::Pass* pass);

    void createTechniques(); ///< all of a card with shaders, in `m_ogreMaterial`
    Ogre::Pass& addAmbientPass(Ogre::Technique& technique, bool vertexColour);
    Ogre::Pass& addLightPass(Ogre::Technique& technique, Ogre::Light::LightTypes type, bool vertexColour);

    /// Logs what the card can't draw of the material; then it is grey.
    bool testMaterialSupported(Ogre::MaterialPtr material);
    void reportUnsupported(); ///< the test of what was just built

    // Techniques of the other pictures

    bool createDepthTechnique();
    bool createNormalsTechnique();
    bool createPositionTechnique();
    bool createIndexTechnique();
    bool createRefractionTechnique();
    bool createGlowTechnique();
    bool createDepthAndNormalTechnique(Ogre::MaterialPtr material);
    bool createRefractionAndNormalTechnique(Ogre::MaterialPtr material, double refraction);
    bool createAlphaAndNormalTechnique(Ogre::MaterialPtr material, double alpha);
    void updateGlowPass(double factor, BASE::Color color);

    // GPU programs

    ProgramFeatures programFeatures() const; ///< what those of the lit techniques have to do
    void createVertexShader(Ogre::Pass* pass, bool directional);
    void createFragmentShader(Ogre::Pass* pass);
    void createAmbientVertexShader(Ogre::Pass* pass);
    void createAmbientFragmentShader(Ogre::Pass* pass);
    void createMovingShaders(Ogre::Pass* pass);
    Ogre::GpuProgramPtr loadShader(std::string name, Ogre::Pass* pass, Ogre::GpuProgramType type);
    /// Both programs of that name; gives the one for fragments.
    Ogre::GpuProgramPtr loadShaders(const std::string& name, Ogre::Pass& pass);

    void fillShaderDiffuseParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderDiffuseTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderMirrorTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderNormalTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderRefractionParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderRoughnessParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderShadowTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderShininessParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderSpecularTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass);
    void fillShaderSunAttenuationFactor(Ogre::GpuProgramPtr program, Ogre::Pass* pass, double factor);

    // Textures

    void addMaterialTexture(Ogre::Pass& pass, const std::string& name,
                            const SmartPtr<BASE::Texture>& texture);
    bool createTexture(SmartPtr<BASE::Texture> texture, Ogre::TextureUnitState* unit);
    void removeNormalTexture();
    void convertBumpTextureToNormalTexture();

    void createOgreMirroringEnvironement();
    bool hasMirror() const; ///< whether the material has a picture of what it reflects
    Ogre::MaterialPtr createCubeMapMaterial();

    void buildConstructionPlane(Ogre::Material& material, const BASE::Material& source);

    /// The image of a label; false when it can't be loaded.
    bool addImage(Ogre::Pass& pass, const SmartPtr<BASE::Texture>& image);

    void createLightWidgetMaterial(std::string scheme);
    void createLineWidgetMaterial();
    void createRoomWidgetMaterial();
    void createWallWidgetMaterial();
    void createWallPointWidgetMaterial();
    void createBaseBoardWidgetMaterial();
    bool updateLineWidgetMaterial();
    bool updateRoomWidgetMaterial();
    bool updateWallWidgetMaterial();
    bool updateWallPointWidgetMaterial();
    bool updateBaseBoardWidgetMaterial();

    RenderCapabilities m_renderCapabilities;
    bool m_initialized = false;
    SmartPtr<BASE::Material> m_material; ///< null: the mesh has the colours
    SmartPtr<BASE::Geometry> m_geometry;
    SmartPtr<WIDGETS::Widget> m_widget;
    Ogre::MaterialPtr m_ogreMaterial;
    std::string m_materialName;

    // What the source has, what the card and the user's options allow, and what is used: both together.

    bool m_hasDiffuseTexture = false;
    bool m_hasSpecularTexture = false;
    bool m_hasNormalTexture = false;
    bool m_hasNormalMappingFeature = false;
    bool m_hasNormalFactor = false;
    bool m_hasMirroringFeature = false;
    bool m_hasMirroringFactor = false;
    bool m_transparent = false;
    bool m_hasGlowTexture = false;
    bool m_hasGlowFactor = false;

    bool m_capShaders = false;
    bool m_capDiffuseTextures = false;
    bool m_capMoveStateTextures = false;
    bool m_capSpecularTextures = false;
    bool m_capNormalTextures = false;
    bool m_capRenderTextures = false;
    bool m_capMirroring = false;
    bool m_capAmbientOcclusion = false;
    bool m_capShadows = false;
    bool m_capGlow = false;

    bool m_useDiffuseTexture = false;
    bool m_useMoveStateDiffuseTexture = false;
    bool m_useSpecularTexture = false;
    bool m_useNormalTexture = false;
    bool m_useMirroring = false;
    bool m_useRefraction = false;
    bool m_useAmbientOcclusion = false;
    bool m_useGlowTexture = false;
    bool m_useGlowColor = false;

    bool m_litBySun = false; ///< in the moving picture only what no lamp lights
    bool m_litByLamps = false;
    bool m_receiveShadows = false;
    bool m_groundArea = false;                          ///< made for the ground around the building
    BASE::E_TexturePurpose m_normalTexturePurpose = {}; ///< a bump image has to be converted first

    // Not owned

    Ogre::SceneManager* m_sceneManager = nullptr;
    Ogre::MaterialManager* m_materialManager = nullptr;
    Ogre::TextureManager* m_textureManager = nullptr;
    SceneRenderingManager* m_sceneRenderingManager = nullptr;
};

} // namespace Brenlix::WRAPPER
