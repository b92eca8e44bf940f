#pragma once

#include "globals/options/FloorplanOptions.h"
#include "workbench/commands/GroundPlot.h"

#include <QObject>
#include <QUndoCommand>
#include <QVariant>
#include <string>

namespace Brenlix::COMMANDS {

/// Lays a background image under the drawing, as large as fits into the view, or takes it away.
class CreateGroundPlotCmd : public QObject, public QUndoCommand {
    Q_OBJECT

public:
    /// The file lies among the user's images; an empty name removes. The two numbers make no difference.
    CreateGroundPlotCmd(bool create, const std::string& fileName, unsigned int = 0, unsigned int = 0);

    /// False when there is nothing to remove, when the scene can't load the image, and while the view has a
    /// perspective.
    bool isValid() const { return m_valid; }

    void redo() override;
    void undo() override;

Q_SIGNALS:
    void groundPlotOptionChanged(Brenlix::E_GroundPlotOption option, QVariant value);

private:
    bool fitImage(const std::string& fileName);
    void show(const GroundPlot::Placement& placement);

    GroundPlot m_plot;
    GroundPlot::Placement m_old;
    GroundPlot::Placement m_new;
    bool m_valid = false;
};

} // namespace Brenlix::COMMANDS
