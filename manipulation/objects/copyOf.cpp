#include "manipulation/objects/copyOf.h"

#include "model/Door.h"
#include "model/FreeActionPoint.h"
#include "model/Window.h"
#include "workbench/scene/objectTree.h"

namespace Brenlix::MANIPULATION {

using MODEL::Object;

namespace {

SmartPtr<Object> createLike(const Object& object) {
    if (object.isDerivedFromClass(MODEL::Window::getRTTIst())) return new MODEL::Window(nullptr);
    if (object.isDerivedFromClass(MODEL::Door::getRTTIst())) return new MODEL::Door(nullptr);
    return new Object;
}

void copyNode(const BASE::Node& source, BASE::Node& target) {
    target.setReceiveParentScaling(source.getReceiveParentScaling());
    target.setOperationStatus(source.getTranslation(), source.getScaling(), source.getRotation());
    target.setVisibility(source.getVisibility());
    for (const E_Lod level : {FULL, LOD_MIN_CUBE})
        if (const SmartPtr<BASE::Geometry> geometry = source.getLodGeometry(level))
            target.setLodGeometry(level, geometry->createCopy());
    target.setLod(source.getLod());
}

/// The registry appends a number: "Schrank 60" would become "Schrank 6025".
std::string baseNameOf(const Object& object) {
    const std::string name = object.getCatalogName();
    const bool endsInDigit = !name.empty() && name.back() >= '0' && name.back() <= '9';
    return endsInDigit ? name + ' ' : name;
}

void nameAfter(const Object& source, Object& target) {
    const std::string name = baseNameOf(source);
    target.setBaseName(name);
    // Loaded pieces keep their names, but not their numbers: its own may be taken.
    for (int number = 1; target.getName().rfind(name, 0) != 0; ++number)
        target.setName(name + std::to_string(number));
}

void copyObjectMember(const Object& source, Object& target) {
    target.setParent(source.getParent());
    target.setCatalogId(source.getCatalogId());
    target.setCatalogName(source.getCatalogName());
    target.setDescriptionIds(source.getDescriptionIds());
    target.setFilename(source.getFilename());
    target.setPlaceable(source.getPlaceable());
    target.setValidParents(source.getValidParents());
    nameAfter(source, target);
    WORKBENCH::addDistanceAttributes(target);

    for (const SmartPtr<MODEL::ActionPoint>& point : source.getActionPoints()) {
        const auto* const freePoint = dynamic_cast<MODEL::FreeActionPoint*>(point.get());
        if (!freePoint) continue;
        const SmartPtr<MODEL::FreeActionPoint> copy = new MODEL::FreeActionPoint;
        copy->setPoint(freePoint->getPoint());
        target.addActionPoint(copy);
    }
    copyNode(source, target);
}

void copyObjectChilds(const Object& source, Object& target) {
    for (const SmartPtr<Object>& child : source.getObjects()) {
        const SmartPtr<Object> copy = new Object;
        copyObjectMember(*child, *copy);
        copyObjectChilds(*child, *copy);
        WORKBENCH::attachObject(copy, &target);
    }
}

} // namespace

SmartPtr<Object> copyOf(const Object& object) {
    const SmartPtr<Object> copy = createLike(object);
    copyObjectMember(object, *copy);
    copyObjectChilds(object, *copy);
    return copy;
}

} // namespace Brenlix::MANIPULATION
