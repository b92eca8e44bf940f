#include "manipulation/plan/ConstructEdgeGuiManipulator.h"

#include "manipulation/plan/ConstructionMove.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/editors/ReferenceEditor.h"

#include <QObject>
#include <QVector2D>
#include <QtMath>
#include <cmath>

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

constexpr float LEAST_CHANGE = 0.001f; ///< in centimetres and in radians

Vector2 turned(const Vector2& point, const Vector2& centre, double radians) {
    const Vector2 arm = point - centre;
    return centre + arm * float(std::cos(radians)) + arm.getOrthogonal() * float(std::sin(radians));
}

} // namespace

/// One value of one wall, from the start of its edit to the finish. Each value is applied to the wall as it
/// was at the start, so that no error adds up.
class ConstructEdgeGuiManipulator::WallEdit {
public:
    WallEdit(std::unique_ptr<ConstructionEdit> edit, E_FloorplanOption option, const ConstructElement& wall)
        : m_option(option), m_wall(wall),
          m_before(GuiStateEditor(&edit->construct()).getConstructEdgeGuiParams(wall.index)),
          m_start(edit->cornerAt(wall.index, 0)), m_end(edit->cornerAt(wall.index, 1)),
          m_moved(movedElement(edit->construct())), m_move(std::move(edit), m_moved) {}

    void set(const QVariant& value);
    void finish();

private:
    ConstructElement movedElement(const FloorConstruct& construct) const;

    void editAngle(float degrees);
    void editLength(float length);
    void editWallRefPointPosition(const QVector2D& position);

    const E_FloorplanOption m_option;
    const ConstructElement m_wall;
    const ConstructEdgeGuiParams m_before;
    const Vector2 m_start, m_end;
    const ConstructElement m_moved;
    ConstructionMove m_move;
    bool m_changed = false;
};

/// Measured from its middle, the wall moves as a whole. From one of its ends, a new position moves that
/// corner, a new length the other one, and a new angle the far corner of the neighbour at that end, or the
/// other end where there is none.
ConstructElement ConstructEdgeGuiManipulator::WallEdit::movedElement(const FloorConstruct& construct) const {
    if (m_before.reference == E_CER_CENTER) return m_wall;
    const std::optional<unsigned int> neighbour = construct.getReferenceNeighbour(m_wall.index);
    if (m_option == E_FO_WALL_ANGLE && neighbour) return {E_FS_WALL_POINT, *neighbour};
    const bool movesReference = m_option == E_FO_WALL_POSITION;
    const bool movesStart = movesReference == (m_before.reference == E_CER_LEFT);
    return {E_FS_WALL_POINT, construct.step(m_wall.index, movesStart ? 0 : 1)};
}

void ConstructEdgeGuiManipulator::WallEdit::set(const QVariant& value) {
    if (m_option == E_FO_WALL_ANGLE)
        editAngle(value.toFloat());
    else if (m_option == E_FO_WALL_LENGTH)
        editLength(value.toFloat());
    else
        editWallRefPointPosition(value.value<QVector2D>());
}

void ConstructEdgeGuiManipulator::WallEdit::editAngle(float degrees) {
    // The panel's angles run clockwise: from the previous wall to this one, or else towards what turns.
    const bool turnsPreviousWall =
        m_before.reference == E_CER_LEFT && m_move.edit().construct().getReferenceNeighbour(m_wall.index);
    const double turn = qDegreesToRadians(double(m_before.angle) - degrees) *
                        (turnsPreviousWall != m_before.isMirrored ? -1 : 1);
    const Vector2& centre = m_before.position;
    if (m_moved.isWall())
        m_move.moveEndsTo(turned(m_start, centre, turn), turned(m_end, centre, turn));
    else
        m_move.moveTo(turned(m_move.origin(), centre, turn));
    m_changed = std::abs(turn) > LEAST_CHANGE;
    m_move.edit().showInPanel(m_wall, {E_GSU_EDGE_ANGLE});
}

void ConstructEdgeGuiManipulator::WallEdit::editLength(float length) {
    const Vector2 along = (m_end - m_start).normalized() * length;
    const Vector2& anchor = m_before.position;
    if (m_moved.isWall())
        m_move.moveEndsTo(anchor - along * 0.5f, anchor + along * 0.5f);
    else
        m_move.moveTo(m_before.reference == E_CER_LEFT ? anchor + along : anchor - along);
    m_changed = std::abs(length - m_before.length) > LEAST_CHANGE;
    m_move.edit().showInPanel(m_wall, {E_GSU_EDGE_LENGTH});
}

