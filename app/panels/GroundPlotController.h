#pragma once

#include "app/BaseController.h"

#include <memory>

class QUndoCommand;

namespace Brenlix {

/// Serves the actions for the background image from which walls are traced.
class GroundPlotController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void projectReplaced() override { enableImageActions(false); }

private:
    void load();
    bool put(const QString& name); ///< an empty one removes the image
    void turn(double radians);
    static bool push(std::unique_ptr<QUndoCommand> command);
    void enableImageActions(bool hasImage);

    QString m_folder; ///< where the last image came from
};

} // namespace Brenlix
