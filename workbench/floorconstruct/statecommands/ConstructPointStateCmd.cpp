#include "workbench/floorconstruct/statecommands/ConstructPointStateCmd.h"
#include "workbench/floorconstruct/ConstructionSpace.h"

namespace Brenlix::STATECOMMANDS {

const ConstructPointStateCmd::Senders ConstructPointStateCmd::SENDERS = {
    {E_CPS_SELECT, {sendSelection<&Delegate::constructPointSelection>}},
    {E_CPS_POSITION, {sendAs<QVector2D, &Delegate::constructPointPositionChanged>}}};

ConstructPointStateCmd::ConstructPointStateCmd(WORKBENCH::ConstructionSpace* space,
                                               SmartPtr<FLOORCONSTRUCT::ConstructPoint> point)
    : StateCmd(space->getGuiStateDelegate(), SENDERS), m_constructPoint(std::move(point)) {}

} // namespace Brenlix::STATECOMMANDS
