#pragma once

#include <QIcon>
#include <QImage>
#include <QPixmap>

namespace Brenlix::GUI {

/// The look of the program: colours, fonts and pictures, from the data file that the build makes of
/// `resources/skin/`. It knows widgets and actions by their object names. Until `load` has succeeded, every
/// picture is null and `apply` does nothing.
class Skin {
public:
    Skin() = delete;

    static QString fileName();

    /// With the program's own fonts. False when the file is missing or damaged. Once it is loaded, further
    /// calls have nothing to do.
    static bool load();

    /// To all windows, present and future.
    static void apply();

    static QPixmap splash();
    static QIcon programIcon();
    static QImage watermark(); ///< partly transparent

    /// For the action of that name, with its looks when checked and disabled; null when there is none.
    static QIcon icon(const QString& name);
};

} // namespace Brenlix::GUI
