#pragma once

namespace Brenlix {

/// Has texts and numbers follow the user's preferred language from now on. Widgets that translate themselves
/// have done so on return.
void applyLanguage();

} // namespace Brenlix
