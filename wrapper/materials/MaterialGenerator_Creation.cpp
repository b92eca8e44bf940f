#include "base/materials/Material.h"
#include "globals/Constants.h"
#include "globals/logging/logging.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/materials/SceneResources.h"
#include "wrapper/rendering/ReflectionTargetListener.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// How a material was first asked for, which an update has to know.
struct Origin {
    SmartPtr<BASE::Material> source; ///< or else its id, and this with it, could pass to a new one
    bool transparent = false;
    bool sunOnly = false;
};
using OriginPtr = std::shared_ptr<const Origin>;
constexpr const char* ORIGIN = "origin";

void setOrigin(const Ogre::MaterialPtr& material, const Origin& origin) {
    const Ogre::Any value(OriginPtr(std::make_shared<Origin>(origin)));
    material->getTechniques().front()->getUserObjectBindings().setUserAny(ORIGIN, value);
}

Origin originOf(const Ogre::MaterialPtr& material) {
    if (material->getTechniques().empty()) return {};
    const Ogre::Any& value = material->getTechniques().front()->getUserObjectBindings().getUserAny(ORIGIN);
    return value.has_value() ? *Ogre::any_cast<OriginPtr>(value) : Origin();
}

std::string toScript(const Ogre::MaterialPtr& material) {
    Ogre::MaterialSerializer serializer;
    serializer.queueForExport(material, false, false, material->getName());
    return serializer.getQueuedAsString();
}

/// It covers what the lights have made of the surface: what a mirror shows has its own light and shadow.
Ogre::Pass& addMirrorPass(Ogre::Technique& technique) {
    Ogre::Pass& pass = *technique.createPass();
    pass.setName("mirror");
    pass.setLightingEnabled(false);
    pass.setDepthWriteEnabled(false);
    pass.setSceneBlending(Ogre::SBT_TRANSPARENT_ALPHA);
    return pass;
}

/// Where the material is to be seen, and in what mesh.
std::pair<Ogre::SceneNode*, std::string> findWearer(Ogre::SceneManager& scene,
                                                    const Ogre::MaterialPtr& material) {
    for (const auto& [name, object] : scene.getMovableObjects("Entity")) {
        const auto& entity = static_cast<const Ogre::Entity&>(*object);
        for (const Ogre::SubEntity* const part : entity.getSubEntities())
            if (part->getMaterial() == material && entity.getParentSceneNode())
                return {entity.getParentSceneNode(), entity.getMesh()->getName()};
    }
    return {};
}

} // namespace

Ogre::MaterialPtr MaterialGenerator::createMaterial(bool sunOnly) {
    if (!m_initialized || m_materialName.empty()) return {};
    if (sunOnly) {
        lightBySunOnly();
        m_receiveShadows = false;
    }
    const bool isNew = takeMaterial();
    if (m_capShaders) {
        // The picture in the mirror went with the object that it was made for: the others need a new one.
        if (!isNew && m_useMirroring && !hasMirror()) {
            updateMaterial();
            return m_ogreMaterial;
        }
        if (m_useMirroring) createOgreMirroringEnvironement();
        if (m_normalTexturePurpose == BASE::TEXTURES::BUMP) convertBumpTextureToNormalTexture();
        if (isNew) createTechniques();
    } else {
        createNoShaderTechnique();
    }
    if (isNew) {
        reportUnsupported();
        setOrigin(m_ogreMaterial, {m_material, m_transparent, sunOnly});
    }
    return m_ogreMaterial;
}

bool MaterialGenerator::updateMaterial() {
    if (!m_initialized || !m_material) return false;
    if (!m_ogreMaterial) {
        logError("Updateing Material: " + m_materialName + " failed. " + m_materialName +
                 " is not present in Ogre");
        return false;
    }
    if (m_useMirroring && !hasMirror()) {
        const auto [node, mesh] = findWearer(*m_sceneManager, m_ogreMaterial);
        if (node) placeMirror(*m_material, *node, mesh);
    }

    // Objects keep the material that they wear: it has to stay the same one.
    Origin origin = originOf(m_ogreMaterial);
    origin.source = m_material;
    m_transparent = origin.transparent || m_material->getDiffuseColor().alphaF() < 1.0f;
    m_ogreMaterial->removeAllTechniques();
    if (!m_useMirroring && hasMirror()) removeMirror(m_material->getObjectId());
    createMaterial(origin.sunOnly);
    setOrigin(m_ogreMaterial, origin);
    return true;
}

