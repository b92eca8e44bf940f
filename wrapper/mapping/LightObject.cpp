#include "wrapper/mapping/LightObject.h"

#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "wrapper/scene/OgreValues.h"

#include <Ogre.h>
#include <algorithm>

namespace Brenlix::WRAPPER {

bool placeLight(const BASE::Light& source, Ogre::Light& target) {
    const E_LightType type = source.getLightType();
    switch (type) {
    case DIRECTIONAL:
        target.setType(Ogre::Light::LT_DIRECTIONAL);
        break;
    case POINT:
        target.setType(Ogre::Light::LT_POINT);
        break;
    case SPOT:
        target.setType(Ogre::Light::LT_SPOTLIGHT);
        break;
    case AREA:
    case PROJECTIVE:
    case FIRE:
        logError("Lighttype: " + E_LightTypeNames[type - 1] + " is not supported yet.");
        return false;
    default:
        return false;
    }

    // OGRE would rather have lights on nodes, but then they would be hidden with them.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"
    target.setPosition(toOgre(source.getPosition()));
    if (type != POINT) target.setDirection(toOgre(source.getDirection()));
#pragma GCC diagnostic pop
    if (type == SPOT) {
        // The model measures from the axis, OGRE from side to side. It can't draw a cone that is flat.
        const auto cone = [](float angle) { return Ogre::Degree(std::min(2 * angle, 179.9f)); };
        target.setSpotlightRange(cone(source.getInnerAngle()), cone(source.getOuterAngle()), 1.0f);
    }
    return true;
}

void copySunColours(const BASE::Light& sun, Ogre::Light& target) {
    const BASE::Color diffuse = sun.getUserLightColor(), specular = sun.getUserSpecularColor();
    target.setDiffuseColour(asDaylight(Ogre::ColourValue(diffuse.redF(), diffuse.greenF(), diffuse.blueF())));
    target.setSpecularColour(specular.redF(), specular.greenF(), specular.blueF());
}

void copyAttenuation(const BASE::Light& source, Ogre::Light& target) {
    constexpr float RANGE = 10000.0f; // centimetres
    target.setAttenuation(RANGE, source.getConstAttenuation(), source.getLinearAttenuation(),
                          source.getQuadraticAttenuation());
}

} // namespace Brenlix::WRAPPER
