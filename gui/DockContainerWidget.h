#pragma once

#include <QDockWidget>
#include <map>

class QBoxLayout;
class QButtonGroup;
class QLayoutItem;

namespace Brenlix::GUI {

class PushButton;

/// A dock that holds pages under ids and shows one of them, below a bar with a button for each.
/// Where it has to choose a page by itself, it takes the first visible one in the order of the ids.
class DockContainerWidget : public QDockWidget {
    Q_OBJECT

public:
    explicit DockContainerWidget(QWidget* parent = nullptr, Qt::WindowFlags flags = {});

    /// The new page becomes the active one. Its button is named after the widget, so name that first.
    bool addWidget(const QString& id, QWidget* widget, bool deleteOnRemove, bool insertFirst,
                   const QString& toolTip);

    /// With its last page the container leaves the window manager.
    bool removeWidget(const QString& id);
    bool removeWidget(QWidget* widget) { return removeWidget(idOf(widget)); }

    void showWidget(const QString& id);
    void showWidget(QWidget* widget) { showWidget(idOf(widget)); }
    void showLastWidget();

    /// A page that isn't visible has no button and can't be shown.
    bool setWidgetVisible(const QString& id, bool visible);
    bool setWidgetVisible(QWidget* widget, bool visible) { return setWidgetVisible(idOf(widget), visible); }

    bool setWidgetButtonToolTip(const QString& id, const QString& toolTip);
    bool setWidgetButtonToolTip(QWidget* widget, const QString& toolTip) {
        return setWidgetButtonToolTip(idOf(widget), toolTip);
    }

    QWidget* getWidget(const QString& id) const;
    bool hasWidget(const QString& id) const { return m_pages.count(id) > 0; }
    bool hasWidget(QWidget* widget) const { return hasWidget(idOf(widget)); }
    PushButton* getButtonForWidget(const QString& id) const;
    PushButton* getButtonForWidget(QWidget* widget) const { return getButtonForWidget(idOf(widget)); }
    QWidget* getActiveWidget() const { return getWidget(m_activeId); }
    QWidget* getLastActiveWidget() const { return getWidget(m_lastActiveId); }
    QString getActiveWidgetId() const { return m_activeId; }
    QString getLastActiveWidgetId() const { return m_lastActiveId; }
    unsigned int getNumberOfWidgets() const { return unsigned(m_pages.size()); }

    /// The bar shows only while there is more than one page to choose from.
    void setButtonsBarVisible(bool visible);
    bool addButtonsBarSeparator(const QString& id, bool insertFirst);
    bool addButtonsBarSpacerItem(const QString& id, bool insertFirst);
    bool removeButtonsBarSeparator(const QString& id);
    bool removeButtonsBarSpacerItem(const QString& id);

Q_SIGNALS:
    void numberOfWidgetsChanged(uint num_widgets);
    void infoWidgetChanged(QString old_id, QString new_id);

protected:
    virtual void updateLanguage() {}
    void changeEvent(QEvent* event) override;
    void updateButtonsBar();

private:
    struct S_InfoWidget {
        QWidget* widget;
        PushButton* button;
        bool visible;
        bool deleteOnRemove;
    };

    QString idOf(const QWidget* widget) const; ///< empty when it is no page
    QString firstVisibleId() const;
    void replaceActivePage(); ///< which has been hidden or removed
    QWidget* makeSeparator();

    std::map<QString, S_InfoWidget> m_pages;
    QString m_activeId, m_lastActiveId;
    QWidget* m_buttonsBar;
    bool m_buttonsBarEnabled = false;
    QButtonGroup* m_buttons;
    QBoxLayout* m_buttonsLayout;
    QBoxLayout* m_contentLayout;
    std::map<QString, QLayoutItem*> m_spacers;
    std::map<QString, QWidget*> m_separators;
};

} // namespace Brenlix::GUI
