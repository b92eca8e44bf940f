#include "workbench/floorconstruct/panel/GuiStateDelegate.h"

#include "toolbox/EndstripHelper.h"

namespace Brenlix::FLOORCONSTRUCT {

void GuiStateDelegate::baseboardHeightChanged(float height) {
    send(E_FO_BASE_BOARD_HEIGHT, height);
    TOOLBOX::EndstripHelper::getInstance()->setEndstripHeight(height);
}

void GuiStateDelegate::basebaordThicknessChanged(float thickness) {
    send(E_FO_BASE_BOARD_THICKNESS, thickness);
    TOOLBOX::EndstripHelper::getInstance()->setEndstripStrength(thickness);
}

} // namespace Brenlix::FLOORCONSTRUCT
