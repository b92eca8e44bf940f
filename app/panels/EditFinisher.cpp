#include "app/panels/EditFinisher.h"

#include "gui/DockContainerWidget.h"
#include "gui/WindowManager.h"
#include "gui/controls/Gesture.h"
#include "gui/frame/KeyRouter.h"
#include "gui/frame/MainFrame.h"

#include <QApplication>

namespace Brenlix {

void EditFinisher::initGui() {
    qApp->installEventFilter(this);
    connect(&windowManager().getMainWidget()->keys(), &GUI::KeyRouter::commandPressed, this,
            &EditFinisher::finishAllEditing);
}

bool EditFinisher::eventFilter(QObject* watched, QEvent* event) {
    if (turnsAway(watched, *event)) finishAllEditing();
    return false;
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
