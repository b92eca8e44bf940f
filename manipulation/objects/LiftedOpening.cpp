#include "manipulation/objects/LiftedOpening.h"

#include "manipulation/GestureGuard.h"
#include "model/BreakthroughObject.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::MANIPULATION {

using WORKBENCH::ManipulationHelper;

namespace {

/// Where the object's origin lies in the frame of `to`, when its translation counts from `from`.
BASE::Vector3 positionIn(BASE::Node& to, BASE::Node& from, const MODEL::Object& object) {
    return to.getWorldMatrix().inverted() * from.getWorldMatrix() * object.getTranslation().toVector3();
}

void hang(const SmartPtr<MODEL::Object>& object, BASE::BaseObject* parent,
          const BASE::Translation& translation) {
    WORKBENCH::detachObject(object, object->getParent());
    WORKBENCH::attachObject(object, parent);
    object->setTranslation(translation);
    object->setRotation(ManipulationHelper::getOriginalRotation(object->getObjectId()));
}

} // namespace

LiftedOpening::LiftedOpening(MODEL::BreakthroughObject* object, MODEL::Wall* wall, GestureGuard& guard)
    : m_guard(guard), m_object(object), m_wall(wall), m_translation(object->getTranslation()),
      m_rotation(object->getRotation()),
      m_closing(std::make_unique<COMMANDS::DeleteObjectBreakthroughCmd>(m_object)) {}

LiftedOpening::~LiftedOpening() = default;

std::unique_ptr<LiftedOpening> LiftedOpening::lift(const SmartPtr<MODEL::Object>& object,
                                                   GestureGuard& guard) {
    auto* const opening = dynamic_cast<MODEL::BreakthroughObject*>(object.get());
    auto* const wall = dynamic_cast<MODEL::Wall*>(object->getParent());
    if (!opening || !wall || !object->getGeometry()) return nullptr;
    const std::vector<SmartPtr<MODEL::Plane>> faces = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
    if (faces.empty()) return nullptr;

    BASE::Vector3 onFace = positionIn(*faces.front(), *wall, *object);
    const float depth = object->getGeometry()->getMax().z() - object->getGeometry()->getMin().z();
    onFace.setY(depth / 2);

    std::unique_ptr<LiftedOpening> lifted(new LiftedOpening(opening, wall, guard));
    if (!ManipulationHelper::deleteObjectBreakthrough(object, lifted->m_closing.get(), guard.token(), true))
        return nullptr;
    hang(object, faces.front().get(), onFace);
    WRAPPER::UpdateMapping::getInstance()->updateBreakthroughObject(opening, true);
    return lifted;
}

bool LiftedOpening::putIntoWall(const SmartPtr<MODEL::Object>& object) {
    auto* const face = dynamic_cast<MODEL::Plane*>(object->getParent());
    auto* const wall = face ? dynamic_cast<MODEL::Wall*>(face->getParent()) : nullptr;
    if (wall) hang(object, wall, positionIn(*wall, *face, *object));
    return wall;
}

bool LiftedOpening::lower() {
    if (!putIntoWall(m_object)) return false;
    WRAPPER::UpdateMapping::getInstance()->updateBreakthroughObject(m_object, true);
    return true;
}

bool LiftedOpening::cut() {
    m_cutting = std::make_unique<COMMANDS::BuildObjectBreakthroughCmd>(m_object);
    return ManipulationHelper::buildObjectBreakthrough(m_object, m_cutting.get(), m_closing.get(),
                                                       m_guard.token(), true);
}

void LiftedOpening::record(const QString& text, std::unique_ptr<QUndoCommand> change) {
    m_guard.pushMacro(text, std::move(m_closing), std::move(change), std::move(m_cutting));
}

void LiftedOpening::restore() {
    hang(m_object, m_wall.get(), m_translation);
    m_object->setRotation(m_rotation);
    m_closing->undo();
}

} // namespace Brenlix::MANIPULATION
