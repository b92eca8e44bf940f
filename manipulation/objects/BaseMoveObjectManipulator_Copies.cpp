// The copies that the user leaves behind on the way.

#include "manipulation/objects/BaseMoveObjectManipulator.h"

#include "manipulation/objects/LiftedOpening.h"
#include "model/Door.h"
#include "model/FreeActionPoint.h"
#include "model/Plane.h"
#include "model/Window.h"
#include "workbench/WorkSpace.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <utility>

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

void copyObjectMember(const Object& source, Object& target) {
    target.setParent(source.getParent());
    target.setCatalogId(source.getCatalogId());
    target.setCatalogName(source.getCatalogName());
    target.setDescriptionIds(source.getDescriptionIds());
    target.setFilename(source.getFilename());
    target.setPlaceable(source.getPlaceable());
    target.setValidParents(source.getValidParents());
    target.setBaseName(source.getCatalogName());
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

bool BaseMoveObjectManipulator::asksForCopy(Qt::KeyboardModifiers modifiers) {
    const bool wasDown = std::exchange(m_copyModifierDown, modifiers.testFlag(COPY_MODIFIER));
    return m_copyModifierDown && !wasDown;
}

SmartPtr<Object> BaseMoveObjectManipulator::copyObject() {
    const ObjectPtr copy = createLike(*m_object);
    copyObjectMember(*m_object, *copy);
    copyObjectChilds(*m_object, *copy);
    m_copies.push_back(copy);
    return copy;
}

void BaseMoveObjectManipulator::addObjectToParent(const ObjectPtr& copy) {
    if (!(m_isBreakthrough ? LiftedOpening::putIntoWall(copy) : WORKBENCH::attachObject(copy, parent())))
        return;
    WORKBENCH::mapObject(copy, copy->getParent());
    WORKBENCH::registerObjectTree(*m_workSpace->getModelRegistry(), copy);

    // The glow of the selection has come along with the materials.
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    mapping.updateSystemGlow(copy, BASE::E_SG_OFF);
    for (const ObjectPtr& child : copy->getObjects())
        mapping.updateSystemGlow(child, BASE::E_SG_OFF);
}

} // namespace Brenlix::MANIPULATION
