#pragma once

#include "app/BaseController.h"

#include <QMap>
#include <QUrl>

class QDockWidget;

namespace Brenlix::GUI {
class BrowserWidget;
}

namespace Brenlix {

/// The docks around the 3D view, which follow the working mode: its help on the left, its catalog below and
/// its panels on the right.
class DockController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void initScene() override;
    void projectReplaced() override;
    void updateLanguage() override;

    /// Shows a page of the right dock, if need be in another working mode. False when that can't be entered.
    static bool showPage(const QString& name);

private:
    QDockWidget* createWebDock(const char* name, Qt::DockWidgetArea side, GUI::BrowserWidget*& browser);
    static void clearInfoPages();

    void followMode();
    void showPanelsOfMode();
    void loadPagesOfMode();
    void showDocks();

    GUI::BrowserWidget* m_help = nullptr;
    GUI::BrowserWidget* m_catalog = nullptr;
    QDockWidget* m_catalogDock = nullptr;
    QMap<Qt::DockWidgetArea, bool> m_isUnfolded; ///< as the user wants it; true where nothing is said
};

} // namespace Brenlix
