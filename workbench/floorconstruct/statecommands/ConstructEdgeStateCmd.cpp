#include "workbench/floorconstruct/statecommands/ConstructEdgeStateCmd.h"
#include "workbench/floorconstruct/ConstructionSpace.h"

namespace Brenlix::STATECOMMANDS {

static void sendReference(FLOORCONSTRUCT::GuiStateDelegate& panel, const QVariant& value) {
    panel.constructEdgeReferenceChanged(E_ConstructEdgeReference(value.toInt()));
}

const ConstructEdgeStateCmd::Senders ConstructEdgeStateCmd::SENDERS = {
    {E_CES_SELECT, {sendSelection<&Delegate::constructEdgeSelection>}},
    {E_CES_POSITION, {sendAs<QVector2D, &Delegate::constructEdgePositionChanged>}},
    {E_CES_ANGLE, {sendAs<float, &Delegate::constructEdgeAngleChanged>}},
    {E_CES_LENGTH, {sendAs<float, &Delegate::constructEdgeLengthChanged>}},
    {E_CES_REFERENCE, {sendReference}}};

ConstructEdgeStateCmd::ConstructEdgeStateCmd(WORKBENCH::ConstructionSpace* space,
                                             SmartPtr<FLOORCONSTRUCT::ConstructEdge> edge)
    : StateCmd(space->getGuiStateDelegate(), SENDERS), m_constructEdge(std::move(edge)) {}

} // namespace Brenlix::STATECOMMANDS
