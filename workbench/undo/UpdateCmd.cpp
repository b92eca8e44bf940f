#include "workbench/undo/UpdateCmd.h"

#include "workbench/scene/UpdateHandler.h"

namespace Brenlix::STATECOMMANDS {

using WORKBENCH::UpdateHandler;

namespace {

E_UpdateOperationType merged(E_UpdateOperationType earlier, E_UpdateOperationType later) {
    const auto comesOrGoes = [](E_UpdateOperationType kind) {
        return kind == E_UOT_ADD || kind == E_UOT_REMOVE;
    };
    if (comesOrGoes(later)) return later;
    if (comesOrGoes(earlier) || earlier == E_UOT_REBUILD) return earlier;
    return later == E_UOT_UPDATE || later == E_UOT_REBUILD ? later : earlier;
}

E_UpdateOperationType inverse(E_UpdateOperationType operation) {
    if (operation == E_UOT_ADD) return E_UOT_REMOVE;
    return operation == E_UOT_REMOVE ? E_UOT_ADD : operation;
}

} // namespace

bool UpdateCmd::addAffectedObject(SmartPtr<BASE::BaseObject> object, E_UpdateOperationType operation) {
    if (!object) return false;
    const auto [entry, isNew] = m_positions.emplace(object.get(), m_affected.size());
    if (isNew)
        m_affected.emplace_back(object, operation);
    else
        m_affected[entry->second].second = merged(m_affected[entry->second].second, operation);
    return true;
}

bool UpdateCmd::isValid() const {
    return refreshes(ON_REDO) || refreshes(ON_UNDO);
}

void UpdateCmd::apply(MODELCOMMANDS::Side side) {
    const bool undoes = side == MODELCOMMANDS::Side::PRE;
    if (!refreshes(undoes ? ON_UNDO : ON_REDO)) return;

    UpdateHandler& scene = *UpdateHandler::getInstance();
    if (undoes)
        for (auto change = m_affected.rbegin(); change != m_affected.rend(); ++change)
            scene.updateObject({change->first, inverse(change->second)}, false);
    else
        for (const T_AffectedObj& change : m_affected)
            scene.updateObject(change, false);
    scene.updateRenderFrame();
}

} // namespace Brenlix::STATECOMMANDS
