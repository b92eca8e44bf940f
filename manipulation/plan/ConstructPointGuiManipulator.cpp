#include "manipulation/plan/ConstructPointGuiManipulator.h"

#include "manipulation/plan/ConstructionMove.h"

#include <QObject>
#include <QVector2D>

namespace Brenlix::MANIPULATION {

ConstructPointGuiManipulator::ConstructPointGuiManipulator() = default;
ConstructPointGuiManipulator::~ConstructPointGuiManipulator() = default;

void ConstructPointGuiManipulator::startOption(int option, const QString&) {
    const ConstructElement corner = ConstructElement::selected();
    if (option != E_FO_WALL_POINT_POSITION || !corner.isCorner()) return;
    if (auto edit = ConstructionEdit::begin(E_PEC_EDIT_WALL_POINT_POSITION))
        m_move = std::make_unique<ConstructionMove>(std::move(edit), corner);
}

void ConstructPointGuiManipulator::setOption(const QVariant& value) {
    if (!m_move) return;
    const auto position = value.value<QVector2D>();
    m_move->moveTo({position.x(), position.y()});
    m_move->edit().showInPanel(m_move->element(), {FLOORCONSTRUCT::E_GSU_POINT_POSITION});
}

void ConstructPointGuiManipulator::finishOption() {
    const std::unique_ptr<ConstructionMove> move = std::move(m_move);
    if (move && move->position() != move->origin()) move->commit(QObject::tr("Bewege Wandpunkt"));
}

void ConstructPointGuiManipulator::setOption(int option, const QString&, const QVariant& value) {
    if (option == E_FO_CYCLE_WALL_POINT) editCycleWallPoint(E_CycleDirectionType(value.toInt()));
}

void ConstructPointGuiManipulator::editCycleWallPoint(E_CycleDirectionType direction) {
    const ConstructElement corner = ConstructElement::selected();
    if (!corner.isCorner() || (direction != E_CD_PREVIOUS && direction != E_CD_NEXT)) return;
    const auto edit = ConstructionEdit::begin(E_PEC_CYCLE_WALL_POINT);
    if (!edit) return;
    edit->select({E_FS_WALL_POINT, edit->construct().step(corner.index, direction == E_CD_NEXT ? 1 : -1)});
    edit->commitSelection();
}

} // namespace Brenlix::MANIPULATION
