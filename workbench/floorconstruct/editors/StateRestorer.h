#pragma once

#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"

#include <functional>
#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// Lets an editor take back a cancelled edit without any command: keeps the places, shapes, values and
/// visibility of corners and walls, with their widgets and labels. Selection and red marks are not its
/// business.
class StateRestorer {
protected:
    ~StateRestorer() = default;

    void addRestoreState(const SmartPtr<ConstructPoint>& point);
    void addRestoreState(const SmartPtr<ConstructEdge>& edge);
    void restoreStates() const;

private:
    std::vector<std::function<void()>> m_snapshots; ///< each writes back what it has captured
};

} // namespace Brenlix::FLOORCONSTRUCT
