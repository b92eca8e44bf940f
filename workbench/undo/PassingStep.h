#pragma once

namespace Brenlix::WORKBENCH {

/// For commands that change nothing which is saved with the project. A macro with one among its commands
/// changes nothing of that, either.
class PassingStep {};

} // namespace Brenlix::WORKBENCH
