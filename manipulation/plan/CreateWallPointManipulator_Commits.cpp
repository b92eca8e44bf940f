#include "manipulation/plan/CreateWallPointManipulator.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "manipulation/refusals.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/wallChain.h"

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

SmartPtr<ConstructEdge> createConstructionEdge(const FloorConstruct& construct) {
    const SmartPtr<ConstructEdge> edge = ElementFactory::createConstructEdge(construct);
    ElementFactory::addToScene(*edge);
    return edge;
}

} // namespace

bool CreateWallPointManipulator::handleMouseLeftPressed(const QMouseEvent& event) {
    const PECScopedPusher code(E_PEC_CREATE_WALL_POINT);

    // The last preview won't do: keys and the panel can change the drawing while the pointer rests.
    rememberPointer(event);
    m_snapper.reset(m_floorConstruct);
    const std::optional<SnapResult> snap = snapPointer();
    if (!snap) {
        if (!m_floorConstruct->isSketch())
            showRefusal(QObject::tr("Der Raum ist geschlossen.::Klicken Sie auf eine Wand, um dort eine Ecke "
                                    "einzufügen."),
                        E_ST_INFO);
        return false;
    }

    hidePreviewElements();
    const unsigned int index =
        snap->lineSnapped ? snap->edgeIndex + 1 : m_floorConstruct->getNumConstructPoints();
    if (snap->pointSnapped)
        closeFloorConstruct();
    else
        addCorner(index, snap->position);
    m_snapper.reset(m_floorConstruct);
    return true;
}

void CreateWallPointManipulator::addCorner(unsigned int index, const Vector2& position) {
    const auto edit = ConstructionEdit::begin();
    if (!edit) return;
    const unsigned int countBefore = m_floorConstruct->getNumConstructPoints();
    edit->select({}); // while a selected wall still has the corner that it has marked as its reference

    // The third corner makes a ring of the chain, and so brings the closing wall too.
    const SmartPtr<ConstructPoint> point = ElementFactory::createConstructPoint(position);
    ElementFactory::addToScene(*point);
    const SmartPtr<ConstructEdge> edge =
        countBefore > 0 ? createConstructionEdge(*m_floorConstruct) : nullptr;
    const SmartPtr<ConstructEdge> secondEdge =
        countBefore == 2 ? createConstructionEdge(*m_floorConstruct) : nullptr;
    Builder builder(m_floorConstruct);
    builder.addPoint(index, point, edge, secondEdge);

    edit->validator().clearWidgetErrorStates();
    Editor editor(m_floorConstruct, &edit->validator());
    updateAround(editor, index);
    editor.setFloorConstructDirty();

    const bool drewWall = m_floorConstruct->isSketch() && countBefore > 0 && index == countBefore;
    edit->select(drewWall ? ConstructElement{E_FS_WALL, index - 1}
                          : ConstructElement{E_FS_WALL_POINT, index});
    edit->commit(QObject::tr("Wandpunkt einfügen"), [&](CmdPusher& pusher) {
        pusher.pushBuilderCommands(&builder);
        pusher.pushEditorCommands(&editor);
    });
    m_lastClick = Click{m_pointer->position, m_floorConstruct->getNumConstructPoints()};
}

/// A refusal leaves only the red marks that tell why.
void CreateWallPointManipulator::closeFloorConstruct() {
    Validator validator(m_floorConstruct);
    closeWallChain(*WORKBENCH::WorkSpace::getActiveWorkspace(), validator);
    showCursor(true);
}

} // namespace Brenlix::MANIPULATION
