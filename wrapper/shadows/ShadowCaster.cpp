#include "wrapper/shadows/ShadowCaster.h"

#include "globals/Constants.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

void setShadowCasterRange(float nearest, float farthest) {
    const Ogre::MaterialPtr caster =
        Ogre::MaterialManager::getSingleton().getByName(SHADOW_CASTER_MATERIAL, SHADER_GROUP);
    const Ogre::Technique* const technique =
        caster ? caster->getTechnique(E_SceneStateNames[STILL_STATE - 1]) : nullptr;
    if (!technique || technique->getNumPasses() == 0) return;
    const Ogre::Pass* const pass = technique->getPass(0);
    if (!pass->hasVertexProgram()) return;

    const Ogre::GpuProgramParametersSharedPtr parameters = pass->getVertexProgramParameters();
    const auto set = [&parameters](const char* name, float value) {
        if (parameters->_findNamedConstantDefinition(name)) parameters->setNamedConstant(name, value);
    };
    set("Light_Range_Near", nearest);
    set("Light_Range_Far", farthest);
}

} // namespace Brenlix::WRAPPER
