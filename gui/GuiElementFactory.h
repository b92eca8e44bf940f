#pragma once

#include <QKeySequence>
#include <QString>

class QAction;
class QActionGroup;
class QDockWidget;
class QObject;
class QWidget;

namespace Brenlix::GUI {

class DockContainerWidget;
class TitledToolBar;

/// Makes actions, tool bars and docks as the whole program has them. Each belongs to its parent.
class GuiElementFactory {
public:
    GuiElementFactory() = delete;

    static QAction* generateAction(QObject* parent, const QString& name, bool checkable, bool checked);
    static QAction* generateAction(QObject* parent, const QKeySequence& keys, const QString& name,
                                   bool checkable, bool checked);
    static QAction* generateAction(QObject* parent, const QKeySequence& keys, Qt::ShortcutContext context,
                                   const QString& name, bool checkable, bool checked);
    static QAction* generateAction(QObject* parent, QActionGroup* group, const QString& name, bool checkable,
                                   bool checked);
    static QAction* generateAction(QObject* parent, QActionGroup* group, const QKeySequence& keys,
                                   const QString& name, bool checkable, bool checked);
    static QAction* generateAction(QObject* parent, QActionGroup* group, const QKeySequence& keys,
                                   Qt::ShortcutContext context, const QString& name, bool checkable,
                                   bool checked);
    static QActionGroup* generateActionGroup(QObject* parent, bool exclusive, const QString& name);
    static QAction* generateSeparatorAction(QObject* parent, const QString& name);

    static TitledToolBar* generateTitledToolBar(QWidget* parent, Qt::ToolBarAreas areas, const QString& name);
    static QDockWidget* generateDockWidget(QWidget* parent, Qt::DockWidgetAreas areas);
    static DockContainerWidget* generateDockContainerWidget(QWidget* parent, bool showButtonsBar,
                                                            Qt::DockWidgetAreas areas, Qt::WindowFlags flags);

    /// Takes title bar and margins from a dock, which then can't be closed, moved or floated.
    static void makePlain(QDockWidget* dock);
};

} // namespace Brenlix::GUI
