#include "gui/panels/NoSelectionWidget.h"

#include "gui/controls/layouts.h"

#include <QLabel>

namespace Brenlix::GUI {

NoSelectionWidget::NoSelectionWidget(QWidget* parent) : BaseWidget(parent) {
    auto* const message = makeNamed<QLabel>(this, "lbl_property_no_selection");
    message->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    makeColumn({withText(message, QT_TR_NOOP("keine\nAuswahl\nvorhanden"))}, this);
}

} // namespace Brenlix::GUI
