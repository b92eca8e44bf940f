#pragma once

#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/statecommands/StateCmd.h"

namespace Brenlix::WORKBENCH {
class ConstructionSpace;
}

namespace Brenlix::STATECOMMANDS {

enum E_ConstructEdgeCmdState : int {
    E_CES_SELECT = 1,   ///< bool
    E_CES_POSITION = 2, ///< QVector2D
    E_CES_ANGLE = 3,    ///< float, degrees
    E_CES_LENGTH = 4,   ///< float
    E_CES_REFERENCE = 5 ///< int, an `E_ConstructEdgeReference`
};

/// What the panel shows of a wall. Every state that was set is sent, whether it has changed or not.
class ConstructEdgeStateCmd : public StateCmd<E_ConstructEdgeCmdState> {
public:
    ConstructEdgeStateCmd(WORKBENCH::ConstructionSpace* space, SmartPtr<FLOORCONSTRUCT::ConstructEdge> edge);

    SmartPtr<FLOORCONSTRUCT::ConstructEdge> getConstructEdge() const { return m_constructEdge; }

private:
    static const Senders SENDERS;

    SmartPtr<FLOORCONSTRUCT::ConstructEdge> m_constructEdge;
};

} // namespace Brenlix::STATECOMMANDS
