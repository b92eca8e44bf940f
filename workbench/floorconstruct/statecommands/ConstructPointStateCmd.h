#pragma once

#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/statecommands/StateCmd.h"

namespace Brenlix::WORKBENCH {
class ConstructionSpace;
}

namespace Brenlix::STATECOMMANDS {

enum E_ConstructPointCmdState : int {
    E_CPS_SELECT = 1,  ///< bool
    E_CPS_POSITION = 2 ///< QVector2D
};

/// What the panel shows of a corner. Every state that was set is sent, whether it has changed or not.
class ConstructPointStateCmd : public StateCmd<E_ConstructPointCmdState> {
public:
    ConstructPointStateCmd(WORKBENCH::ConstructionSpace* space,
                           SmartPtr<FLOORCONSTRUCT::ConstructPoint> point);

    SmartPtr<FLOORCONSTRUCT::ConstructPoint> getConstructPoint() const { return m_constructPoint; }

private:
    static const Senders SENDERS;

    SmartPtr<FLOORCONSTRUCT::ConstructPoint> m_constructPoint;
};

} // namespace Brenlix::STATECOMMANDS
