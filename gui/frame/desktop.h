#pragma once

class QWidget;

/// What the desktop's window manager does with the program's windows, where Qt neither tells nor asks for it.
namespace Brenlix::GUI::DESKTOP {

/// Whether it gives a maximised window its place and size, and later the old ones back.
bool maximizes();

/// Whether it has tiled a window, or maximised only its height. It may then ignore the program's moves.
bool isTiled(const QWidget& window);

enum Drag : long { RESIZE = 4, MOVE = 8 }; ///< by the bottom right corner, or as a whole

/// Hands over a drag that has begun here. The program gets a release of the button at once, since the real
/// one goes elsewhere.
bool takeDrag(const QWidget& window, Drag drag);

/// Brings the user to a window, whatever covers it and on whatever workspace it is.
void show(QWidget& window);

bool isButtonHeld(); ///< the left one, now. The program may have its release still to hear of.

} // namespace Brenlix::GUI::DESKTOP
