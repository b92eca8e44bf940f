#include "workbench/scene/objectTree.h"

#include "model/BreakthroughObject.h"
#include "model/ModelParser.h"
#include "model/Plane.h"
#include "model/RoomStructure.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/distances.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/Selection.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::WORKBENCH {

namespace {

SmartPtr<MODEL::BreakthroughObject> asOpening(const SmartPtr<MODEL::Object>& object) {
    return dynamic_cast<MODEL::BreakthroughObject*>(object.get());
}

bool listObject(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent) {
    if (auto* const plane = dynamic_cast<MODEL::Plane*>(parent)) return plane->addObject(object);
    if (auto* const below = dynamic_cast<MODEL::Object*>(parent)) return below->addObject(object);
    auto* const wall = dynamic_cast<MODEL::RoomStructure*>(parent);
    return wall && wall->addBreakthroughObject(asOpening(object));
}

} // namespace

SmartPtr<MODEL::Object> findObject(const std::string& id) {
    return dynamic_cast<MODEL::Object*>(BASE::BaseRegistry::getInstance()->getObject(id).get());
}

bool attachObject(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent) {
    if (!listObject(object, parent)) return false;
    object->setParent(parent);
    return true;
}

bool detachObject(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent) {
    if (auto* const plane = dynamic_cast<MODEL::Plane*>(parent)) return plane->removeObject(object);
    if (auto* const below = dynamic_cast<MODEL::Object*>(parent)) return below->removeObject(object);
    auto* const wall = dynamic_cast<MODEL::RoomStructure*>(parent);
    return wall && wall->removeBreakthroughObject(asOpening(object));
}

bool addDistanceAttributes(MODEL::Object& object) {
    const std::optional<TOOLBOX::Distances> known = TOOLBOX::findDistances(object);
    // Also known ones: those of an old file are marked as transient by this.
    TOOLBOX::storeDistances(object, known.value_or(TOOLBOX::Distances{0, 0, 0, 0, 0}));
    return !known;
}

bool mapObject(const SmartPtr<MODEL::Object>& object, const SmartPtr<BASE::BaseObject>& parent) {
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    const SmartPtr<MODEL::BreakthroughObject> opening = asOpening(object);
    return opening ? mapping.mapAndAddBreakthroughObject(opening, parent)
                   : mapping.mapAndAddObject(object, parent);
}

void registerObjectTree(ModelRegistry& registry, const SmartPtr<MODEL::Object>& object) {
    MODEL::ModelParser parser(object);
    for (const SmartPtr<MODEL::Object>& found : parser.parse().getFoundObjects())
        TOOLBOX::CollisionHandler::getInstance()->addObject(found);
    registry.registerFromParser(parser);
}

void unregisterObjectTree(ModelRegistry& registry, const SmartPtr<MODEL::Object>& object) {
    MODEL::ModelParser parser(object);
    for (const SmartPtr<MODEL::Object>& found : parser.parse().getFoundObjects())
        TOOLBOX::CollisionHandler::getInstance()->removeObject(found);
    registry.unregisterFromParser(parser);
}

void deselectObjectTree(Selection& selection, const SmartPtr<MODEL::Object>& object) {
    MODEL::ModelParser parser(object);
    for (const SmartPtr<MODEL::Object>& found : parser.parse().getFoundObjects())
        if (selection.isSelected(found)) selection.deselect(found);
}

} // namespace Brenlix::WORKBENCH
