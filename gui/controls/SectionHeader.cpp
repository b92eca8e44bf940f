#include "gui/controls/SectionHeader.h"

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

SectionHeader::SectionHeader(QWidget* parent, BaseWidget* body, bool open) : PushButton(parent) {
    setObjectName("btn_basewid_toggle");
    setFixedSize(240, 20);
    setCheckable(true);
    setChecked(open);
    QSizePolicy policy = body->sizePolicy();
    policy.setRetainSizeWhenHidden(true); // or the gap beside it would close with a jump
    body->setSizePolicy(policy);
    if (!open) {
        body->setMaximumHeight(0);
        body->hide();
    }
    connect(this, &PushButton::toggled, body, [body](bool opens) {
        body->changeSizeAnimated({body->maximumWidth(), opens ? body->sizeHint().height() : 0}, opens);
    });
}

} // namespace Brenlix::GUI
