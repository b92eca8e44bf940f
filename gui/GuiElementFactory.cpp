#include "gui/GuiElementFactory.h"

#include "gui/DockContainerWidget.h"
#include "gui/TitledToolBar.h"

#include <QAction>
#include <QLayout>

namespace Brenlix::GUI {

QAction* GuiElementFactory::generateAction(QObject* parent, const QString& name, bool checkable,
                                           bool checked) {
    auto* const action = new QAction(parent);
    action->setObjectName(name);
    action->setCheckable(checkable);
    action->setChecked(checkable && checked);
    return action;
}

QAction* GuiElementFactory::generateAction(QObject* parent, const QKeySequence& keys, const QString& name,
                                           bool checkable, bool checked) {
    return generateAction(parent, keys, Qt::WindowShortcut, name, checkable, checked);
}

QAction* GuiElementFactory::generateAction(QObject* parent, const QKeySequence& keys,
                                           Qt::ShortcutContext context, const QString& name, bool checkable,
                                           bool checked) {
    QAction* const action = generateAction(parent, name, checkable, checked);
    action->setShortcut(keys);
    action->setShortcutContext(context);
    return action;
}

QAction* GuiElementFactory::generateAction(QObject* parent, QActionGroup* group, const QString& name,
                                           bool checkable, bool checked) {
    return group->addAction(generateAction(parent, name, checkable, checked));
}

QAction* GuiElementFactory::generateAction(QObject* parent, QActionGroup* group, const QKeySequence& keys,
                                           const QString& name, bool checkable, bool checked) {
    return group->addAction(generateAction(parent, keys, name, checkable, checked));
}

QAction* GuiElementFactory::generateAction(QObject* parent, QActionGroup* group, const QKeySequence& keys,
                                           Qt::ShortcutContext context, const QString& name, bool checkable,
                                           bool checked) {
    return group->addAction(generateAction(parent, keys, context, name, checkable, checked));
}

QActionGroup* GuiElementFactory::generateActionGroup(QObject* parent, bool exclusive, const QString& name) {
    auto* const group = new QActionGroup(parent);
    group->setObjectName(name);
    group->setExclusive(exclusive);
    return group;
}

QAction* GuiElementFactory::generateSeparatorAction(QObject* parent, const QString& name) {
    QAction* const action = generateAction(parent, name, false, false);
    action->setSeparator(true);
    return action;
}

TitledToolBar* GuiElementFactory::generateTitledToolBar(QWidget* parent, Qt::ToolBarAreas areas,
                                                        const QString& name) {
    auto* const bar = new TitledToolBar(parent);
    bar->setAllowedAreas(areas);
    bar->setMovable(false);
    bar->setObjectName(name);
    return bar;
}

QDockWidget* GuiElementFactory::generateDockWidget(QWidget* parent, Qt::DockWidgetAreas areas) {
    auto* const dock = new QDockWidget(parent);
    makePlain(dock);
    dock->setAllowedAreas(areas);
    return dock;
}

DockContainerWidget* GuiElementFactory::generateDockContainerWidget(QWidget* parent, bool showButtonsBar,
                                                                    Qt::DockWidgetAreas areas,
                                                                    Qt::WindowFlags flags) {
    constexpr QSize SMALLEST(266, 245);
    auto* const dock = new DockContainerWidget(parent, flags);
    dock->setButtonsBarVisible(showButtonsBar);
    dock->setAllowedAreas(areas);
    dock->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    dock->setMinimumSize(SMALLEST);
    const bool stands = areas & (Qt::LeftDockWidgetArea | Qt::RightDockWidgetArea);
    const bool lies = areas & (Qt::TopDockWidgetArea | Qt::BottomDockWidgetArea);
    if (stands && !lies) dock->setFixedWidth(SMALLEST.width());
    if (lies && !stands) dock->setFixedHeight(SMALLEST.height());
    return dock;
}

void GuiElementFactory::makePlain(QDockWidget* dock) {
    dock->layout()->setContentsMargins(0, 0, 0, 0);
    dock->setFeatures(QDockWidget::NoDockWidgetFeatures);
    auto* const noTitle = new QWidget(dock);
    noTitle->setFixedHeight(0);
    new QHBoxLayout(noTitle); // without a layout it has no size hint, and the dock a negative minimum
    noTitle->layout()->setContentsMargins(0, 0, 0, 0);
    dock->setTitleBarWidget(noTitle);
}

} // namespace Brenlix::GUI