bool MaterialGenerator::hasMirror() const {
    return m_sceneManager->hasCamera(reflectionCameraName(m_material->getObjectId()));
}

bool MaterialGenerator::takeMaterial() {
    const auto [material, isNew] = takeNamedMaterial(m_materialName);
    m_ogreMaterial = material;
    if (isNew) m_ogreMaterial->removeAllTechniques();
    return m_ogreMaterial->getTechniques().empty();
}

void MaterialGenerator::createTechniques() {
    createStillStateTechnique(!m_material);
    createMoveStateTechnique(!m_material);
    for (Ogre::Technique* const technique : m_ogreMaterial->getTechniques()) {
        if (!m_useMirroring) break;
        Ogre::Pass& pass = addMirrorPass(*technique);
        const std::string program = m_useNormalTexture ? "Mirror_N" : "Mirror";
        loadShader(program + "_VP", &pass, Ogre::GPT_VERTEX_PROGRAM);
        const Ogre::GpuProgramPtr shader = loadShader(program + "_FP", &pass, Ogre::GPT_FRAGMENT_PROGRAM);
        fillShaderMirrorTextureParameter(shader, &pass);
        if (technique->getSchemeName() == E_SceneStateNames[MOVE_STATE - 1] && shader)
            pass.getFragmentProgramParameters()->setNamedConstant("unusedPart", 1 - MOVING_MIRROR_SIZE);
        if (m_useNormalTexture) {
            fillShaderNormalTextureParameter(shader, &pass);
            addMaterialTexture(pass, "NormalTexture", m_material->getNormalTexture());
        }
        // By its name, OGRE would make an empty one where there is none.
        const std::string picture = reflectionTextureName(m_material->getObjectId());
        Ogre::TextureUnitState& mirror = addTextureUnit(pass, "ReflectionTexture");
        if (const Ogre::TexturePtr texture = m_textureManager->getByName(picture, EFFECT_TEXTURE_GROUP))
            mirror.setTexture(texture);
        mirror.setTextureAddressingMode(Ogre::TAM_CLAMP);
    }
    createDepthTechnique();
    createNormalsTechnique();
    createPositionTechnique();
    createIndexTechnique();
    createPolygonViewTechnique();
    if (m_useRefraction) createRefractionTechnique();
    createGlowTechnique();
}

void MaterialGenerator::reportUnsupported() {
    if (!testMaterialSupported(m_ogreMaterial))
        logError("Material: " + m_ogreMaterial->getName() + " is not supported!");
}

bool MaterialGenerator::testMaterialSupported(Ogre::MaterialPtr material) {
    if (material->getCompilationRequired()) material->compile(); // nothing is supported before

    bool isSupported = true;
    const auto report = [&isSupported](const std::string& text) {
        logError(text);
        isSupported = false;
    };
    for (Ogre::Technique* const technique : material->getTechniques()) {
        const std::string name = "Ogre Technique ERROR: Technique: " + technique->getSchemeName();
        if (!technique->isSupported()) report(name + " is not supported.\n" + toScript(material));
        Ogre::StringStream errors;
        if (!technique->checkHardwareSupport(false, errors))
            report(name + " is not supported when TextureUnits are not automanaged.\n   -> CompileError: " +
                   errors.str());
        if (!technique->checkHardwareSupport(true, errors))
            report(name + " is not supported when TextureUnits are automanaged.\n   -> CompileError: " +
                   errors.str() + "\n" + toScript(material));
    }
    if (material->getSupportedTechniques().size() != material->getTechniques().size())
        report("Ogre Material ERROR: Material: " + material->getName() +
               " is not supported.\n   -> Unsupported Explernation: " +
               material->getUnsupportedTechniquesExplanation() + "\n" + toScript(material));
    if (isSupported) return true;

    // Better grey than not to be seen at all.
    material->removeAllTechniques();
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE, AO_STILL_STATE}) {
        if (state == AO_STILL_STATE && !m_useAmbientOcclusion) continue;
        Ogre::Technique& technique = *material->createTechnique();
        technique.setSchemeName(E_SceneStateNames[state - 1]);
        Ogre::Pass& pass = *technique.createPass();
        pass.setAmbient(toOgre(BASE::Color(0.3f, 0.3f, 0.3f, 1.0f)));
        pass.setDiffuse(toOgre(BASE::Color(0.6f, 0.6f, 0.6f, 1.0f)));
        pass.setSpecular(Ogre::ColourValue::Black);
    }
    return false;
}

} // namespace Brenlix::WRAPPER
