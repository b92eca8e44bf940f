#include "workbench/commands/DeleteLightCmd.h"

#include "model/Floorplan.h"

namespace Brenlix::COMMANDS {

DeleteLightCmd::DeleteLightCmd(const QString& lightId) : LightCmd(tr("Entferne Licht.")) {
    if (const SmartPtr<MODEL::Floorplan> floorplan = getFloorplan())
        m_light = floorplan->getLightById(lightId.toStdString());
}

} // namespace Brenlix::COMMANDS
