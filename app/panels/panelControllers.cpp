#include "app/panels/panelControllers.h"

namespace Brenlix {

// In the order of their buttons.
void createPanelControllers([[maybe_unused]] QObject* owner) {
    // The floor plan and the selected object

    // Sun and lamps
}

} // namespace Brenlix
