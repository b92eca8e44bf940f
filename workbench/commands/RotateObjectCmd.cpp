#include "workbench/commands/RotateObjectCmd.h"

#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/collisionGlow.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::COMMANDS {

using namespace WORKBENCH;

namespace {

constexpr qint64 MERGE_TIME_MS = 1500;

} // namespace

RotateObjectCmd::RotateObjectCmd(const SmartPtr<MODEL::Object>& object)
    : m_object(object), m_mergeDeadline(MERGE_TIME_MS) {
    if (!isValid()) return;
    m_pre = m_post = {object->getRotation(), object->getTranslation()};
    setText(QObject::tr("Drehe Objekt."));
}

RotateObjectCmd::RotateObjectCmd(const std::string& objectId) : RotateObjectCmd(findObject(objectId)) {}

void RotateObjectCmd::rotate(const BASE::Rotation& rotation) {
    if (!isValid()) return;
    m_post = {rotation, m_object->getTranslation()};
    noteMade();
    show(m_post);
}

bool RotateObjectCmd::isChange() {
    return m_pre.rotation != m_post.rotation ||
           m_pre.translation.toVector3() != m_post.translation.toVector3();
}

void RotateObjectCmd::show(const Pose& pose) {
    m_object->setRotation(pose.rotation);
    m_object->setTranslation(pose.translation);
    TOOLBOX::MeasurementHandler::getInstance()->update(m_object);
    WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);

    m_scene->selection.updateSymbols(true);
    if (m_scene->selection.isSelected(m_object)) m_scene->selection.updateProperties();
    updateCollisionGlow();
    m_scene->states.triggerRendering();
}

bool RotateObjectCmd::mergeWith(const QUndoCommand* other) {
    const auto* const next = dynamic_cast<const RotateObjectCmd*>(other);
    if (!next || next->m_object != m_object || !m_mergeable || !next->m_mergeable) return false;
    if (m_mergeDeadline.hasExpired()) return false;
    m_post = next->m_post;
    m_mergeDeadline.setRemainingTime(MERGE_TIME_MS);
    return true;
}

} // namespace Brenlix::COMMANDS
