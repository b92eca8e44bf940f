#include "workbench/floorconstruct/widgetStates.h"
#include "widgets/OverlayWidget.h"
#include "widgets/QuadWidget.h"
#include "workbench/floorconstruct/placement.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace WIDGETS;

namespace {

void update(const SmartPtr<Widget>& widget) {
    WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, false);
}

void update(const SmartPtr<OverlayWidget>& label) {
    WRAPPER::UpdateMapping::getInstance()->updateOverlayWidget(label, false, true, "");
}

template<typename W>
void changeState(const SmartPtr<W>& widget, E_WidgetState bit, bool set) {
    if (widget->hasState(bit) == set) return;
    if (set)
        widget->addState(bit);
    else
        widget->removeState(bit);
    update(widget);
}

} // namespace

void showState(const SmartPtr<Widget>& widget, E_WidgetState bit, bool set) {
    changeState(widget, bit, set);
}

void showState(const SmartPtr<OverlayWidget>& label, E_WidgetState bit, bool set) {
    changeState(label, bit, set);
}

void show(const SmartPtr<Widget>& widget, bool visible) {
    if (widget->getVisibility() == visible) return;
    widget->setVisibility(visible);
    update(widget);
}

void show(const SmartPtr<OverlayWidget>& label, bool visible) {
    if (label->isVisible() == visible) return;
    label->setVisible(visible);
    update(label);
}

void showOutline(const SmartPtr<QuadWidget>& widget, const BASE::BoundingBox2& shape) {
    resetPlacement(*widget);
    widget->setShape(shape);
    WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, true);
}

} // namespace Brenlix::FLOORCONSTRUCT
