#include "tests/workbench/floorconstruct/DrawingTools.h"

#include "workbench/WorkSpaceLock.h"
#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "workbench/floorconstruct/editors/MoveCompositionEditor.h"
#include "workbench/floorconstruct/editors/MoveSketchEditor.h"
#include "workbench/floorconstruct/editors/ReferenceEditor.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"

namespace Brenlix::TESTS {

using namespace FLOORCONSTRUCT;
using namespace WIDGETS;
using namespace WORKBENCH;
using BASE::Vector2;

namespace {

void updateLabelsAround(Editor& editor, const FloorConstruct& construct, unsigned int corner) {
    for (const int steps : {-1, 0, 1})
        editor.updateAngleOverlay(construct.step(corner, steps), true);
    for (const int steps : {-1, 0}) {
        editor.setWallLineWidgetTransformation(construct.step(corner, steps), true);
        editor.updateLengthOverlay(construct.step(corner, steps), true);
    }
}

} // namespace

DrawingTools::DrawingTools() : WorkbenchDrawing(ogre) {
    startAnew();
}

void DrawingTools::startAnew() {
    workSpace.clear(true, 0);
    construct().setWallThickness(20);
    construct().setBaseBoardThickness(2);
}

void DrawingTools::drawRoom(const Corners& corners) {
    startAnew();
    draw(corners);
    Editor labels(&construct(), nullptr);
    for (unsigned int i = 0; i < corners.size(); ++i)
        labels.updateAngleOverlay(i, false);
    ASSERT_TRUE(close());
}

bool DrawingTools::close() {
    Validator validator(&construct());
    CloseEditor editor(&construct(), &validator);
    const bool isClosed = editor.closeFloorConstruct();
    if (isClosed)
        push(editor);
    else
        validator.restoreErrorStates();
    return isClosed;
}

void DrawingTools::open() {
    Validator validator(&construct());
    validator.clearWidgetErrorStates();
    SelectionEditor selection(&construct());
    selection.unselectAll();
    CloseEditor editor(&construct(), &validator);
    editor.openFloorConstruct();
    push([&](CmdPusher& pusher) {
        pusher.pushSelectionEditorCommands(&selection);
        pusher.pushEditorCommands(&editor);
    });
}

void DrawingTools::insertCorner(unsigned int index, const Vector2& position) {
    SelectionEditor selection(&construct());
    selection.unselectAll();
    const SmartPtr<ConstructPoint> newPoint = ElementFactory::createConstructPoint(position);
    const SmartPtr<ConstructEdge> newEdge = ElementFactory::createConstructEdge(construct());
    Builder builder(&construct());
    builder.addPoint(index, newPoint, newEdge, nullptr);
    ElementFactory::addToScene(*newPoint);
    ElementFactory::addToScene(*newEdge);

    Validator validator(&construct());
    Editor editor(&construct(), &validator);
    updateLabelsAround(editor, construct(), index);
    editor.reshapeWallWidget(construct().step(index, -1));
    editor.reshapeWallWidget(index);
    editor.setFloorConstructDirty();
    push([&](CmdPusher& pusher) {
        pusher.pushSelectionEditorCommands(&selection);
        pusher.pushBuilderCommands(&builder);
        pusher.pushEditorCommands(&editor);
    });
}

void DrawingTools::removeCorner(unsigned int index) {
    SelectionEditor selection(&construct());
    selection.unselectAll();
    Validator validator(&construct());
    validator.clearWidgetErrorStates();
    ElementFactory::removeFromScene(point(index));
    ElementFactory::removeFromScene(edge(index));
    Builder builder(&construct());
    builder.removePoint(index);

    Editor editor(&construct(), &validator);
    const unsigned int next = construct().step(index, 0);
    updateLabelsAround(editor, construct(), next);
    editor.reshapeWallWidget(construct().step(next, -1));
    editor.setFloorConstructDirty();
    push([&](CmdPusher& pusher) {
        pusher.pushSelectionEditorCommands(&selection);
        pusher.pushBuilderCommands(&builder);
        pusher.pushEditorCommands(&editor);
    });
}

std::unique_ptr<MoveEditor> DrawingTools::createMoveEditor(Validator& validator) const {
    validator.clearWidgetErrorStates();
    if (construct().isSketch()) return std::make_unique<MoveSketchEditor>(&construct(), &validator);
    return std::make_unique<MoveCompositionEditor>(&construct(), &validator);
}

void DrawingTools::move(const std::function<void(MoveEditor&)>& drag) {
    Validator validator(&construct());
    const std::unique_ptr<MoveEditor> editor = createMoveEditor(validator);
    drag(*editor);
    editor->setFloorConstructDirty();
    push(*editor);
}

void DrawingTools::moveCorner(unsigned int index, const Vector2& position) {
    move([&](MoveEditor& editor) {
        editor.beginMoveConstructPoint(index);
        editor.moveConstructPoint((point(index).getConstructionPoint() + position) / 2);
        editor.moveConstructPoint(position);
        editor.endMovingPoint();
    });
}

void DrawingTools::moveWall(unsigned int index, const Vector2& offset) {
    move([&](MoveEditor& editor) {
        editor.beginMoveConstructEdge(index);
        editor.moveConstructEdge(offset / 2);
        editor.moveConstructEdge(offset / 2);
        editor.endMovingEdge();
    });
}

void DrawingTools::cancelMove(const std::function<void(MoveEditor&)>& drag) {
    Validator validator(&construct());
    const std::unique_ptr<MoveEditor> editor = createMoveEditor(validator);
    drag(*editor);
    editor->cancel();
}

void DrawingTools::select(const std::function<void(SelectionEditor&)>& click) {
    SelectionEditor selection(&construct());
    GuiStateEditor panel(&construct());
    panel.storePreState();
    click(selection);
    panel.storePostState();
    push([&](CmdPusher& pusher) {
        pusher.pushGuiStateEditorCommands(&panel);
        pusher.pushSelectionEditorCommands(&selection);
    });
}

void DrawingTools::setReference(unsigned int edgeIndex, E_ConstructEdgeReference reference) {
    ReferenceEditor editor(&construct(), nullptr);
    editor.setConstructEdgeReference(edgeIndex, reference);
    push(editor);
}

bool DrawingTools::set(GuiEditor&& editor, const QVariantList& values) {
    editor.beginEdit();
    for (const QVariant& value : values)
        editor.edit(value);
    editor.endEdit();
    if (editor.hadEffect()) push(editor);
    return editor.hadEffect();
}

void DrawingTools::push(const std::function<void(CmdPusher&)>& addCommands) {
    const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    CmdPusher pusher(&workSpace);
    pusher.beginEditing("edit", lock.token());
    addCommands(pusher);
    pusher.endEditing();
}

void DrawingTools::push(Editor& editor) {
    push([&editor](CmdPusher& pusher) { pusher.pushEditorCommands(&editor); });
}

DrawingTools::Indices DrawingTools::edgesWhere(const std::function<bool(const ConstructEdge&)>& holds) const {
    Indices indices;
    for (unsigned int i = 0; i < construct().getNumConstructEdges(); ++i)
        if (holds(edge(i))) indices.push_back(i);
    return indices;
}

DrawingTools::Indices DrawingTools::redWalls() const {
    return edgesWhere([](const ConstructEdge& edge) { return edge.getWallWidget()->hasState(E_WS_ERROR); });
}

DrawingTools::Indices DrawingTools::shownBaseBoards() const {
    return edgesWhere([](const ConstructEdge& edge) { return edge.getBaseBoardWidget()->getVisibility(); });
}

} // namespace Brenlix::TESTS
