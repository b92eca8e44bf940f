#include "workbench/floorconstruct/editors/ReferenceEditor.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/modelcommands/ConstructEdgeCmd.h"
#include "workbench/floorconstruct/modelcommands/ConstructPointCmd.h"
#include "workbench/floorconstruct/modelcommands/WallPointWidgetCmd.h"
#include "workbench/floorconstruct/widgetStates.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;

void ReferenceEditor::setConstructEdgeReference(unsigned int edgeIndex, E_ConstructEdgeReference reference) {
    const SmartPtr<ConstructEdge> edge = edgeAt(edgeIndex);
    if (edge->getReference() == reference) return;
    markReferencePoint(edgeIndex, false);
    record<ConstructEdgeCmd>(edge).setPostReference(reference);
    edge->setReference(reference);
    markReferencePoint(edgeIndex, true);
}

void ReferenceEditor::markReferencePoint(unsigned int edgeIndex, bool marked) {
    const SmartPtr<ConstructPoint> point = m_floorConstruct->getReferencePoint(edgeIndex);
    if (!point) return;
    record<ConstructPointCmd>(point).setPostReference(marked);
    record<WallPointWidgetCmd>(point->getWallPointWidget(), E_UOT_REBUILD).setPostRelevantState(marked);
    point->setReference(marked);
    showState(point->getWallPointWidget(), WIDGETS::E_WS_REFERENCED, marked);
}

} // namespace Brenlix::FLOORCONSTRUCT
