#include "wrapper/SceneNames.h"

#include "base/Light.h"

namespace Brenlix::WRAPPER {

LightKind lightKind(BASE::Light& light) {
    constexpr const char* INFORMATION = "Static_Light_Information";
    constexpr const char* TYPE = "Static_Light_Type";
    if (!light.existAttributeGroup(INFORMATION)) return LightKind::SCENE;
    BASE::AttributeGroup& information = light.getAttributeGroup(INFORMATION);
    if (!information.existAttribute(TYPE)) return LightKind::SCENE;
    const std::string& type = information.getAttribute(TYPE).getTextValue();
    if (type == "Sun_Light") return LightKind::SUN;
    if (type == "Construction_Light") return LightKind::CONSTRUCTION;
    return LightKind::SCENE;
}

std::string lightName(BASE::Light& light) {
    return lightKind(light) == LightKind::SCENE ? sceneLightName(light.getObjectId()) : light.getName();
}

} // namespace Brenlix::WRAPPER
