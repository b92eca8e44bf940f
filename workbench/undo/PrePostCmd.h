#pragma once

#include "workbench/undo/PrePost.h"

#include <QUndoCommand>
#include <algorithm>

namespace Brenlix::MODELCOMMANDS {

/// A command that knows whether its change is made. Often its creator makes and shows the change first: the
/// `redo` that pushing the command runs then finds nothing to do.
///
/// The model commands never touch the scene: the update commands of their macro do that once for all of them.
class PrePostCmd : public QUndoCommand {
public:
    void undo() final {
        if (!m_isMade || !canApply()) return;
        m_isMade = false;
        apply(Side::PRE);
    }
    void redo() final {
        if (m_isMade || !canApply()) return;
        m_isMade = true;
        apply(Side::POST);
    }

    /// Whether it leaves anything else than it found. The drawing's tools ask that before they make a
    /// command.
    virtual bool isChange() { return true; }

    /// Whether it only goes along with the other commands of its macro, which then decide if that is a step.
    virtual bool isFollower() const { return false; }

protected:
    explicit PrePostCmd(bool isMade = true) : m_isMade(isMade) {}

    bool isMade() const { return m_isMade; }
    virtual bool canApply() { return true; }
    virtual void apply(Side side) = 0;

    void noteMade() { m_isMade = true; } ///< by other means than `redo`

private:
    bool m_isMade;
};

/// Commands of other kinds always change something.
inline bool isChange(QUndoCommand& command) {
    auto* const known = dynamic_cast<PrePostCmd*>(&command);
    return !known || known->isChange();
}

inline bool isFollower(const QUndoCommand& command) {
    const auto* const known = dynamic_cast<const PrePostCmd*>(&command);
    return known && known->isFollower();
}

/// Whether the commands of one macro are worth an undo step.
template<typename Commands>
bool areStep(const Commands& commands) {
    const bool areLed = std::any_of(commands.begin(), commands.end(),
                                    [](const auto& command) { return !isFollower(*command); });
    return std::any_of(commands.begin(), commands.end(), [areLed](const auto& command) {
        return isChange(*command) && !(areLed && isFollower(*command));
    });
}

} // namespace Brenlix::MODELCOMMANDS
