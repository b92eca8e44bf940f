#pragma once

#include "globals/options/FloorplanOptions.h"
#include "workbench/commands/GroundPlotCmd.h"

#include <QObject>
#include <QVariant>
#include <string>

namespace Brenlix::COMMANDS {

/// Lays a background image under the drawing, as large as fits into the view, or takes it away.
class CreateGroundPlotCmd : public QObject, public GroundPlotCmd {
    Q_OBJECT

public:
    /// The file lies among the user's images; an empty name removes. The two numbers make no difference.
    ///
    /// Not valid when there is nothing to remove, when the scene can't load the image, and while the view has
    /// a perspective.
    CreateGroundPlotCmd(bool create, const std::string& fileName, unsigned int = 0, unsigned int = 0);

Q_SIGNALS:
    void groundPlotOptionChanged(Brenlix::E_GroundPlotOption option, QVariant value);

protected:
    void apply(Side side) override;

private:
    bool fitImage(const std::string& fileName);

    GroundPlot::Placement m_old;
    GroundPlot::Placement m_new;
};

} // namespace Brenlix::COMMANDS
