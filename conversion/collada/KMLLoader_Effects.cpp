#include "conversion/collada/KMLLoader.h"

#include "conversion/collada/elements.h"

#include <algorithm>

namespace Brenlix::CONVERSION {

namespace {

using Profile = DAE_Effect_Profile_Common;

/// A child of a shading element: a channel or a number.
struct Parameter {
    const char* name;
    DAE_Color_Or_Texture Profile::*channel;
    double Profile::*number;
};

/// In the order in which they have to stand. The standard's "shininess" is not among them.
constexpr Parameter PARAMETERS[] = {
    {"emission", &Profile::emission, nullptr},
    {"ambient", &Profile::ambient, nullptr},
    {"diffuse", &Profile::diffuse, nullptr},
    {"specular", &Profile::specular, nullptr},
    {"_shininess", nullptr, &Profile::shininess},
    {"reflective", &Profile::reflective, nullptr},
    {"reflectivity", nullptr, &Profile::reflectivity},
    {"transparent", &Profile::transparent, nullptr},
    {"transparency", nullptr, &Profile::transparency},
    {"index_of_refraction", nullptr, &Profile::index_of_refraction},
};

bool parseChannel(const QDomElement& value, DAE_Color_Or_Texture& channel) {
    constexpr int RGBA = 4;
    channel = {};
    if (value.tagName() == "color") {
        appendNumbers(value, RGBA, channel.color);
        return true;
    }
    channel.is_texture = true;
    return value.tagName() == "texture" && requireAttribute(value, "texture", channel.texture) &&
           requireAttribute(value, "texcoord", channel.texcoord);
}

bool parseParameter(const QDomElement& value, const Parameter& parameter, Profile& profile) {
    if (parameter.channel) return parseChannel(value, profile.*parameter.channel);
    profile.*parameter.number = value.text().toDouble();
    return value.tagName() == "float";
}

bool parseShading(const QDomElement& shading, Profile& profile) {
    if (shading.tagName() != "phong" && shading.tagName() != "blinn" && shading.tagName() != "lambert")
        return false;
    constexpr double DARK = 0.11f, LIGHT = 0.75;
    profile.emission.color = {0.0, 0.0, 0.0, 0.0};
    profile.ambient.color = {DARK, DARK, DARK, 1.0};
    profile.diffuse.color = profile.specular.color = {LIGHT, LIGHT, LIGHT, 1.0};

    const Parameter* firstAllowed = std::begin(PARAMETERS);
    for (const QDomElement& child : childrenOf(shading)) {
        const Parameter* const parameter =
            std::find_if(std::begin(PARAMETERS), std::end(PARAMETERS),
                         [&](const Parameter& p) { return child.tagName() == p.name; });
        if (parameter == std::end(PARAMETERS)) continue;
        if (parameter < firstAllowed || !parseParameter(child.firstChildElement(), *parameter, profile))
            return false;
        firstAllowed = parameter + 1;
    }
    return true;
}

bool parseNewparam(const QDomElement& element, DAE_Newparam* newparam) {
    if (!requireAttribute(element, "sid", newparam->sid)) return false;
    const QDomElement kind = element.firstChildElement(), value = kind.firstChildElement();
    newparam->surface = kind.tagName() == "surface";
    if (!newparam->surface && kind.tagName() != "sampler2D") return true;
    newparam->value = textOf(value);
    if (newparam->surface) return kind.attribute("type") == "2D" && value.tagName() == "init_from";
    return value.tagName() == "source";
}

bool isDoubleSided(const QDomElement& profile) {
    bool doubleSided = false;
    for (const QDomElement& extra : childrenOf(profile, "extra"))
        for (const QDomElement& technique : childrenOf(extra, "technique"))
            for (const QDomElement& flag : childrenOf(technique, "double_sided"))
                doubleSided = flag.text().toInt() == 1;
    return doubleSided;
}

bool parseMaterial(const QDomElement& element, DAE_Material* material) {
    const QDomElement effect = element.firstChildElement();
    material->id = attributeOf(element, "id");
    material->name = attributeOf(element, "name");
    material->effect_name = attributeOf(effect, "name");
    material->effect_sid = attributeOf(effect, "sid");
    return effect.tagName() == "instance_effect" && requireAttribute(effect, "url", material->effect_url);
}

} // namespace

bool KMLLoader::ParseLibEffects(const QDomElement& element) {
    DAE_Library_Effects library;
    return parseOnlyAsset(element, library.asset) &&
           parseEach(element, "effect", library.effects, parseEffect) && !library.effects.empty() &&
           m_document->AddLibraryEffects(std::move(library));
}

bool KMLLoader::parseEffect(const QDomElement& element, DAE_Effect* effect) {
    effect->name = attributeOf(element, "name");
    return requireAttribute(element, "id", effect->id) && parseOnlyAsset(element, effect->asset) &&
           parseEach(element, "image", effect->images, ParseImage) &&
           parseEach(element, "profile_COMMON", effect->profiles, parseProfile) && !effect->profiles.empty();
}

bool KMLLoader::parseProfile(const QDomElement& element, Profile* profile) {
    profile->id = attributeOf(element, "id");
    profile->double_sided = isDoubleSided(element);
    const std::vector<QDomElement> techniques = childrenOf(element, "technique");
    if (techniques.size() > 1) return false;
    if (!techniques.empty() && !parseShading(techniques.front().firstChildElement(), *profile)) return false;
    return parseOnlyAsset(element, profile->asset) &&
           parseEach(element, "image", profile->images, ParseImage) &&
           parseEach(element, "newparam", profile->newparams, parseNewparam);
}

bool KMLLoader::ParseLibMaterials(const QDomElement& element) {
    DAE_Library_Materials library;
    return parseOnlyAsset(element, library.asset) &&
           parseEach(element, "material", library.materials, parseMaterial) &&
           m_document->AddLibraryMaterials(std::move(library));
}

} // namespace Brenlix::CONVERSION
