#pragma once

namespace Brenlix::WRAPPER {

/// The material in which everything is drawn into shadow textures.
constexpr const char* SHADOW_CASTER_MATERIAL = "ShadowCasterMaterial";

/// Tells the shadow caster between which distances the next texture measures, in centimetres; for the sun
/// both are 0. There is one material for all lights, so each of them has to say it before each texture.
void setShadowCasterRange(float nearest, float farthest);

} // namespace Brenlix::WRAPPER
