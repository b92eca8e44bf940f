#pragma once

class QWidget;

/// What the desktop's window manager does with the program's windows, where Qt neither tells nor asks for it.
namespace Brenlix::GUI::DESKTOP {

/// Whether it gives a maximised window its place and size, and later the old ones back.
bool maximizes();

} // namespace Brenlix::GUI::DESKTOP
