#pragma once

#include <QToolBar>

namespace Brenlix::GUI {

/// A tool bar that explains its buttons from the `whatsThis` text of their actions, "title::hint": the title
/// is the tool tip, and both show in the status line while the mouse is over the button.
class ToolBar : public QToolBar {
    Q_OBJECT

public:
    explicit ToolBar(QWidget* parent = nullptr) : ToolBar({}, parent) {}
    explicit ToolBar(const QString& title, QWidget* parent = nullptr);

    /// The button takes the name of the action, and the action the icon that the skin has for that name.
    void addAction(QAction* action);
    void addAction(QAction* action, QSize buttonSize);

    /// The room around and between the buttons, whatever the style would choose.
    void setRoom(int margin, int spacing);

    void setToolTipsVisible(bool visible);

    /// Renews the tool tips; call it when the texts of the actions have changed.
    void updateLanguage();

protected:
    void changeEvent(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    int m_margin = 0, m_spacing = 0;
    bool m_toolTipsVisible = true;
};

} // namespace Brenlix::GUI
