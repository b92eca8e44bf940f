#pragma once

namespace Brenlix::GUI {

/// Enters what the user has typed into the field that has the focus, as the return key does. Fields do so by
/// themselves only when they lose the focus, and neither keys nor tool buttons take it from them.
void enterFocusedField();

} // namespace Brenlix::GUI
