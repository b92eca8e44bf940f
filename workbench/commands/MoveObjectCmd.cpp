#include "workbench/commands/MoveObjectCmd.h"

#include "model/BreakthroughObject.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::COMMANDS {

using namespace WORKBENCH;

namespace {

template<typename T>
bool differ(const std::optional<T>& a, const std::optional<T>& b) {
    return a && b && *a != *b;
}

} // namespace

MoveObjectCmd::MoveObjectCmd(const SmartPtr<MODEL::Object>& object)
    : ProjectCmd(QObject::tr("Objekt bewegen."), true), m_object(object) {}

void MoveObjectCmd::setPreParent(BASE::BaseObject* parent) {
    if (parent) m_pre.parent = parent;
}

void MoveObjectCmd::setPostParent(BASE::BaseObject* parent) {
    if (parent && m_pre.parent) m_post.parent = parent;
}

bool MoveObjectCmd::isValid() const {
    return m_scene && m_object &&
           (differ(m_pre.translation, m_post.translation) || differ(m_pre.rotation, m_post.rotation) ||
            changesParent());
}

bool MoveObjectCmd::isChange() {
    const bool stays = m_pre.translation && m_post.translation &&
                       m_pre.translation->toVector3() == m_post.translation->toVector3();
    return isValid() && (!stays || differ(m_pre.rotation, m_post.rotation) || changesParent());
}

void MoveObjectCmd::apply(Side side) {
    if (side == Side::POST)
        move(m_pre, m_post);
    else
        move(m_post, m_pre);
}

void MoveObjectCmd::move(const Place& from, const Place& to) {
    const bool isSelected = m_scene->selection.isSelected(m_object);
    if (isSelected && changesParent())
        m_scene->selection.deselect(m_object); // what carries it now glows with it
    if (to.translation) m_object->setTranslation(*to.translation);
    if (differ(from.rotation, to.rotation)) m_object->setRotation(*to.rotation);
    if (changesParent()) {
        detachObject(m_object, from.parent.get());
        attachObject(m_object, to.parent.get());
    }
    TOOLBOX::MeasurementHandler::getInstance()->update(m_object);

    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    auto* const opening = dynamic_cast<MODEL::BreakthroughObject*>(m_object.get());
    if (opening)
        mapping.updateBreakthroughObject(opening, true);
    else
        mapping.updateObject(m_object, changesParent());

    if (isSelected) {
        if (opening || changesParent()) m_scene->selection.select(m_object);
        m_scene->selection.updateProperties();
        m_scene->selection.updateSymbols(true);
    }
    m_scene->states.triggerRendering();
}

} // namespace Brenlix::COMMANDS
