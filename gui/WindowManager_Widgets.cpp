#include "gui/WindowManager.h"

#include "globals/logging/logging.h"
#include "gui/BrowserWidget.h"
#include "gui/ToolBar.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainWindow.h"

#include <QDockWidget>

namespace Brenlix::GUI {

// Adding

bool WindowManager::addWidget(const QString& id, QWidget* widget, E_DisplayState state, E_DisplayArea area,
                              bool deleteOnRemove, bool activate) {
    if (!widget) return false;
    widget->hide();
    if (!accepts(widget, state, area)) return false;
    if (hasWidget(id)) {
        logError("There is allready a managed widget with that id. Can't add this widget.");
        return false;
    }

    if (!hasWidget(widget)) {
        if (auto* const browser = qobject_cast<BrowserWidget*>(widget)) watchBrowser(browser);
        if (auto* const dock = qobject_cast<QDockWidget*>(widget)) watchDock(dock);
        connect(widget, &QObject::destroyed, this, [this, widget] {
            while (const S_ManagedWidget* const orphan = recordOf(widget))
                forget(orphan);
        });
    }
    S_ManagedWidget& record =
        m_records.emplace_back(S_ManagedWidget{id, widget, nullptr, state, area, {}, deleteOnRemove});
    place(record);
    if (activate && record.isCentral()) {
        switchState(state);
        bringToFront(&record);
    }
    return true;
}

bool WindowManager::accepts(QWidget* widget, E_DisplayState state, E_DisplayArea area) const {
    if (state < E_DS_RENDERVIEW || state > E_DS_ALL || area < E_DA_MENU || area > E_DA_RIGHT_TOOLBAR)
        return false;
    if (area <= E_DA_COLUMN_1_HIDDEN) return state == E_DS_MANAGEMENTVIEW || state == E_DS_ALL;
    if (area <= E_DA_CENTRAL)
        return state == E_DS_WEBVIEW || (state == E_DS_RENDERVIEW && !m_renderView) ||
               (state == E_DS_MANAGEMENTVIEW && !m_managementView);
    if (area == E_DA_WINDOW) return true;
    if (area <= E_DA_RIGHT_DOCK) return qobject_cast<QDockWidget*>(widget);
    return qobject_cast<ToolBar*>(widget);
}

void WindowManager::place(S_ManagedWidget& record) {
    if (record.area == E_DA_MENU) {
        m_menuToolBar->addWidget(record.widget);
    } else if (record.area <= E_DA_COLUMN_1_HIDDEN) {
        placeInColumn(record);
    } else if (record.isCentral()) {
        placeInCenter(record);
    } else if (record.area == E_DA_WINDOW) {
        record.widget->setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint);
        record.widget->setVisible(isShownNow(record.state));
    } else if (isShownNow(record.state)) {
        record.isDock() ? dockNew(record) : addToolBar(record);
    } else {
        record.widget->setParent(m_mainWindow); // a later move would style anew all that is in it by then
    }
}

void WindowManager::placeInColumn(S_ManagedWidget& record) {
    const bool isSecond = record.area == E_DA_COLUMN_2;
    clearManagementView(isSecond ? E_MC_SECOND : E_MC_BOTH);
    (isSecond ? m_column2 : m_column1) = &record;
    m_managementLayout->addWidget(record.widget);
    record.widget->setVisible(record.area != E_DA_COLUMN_1_HIDDEN && record.state == m_state);
}

void WindowManager::placeInCenter(S_ManagedWidget& record) {
    record.widget->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    if (record.area == E_DA_CENTRAL) {
        if (qobject_cast<BrowserWidget*>(record.widget)) addWebPage(record);
        return;
    }
    const auto position = record.area == E_DA_CENTRAL_RIGHT_TAB ? MainMenu::E_TP_RIGHT : MainMenu::E_TP_LEFT;
    PushButton* const tab = record.button =
        titleBar()->addTab(asCaption(record.widget->windowTitle()), position);
    connect(tab, &PushButton::clicked, this,
            [this, tab, state = record.state] { buttonPressed(state, tab); });
}

// Removing

