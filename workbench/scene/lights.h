#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"
#include "globals/options/LightTypes.h"

#include <QVariant>
#include <utility>
#include <vector>

namespace Brenlix::BASE {
class Light;
} // namespace Brenlix::BASE

/// What the project and the light commands both do with a light of the floor plan.
namespace Brenlix::WORKBENCH {

struct Scene;

constexpr size_t MAX_LIGHTS = 7; ///< in one floor plan

/// A white lamp at full power, with the attenuation of the presets.
SmartPtr<BASE::Light> createLamp(E_LightType type, const BASE::Vector3& position,
                                 E_IlluminantType illuminant);

void presetAttenuation(BASE::Light& light); ///< lets it fade with the distance as a new lamp does

/// Lights the scene with it, and gives it the marker by which it is moved, if the tool for that is in use.
/// False for what can't be drawn.
bool showLight(const Scene& scene, const SmartPtr<BASE::Light>& light);
bool hideLight(const SmartPtr<BASE::Light>& light); ///< false when nothing was to be seen of it

using LightOptions = std::vector<std::pair<E_LightOption, QVariant>>;

/// All that the light panel shows of a light, in the order in which it has to be told: the first option
/// makes the entry that the others fill. The scene knows whether the light is selected.
LightOptions listLightOptions(const Scene& scene, const BASE::Light& light);

} // namespace Brenlix::WORKBENCH
