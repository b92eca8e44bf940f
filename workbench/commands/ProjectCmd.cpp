#include "workbench/commands/ProjectCmd.h"

#include "workbench/scene/Scene.h"

namespace Brenlix::COMMANDS {

ProjectCmd::ProjectCmd(const QString& text, bool isMade)
    : PrePostCmd(isMade), m_scene(WORKBENCH::Scene::getActive()) {
    setText(text);
}

} // namespace Brenlix::COMMANDS
