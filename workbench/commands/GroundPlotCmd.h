#pragma once

#include "workbench/commands/GroundPlot.h"
#include "workbench/undo/PassingStep.h"
#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::COMMANDS {

/// Changes the background image.
class GroundPlotCmd : public MODELCOMMANDS::PrePostCmd, public WORKBENCH::PassingStep {
public:
    bool isValid() const { return m_valid; }

protected:
    using Side = MODELCOMMANDS::Side;

    explicit GroundPlotCmd(bool isMade) : PrePostCmd(isMade) {}

    bool canApply() override { return m_valid; }

    GroundPlot m_plot;
    bool m_valid = false;
};

} // namespace Brenlix::COMMANDS
