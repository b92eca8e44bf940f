#include "workbench/scene/StaticScene.h"

#include "base/materials/Material.h"
#include "base/scene/Light.h"
#include "conversion/Reader3D.h"
#include "globals/settings/ConfigManager.h"
#include "model/GroundArea.h"
#include "model/Object.h"
#include "widgets/WidgetFactory.h"
#include "workbench/environment/groundSquare.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/StaticNames.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/scene/groundNames.h"

namespace Brenlix::WORKBENCH {

using BASE::Color;
using BASE::E_TexturePurpose;
using BASE::Material;
using BASE::Texture;

namespace {

constexpr double CONSTRUCTION_WIDTH_CM = 3000;
constexpr double GRID_TILE_CM = 100;
constexpr int DAYLIGHT_KELVIN = 6504;
constexpr int ALL_MIP_MAPS = -1;

Color grey(float level) {
    return {level, level, level, 1.0f};
}

SmartPtr<Texture> createTexture(const std::string& name, const std::string& file, E_TexturePurpose purpose) {
    using namespace BASE::TEXTURES;
    const SmartPtr<Texture> texture = new Texture(file, purpose, TEXTURE_2D, WRAP, TRILINEAR, ALL_MIP_MAPS);
    texture->setName(name);
    return texture;
}

void receiveNoShadows(Material& material) {
    material.setReceiveSunShadow(false);
    material.setReceiveLightShadow(false);
}

SmartPtr<Material> createGridMaterial() {
    const SmartPtr<Texture> grid =
        createTexture("DEFAULT_MILLI_DIFFUSE_TEXTURE", METRE_GRID_IMAGE, E_TexturePurpose::DIFFUSE);
    const auto tiles = static_cast<float>(CONSTRUCTION_WIDTH_CM / GRID_TILE_CM);
    grid->setBorderColor(grey(1));
    grid->setUVScale({tiles, tiles});
    grid->setUVOffset({0.5f, 0.5f});

    const SmartPtr<Material> material = new Material(grey(1), grey(1), Color(0.0f, 0.0f, 0.0f, 0.0f));
    material->setName("DEFAULT_GROUND_MILLI_MATERIAL");
    material->setSpecularFactor(0);
    material->setDiffuseTexture(grid);
    receiveNoShadows(*material);
    return material;
}

/// Its size, and no image to be traced yet.
void describeConstructionArea(BASE::AttributeGroup& group) {
    using namespace WRAPPER;
    group.addAttribute({PLOT_FILE_NAME, std::string(), true});
    const std::pair<const char*, double> numbers[] = {
        {GROUND_WIDTH, CONSTRUCTION_WIDTH_CM},
        {GROUND_HEIGHT, CONSTRUCTION_WIDTH_CM},
        {PLOT_SCALE_U, 1},
        {PLOT_SCALE_V, 1},
        {PLOT_TRANSLATION_U, 0},
        {PLOT_TRANSLATION_V, 0},
        {PLOT_ROTATION, 0},
    };
    for (const auto& [name, value] : numbers)
        group.addAttribute({name, value, true});
}

SmartPtr<BASE::Geometry> createConstructionSquare() {
    const SmartPtr<BASE::Geometry> square = createGroundSquare(2, WRAPPER::GroundKind::CONSTRUCTION);
    square->setName("STATIC_CONSTRUCTION_GEOMETRY");
    describeConstructionArea(square->getAttributeGroup(WRAPPER::GROUND_INFORMATION));

    const SmartPtr<BASE::MaterialLayer> layer = new BASE::MaterialLayer(createGridMaterial(), 0);
    layer->setName("STATIC_GROUND_MILLI_MATERIAL_LAYER");
    square->addMaterialLayer(layer);
    return square;
}

SmartPtr<BASE::Light> createConstructionLight() {
    const SmartPtr<BASE::Light> light = new BASE::Light(DIRECTIONAL, grey(1), 1.0f, DAYLIGHT_KELVIN, {});
    light->setName(WRAPPER::CONSTRUCTION_LIGHT);
    light->setDirection({0, -1, 0});
    WRAPPER::markLight(*light, WRAPPER::LightKind::CONSTRUCTION);
    return light;
}

SmartPtr<Material> createPlainMaterial(const char* name, double tileCm) {
    const SmartPtr<Material> material = new Material(grey(0.4f), grey(0.8f), grey(0));
    material->setName(name);
    material->setShadingModel(BASE::BLINNPHONG);
    material->addFeature(BASE::NORMALMAPPING);
    material->setShininess(128);
    material->setSpecularFactor(0);
    material->setFixedBaseWidth(tileCm);
    material->setFixedBaseHeight(tileCm);
    return material;
}

/// "DEFAULT_WALL_MATERIAL" wears "default_wall_diff" and "default_wall_norm".
SmartPtr<Material> createTexturedMaterial(const char* name, double tileCm, const std::string& suffix) {
    const QString stem = QString(name).remove("MATERIAL");
    const std::string texture = stem.toStdString(), file = stem.toLower().toStdString();

    const SmartPtr<Material> material = createPlainMaterial(name, tileCm);
    material->setCatalogName(name);
    material->setDiffuseTexture(
        createTexture(texture + "DIFFUSE_TEXTURE", file + "diff" + suffix, E_TexturePurpose::DIFFUSE));
    material->setNormalTexture(
        createTexture(texture + "NORMAL_TEXTURE", file + "norm" + suffix, E_TexturePurpose::NORMAL));
    return material;
}

/// As bright as the catalog's materials, beside which it is seen when one of them is removed.
SmartPtr<Material> createInnerMaterial(const char* name) {
    constexpr double TILE_CM = 130;
    const SmartPtr<Material> material = createTexturedMaterial(name, TILE_CM, ".jpg");
    material->setAmbientColor(grey(1));
    material->setDiffuseColor(grey(1));
    return material;
}

SmartPtr<Material> createTopWallMaterial() {
    const SmartPtr<Material> material = createPlainMaterial(DEFAULT_TOP_WALL_MATERIAL, 100);
    receiveNoShadows(*material);
    return material;
}

SmartPtr<Material> createOuterWallMaterial() {
    const SmartPtr<Material> material = createTexturedMaterial(DEFAULT_OUTER_WALL_MATERIAL, 35, ".png");
    material->setAmbientColor(grey(0.298039f));
    material->setSpecularColor(grey(0.298039f));
    material->setShininess(32);
    receiveNoShadows(*material);
    for (const SmartPtr<Texture>& texture : {material->getDiffuseTexture(), material->getNormalTexture()}) {
        texture->setMipMapLevel(3);
        texture->setBorderColor(grey(0.498039f));
    }
    return material;
}

/// Null when the file can't be read.
SmartPtr<BASE::Geometry> readStaticGeometry(const QString& fileName) {
    const QByteArray path = QFile::encodeName(ConfigManager::getPath(E_PT_OBJECTS) + "/" + fileName);
    const SmartPtr<MODEL::Object> object =
        CONVERSION::Reader3D(nullptr).load3DFile(path.constData(), nullptr);
    return object ? object->getGeometry() : nullptr;
}

void fitIntoUnitCube(BASE::Geometry& geometry) {
    const BASE::Vector3 size = geometry.getMax() - geometry.getMin();
    const BASE::Vector3 centre = (geometry.getMin() + geometry.getMax()) * 0.5f;
    geometry.transform(BASE::Matrix4x4(BASE::Scaling(1.0 / size.x(), 1.0 / size.y(), 1.0 / size.z())) *
                       BASE::Matrix4x4(BASE::Translation(centre.negated())));
}

} // namespace

StaticScene::StaticScene() = default;
StaticScene::~StaticScene() = default;

void StaticScene::create(ModelRegistry& registry) {
    createConstructionScene();
    createStandardMaterials();
    loadStaticGeometries(registry);
}

void StaticScene::createConstructionScene() {
    m_constructionArea = new MODEL::GroundArea;
    m_constructionArea->setName(STATIC_CONSTRUCTION_AREA);
    m_constructionArea->setGeometry(createConstructionSquare());
    m_constructionArea->setScaling({CONSTRUCTION_WIDTH_CM / 2, 1, CONSTRUCTION_WIDTH_CM / 2});
    WRAPPER::ForwardMapping::getInstance()->mapAndAddConstructionArea(m_constructionArea);

    m_constructionLight = createConstructionLight();
    WRAPPER::ForwardMapping::getInstance()->mapAndAddLight(m_constructionLight);
}

void StaticScene::createStandardMaterials() {
    m_standardMaterials = {
        createInnerMaterial(DEFAULT_FLOOR_MATERIAL), createInnerMaterial(DEFAULT_CEILING_MATERIAL),
        createInnerMaterial(DEFAULT_WALL_MATERIAL), createTopWallMaterial(), createOuterWallMaterial()};
}

void StaticScene::loadStaticGeometries(ModelRegistry& registry) {
    const struct {
        const char* file;
        const char* name;
        bool isCube;
    } geometries[] = {
        {"omniwidget.vbx", WIDGETS::OMNI_LIGHT_GEOMETRY, false},
        {"spotwidget.vbx", WIDGETS::SPOT_LIGHT_GEOMETRY, false},
        {"prf_0_cube.vbx", STATIC_PERF_0_CUBE, true},
        {"preview_cube.vbx", STATIC_PREVIEW_CUBE, true},
    };
    for (const auto& [file, name, isCube] : geometries) {
        const SmartPtr<BASE::Geometry> geometry = readStaticGeometry(file);
        if (!geometry) continue;
        geometry->setName(name);
        geometry->setShadowCaster(false);
        registry.registerStaticObject(geometry);
        if (!isCube) continue;
        fitIntoUnitCube(*geometry);
        WRAPPER::MaterialGenerator().preloadTextures(geometry, false, true);
    }
}

} // namespace Brenlix::WORKBENCH
