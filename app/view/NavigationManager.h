#pragma once

#include "app/BaseController.h"
#include "navigation/AdjustmentSettings.h"
#include "navigation/NavigationMetapher.h"

#include <QPolygonF>
#include <map>
#include <optional>

namespace Brenlix {

/// The cameras of the 3D view and the buttons beside the status line. The floor plan is always seen from
/// above; in the other modes the user chooses.
class NavigationManager : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void initScene() override;
    void projectReplaced() override;

private:
    void followMode();
    void activate(NAVIGATION::E_NavigationMetapher metapher);
    void aimUntouchedCameras();

    std::map<NAVIGATION::E_NavigationMetapher, NAVIGATION::AdjustmentSettings> m_aimedViews;
    QPolygonF m_walkedRoom;                                     ///< what the user last saw as a walker
    std::optional<NAVIGATION::AdjustmentSettings> m_viewOfPlan; ///< while that camera shows the room
};

} // namespace Brenlix