template<typename Predicate>
bool WindowManager::removeWidgetsIf(Predicate matches) {
    QStringList ids;
    for (const S_ManagedWidget& record : m_records)
        if (matches(record)) ids << record.id;
    bool removedOne = false;
    for (const QString& id : ids)
        removedOne |= removeWidget(id);
    return removedOne;
}

bool WindowManager::removeWidget(const QString& id) {
    return removeWidget(recordOf(id));
}

bool WindowManager::removeWidget(QWidget* widget, E_DisplayState state) {
    return removeWidgetsIf([&](const S_ManagedWidget& record) {
        return record.widget == widget && (state == E_DS_ALL || record.state == state);
    });
}

void WindowManager::clearManagementView(E_ManagementColum column) {
    if (column & E_MC_SECOND) removeWidget(m_column2);
    if (column & E_MC_FIRST) removeWidget(m_column1);
}

void WindowManager::resetBrowserWidgets() {
    removeWidgetsIf([](const S_ManagedWidget& record) { return record.state == E_DS_WEBVIEW; });
    getMainBrowserWidget()->loadStartSite();
}

bool WindowManager::removeWidget(S_ManagedWidget* record) {
    const S_ManagedWidget* const permanent[] = {nullptr, m_renderView, m_managementView, m_webView,
                                                m_mainBrowser};
    if (std::count(std::begin(permanent), std::end(permanent), record) || !yieldCenter(*record)) return false;

    QWidget* const widget = record->widget;
    const bool deletes = record->deleteOnRemove;
    if (qobject_cast<BrowserWidget*>(widget)) removeWebPage(*record);
    if (qobject_cast<ToolBar*>(widget)) storeToolBarGeometry(*record);
    takeOut(*record);
    m_managementLayout->removeWidget(widget);
    forget(record);

    if (!hasWidget(widget)) widget->disconnect(this);
    if (deletes) widget->deleteLater();
    updateDockAreaButtons();
    return true;
}

/// Makes another widget of the view the central one if this one is; false when there is no other.
bool WindowManager::yieldCenter(const S_ManagedWidget& record) {
    if (widgetOf(m_central) != record.widget) return true;
    const auto other = std::find_if(m_records.rbegin(), m_records.rend(), [&](const S_ManagedWidget& each) {
        return each.isCentral() && each.state == m_state && each.widget != record.widget;
    });
    if (other == m_records.rend()) return false;
    bringToFront(&*other);
    return true;
}

void WindowManager::forget(const S_ManagedWidget* record) {
    for (S_ManagedWidget** const role :
         {&m_column1, &m_column2, &m_central, &m_previousCentral, &m_currentWebTab})
        if (*role == record) *role = nullptr;
    if (titleBar()->removeTab(record->button)) record->button->deleteLater();
    m_records.remove_if([record](const S_ManagedWidget& each) { return &each == record; });
}

// Looking up

WindowManager::S_ManagedWidget* WindowManager::recordOf(const QString& id) const {
    for (S_ManagedWidget& record : m_records)
        if (record.id == id) return &record;
    return nullptr;
}

WindowManager::S_ManagedWidget* WindowManager::recordOf(const QWidget* widget) const {
    for (S_ManagedWidget& record : m_records)
        if (record.widget == widget) return &record;
    return nullptr;
}

std::vector<QWidget*> WindowManager::getAllWidgets(E_DisplayState state, E_DisplayArea area) const {
    std::vector<QWidget*> widgets;
    for (const S_ManagedWidget& record : m_records)
        if (record.state == state && record.area == area) widgets.push_back(record.widget);
    return widgets;
}

WindowManager::E_DisplayArea WindowManager::getAreaForWidget(QWidget* widget) const {
    return hasWidget(widget) ? recordOf(widget)->area : E_DA_NONE;
}

PushButton* WindowManager::getWidgetsButton(QWidget* widget) const {
    return hasWidget(widget) ? recordOf(widget)->button : nullptr;
}

PushButton* WindowManager::getWidgetsButton(const QString& id) const {
    return hasWidget(id) ? recordOf(id)->button : nullptr;
}

} // namespace Brenlix::GUI
