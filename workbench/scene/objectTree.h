#pragma once

#include "base/registry/BaseObject.h"

#include <string>

namespace Brenlix::MODEL {
class Object;
}

/// How furniture, doors and windows enter the building and leave it, with all that stands on them.
namespace Brenlix::WORKBENCH {

class ModelRegistry;
class Selection;

SmartPtr<MODEL::Object> findObject(const std::string& id); ///< null when the id names none

/// Lists the object on a plane or on another object, or a door or window in a wall, and makes that its
/// parent. Changes the model only. False when the parent can't take it or has it already.
bool attachObject(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent);
/// False when the parent doesn't list it. The object goes on pointing to its parent.
bool detachObject(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent);

/// Distances of zero, for the measurement to replace. False when the object has some already.
bool addDistanceAttributes(MODEL::Object& object);

/// Into the scene, a door or window with its openings.
bool mapObject(const SmartPtr<MODEL::Object>& object, const SmartPtr<BASE::BaseObject>& parent);

// With the registry and the collision handler.
void registerObjectTree(ModelRegistry& registry, const SmartPtr<MODEL::Object>& object);
void unregisterObjectTree(ModelRegistry& registry, const SmartPtr<MODEL::Object>& object);

void deselectObjectTree(Selection& selection, const SmartPtr<MODEL::Object>& object);

} // namespace Brenlix::WORKBENCH
