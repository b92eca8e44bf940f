#include "wrapper/scene/SceneNames.h"

#include "base/scene/Geometry.h"
#include "base/scene/Light.h"
#include "wrapper/scene/groundNames.h"

namespace Brenlix::WRAPPER {

namespace {

/// An attribute that tells apart three kinds, of which the first is that of everything unmarked.
template<typename Kind>
struct Mark {
    Kind read(BASE::AttributedBaseObject& object) const {
        if (!object.existAttributeGroup(group)) return Kind{};
        BASE::AttributeGroup& marks = object.getAttributeGroup(group);
        if (!marks.existAttribute(attribute)) return Kind{};
        const std::string& text = marks.getAttribute(attribute).getTextValue();
        return text == texts[1] ? Kind{1} : text == texts[2] ? Kind{2} : Kind{};
    }

    void write(BASE::AttributedBaseObject& object, Kind kind) const {
        object.getAttributeGroup(group).getAttribute(attribute) =
            BASE::Attribute(attribute, std::string(texts[static_cast<int>(kind)]), false);
    }

    const char* group;
    const char* attribute;
    const char* texts[3];
};

constexpr Mark<LightKind> LIGHT_MARK{
    "Static_Light_Information", "Static_Light_Type", {"", "Sun_Light", "Construction_Light"}};
constexpr Mark<GroundKind> GROUND_MARK{
    GROUND_INFORMATION, "Static_Geometry_Type", {"", "Ground_Area", "Construction_Area"}};

} // namespace

LightKind lightKind(BASE::Light& light) {
    return LIGHT_MARK.read(light);
}

void markLight(BASE::Light& light, LightKind kind) {
    LIGHT_MARK.write(light, kind);
}

std::string lightName(BASE::Light& light) {
    return lightKind(light) == LightKind::SCENE ? sceneLightName(light.getObjectId()) : light.getName();
}

GroundKind groundKind(BASE::Geometry& geometry) {
    return GROUND_MARK.read(geometry);
}

void markGround(BASE::Geometry& geometry, GroundKind kind) {
    GROUND_MARK.write(geometry, kind);
}

} // namespace Brenlix::WRAPPER
