#include "workbench/environment/Environment.h"

#include "model/GroundArea.h"
#include "workbench/environment/groundSquare.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

namespace Brenlix::WORKBENCH {

namespace {

// In centimetres.
constexpr double INITIAL_GROUND_SIZE = 12000.0;
constexpr double GRID_SIZE = 10000.0;
constexpr double METRE = 100.0;
constexpr double GROUND_HEIGHT = -0.1; ///< just below the floors

const BASE::Color THEME_COLOR(0.5f, 0.5f, 0.5f, 1.0f);

// Together with the sun at noon these show the ground's image as it is: snow is white, and the land goes on
// in the sky.
const BASE::Color THEME_AMBIENT(0.55f, 0.55f, 0.55f, 1.0f);
const BASE::Color GRID_AMBIENT(0.165f, 0.165f, 0.165f, 1.0f);

void tile(BASE::Texture& texture, const std::string& fileName, double repeats) {
    texture.setFileName(fileName);
    texture.setUVScale({static_cast<float>(repeats), static_cast<float>(repeats)});
}

SmartPtr<BASE::Texture> createTexture(const char* name, BASE::E_TexturePurpose purpose) {
    using namespace BASE::TEXTURES;
    constexpr int ALL_MIP_MAPS = -1, ANISOTROPY_SAMPLES = 8;
    const SmartPtr<BASE::Texture> texture =
        new BASE::Texture({}, purpose, TEXTURE_2D, WRAP, E_TextureFilterMode::ANISOTROP, ALL_MIP_MAPS);
    texture->setName(name);
    texture->setMaxAnisotropy(ANISOTROPY_SAMPLES);
    texture->setUVOffset({0.5f, 0.5f});
    tile(*texture, {}, INITIAL_GROUND_SIZE / METRE);
    return texture;
}

SmartPtr<BASE::Material> createGroundMaterial() {
    const SmartPtr<BASE::Material> material =
        new BASE::Material(GRID_AMBIENT, THEME_COLOR, BASE::Color(0.0f, 0.0f, 0.0f, 1.0f));
    material->setName("DEFAULT_GROUND_PLANE_MATERIAL");
    material->setSpecularFactor(0.0);
    material->setReceiveSunShadow(false);
    material->setReceiveLightShadow(false);
    material->setDiffuseTexture(
        createTexture("DEFAULT_GROUND_PLANE_DIFFUSE_TEXTURE", BASE::TEXTURES::DIFFUSE));
    material->getDiffuseTexture()->setBorderColor({0.49f, 0.55f, 0.22f, 1.0f});
    material->setNormalTexture(createTexture("DEFAULT_GROUND_PLANE_NORMAL_TEXTURE", BASE::TEXTURES::NORMAL));
    material->addFeature(BASE::NORMALMAPPING);
    return material;
}

void dress(MODEL::GroundArea& ground, double size, double tileSize, const Theme::GroundTextures& textures,
           const BASE::Color& ambient, const BASE::Color& color) {
    ground.setScaling({size, size, size});
    BASE::Material& material = *ground.getGeometry()->getMaterial(0);
    material.setAmbientColor(ambient);
    material.setDiffuseColor(color);
    tile(*material.getDiffuseTexture(), textures.diffuse, size / tileSize);
    if (textures.normal.empty()) {
        material.setNormalFactor(0.0);
        material.removeFeatures(BASE::NORMALMAPPING);
    } else {
        material.setNormalFactor(1.0);
        material.addFeature(BASE::NORMALMAPPING);
        tile(*material.getNormalTexture(), textures.normal, size / tileSize);
    }
}

} // namespace

void Environment::createGroundArea() {
    const SmartPtr<BASE::MaterialLayer> layer = new BASE::MaterialLayer(createGroundMaterial(), 0);
    layer->setName("DEFAULT_GROUND_PLANE_MATERIAL_LAYER");
    const SmartPtr<BASE::Geometry> square = createGroundSquare(1.0f, WRAPPER::GroundKind::AREA);
    square->setName("STATIC_GROUND_GEOMETRY");
    square->addMaterialLayer(layer);

    m_ground = new MODEL::GroundArea;
    m_ground->setName("STATIC_GROUND_AREA");
    m_ground->setGeometry(square);
    m_ground->setScaling({INITIAL_GROUND_SIZE, INITIAL_GROUND_SIZE, INITIAL_GROUND_SIZE});
    m_ground->setTranslation({0.0, GROUND_HEIGHT, 0.0});
}

void Environment::updateEnvironmentBehaviour() {
    if (!m_ground) return;
    const bool showsTheme = (m_forceEnvironmentVisible || m_environmentVisible) && isThemeAtHand();
    const bool followsGroundSwitches = showsTheme && !m_forceEnvironmentVisible;

    m_ground->setVisibility(!followsGroundSwitches || m_groundVisible);
    const bool wantsGrid = !showsTheme || (followsGroundSwitches && m_groundTransparent);
    if (wantsGrid || !updateGroundAreaTheme()) showGrid();
    if (!showsTheme || !updateCubeMapTheme())
        WRAPPER::MaterialGenerator(false).updateCubeMapMaterial(WRAPPER::PLAIN_SKY, false);

    WRAPPER::UpdateMapping& update = *WRAPPER::UpdateMapping::getInstance();
    if (std::exchange(m_groundMapped, true))
        update.updateGroundArea(m_ground, true);
    else
        WRAPPER::ForwardMapping::getInstance()->mapAndAddGroundArea(m_ground);
    update.updateSkyDayNightBlend(getSunVisibility() ? getSunPower() : 0.0);
    WRAPPER::SceneRenderingManager::getInstance()->triggerOneFrame();
}

void Environment::showGrid() {
    const bool isOpaque = m_satelliteViewActive;
    dress(*m_ground, GRID_SIZE, METRE, {isOpaque ? METRE_GRID_IMAGE : "trans_grid.png", {}}, GRID_AMBIENT,
          BASE::Color(1.0f, 1.0f, 1.0f, isOpaque ? 1.0f : 0.5f));
}

bool Environment::updateGroundAreaTheme() {
    const std::optional<Theme> theme = findTheme(m_themeId);
    if (!theme || !(theme->groundSize > 0.0 && theme->baseSize > 0.0)) return false;
    const std::optional<Theme::GroundTextures> textures = theme->findGround();
    if (textures) dress(*m_ground, theme->groundSize, theme->baseSize, *textures, THEME_AMBIENT, THEME_COLOR);
    return textures.has_value();
}

bool Environment::updateCubeMapTheme() {
    const std::optional<Theme> theme = findTheme(m_themeId);
    const std::optional<std::string> sky = theme ? theme->findSky() : std::nullopt;
    return sky && WRAPPER::MaterialGenerator(false).updateCubeMapMaterial(*sky, true);
}

} // namespace Brenlix::WORKBENCH
