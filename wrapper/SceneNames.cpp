#include "wrapper/SceneNames.h"

#include "base/Geometry.h"
#include "base/Light.h"

namespace Brenlix::WRAPPER {

namespace {

/// The text of an attribute, empty when there is none.
std::string markOf(BASE::AttributedBaseObject& object, const char* group, const char* attribute) {
    if (!object.existAttributeGroup(group)) return {};
    BASE::AttributeGroup& marks = object.getAttributeGroup(group);
    return marks.existAttribute(attribute) ? marks.getAttribute(attribute).getTextValue() : "";
}

} // namespace

LightKind lightKind(BASE::Light& light) {
    const std::string type = markOf(light, "Static_Light_Information", "Static_Light_Type");
    if (type == "Sun_Light") return LightKind::SUN;
    if (type == "Construction_Light") return LightKind::CONSTRUCTION;
    return LightKind::SCENE;
}

std::string lightName(BASE::Light& light) {
    return lightKind(light) == LightKind::SCENE ? sceneLightName(light.getObjectId()) : light.getName();
}

GroundKind groundKind(BASE::Geometry& geometry) {
    const std::string type = markOf(geometry, "Static_Geometry_Information", "Static_Geometry_Type");
    if (type == "Ground_Area") return GroundKind::AREA;
    if (type == "Construction_Area") return GroundKind::CONSTRUCTION;
    return GroundKind::NONE;
}

} // namespace Brenlix::WRAPPER
