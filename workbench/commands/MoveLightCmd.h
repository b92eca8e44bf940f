#pragma once

#include "base/scene/Light.h"

#include <QUndoCommand>

namespace Brenlix::COMMANDS {

/// Records that a light and its marker have been dragged. `redo` does nothing before the first `undo`.
class MoveLightCmd : public QUndoCommand {
public:
    MoveLightCmd(const SmartPtr<BASE::Light>& light, const BASE::Vector3& oldPosition,
                 const BASE::Vector3& newPosition);

    bool isValid() const { return m_light != nullptr; }

    void redo() override;
    void undo() override;

private:
    void translate(const BASE::Vector3& position);

    SmartPtr<BASE::Light> m_light;
    BASE::Vector3 m_oldPosition;
    BASE::Vector3 m_newPosition;
    bool m_wasUndone = false;
};

} // namespace Brenlix::COMMANDS
