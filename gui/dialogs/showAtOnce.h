#pragma once

class QWidget;

namespace Brenlix::GUI {

/// Shows a window and paints it, for a caller that goes on working without the event loop. A window that was
/// only shown stays blank until the window system has reported it. No input is handled meanwhile.
void showAtOnce(QWidget* window);

} // namespace Brenlix::GUI
