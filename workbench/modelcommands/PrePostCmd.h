#pragma once

#include "workbench/modelcommands/PrePost.h"

#include <QUndoCommand>
#include <utility>

namespace Brenlix::MODELCOMMANDS {

/// A command that only records a change which its creator makes and shows. So the `redo` that pushing it runs
/// does nothing.
///
/// These commands never touch the scene: the update commands of their macro do that once for all of them.
class PrePostCmd : public QUndoCommand {
public:
    void undo() final { apply(Side::PRE); }
    void redo() final {
        if (!std::exchange(m_skipsRedo, false)) apply(Side::POST);
    }

protected:
    virtual void apply(Side side) = 0;

private:
    bool m_skipsRedo = true;
};

} // namespace Brenlix::MODELCOMMANDS
