#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

#include <string>

namespace Brenlix::WORKBENCH {
struct Placement;
}

namespace Brenlix::COMMANDS {

/// Resizes an object step by step while the user drags, from the size that it had when the command was made.
class ScaleObjectCmd : public ProjectCmd {
public:
    explicit ScaleObjectCmd(const SmartPtr<MODEL::Object>& object);
    explicit ScaleObjectCmd(const std::string& objectId);

    bool isValid() const { return m_object != nullptr; }
    bool isChange() override;

    /// Shows at once. The object doesn't get too small, keeps its gap to what it stands on, and stays out of
    /// the walls. One without a parent is left alone. In a gesture of many steps, each begins where the
    /// object stood at the `start`.
    void scale(const BASE::Scaling& scaling);
    void scale(const BASE::Scaling& scaling, const WORKBENCH::Placement& start);

    /// Scalings of one object that follow each other become one step when both allow it.
    void setMergeable(bool mergeable) { m_mergeable = mergeable; }
    int id() const override { return 1; }
    bool mergeWith(const QUndoCommand* other) override;

protected:
    bool canApply() override { return isValid(); }
    void apply(Side side) override { show(side == Side::POST ? m_post : m_pre); }

private:
    struct Size {
        BASE::Scaling scaling;
        BASE::Translation translation;
    };

    Size presentSize() const { return {m_object->getScaling(), m_object->getTranslation()}; }
    void show(const Size& size);

    SmartPtr<MODEL::Object> m_object;
    Size m_pre;
    Size m_post;
    bool m_mergeable = false;
};

} // namespace Brenlix::COMMANDS
