#include "gui/controls/SwitchRow.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

namespace Brenlix::GUI {

SwitchRow::SwitchRow(QWidget* parent, bool on, int captionWidth)
    : QWidget(parent), m_caption(makeNamed<ElidedLabel>(this, "lbl_property_description", captionWidth, 26)),
      m_button(makeNamed<PushButton>(this, "btn_switch_toggle", 45, 26)) {
    m_button->setCheckable(true);
    m_button->setChecked(on);
    m_button->setCaption(m_caption);
    connect(m_button, &PushButton::clicked, this, &SwitchRow::switched);
    makeRow({m_caption, 5, m_button, STRETCH}, this);
}

bool SwitchRow::isOn() const {
    return m_button->isChecked();
}

void SwitchRow::setOn(bool on) {
    m_button->setChecked(on);
}

} // namespace Brenlix::GUI
