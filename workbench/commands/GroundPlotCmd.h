#pragma once

#include "workbench/commands/GroundPlot.h"

#include <QUndoCommand>

namespace Brenlix::COMMANDS {

/// Changes the background image. That is a step like any other, but leaves nothing to be saved.
class GroundPlotCmd : public QUndoCommand {
public:
    bool isValid() const { return m_valid; }

protected:
    GroundPlot m_plot;
    bool m_valid = false;
};

} // namespace Brenlix::COMMANDS
