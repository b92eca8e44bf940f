#include "workbench/floorconstruct/editors/MoveEditor.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/editorCommands.h"

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Vector2;
using namespace MODELCOMMANDS;

struct MoveEditor::StagedCmds {
    CmdList<ConstructPointCmd> points;
    CmdList<WallPointWidgetCmd> markers;
    CmdList<AngleOverlayWidgetCmd> angles;
    CmdList<WallWidgetCmd> wallLines;
    CmdList<WallLengthOverlayWidgetCmd> lengths;
    CmdList<WallWidgetCmd> walls;
    CmdList<BaseBoardWidgetCmd> baseBoards;
};

MoveEditor::MoveEditor(SmartPtr<FloorConstruct> floorConstruct, Validator* validator)
    : Editor(std::move(floorConstruct), validator), m_staged(std::make_unique<StagedCmds>()) {}

MoveEditor::~MoveEditor() = default;

MoveEditor::Indices MoveEditor::range(int first, int last, unsigned int limit) const {
    Indices indices;
    for (int i = first; i <= last && i < first + static_cast<int>(numPoints()); ++i)
        if (wrapped(i) < limit) indices.push_back(wrapped(i));
    return indices;
}

void MoveEditor::beginMove(unsigned int firstPoint, int count) {
    m_firstPoint = static_cast<int>(firstPoint);
    m_lastPoint = m_firstPoint + count - 1;
    m_turningPoints = range(m_firstPoint - 1, m_lastPoint + 1, numPoints());
    m_movingEdges = range(m_firstPoint - 1, m_lastPoint, m_floorConstruct->getNumConstructEdges());

    for (int i = m_firstPoint; i <= m_lastPoint; ++i) {
        m_staged->points.record(pointAt(i));
        m_staged->markers.record(pointAt(i)->getWallPointWidget(), E_UOT_UPDATE);
    }
    for (const unsigned int i : m_turningPoints) {
        addRestoreState(pointAt(i));
        m_staged->angles.record(pointAt(i)->getAngleOverlay(), E_UOT_UPDATE);
    }
    for (const unsigned int i : m_movingEdges) {
        addRestoreState(edgeAt(i));
        m_staged->wallLines.record(edgeAt(i)->getWallLineWidget(), E_UOT_UPDATE);
        m_staged->lengths.record(edgeAt(i)->getLengthOverlay(), E_UOT_UPDATE);
    }
    prepare();
}

void MoveEditor::stageShapes(unsigned int edgeIndex) {
    m_staged->walls.record(edgeAt(edgeIndex)->getWallWidget(), E_UOT_REBUILD);
    m_staged->baseBoards.record(edgeAt(edgeIndex)->getBaseBoardWidget(), E_UOT_REBUILD);
}

void MoveEditor::moveConstructPoint(const Vector2& position) {
    setPosition(m_firstPoint, position);
    step();
}

void MoveEditor::moveConstructEdge(const Vector2& start, const Vector2& end) {
    const Vector2 newEnd = end; // it may be the very position that the start is about to leave
    setPosition(m_firstPoint, start);
    setPosition(m_lastPoint, newEnd);
    step();
}

void MoveEditor::moveConstructEdge(const Vector2& offset) {
    moveConstructEdge(pointAt(m_firstPoint)->getConstructionPoint() + offset,
                      pointAt(m_lastPoint)->getConstructionPoint() + offset);
}

void MoveEditor::setPosition(int pointIndex, const Vector2& position) {
    pointAt(pointIndex)->setConstructionPoint(position);
    setWallPointWidgetTransformation(wrapped(pointIndex), position);
}

void MoveEditor::step() {
    for (const unsigned int i : m_movingEdges) {
        setWallLineWidgetTransformation(i, false);
        updateLengthOverlay(i, false);
    }
    for (const unsigned int i : m_turningPoints)
        updateAngleOverlay(i, false);
    follow();
}

void MoveEditor::endMove() {
    finish();
    finalizeMoveCommands();
    if (!m_floorConstruct->isSketch())
        orientRing(); // after the labels' own commands, so that undo comes first
}

void MoveEditor::finalizeMoveCommands() {
    const auto finalize = [this](auto& staged, auto complete) {
        for (const auto& [cmd, kind] : staged)
            complete(*cmd);
        std::get<std::decay_t<decltype(staged)>>(m_cmds).append(staged);
    };
    const auto noteState = [](auto& cmd) { setPostState(cmd); };
    const auto noteShape = [](QuadWidgetCmd& cmd) { cmd.setPostShape(cmd.getQuadWidget()->getShape()); };

    finalize(m_staged->points, [](ConstructPointCmd& cmd) {
        cmd.setPostConstructPointPos(cmd.getConstructPoint()->getConstructionPoint());
    });
    finalize(m_staged->markers, [](WallPointWidgetCmd& cmd) { // their size is the zoom's
        cmd.setPostTranslation(cmd.getNode()->getTranslation());
    });
    finalize(m_staged->angles, noteState);
    finalize(m_staged->wallLines, noteState);
    finalize(m_staged->lengths, noteState);
    finalize(m_staged->walls, noteShape);
    finalize(m_staged->baseBoards, noteShape);
}

void MoveEditor::cancel() {
    restoreStates();
    if (getValidator()) getValidator()->restoreErrorStates();
    *m_staged = StagedCmds();
}

} // namespace Brenlix::FLOORCONSTRUCT
