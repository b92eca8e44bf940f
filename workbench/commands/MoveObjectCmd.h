#pragma once

#include "model/Object.h"
#include "workbench/commands/ProjectCmd.h"

#include <optional>

namespace Brenlix::COMMANDS {

/// Records a move that is on the screen already, also one from a plane, an object or a wall to another.
/// Openings have commands of their own.
///
/// A value counts when it was set for both sides and differs.
class MoveObjectCmd : public ProjectCmd {
public:
    explicit MoveObjectCmd(const SmartPtr<MODEL::Object>& object);

    void setPreTranslation(const BASE::Translation& translation) { m_pre.translation = translation; }
    void setPreRotation(const BASE::Rotation& rotation) { m_pre.rotation = rotation; }
    void setPreParent(BASE::BaseObject* parent); ///< null is ignored

    void setPostTranslation(const BASE::Translation& translation) { m_post.translation = translation; }
    void setPostRotation(const BASE::Rotation& rotation) { m_post.rotation = rotation; }
    void setPostParent(BASE::BaseObject* parent); ///< ignored when null, or before `setPreParent`

    bool isValid() const; ///< false when nothing changes; a wall may have turned the object on the spot
    bool isChange() override;

protected:
    bool canApply() override { return isValid(); }
    void apply(Side side) override;

private:
    struct Place {
        std::optional<BASE::Translation> translation;
        std::optional<BASE::Rotation> rotation;
        SmartPtr<BASE::BaseObject> parent;
    };

    bool changesParent() const { return m_post.parent && m_post.parent != m_pre.parent; }
    void move(const Place& from, const Place& to);

    SmartPtr<MODEL::Object> m_object;
    Place m_pre;
    Place m_post;
};

} // namespace Brenlix::COMMANDS
