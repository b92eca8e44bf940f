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
    if (!mInitialized || mMaterialName.empty()) return {};
    if (sunOnly) {
        lightBySunOnly();
        mReceiveShadows = false;
    }
    const bool isNew = takeMaterial();
    if (mCapShaders) {
        // The picture in the mirror went with the object that it was made for: the others need a new one.
        if (!isNew && mUseMirroring && !hasMirror()) {
            updateMaterial();
            return mOgreMaterial;
        }
        if (mUseMirroring) createOgreMirroringEnvironement();
        if (mNormalTexturePurpose == BASE::TEXTURES::BUMP) convertBumpTextureToNormalTexture();
        if (isNew) createTechniques();
    } else {
        createNoShaderTechnique();
    }
    if (isNew) {
        reportUnsupported();
        setOrigin(mOgreMaterial, {mMaterial, mTransparent, sunOnly});
    }
    return mOgreMaterial;
}

bool MaterialGenerator::updateMaterial() {
    if (!mInitialized || !mMaterial) return false;
    if (!mOgreMaterial) {
        logError("Updateing Material: " + mMaterialName + " failed. " + mMaterialName +
                 " is not present in Ogre");
        return false;
    }
    if (mUseMirroring && !hasMirror()) {
        const auto [node, mesh] = findWearer(*mSceneManager, mOgreMaterial);
        if (node) placeMirror(*mMaterial, *node, mesh);
    }

    // Objects keep the material that they wear: it has to stay the same one.
    Origin origin = originOf(mOgreMaterial);
    origin.source = mMaterial;
    mTransparent = origin.transparent || mMaterial->getDiffuseColor().alphaF() < 1.0f;
    mOgreMaterial->removeAllTechniques();
    if (!mUseMirroring && hasMirror()) removeMirror(mMaterial->getObjectId());
    createMaterial(origin.sunOnly);
    setOrigin(mOgreMaterial, origin);
    return true;
}

bool MaterialGenerator::hasMirror() const {
    return mSceneManager->hasCamera(reflectionCameraName(mMaterial->getObjectId()));
}

bool MaterialGenerator::takeMaterial() {
    const auto [material, isNew] = takeNamedMaterial(mMaterialName);
    mOgreMaterial = material;
    if (isNew) mOgreMaterial->removeAllTechniques();
    return mOgreMaterial->getTechniques().empty();
}

void MaterialGenerator::createTechniques() {
    createStillStateTechnique(!mMaterial);
    createMoveStateTechnique(!mMaterial);
    for (Ogre::Technique* const technique : mOgreMaterial->getTechniques()) {
        if (!mUseMirroring) break;
        Ogre::Pass& pass = addMirrorPass(*technique);
        const std::string program = mUseNormalTexture ? "Mirror_N" : "Mirror";
        loadShader(program + "_VP", &pass, Ogre::GPT_VERTEX_PROGRAM);
        const Ogre::GpuProgramPtr shader = loadShader(program + "_FP", &pass, Ogre::GPT_FRAGMENT_PROGRAM);
        fillShaderMirrorTextureParameter(shader, &pass);
        if (technique->getSchemeName() == E_SceneStateNames[MOVE_STATE - 1] && shader)
            pass.getFragmentProgramParameters()->setNamedConstant("unusedPart", 1 - MOVING_MIRROR_SIZE);
        if (mUseNormalTexture) {
            fillShaderNormalTextureParameter(shader, &pass);
            addMaterialTexture(pass, "NormalTexture", mMaterial->getNormalTexture());
        }
        // By its name, OGRE would make an empty one where there is none.
        const std::string picture = reflectionTextureName(mMaterial->getObjectId());
        Ogre::TextureUnitState& mirror = addTextureUnit(pass, "ReflectionTexture");
        if (const Ogre::TexturePtr texture = mTextureManager->getByName(picture, EFFECT_TEXTURE_GROUP))
            mirror.setTexture(texture);
        mirror.setTextureAddressingMode(Ogre::TAM_CLAMP);
    }
    createDepthTechnique();
    createNormalsTechnique();
    createPositionTechnique();
    createIndexTechnique();
    createPolygonViewTechnique();
    if (mUseRefraction) createRefractionTechnique();
    createGlowTechnique();
}

void MaterialGenerator::reportUnsupported() {
    if (!testMaterialSupported(mOgreMaterial))
        logError("Material: " + mOgreMaterial->getName() + " is not supported!");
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
        if (state == AO_STILL_STATE && !mUseAmbientOcclusion) continue;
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
