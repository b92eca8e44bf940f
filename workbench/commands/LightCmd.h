#pragma once

#include "base/scene/Light.h"

#include <QObject>
#include <QUndoCommand>
#include <QVariant>

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::COMMANDS {

/// Moves one and the same light into the floor plan and out of it.
///
/// It does nothing while the workspace is locked, although the undo stack moves on: push it only when the
/// workspace is free.
class LightCmd : public QObject, public QUndoCommand {
    Q_OBJECT

public:
    bool isValid() const { return m_light != nullptr; }
    std::string getLightId() const { return m_light ? m_light->getObjectId() : std::string(); }

Q_SIGNALS:
    /// Every option of a light that has been added, `E_LO_CREATE` first; `E_LO_REMOVE` for one that has gone.
    void commandSetOption(Brenlix::E_LightOption option, QString lightId, QVariant value);

protected:
    explicit LightCmd(const QString& text) : QUndoCommand(text) {}

    static SmartPtr<MODEL::Floorplan> getFloorplan(); ///< null without a workspace, and while it is locked

    void add();
    void remove();

    SmartPtr<BASE::Light> m_light;

private:
    bool setListed(bool listed); ///< in the floor plan; true when that has changed it

    size_t m_place = SIZE_MAX; ///< in the floor plan's list, to which a new light is appended
};

} // namespace Brenlix::COMMANDS
