#pragma once

#include "base/scene/Light.h"
#include "workbench/commands/ProjectCmd.h"

namespace Brenlix::COMMANDS {

/// Records that a light and its marker have been dragged.
class MoveLightCmd : public ProjectCmd {
public:
    MoveLightCmd(const SmartPtr<BASE::Light>& light, const BASE::Vector3& oldPosition,
                 const BASE::Vector3& newPosition);

    bool isValid() const { return m_light != nullptr; }
    bool isChange() override { return m_oldPosition != m_newPosition; }

protected:
    bool canApply() override { return m_scene && m_light; }
    void apply(Side side) override;

private:
    SmartPtr<BASE::Light> m_light;
    BASE::Vector3 m_oldPosition;
    BASE::Vector3 m_newPosition;
};

} // namespace Brenlix::COMMANDS
