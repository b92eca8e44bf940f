#include "workbench/commands/DeleteObjectBreakthroughCmd.h"

#include "model/Wall.h"
#include "workbench/scene/objectTree.h"

#include <QObject>

namespace Brenlix::COMMANDS {

namespace {

MODEL::Wall* wallAbove(const MODEL::Object& object) {
    BASE::BaseObject* parent = object.getParent();
    while (const auto* const plane = dynamic_cast<MODEL::Plane*>(parent))
        parent = plane->getParent();
    return dynamic_cast<MODEL::Wall*>(parent);
}

} // namespace

DeleteObjectBreakthroughCmd::DeleteObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object)
    : ObjectBreakthroughCmd(object, Change::CLOSE) {
    if (m_valid) m_parentWall = wallAbove(*object);
    m_valid = m_parentWall != nullptr;
    if (m_valid) setText(QObject::tr("Entferne Objekt-Durchbruch."));
}

DeleteObjectBreakthroughCmd::DeleteObjectBreakthroughCmd(const std::string& objectId)
    : DeleteObjectBreakthroughCmd(WORKBENCH::findObject(objectId)) {}

void DeleteObjectBreakthroughCmd::setBreakthroughsToDelete(
    std::vector<SmartPtr<MODEL::Breakthrough>> breakthroughs) {
    m_breakthroughs = std::move(breakthroughs);
}

} // namespace Brenlix::COMMANDS
