#pragma once

#include "workbench/scene/AffectedObject.h"
#include "workbench/undo/PrePostCmd.h"

#include <unordered_map>
#include <vector>

namespace Brenlix::STATECOMMANDS {

/// Brings the scene in step after the model commands of an undo macro have run. A macro has two: its first
/// command refreshes on undo, its last one on redo.
///
/// The changes are on the screen when the macro is pushed, so only a redo that follows an undo refreshes.
class UpdateCmd : public MODELCOMMANDS::PrePostCmd {
public:
    enum Mode : int { ON_REDO = 1, ON_UNDO = 2, ON_BOTH = 3 };

    UpdateCmd(const QString& text, int mode) : m_mode(mode) { setText(text); }

    /// False for null. Of several changes to one object the last addition or removal counts, else the greater
    /// change.
    bool addAffectedObject(SmartPtr<BASE::BaseObject> object, E_UpdateOperationType operation);

    virtual bool isValid() const;

protected:
    void apply(MODELCOMMANDS::Side side) override;

private:
    bool refreshes(Mode when) const { return !m_affected.empty() && (m_mode == when || m_mode == ON_BOTH); }

    std::vector<T_AffectedObj> m_affected; ///< each object once, in the order in which they came
    std::unordered_map<const BASE::BaseObject*, std::size_t> m_positions; ///< in `m_affected`
    int m_mode;
};

} // namespace Brenlix::STATECOMMANDS
