#pragma once

#include "globals/options/EnumNames.h"

namespace Brenlix::BASE {

/// What a material can do beside being lit: a set of bits.
enum E_ObjectFeature : int {
    NORMALMAPPING = 1,
    PARALLAXMAPPING = 2,
    ENVIRONMENTMAPPING = 4,
    MIRRORING = 8,
    PROCEDURALTEXTURE = 16,
    ANISOTROP = 32,
    TRANSPARENT = 64,
    GLOW = 128,
    TRANSLUCENT = 256
};

enum E_ShadingModel : int { LAMBERT = 1, BLINNPHONG, COOKTORRANCE, WARD, SCHLICK };

/// A scope of their own, because some of these words name material features too: write
/// `E_TexturePurpose::GLOW`.
namespace TEXTURES {

/// What a material uses a texture for; 0 is no purpose.
enum E_TexturePurpose : int {
    DIFFUSE = 1,
    SPECULAR,
    SHININESS,
    DIRT,
    NORMAL,
    BUMP,
    HEIGHT,
    GLOW,
    OPACITY,
    TRANSPARANCY,
    ANISOTROPY,
    TRANSLUCENT
};

enum E_TextureFilterMode : int { POINT = 1, BILINEAR, TRILINEAR, ANISOTROP };
enum E_TextureRepeatMode : int { WRAP = 1, CLAMP, MIRROR, BORDER };
enum E_TextureType : int { TEXTURE_1D = 1, TEXTURE_2D, CUBE };

} // namespace TEXTURES

using TEXTURES::E_TextureFilterMode;
using TEXTURES::E_TexturePurpose;
using TEXTURES::E_TextureRepeatMode;
using TEXTURES::E_TextureType;

/// Why an object or a plane is highlighted at the moment.
enum E_SystemGlowColor : int {
    E_SG_COLLISION = 1, ///< a plane that an object runs into
    E_SG_SELECTED = 2,
    E_SG_CHILD = 3,  ///< of the selected object
    E_SG_PARENT = 4, ///< of the selected object
    E_SG_CHILD_WEAK = 5,
    E_SG_SELECTED_WEAK = 6,
    E_SG_MATERIAL_ACCEPTED = 7, ///< a plane that takes the dragged material
    E_SG_MATERIAL_REFUSED = 8,
    E_SG_DROP_PARENT = 9, ///< what the dragged object would stand on
    E_SG_OFF = 10
};

} // namespace Brenlix::BASE
