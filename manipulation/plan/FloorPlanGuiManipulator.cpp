#include "manipulation/plan/FloorPlanGuiManipulator.h"

#include "manipulation/plan/ConstructionEdit.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/panel/BaseboardHeightGuiEditor.h"
#include "workbench/floorconstruct/panel/BaseboardStrengthGuiEditor.h"
#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/RoomHeightGuiEditor.h"
#include "workbench/floorconstruct/panel/TopplanesToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/WallThicknessGuiEditor.h"

#include <QObject>

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;

FloorPlanGuiManipulator::FloorPlanGuiManipulator() = default;
FloorPlanGuiManipulator::~FloorPlanGuiManipulator() = default;

template<typename Editor>
void FloorPlanGuiManipulator::start(E_PotentialErrorCode code, const QString& editText) {
    std::unique_ptr<ConstructionEdit> edit = ConstructionEdit::begin(code);
    if (!edit) return;
    m_edit = std::move(edit);
    m_editText = editText;
    m_editor = std::make_unique<Editor>(&m_edit->construct());
    m_editor->beginEdit();
}

void FloorPlanGuiManipulator::startOption(int option, const QString&) {
    switch (option) {
    case E_FO_ROOM_HEIGHT:
        return start<RoomHeightGuiEditor>(E_PEC_EDIT_ROOM_HEIGHT, QObject::tr("Verändere Raumhöhe"));
    case E_FO_WALL_THICKNESS:
        return start<WallThicknessGuiEditor>(E_PEC_EDIT_WALL_THICKNESS, QObject::tr("Verändere Wandstärke"));
    case E_FO_BASE_BOARD_HEIGHT:
        return start<BaseboardHeightGuiEditor>(E_PEC_EDIT_BASEBOARD_HEIGHT,
                                               QObject::tr("Verändere Sockelleistenhöhe"));
    case E_FO_BASE_BOARD_THICKNESS:
        return start<BaseboardStrengthGuiEditor>(E_PEC_EDIT_BASEBOARD_STRENGTH,
                                                 QObject::tr("Verändere Sockelleistendicke"));
    case E_FO_BASE_BOARDS_ENABLED:
        return start<BaseboardToggleGuiEditor>(E_PEC_TOGGLE_BASEBOARDS,
                                               QObject::tr("Schalte Sockelleisten ein/aus"));
    case E_FO_TOP_PLANES_ENABLED:
        return start<TopplanesToggleGuiEditor>(E_PEC_TOGGLE_TOP_PLANES,
                                               QObject::tr("Schalte Deckenflächen ein/aus"));
    }
}

void FloorPlanGuiManipulator::setOption(const QVariant& value) {
    if (m_editor) m_editor->edit(value);
}

void FloorPlanGuiManipulator::finishOption() {
    // Idle from here on: the panel hears of the step, and may answer.
    const std::unique_ptr<ConstructionEdit> edit = std::move(m_edit);
    const std::unique_ptr<GuiEditor> editor = std::move(m_editor);
    if (!editor) return;
    editor->endEdit();
    if (editor->hadEffect())
        edit->commit(m_editText, [&editor](CmdPusher& pusher) { pusher.pushEditorCommands(editor.get()); });
}

} // namespace Brenlix::MANIPULATION
