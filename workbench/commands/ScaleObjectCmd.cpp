#include "workbench/commands/ScaleObjectCmd.h"

#include "model/BreakthroughObject.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/Placement.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/scene/objectTree.h"

namespace Brenlix::COMMANDS {

using WORKBENCH::ManipulationHelper;

ScaleObjectCmd::ScaleObjectCmd(const SmartPtr<MODEL::Object>& object) : m_object(object) {
    if (!isValid()) return;
    m_pre = m_post = presentSize();
    setText(QObject::tr("Skaliere Objekt."));
}

ScaleObjectCmd::ScaleObjectCmd(const std::string& objectId)
    : ScaleObjectCmd(WORKBENCH::findObject(objectId)) {}

void ScaleObjectCmd::scale(const BASE::Scaling& scaling) {
    if (isValid()) scale(scaling, WORKBENCH::Placement(*m_object));
}

void ScaleObjectCmd::scale(const BASE::Scaling& scaling, const WORKBENCH::Placement& start) {
    if (!isValid() || !m_object->getParent()) return;

    WORKBENCH::turnAndResize(m_object, start, m_object->getRotation(),
                             ManipulationHelper::checkDimensionTooSmall(m_object, scaling));

    m_post = presentSize();
    noteMade();
    show(m_post);
}

bool ScaleObjectCmd::isChange() {
    BASE::Vector3 way = m_post.translation.toVector3() - m_pre.translation.toVector3();
    if (MODEL::isOpening(*m_object)) way.setZ(0); // how deep it sits in the wall is up to its opening
    return m_pre.scaling != m_post.scaling || way != BASE::Vector3();
}

void ScaleObjectCmd::show(const Size& size) {
    m_object->setTranslation(size.translation);
    m_object->setScaling(size.scaling);
    WORKBENCH::UpdateHandler::getInstance()->updateObject({m_object, E_UOT_UPDATE}, true);
}

bool ScaleObjectCmd::mergeWith(const QUndoCommand* other) {
    const auto* const next = dynamic_cast<const ScaleObjectCmd*>(other);
    if (!next || next->m_object != m_object || !m_mergeable || !next->m_mergeable) return false;
    m_post = next->m_post;
    return true;
}

} // namespace Brenlix::COMMANDS
