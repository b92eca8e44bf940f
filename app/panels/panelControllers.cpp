#include "app/panels/panelControllers.h"

#include "app/panels/EditFinisher.h"
#include "app/panels/EnvironmentController.h"
#include "app/panels/FloorplanController.h"
#include "app/panels/GroundPlotController.h"
#include "app/panels/LightController.h"
#include "app/panels/ObjectController.h"

namespace Brenlix {

// In the order of their buttons.
void createPanelControllers(QObject* owner) {
    // The floor plan and the selected object
    new FloorplanController(owner);
    new GroundPlotController(owner);
    new ObjectController(owner);

    // Sun and lamps
    new EnvironmentController(owner);
    new LightController(owner);

    new EditFinisher(owner);
}

} // namespace Brenlix
