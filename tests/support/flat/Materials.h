#pragma once

#include "base/materials/Material.h"

/// What the flat is made of. Each call gives a new material; its images are painted into the user's data
/// folder, where downloads would be, unless they are there.
namespace Brenlix::TESTS::MATERIALS {

using MaterialPtr = SmartPtr<BASE::Material>;

constexpr int TILE_SIZE = 25; ///< in centimetres, with the joint

MaterialPtr paint(float red, float green, float blue);
MaterialPtr oak(); ///< planks, with a bump image of their joints
MaterialPtr tiles(float red, float green, float blue);
MaterialPtr metal();
MaterialPtr glass();
MaterialPtr mirror(float height); ///< for a face that lies at that height and looks up
MaterialPtr lampShade();          ///< glows
MaterialPtr grid(float size);     ///< a line for each metre of a square ground of that size

} // namespace Brenlix::TESTS::MATERIALS
