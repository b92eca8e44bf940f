#include "base/scene/Geometry.h"
#include "base/scene/Light.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "model/TextureArea.h"
#include "wrapper/mapping/LightObject.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/SceneResources.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/OgreCompat.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <optional>

namespace Brenlix::WRAPPER {

// Scene states

void UpdateMapping::changeSceneState(E_SceneState state) {
    const PECScopedPusher changing(E_PEC_MAP_SCENE_STATE);
    SceneRenderingManager& renderer = *SceneRenderingManager::getInstance();
    if (state == renderer.getSceneState()) return;

    const bool isStill = state == STILL_STATE || state == AO_STILL_STATE;
    const bool drawsWalls = state == WALL_CONSTRUCTION_STATE;
    if (state != POLYGON_VIEW_STATE) renderer.setRenderContinuous(state == MOVE_STATE || drawsWalls);
    if (isStill || drawsWalls || state == MOVE_STATE) {
        showLights(drawsWalls);
        if (m_useShadows && m_layout.scene.hasCamera(MAIN_CAMERA))
            if (Ogre::Viewport* const view = findViewport(*m_layout.scene.getCamera(MAIN_CAMERA)))
                view->setShadowsEnabled(isStill);
        placeNode(m_layout.floorplan, m_layout.root, !drawsWalls);
        placeNode(m_layout.groundArea, m_layout.root, !drawsWalls);
        placeNode(m_layout.wallConstruction, m_layout.root, drawsWalls);
    }
    if (state != POLYGON_VIEW_STATE) showReflections(!drawsWalls);
    renderer.setSceneState(state);
}

/// Either the one light for drawing walls, or all others.
void UpdateMapping::showLights(bool drawsWalls) {
    if (m_layout.scene.hasLight(CONSTRUCTION_LIGHT)) {
        Ogre::Light& light = *m_layout.scene.getLight(CONSTRUCTION_LIGHT);
        light.setVisible(drawsWalls);
        if (drawsWalls) {
            light.setPowerScale(1.0f);
            light.setDiffuseColour(Ogre::ColourValue::White);
            light.setSpecularColour(Ogre::ColourValue::Black);
        }
    }
    if (m_layout.scene.hasLight(SUN_LIGHT)) m_layout.scene.getLight(SUN_LIGHT)->setVisible(!drawsWalls);
    SceneRenderingManager& renderer = *SceneRenderingManager::getInstance();
    for (unsigned int i = 0; i < renderer.getNumLights(); ++i)
        renderer.getLight(i)->setVisible(!drawsWalls);
}

/// The pictures in the mirrors are drawn anew for each frame, or stay as they are.
void UpdateMapping::showReflections(bool active) {
    // The name of a texture is part of the name of what is drawn into it.
    for (const auto& [name, target] : Ogre::Root::getSingleton().getRenderSystem()->getRenderTargetIterator())
        if (name.find(REFLECTION_TEXTURE) != std::string::npos) target->setActive(active);
}

void UpdateMapping::setRenderCapabilities(const RenderCapabilities& capabilities) {
    m_useShadows = capabilities.useShadows();
}

// Lights and sky

bool UpdateMapping::updateLight(SmartPtr<BASE::Light> light) {
    if (!light) return false;
    const std::string name = lightName(*light);
    if (!m_layout.scene.hasLight(name))
        return fail("Updateing Light: " + name + " failed. " + name + " is not present in Ogre");

    Ogre::Light& sceneLight = *m_layout.scene.getLight(name);
    const Ogre::Light::LightTypes oldType = sceneLight.getType();
    bool needsNewShadows = sceneLight.getCastShadows() != light->getCastShadow();
    sceneLight.setCastShadows(light->getCastShadow());
    if (!placeLight(*light, sceneLight))
        return isLightType(light->getLightType()) ? false : fail("Lighttype: UNDEFINED");
    if (sceneLight.getType() != oldType && light->getLightType() != SPOT) needsNewShadows = true;

    SceneRenderingManager& renderer = *SceneRenderingManager::getInstance();
    const bool isSun = lightKind(*light) == LightKind::SUN;
    if (!isSun) {
        copyAttenuation(*light, sceneLight);
        renderer.updateLightsBrightness();
    }
    if (needsNewShadows) renderer.prepareShadows();
    if (isSun) {
        updateSkyDayNightBlend(light->isVisible() ? light->getPowerScale() : 0.0);
        copySunColours(*light, sceneLight);
    }
    return true;
}

namespace {

void shineByItself(const Ogre::SceneNode& ground, const Ogre::ColourValue& colour) {
    for (const Ogre::MovableObject* const object : ground.getAttachedObjects())
        if (const auto* const entity = dynamic_cast<const Ogre::Entity*>(object))
            for (const Ogre::SubEntity* const part : entity->getSubEntities())
                for (Ogre::Technique* const technique : part->getMaterial()->getTechniques())
                    if (Ogre::Pass* const pass = technique->getPass("ambient")) {
                        pass->setAmbient(Ogre::ColourValue::Black);
                        pass->setSelfIllumination(colour);
                    }
    for (const Ogre::Node* const child : ground.getChildren())
        shineByItself(static_cast<const Ogre::SceneNode&>(*child), colour);
}

/// Null unless it has an image for the day and one for the night.
Ogre::Pass* findSky() {
    const Ogre::MaterialPtr material =
        Ogre::MaterialManager::getSingleton().getByName(SKY_MATERIAL, SCRIPT_GROUP);
    if (!material || material->getNumTechniques() == 0 || material->getTechnique(0)->getNumPasses() == 0)
        return nullptr;
    Ogre::Pass* const pass = material->getTechnique(0)->getPass(0);
    return pass->getNumTextureUnitStates() < 2 ? nullptr : pass;
}

/// What the sun makes of the colours of sky and land: white by day and by night, rosy while it is low. Any
/// more yellow would make sand of snow.
Ogre::ColourValue tintOf(const Ogre::SceneManager& scene, const Ogre::Pass* sky) {
    const bool showsLand = sky && sky->getTextureUnitState(0)->getTextureName() != PLAIN_SKY;
    if (!showsLand || !scene.hasLight(SUN_LIGHT)) return Ogre::ColourValue::White;
    constexpr float REDDEST = 0.08f, SPAN = 0.35f; // of the sun's height, as a part of that at the zenith
    const float height = -scene.getLight(SUN_LIGHT)->getDerivedDirection().y;
    const float redness = std::max(0.0f, 1 - std::abs(height - REDDEST) / SPAN);
    return Ogre::ColourValue::White +
           redness * (Ogre::ColourValue(1, 0.87f, 0.83f) - Ogre::ColourValue::White);
}

} // namespace

void UpdateMapping::updateSkyDayNightBlend(double blend) {
    constexpr double DAY_AT_NIGHT = 0.03; // it never gets quite dark
    const auto brightness = static_cast<float>(blend * (1.0 - DAY_AT_NIGHT) + DAY_AT_NIGHT);
    Ogre::Pass* const sky = findSky();
    const Ogre::ColourValue tint = tintOf(m_layout.scene, sky);
    shineByItself(m_layout.groundArea, brightness * tint);
    if (!sky) return;

    sky->getTextureUnitState(0)->setColourOperationEx(Ogre::LBX_MODULATE, Ogre::LBS_TEXTURE, Ogre::LBS_MANUAL,
                                                      Ogre::ColourValue::White, tint);
    sky->getTextureUnitState(1)->setColourOperationEx(Ogre::LBX_BLEND_MANUAL, Ogre::LBS_CURRENT,
                                                      Ogre::LBS_TEXTURE, Ogre::ColourValue::Black,
                                                      Ogre::ColourValue::Black, brightness);
    showSky(m_layout.scene);
}

// Highlights

namespace {

struct Glow {
    BASE::Color object;
    std::optional<BASE::Color> surface; ///< none: planes and texture areas keep what they have
    double factor;
};

/// Null for a number that stands for none.
const Glow* findGlow(BASE::E_SystemGlowColor color) {
    static const BASE::Color CYAN(0.0f, 0.625f, 0.777f, 1.0f), BLUE(0.047f, 0.537f, 0.674f, 1.0f),
        GREEN(0.423f, 0.576f, 0.298f, 1.0f), YELLOW(0.765625f, 0.62109375f, 0.1796875f, 1.0f),
        RED(0.6484f, 0.0429f, 0.3437f, 1.0f), BLACK(0.0f, 0.0f, 0.0f, 1.0f);
    static const Glow GLOWS[] = {
        {CYAN, RED, 0.5},      // E_SG_COLLISION
        {BLUE, BLUE, 0.5},     // E_SG_SELECTED
        {GREEN, {}, 0.75},     // E_SG_CHILD
        {YELLOW, {}, 0.5},     // E_SG_PARENT
        {GREEN, {}, 0.25},     // E_SG_CHILD_WEAK
        {BLUE, {}, 0.25},      // E_SG_SELECTED_WEAK
        {GREEN, GREEN, 0.125}, // E_SG_MATERIAL_ACCEPTED
        {RED, RED, 0.125},     // E_SG_MATERIAL_REFUSED
        {YELLOW, YELLOW, 0.5}, // E_SG_DROP_PARENT
        {BLACK, BLACK, 0.5},   // E_SG_OFF
    };
    return color >= BASE::E_SG_COLLISION && color <= BASE::E_SG_OFF ? &GLOWS[color - BASE::E_SG_COLLISION]
                                                                    : nullptr;
}

void wear(const Ogre::SceneNode& levelNode, const std::string& geometryId,
          const Ogre::MaterialPtr& material) {
    for (Ogre::MovableObject* const attached : levelNode.getAttachedObjects()) {
        auto* const entity = dynamic_cast<Ogre::Entity*>(attached);
        if (!entity) continue;
        const auto& parts = entity->getMesh()->getSubMeshNameMap();
        const auto part = parts.find(geometryId);
        if (part == parts.end()) continue;
        entity->getMesh()->getSubMesh(part->second)->setMaterial(material);
        entity->getSubEntity(part->second)->setMaterial(material);
    }
}

/// Copies of a model share their materials until one of them is to look different. `levelNode` is where the
/// geometry hangs in the scene, or null.
void giveOwnMaterials(BASE::Geometry& geometry, const Ogre::SceneNode* levelNode) {
    const auto& layers = geometry.getAllMaterialLayer();
    const auto isShared = [](const SmartPtr<BASE::MaterialLayer>& layer) { return layer->getRefCount() > 1; };
    if (std::any_of(layers.begin(), layers.end(), isShared)) {
        std::vector<SmartPtr<BASE::MaterialLayer>> own;
        for (const SmartPtr<BASE::MaterialLayer>& layer : layers)
            own.push_back(layer->createCopy());
        geometry.setMaterialLayers(own);
        for (const SmartPtr<BASE::MaterialLayer>& layer : own)
            if (levelNode && layer->getMaterial())
                wear(*levelNode, geometry.getObjectId(),
                     MaterialGenerator(layer->getMaterial(), geometry.hasTransparency())
                         .createMaterial(false));
    }
    for (const SmartPtr<BASE::Geometry>& child : geometry.getAllChildGeometries())
        giveOwnMaterials(*child, levelNode);
}

} // namespace

void UpdateMapping::updateSystemGlow(SmartPtr<BASE::BaseObject> object, BASE::E_SystemGlowColor color) {
    BASE::BaseObject* const target = object.get();
    const bool isObject = dynamic_cast<MODEL::Object*>(target);
    const bool isSurface = dynamic_cast<MODEL::Plane*>(target) || dynamic_cast<MODEL::TextureArea*>(target);
    const Glow* const glow = findGlow(color);
    if (!glow || !(isObject || (isSurface && glow->surface))) return;
    const SmartPtr<BASE::Geometry> geometry = dynamic_cast<BASE::Node*>(target)->getGeometry();
    if (!geometry) return;
    if (isObject) {
        const std::string levelNode = lodNodeName(FULL, object->getObjectId());
        giveOwnMaterials(*geometry, m_layout.scene.getSceneNode(levelNode, false));
    }
    updateSystemGlow(geometry, isObject ? glow->object : *glow->surface, glow->factor);
}

void UpdateMapping::updateSystemGlow(SmartPtr<BASE::Geometry> geometry, BASE::Color color, double factor) {
    if (const SmartPtr<BASE::Material> material = geometry->getMaterial(0)) {
        material->setSystemGlowColor(color);
        material->setSystemGlowFactor(factor);
        MaterialGenerator(material, false).updateGlowInMaterial();
    } else {
        MaterialGenerator(geometry, false).updateGlowInVertexMaterial(factor, color);
    }
    for (const SmartPtr<BASE::Geometry>& child : geometry->getAllChildGeometries())
        updateSystemGlow(child, color, factor);
}

// Camera and nodes

void UpdateMapping::updateMainCameraPosition(BASE::Vector3 position) {
    if (!m_layout.scene.hasCamera(MAIN_CAMERA) || !isFinite(toOgre(position))) return;
    if (Ogre::SceneNode* const node = m_layout.scene.getCamera(MAIN_CAMERA)->getParentSceneNode())
        node->setPosition(toOgre(position));
}

void UpdateMapping::showBoundingBox(std::string nodeName, bool show) {
    if (m_layout.scene.hasSceneNode(nodeName)) m_layout.scene.getSceneNode(nodeName)->showBoundingBox(show);
}

} // namespace Brenlix::WRAPPER
