#include "workbench/commands/LoadObjectCmd.h"

#include "globals/logging/logging.h"
#include "model/Door.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "model/Window.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::COMMANDS {

using namespace WORKBENCH;

namespace {

template<typename T>
bool isExactly(const BASE::BaseObject& object) {
    return object.isExactlyClass(T::getRTTIst());
}

bool canStandOn(const MODEL::Object& object, const BASE::BaseObject& parent) {
    const bool isOpening = isExactly<MODEL::Door>(object) || isExactly<MODEL::Window>(object);
    if (!isOpening && !isExactly<MODEL::Object>(object)) return false;
    if (!isExactly<MODEL::Wall>(parent))
        return isExactly<MODEL::Plane>(parent) || isExactly<MODEL::Object>(parent);
    if (!isOpening)
        logWarning("Obeject to be load is neither door nor window but its parent should be a wall");
    return isOpening;
}

std::string describe(const BASE::BaseObject& object) {
    return std::string(object.getRTTI()->getName()) + ": " + object.getObjectId();
}

} // namespace

LoadObjectCmd::LoadObjectCmd(const SmartPtr<MODEL::Object>& object, const SmartPtr<BASE::BaseObject>& parent,
                             bool isMade)
    : ProjectCmd({}, isMade), m_object(object), m_parent(parent),
      m_valid(m_scene && object && parent && canStandOn(*object, *parent)) {
    if (m_valid) setText(QObject::tr("Lade Objekt."));
}

void LoadObjectCmd::apply(Side side) {
    if (side == Side::POST)
        add();
    else
        remove();
}

void LoadObjectCmd::add() {
    m_object->setParent(m_parent.get());
    attachObject(m_object, m_parent.get()); // a copy that was dragged here is listed already
    if (!mapObject(m_object, m_parent)) {
        logError("Could not add " + describe(*m_object) + " to parent " + describe(*m_parent));
        return;
    }
    setAttributes();
    TOOLBOX::MeasurementHandler::getInstance()->update(m_object);
    registerObjectTree(m_scene->registry, m_object);
    m_scene->states.triggerRendering();
}

void LoadObjectCmd::remove() {
    deselectObjectTree(m_scene->selection, m_object);
    detachObject(m_object, m_parent.get());
    WRAPPER::ForwardMapping::getInstance()->removeObject(m_object);
    unregisterObjectTree(m_scene->registry, m_object);
    m_scene->states.triggerRendering();
}

void LoadObjectCmd::setAttributes() {
    addDistanceAttributes(*m_object);
}

} // namespace Brenlix::COMMANDS
