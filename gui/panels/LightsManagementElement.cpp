#include "gui/panels/LightsManagementElement.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/layouts.h"

namespace Brenlix::GUI {

LightsManagementElement::LightsManagementElement(E_LightType type, QWidget* parent)
    : PushButton(parent),
      m_switch(makeNamed<PushButton>(this, type == SPOT ? "btn_light_spot_toggle" : "btn_light_omni_toggle",
                                     45, 26)),
      m_name(makeNamed<ElidedLabel>(this, "lbl_property_description", 155, 26)) {
    setObjectName("btn_light_element");
    setFixedHeight(27);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setCheckable(true);
    m_switch->setCheckable(true);
    m_switch->setChecked(true);
    // The skin knows the selected light's name by its being disabled. Clicks must get through all the same.
    m_name->setAttribute(Qt::WA_TransparentForMouseEvents);
    connect(this, &PushButton::toggled, m_name, &QLabel::setDisabled);
    connect(m_switch, &PushButton::clicked, this, &LightsManagementElement::lightSwitchToggleRequested);
    makeRow({m_switch, m_name, STRETCH}, this);
}

void LightsManagementElement::setLightName(const QString& name) {
    m_name->setText(name);
}

void LightsManagementElement::setSwitchChecked(bool on) {
    m_switch->setChecked(on);
}

bool LightsManagementElement::isSwitchChecked() const {
    return m_switch->isChecked();
}

} // namespace Brenlix::GUI
