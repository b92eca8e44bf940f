#include "workbench/floorconstruct/wallChain.h"

#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

using WORKBENCH::ConstructionSpace;
using WORKBENCH::WorkSpace;
using WORKBENCH::WorkSpaceLock;

namespace {

/// The lock and the editors of either step.
struct ChainEdit {
    ChainEdit(WorkSpace& owner, Validator& validator) : workSpace(owner), closer(construct, &validator) {
        panel.storePreState();
    }

    void push(const QString& undoText) {
        closer.setFloorConstructDirty();
        panel.updateGuiParams();
        panel.storePostState();

        CmdPusher pusher(&workSpace);
        pusher.beginEditing(undoText, lock.token());
        pusher.pushGuiStateEditorCommands(&panel);
        pusher.pushSelectionEditorCommands(&selection);
        pusher.pushEditorCommands(&closer);
        pusher.endEditing();
    }

    WorkSpace& workSpace;
    WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    const SmartPtr<FloorConstruct> construct = ConstructionSpace::getInstance()->getFloorConstruct();
    CloseEditor closer;
    SelectionEditor selection{construct};
    GuiStateEditor panel{construct};
};

} // namespace

bool closeWallChain(WorkSpace& workSpace, Validator& validator) {
    ChainEdit edit(workSpace, validator);
    if (!edit.lock || !edit.construct->isSketch() || !edit.closer.closeFloorConstruct()) return false;
    edit.selection.selectConstructRoom(true);
    edit.push(QObject::tr("Wandkette schließen"));
    return true;
}

bool openWallChain(WorkSpace& workSpace) {
    Validator validator(ConstructionSpace::getInstance()->getFloorConstruct());
    ChainEdit edit(workSpace, validator);
    if (!edit.lock || edit.construct->isSketch()) return false;
    validator.clearWidgetErrorStates();
    edit.selection.unselectAll(); // the room and the closing wall go
    edit.closer.openFloorConstruct();
    edit.push(QObject::tr("Wandkette öffnen"));
    return true;
}

} // namespace Brenlix::FLOORCONSTRUCT