void ConstructEdgeGuiManipulator::WallEdit::editWallRefPointPosition(const QVector2D& position) {
    m_move.moveTo({position.x(), position.y()});
    m_changed = m_move.position() != m_move.origin();
    m_move.edit().showInPanel(m_wall, {E_GSU_EDGE_POSITION});
}

void ConstructEdgeGuiManipulator::WallEdit::finish() {
    if (!m_changed) return;
    if (m_option == E_FO_WALL_ANGLE)
        m_move.commit(QObject::tr("Ändere Wandwinkel"));
    else if (m_option == E_FO_WALL_LENGTH)
        m_move.commit(QObject::tr("Ändere Wandlänge"));
    else
        m_move.commit(QObject::tr("Bewege Wand Referenzpunkt"));
}

ConstructEdgeGuiManipulator::ConstructEdgeGuiManipulator() = default;
ConstructEdgeGuiManipulator::~ConstructEdgeGuiManipulator() = default;

void ConstructEdgeGuiManipulator::startOption(int option, const QString&) {
    const auto start = [this, option](E_PotentialErrorCode code) {
        const ConstructElement wall = ConstructElement::selected();
        if (!wall.isWall()) return;
        if (auto edit = ConstructionEdit::begin(code))
            m_edit = std::make_unique<WallEdit>(std::move(edit), E_FloorplanOption(option), wall);
    };
    if (option == E_FO_WALL_ANGLE) start(E_PEC_EDIT_WALL_ANGLE);
    if (option == E_FO_WALL_LENGTH) start(E_PEC_EDIT_WALL_LENGTH);
    if (option == E_FO_WALL_POSITION) start(E_PEC_EDIT_WALL_REFERENCE_POINT);
}

void ConstructEdgeGuiManipulator::setOption(const QVariant& value) {
    if (m_edit) m_edit->set(value);
}

void ConstructEdgeGuiManipulator::finishOption() {
    if (const std::unique_ptr<WallEdit> edit = std::move(m_edit)) edit->finish();
}

void ConstructEdgeGuiManipulator::setOption(int option, const QString&, const QVariant& value) {
    if (option == E_FO_WALL_REFERENCE) editWallReferenceChange(E_ConstructEdgeReference(value.toInt()));
    if (option == E_FO_CYCLE_WALL) editCycleWall(E_CycleDirectionType(value.toInt()));
}

void ConstructEdgeGuiManipulator::editWallReferenceChange(E_ConstructEdgeReference reference) {
    const ConstructElement wall = ConstructElement::selected();
    if (!wall.isWall() || reference < E_CER_LEFT || reference > E_CER_RIGHT) return;
    const auto edit = ConstructionEdit::begin(E_PEC_EDIT_WALL_REFERENCE);
    if (!edit || edit->construct().getConstructEdge(wall.index)->getReference() == reference) return;

    ReferenceEditor editor(&edit->construct(), &edit->validator());
    editor.setConstructEdgeReference(wall.index, reference);
    edit->showInPanel(wall);
    edit->commit(QObject::tr("Ändere Wandpunktreferenz"), [&editor](CmdPusher& pusher) {
        pusher.pushEditorCommands(&editor);
        pusher.notePassing();
    });
}

void ConstructEdgeGuiManipulator::editCycleWall(E_CycleDirectionType direction) {
    const ConstructElement wall = ConstructElement::selected();
    if (!wall.isWall() || (direction != E_CD_PREVIOUS && direction != E_CD_NEXT)) return;
    const auto edit = ConstructionEdit::begin(E_PEC_CYCLE_WALL);
    if (!edit) return;

    const FloorConstruct& construct = edit->construct();
    const int step = direction == E_CD_NEXT ? 1 : -1;
    unsigned int neighbour = construct.step(wall.index, step);
    if (construct.isHiddenEdge(neighbour)) neighbour = construct.step(neighbour, step);
    edit->select({E_FS_WALL, neighbour});
    edit->commitSelection();
}

} // namespace Brenlix::MANIPULATION
