#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

#include <QDeadlineTimer>
#include <string>

namespace Brenlix::COMMANDS {

/// Turns an object step by step while the user drags, from where it stood when the command was made.
class RotateObjectCmd : public ProjectCmd {
public:
    explicit RotateObjectCmd(const SmartPtr<MODEL::Object>& object);
    explicit RotateObjectCmd(const std::string& objectId);

    bool isValid() const { return m_scene && m_object; }
    bool isChange() override;

    /// Shows at once. The object keeps the place that it has now: it may have been pushed out of a wall.
    void rotate(const BASE::Rotation& rotation);

    /// Rotations of one object that follow each other closely become one step when both allow it.
    void setMergeable(bool mergeable) { m_mergeable = mergeable; }
    int id() const override { return 2; }
    bool mergeWith(const QUndoCommand* other) override;

protected:
    bool canApply() override { return isValid(); }
    void apply(Side side) override { show(side == Side::POST ? m_post : m_pre); }

private:
    struct Pose {
        BASE::Rotation rotation;
        BASE::Translation translation;
    };

    void show(const Pose& pose);

    SmartPtr<MODEL::Object> m_object;
    Pose m_pre;
    Pose m_post;
    bool m_mergeable = false;
    QDeadlineTimer m_mergeDeadline;
};

} // namespace Brenlix::COMMANDS
