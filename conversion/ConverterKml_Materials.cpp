#include "conversion/ConverterKml.h"

namespace Brenlix::CONVERSION {

using BASE::Color;
using BASE::E_TexturePurpose;

namespace {

/// The channel's colour, white under a texture because the shaders multiply the two, or else `otherwise`.
Color colourOf(const DAE_Color_Or_Texture& channel, const SmartPtr<BASE::Texture>& texture,
               const Color& otherwise) {
    if (texture) return Color();
    const std::vector<double>& rgba = channel.color;
    if (rgba.size() != 3 && rgba.size() != 4) return otherwise;
    return Color(float(rgba[0]), float(rgba[1]), float(rgba[2]), rgba.size() == 4 ? float(rgba[3]) : 1.0f);
}

} // namespace

ModelBuilder::Surface ConverterKml::surfaceOf(const DAE_Instance_Material* binding) {
    const DAE_Material* const material = binding ? m_job->index->materials.at(binding->target) : nullptr;
    const DAE_Effect* const effect = material ? m_job->index->effects.at(material->effect_url) : nullptr;
    if (!effect) return {};
    const auto [entry, isNew] = m_job->surfaces.try_emplace(effect);
    if (isNew) entry->second = ConvertMaterial(*effect);
    return entry->second;
}

ModelBuilder::Surface ConverterKml::ConvertMaterial(const DAE_Effect& effect) {
    ModelBuilder::Surface surface{new BASE::Material, false};
    for (const DAE_Effect_Profile_Common& profile : effect.profiles) {
        convertProfile(profile, *surface.material);
        surface.twoSided |= profile.double_sided;
    }
    return surface;
}

void ConverterKml::convertProfile(const DAE_Effect_Profile_Common& profile, BASE::Material& material) {
    const auto textureOf = [&](const DAE_Color_Or_Texture& channel, E_TexturePurpose purpose) {
        std::string name = channel.texture;
        return channel.is_texture && SearchForTexture(name, profile)
                   ? ModelBuilder::createTexture(name, purpose)
                   : nullptr;
    };
    if (const auto texture = textureOf(profile.emission, E_TexturePurpose::GLOW))
        material.setGlowTexture(texture);
    if (const auto texture = textureOf(profile.diffuse, E_TexturePurpose::DIFFUSE))
        material.setDiffuseTexture(texture);
    if (const auto texture = textureOf(profile.specular, E_TexturePurpose::SPECULAR))
        material.setSpecularTexture(texture);
    if (const auto texture = textureOf(profile.transparent, E_TexturePurpose::TRANSPARANCY))
        material.setTransparencyTexture(texture);

    material.setGlowColor(colourOf(profile.emission, nullptr, material.getGlowColor()));
    material.setDiffuseColor(
        colourOf(profile.diffuse, material.getDiffuseTexture(), material.getDiffuseColor()));
    material.setAmbientColor(material.getDiffuseColor()); // the file's own is mostly black
    material.setSpecularColor(
        colourOf(profile.specular, material.getSpecularTexture(), material.getSpecularColor()));
    if (material.getGlowTexture() || material.getGlowColor().val() > 0.0f) material.setGlowFactor(1.0);

    if (profile.shininess > 0.0) material.setShininess(profile.shininess);
    // Without the feature MIRRORING: ordinary files give everything a reflectivity of 0.5.
    if (std::isfinite(profile.reflectivity)) material.setMirroringFactor(profile.reflectivity);
    if (std::isfinite(profile.transparency)) material.setTransparencyFactor(profile.transparency);
    if (std::isfinite(profile.index_of_refraction)) material.setRefractionIndex(profile.index_of_refraction);
}

bool ConverterKml::SearchForTexture(std::string& name, const DAE_Effect_Profile_Common& profile) {
    RecordsByName<DAE_Newparam> newparams;
    for (const DAE_Newparam& newparam : profile.newparams)
        newparams.add(newparam.sid, newparam);
    std::string_view link = name;
    for (size_t steps = 0; const DAE_Newparam* const newparam = newparams.named(link); ++steps) {
        if (steps == profile.newparams.size()) return false; // the chain goes round
        link = newparam->value;
    }

    const DAE_Image* const image = m_job->index->images.named(link);
    if (!image || !m_job->images) return false;
    name = m_job->images->unpack(image->init_from);
    if (name.empty()) warn("An image is missing in the archive or cannot be unpacked.");
    return !name.empty();
}

} // namespace Brenlix::CONVERSION
