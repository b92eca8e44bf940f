#include "app/window/DockController.h"

#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "rozozodozeri/WebWidget.h"
#include "workbench/WorkSpace.h"

namespace Brenlix {

using namespace GUI;
using ROZOZODOZERI::UrlManager;
using WORKBENCH::WorkSpace;

namespace {

constexpr int HELP_WIDTH = 220;
constexpr int CATALOG_HEIGHT = 245;

constexpr unsigned int PLAN = 1 << WorkSpace::E_WM_FLOORPLAN;
constexpr unsigned int SURFACES = 1 << WorkSpace::E_WM_WALLS_AND_FLOORS;
constexpr unsigned int OBJECTS = 1 << WorkSpace::E_WM_OBJECTS;

/// A mode begins with the first of its pages.
constexpr struct Page {
    const char* name;
    unsigned int modes;
    const char* toolTip;
} PAGES[] = {
    {FLOORPLAN_PAGE, PLAN, QT_TRANSLATE_NOOP("Brenlix::DockController", "Grundriss")},
    {OBJECT_PAGE, OBJECTS, QT_TRANSLATE_NOOP("Brenlix::DockController", "Objekteigenschaften")},
    {SUN_PAGE, SURFACES | OBJECTS, QT_TRANSLATE_NOOP("Brenlix::DockController", "Sonne und Umgebung")},
    {LIGHT_PAGE, SURFACES | OBJECTS, QT_TRANSLATE_NOOP("Brenlix::DockController", "Licht")},
    {OBJECT_INFO_PAGE, OBJECTS, QT_TRANSLATE_NOOP("Brenlix::DockController", "Informationen zum Objekt")},
    {MATERIAL_INFO_PAGE, SURFACES,
     QT_TRANSLATE_NOOP("Brenlix::DockController", "Informationen zum Material")},
};

constexpr std::pair<const char*, UrlManager::E_UrlType> INFO_PAGES[] = {
    {OBJECT_INFO_PAGE, UrlManager::E_UT_MODEL_PAGE},
    {MATERIAL_INFO_PAGE, UrlManager::E_UT_MATERIAL_PAGE},
};

} // namespace

void DockController::initGui() {
    WindowManager& window = windowManager();
    QDockWidget* const helpDock = createWebDock(LEFT_DOCK, Qt::LeftDockWidgetArea, m_help);
    helpDock->setFixedWidth(HELP_WIDTH);
    window.addWidget(LEFT_DOCK, helpDock, WindowManager::E_DS_RENDERVIEW, WindowManager::E_DA_LEFT_DOCK,
                     false, false);

    m_catalogDock = createWebDock(BOTTOM_DOCK, Qt::BottomDockWidgetArea, m_catalog);
    m_catalogDock->setFixedHeight(CATALOG_HEIGHT);

    QDockWidget* const panels = GuiElementFactory::generateDockContainerWidget(window.getMainWidget(), true,
                                                                               Qt::RightDockWidgetArea, {});
    panels->setObjectName(RIGHT_DOCK);
    window.addWidget(RIGHT_DOCK, panels, WindowManager::E_DS_RENDERVIEW, WindowManager::E_DA_RIGHT_DOCK,
                     false, false);

    connect(&window, &WindowManager::dockVisibilityChanged, this,
            [this](Qt::DockWidgetArea side, bool visible) { m_isUnfolded[side] = visible; });
    connect(&window, &WindowManager::displayStateChanged, this, &DockController::showDocks);
    connect(&workSpace(), &WorkSpace::workingModeChanged, this, &DockController::followMode);
}

QDockWidget* DockController::createWebDock(const char* name, Qt::DockWidgetArea side,
                                           BrowserWidget*& browser) {
    QDockWidget* const dock = GuiElementFactory::generateDockWidget(windowManager().getMainWidget(), side);
    dock->setObjectName(name);
    dock->setWidget(browser = new BrowserWidget(true, dock, QUrl()));
    dock->hide();
    return dock;
}

void DockController::initScene() {
    for (const auto& [name, type] : INFO_PAGES) { // behind the panels
        auto* const page = new BrowserWidget(true, rightDock(), QUrl());
        page->setObjectName(name);
        addPage(name, page);
    }
}

void DockController::projectReplaced() {
    clearInfoPages();
}

void DockController::clearInfoPages() {
    for (const auto& [name, type] : INFO_PAGES)
        static_cast<BrowserWidget*>(rightDock()->getWidget(name))
            ->getWebWidget()
            ->load(UrlManager::getInstance()->getUrl(type, {}));
}

void DockController::updateLanguage() {
    for (const Page& page : PAGES)
        rightDock()->setWidgetButtonToolTip(page.name, tr(page.toolTip));
    // A new language sends every browser to the portal.
    clearInfoPages();
    loadPagesOfMode();
}

void DockController::followMode() {
    showPanelsOfMode();
    loadPagesOfMode();
    if (workSpace().getWorkingMode() == WorkSpace::E_WM_FLOORPLAN)
        windowManager().removeWidget(BOTTOM_DOCK); // and with it the button that would unfold it
    else if (!windowManager().hasWidget(BOTTOM_DOCK))
        windowManager().addWidget(BOTTOM_DOCK, m_catalogDock, WindowManager::E_DS_RENDERVIEW,
                                  WindowManager::E_DA_BOTTOM_DOCK, false, false);
    showDocks();
}

void DockController::showPanelsOfMode() {
    const char* first = nullptr;
    for (const Page& page : PAGES) {
        const bool belongs = page.modes & (1 << workSpace().getWorkingMode());
        rightDock()->setWidgetVisible(page.name, belongs);
        if (belongs && !first) first = page.name;
    }
    rightDock()->showWidget(QString(first));
}

bool DockController::showPage(const QString& name) {
    const auto page =
        std::find_if(std::begin(PAGES), std::end(PAGES), [&](const Page& each) { return name == each.name; });
    if (page == std::end(PAGES) || !windowManager().switchState(WindowManager::E_DS_RENDERVIEW)) return false;
    const auto belongs = [page](WorkSpace::E_WorkingMode mode) { return page->modes & (1 << mode); };
    if (!belongs(workSpace().getWorkingMode()))
        workSpace().setWorkingMode(belongs(WorkSpace::E_WM_OBJECTS) ? WorkSpace::E_WM_OBJECTS
                                   : belongs(WorkSpace::E_WM_WALLS_AND_FLOORS)
                                       ? WorkSpace::E_WM_WALLS_AND_FLOORS
                                       : WorkSpace::E_WM_FLOORPLAN);
    if (!belongs(workSpace().getWorkingMode())) return false;
    windowManager().setDockPanelVisible(Qt::RightDockWidgetArea, true);
    rightDock()->showWidget(name);
    return true;
}

void DockController::loadPagesOfMode() {
    const WorkSpace::E_WorkingMode mode = workSpace().getWorkingMode();
    if (mode == WorkSpace::E_WM_NONE) return;
    const UrlManager& urls = *UrlManager::getInstance();
    m_help->getWebWidget()->load(urls.getUrl(UrlManager::E_UT_HELP, QString::number(mode)));
    if (mode == WorkSpace::E_WM_FLOORPLAN) return;
    m_catalog->getWebWidget()->load(urls.getUrl(mode == WorkSpace::E_WM_OBJECTS
                                                    ? UrlManager::E_UT_MODEL_CATALOG
                                                    : UrlManager::E_UT_MATERIAL_CATALOG));
}

void DockController::showDocks() {
    if (windowManager().getCurrentState() != WindowManager::E_DS_RENDERVIEW) return;
    for (const auto side : {Qt::LeftDockWidgetArea, Qt::BottomDockWidgetArea, Qt::RightDockWidgetArea})
        windowManager().setDockPanelVisible(side, m_isUnfolded.value(side, true));
}

} // namespace Brenlix
