#include "wrapper/effects/AmbientOcclusionListener.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"

#include <Ogre.h>
#include <OgreCompositorChain.h>

namespace Brenlix::WRAPPER {

namespace {

constexpr Ogre::uint32 AMBIENT_OCCLUSION_PASS = 42;

// See AmbientOcclusion.frag. A surface 10 cm away darkens a point most, from 1.2 m on it doesn't.
const Ogre::Vector4 INFLUENCE(0.02255639f, 0.027568921f, -0.005012531f, -199.50002f);
const Ogre::Vector4 PARAMETERS(6.0f, 7.0f, 10.0f, 0.5f);

} // namespace

void AmbientOcclusionListener::notifyMaterialRender(Ogre::uint32 pass_id, Ogre::MaterialPtr& material) {
    if (pass_id != AMBIENT_OCCLUSION_PASS) return;
    const PECScopedPusher drawing(E_PEC_AMBIENT_OCCLUSION_PASS);
    const Ogre::GpuProgramParametersSharedPtr parameters =
        material->getBestTechnique()->getPass(0)->getFragmentProgramParameters();
    const auto set = [&parameters](const char* name, const auto& value) {
        const bool isThere = parameters->_findNamedConstantDefinition(name);
        if (isThere) parameters->setNamedConstant(name, value);
        return isThere;
    };
    set("influence_factor", INFLUENCE);
    set("reach", Ogre::Real(REACH));
    if (!set("ao_params", PARAMETERS)) logError("Could not Find ao_params.");
    if (!m_instance) return;
    const Ogre::Camera& camera = *m_instance->getChain()->getViewport()->getCamera();
    set("view", Ogre::Matrix4(camera.getViewMatrix()));
    set("projection", camera.getProjectionMatrix());
}

} // namespace Brenlix::WRAPPER
