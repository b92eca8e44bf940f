#pragma once

class QObject;

namespace Brenlix {

/// Makes the controllers of the right dock's panels, as children of `owner`.
void createPanelControllers(QObject* owner);

} // namespace Brenlix
