#include "gui/ToolBar.h"

#include "gui/Skin.h"
#include "gui/WindowManager.h"
#include "gui/controls/layouts.h"

#include <QEvent>

namespace Brenlix::GUI {

namespace {

void explain(const QWidget* button) {
    if (!button->whatsThis().isEmpty())
        WindowManager::getInstance()->setStateMessage(E_ST_INFO, button->whatsThis(), 0);
}

} // namespace

ToolBar::ToolBar(const QString& title, QWidget* parent) : QToolBar(title, parent) {
    setMouseTracking(true);
}

void ToolBar::addAction(QAction* action) {
    if (action->icon().isNull()) action->setIcon(Skin::icon(action->objectName()));
    QWidget::addAction(action);
    QWidget* const button = widgetForAction(action);
    restyle(button, action->objectName());
    button->installEventFilter(this);
    connect(action, &QAction::changed, button, [button] {
        if (button->underMouse()) explain(button); // undo names its next step
    });
}

void ToolBar::addAction(QAction* action, QSize buttonSize) {
    addAction(action);
    widgetForAction(action)->setFixedSize(buttonSize);
}

void ToolBar::setRoom(int margin, int spacing) {
    m_margin = margin;
    layout()->setContentsMargins(margin, margin, margin, margin);
    layout()->setSpacing(m_spacing = spacing);
}

void ToolBar::changeEvent(QEvent* event) {
    QToolBar::changeEvent(event);
    if (event->type() == QEvent::StyleChange) setRoom(m_margin, m_spacing); // Qt has just put in its own
}

void ToolBar::setToolTipsVisible(bool visible) {
    m_toolTipsVisible = visible;
    updateLanguage();
}

void ToolBar::updateLanguage() {
    if (!m_toolTipsVisible) return;
    for (QAction* const action : actions())
        action->setToolTip(action->whatsThis().section("::", 0, 0));
}

bool ToolBar::eventFilter(QObject* watched, QEvent* event) {
    const auto* const button = qobject_cast<QWidget*>(watched);
    if (!button) return false;
    if (event->type() == QEvent::Enter) explain(button);
    if (event->type() == QEvent::Leave && !button->whatsThis().isEmpty())
        WindowManager::getInstance()->setStateMessage(E_ST_INFO, {}, WindowManager::CLEAR_NOW);
    return event->type() == QEvent::ToolTip && !m_toolTipsVisible;
}

} // namespace Brenlix::GUI
