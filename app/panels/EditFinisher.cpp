#include "app/panels/EditFinisher.h"

#include "gui/DockContainerWidget.h"
#include "gui/WindowManager.h"
#include "gui/controls/Gesture.h"
#include "gui/controls/NumberField.h"
#include "gui/frame/KeyRouter.h"
#include "gui/frame/MainFrame.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"

#include <QApplication>
#include <QLineEdit>
#include <QMouseEvent>
#include <utility>

namespace Brenlix {

using WORKBENCH::WorkSpace;

namespace {

/// And neither entered nor refused yet.
bool isTyped(const QObject* field) {
    const auto* const number = qobject_cast<const GUI::NumberField*>(field);
    const auto* const text = qobject_cast<const QLineEdit*>(field);
    return number ? number->isTyped() : text && text->isModified();
}

} // namespace

void EditFinisher::initGui() {
    qApp->installEventFilter(this);
    connect(&windowManager().getMainWidget()->keys(), &GUI::KeyRouter::commandPressed, this,
            &EditFinisher::finishAllEditing);
}

bool EditFinisher::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::FocusOut && watched->isWidgetType()) // the style hears of it, too
        m_hasLeftTyping =
            isTyped(watched) && static_cast<QFocusEvent*>(event)->reason() == Qt::MouseFocusReason;
    const bool isClick = event->type() == QEvent::MouseButtonPress && watched->isWidgetType();
    const bool isSpent = isClick && std::exchange(m_hasLeftTyping, false) && wouldErase(watched, *event);
    if (turnsAway(watched, *event)) finishAllEditing();
    return isSpent;
}

bool EditFinisher::wouldErase(QObject* watched, const QEvent& event) {
    const WorkSpace::E_InputUsage tool = workSpace().getInputUsageHint();
    return watched == windowManager().getRenderWidget() &&
           static_cast<const QMouseEvent&>(event).button() == Qt::LeftButton &&
           (tool == WorkSpace::E_IU_DELETE_WALL_POINT || tool == WorkSpace::E_IU_DELETE_OBJECT ||
            tool == WorkSpace::E_IU_REMOVE_TEXTURE);
}

bool EditFinisher::turnsAway(QObject* watched, const QEvent& event) {
    if (event.type() != QEvent::MouseButtonPress || !watched->isWidgetType()) return false;
    const auto* const target = static_cast<const QWidget*>(watched);
    const QWidget* const panels = rightDock();
    // Most of the window has taken the focus by now, and so entered the field, but not ended its edit.
    return panels && (panels->isAncestorOf(QApplication::focusWidget()) || GUI::Gesture::isAnyOpen()) &&
           target->window() == panels->window() && !panels->isAncestorOf(target);
}

} // namespace Brenlix
