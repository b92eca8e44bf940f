#include "gui/panels/LightsManagementWidget.h"

#include "gui/controls/SectionHeader.h"
#include "gui/controls/layouts.h"
#include "gui/panels/LightsManagementElement.h"

namespace Brenlix::GUI {

LightsManagementWidget::LightsManagementWidget(QWidget* parent)
    : BaseWidget(parent), m_entries(makeColumn({})) {
    using List = LightsManagementWidget;
    setObjectName("wid_lights_management");
    auto* const body = makeNamed<BaseWidget>(this, objectName() + "-wid_lights_lst");
    SectionHeader* const header = withText(new SectionHeader(this, body), QT_TR_NOOP("Lichtquellen"));

    PushButton* const newPoint =
        makeButton("btn_light_omni_new", QT_TR_NOOP("Punktlicht hinzufügen"), &List::newPointLightRequested);
    PushButton* const newSpot =
        makeButton("btn_light_spot_new", QT_TR_NOOP("Spot hinzufügen"), &List::newSpotLightRequested);
    m_deleteButton = makeButton("btn_light_delete", QT_TR_NOOP("Lichtquelle löschen"),
                                &List::deleteSelectedLightRequested);
    m_dummyButton = makeButton("btn_light_dummy_toggle", QT_TR_NOOP("Lichtobjekte anzeigen und bewegen"));
    m_cameraButton = makeButton("btn_light_cam_center", QT_TR_NOOP("Kamera zum Lichtobjekt drehen"),
                                &List::centerCameraToSelectedLightRequested);
    m_dummyButton->setCheckable(true);
    m_dummyButton->setChecked(true);
    connect(m_dummyButton, &PushButton::toggled, this, &List::toggleLightDummyRequested);

    makeColumn(
        {makeRow({newPoint, newSpot, m_deleteButton, m_dummyButton, m_cameraButton, STRETCH}), m_entries},
        body);
    makeColumn({5, header, 5, body}, this);
}

PushButton* LightsManagementWidget::makeButton(const char* name, const char* toolTip,
                                               void (LightsManagementWidget::*signal)()) {
    auto* const button = withToolTip(makeNamed<PushButton>(this, name, 30, 25), toolTip);
    if (signal) connect(button, &PushButton::pressed, this, signal);
    return button;
}

void LightsManagementWidget::addLightElement(LightsManagementElement* entry, int place) {
    m_entries->insertWidget(place, entry);
}

void LightsManagementWidget::removeLightElement(LightsManagementElement* entry) {
    m_entries->removeWidget(entry);
}

void LightsManagementWidget::setDeleteButtonEnabled(bool enabled) {
    m_deleteButton->setEnabled(enabled);
}

void LightsManagementWidget::setViewButtonsEnabled(bool enabled) {
    m_dummyButton->setEnabled(enabled);
    m_cameraButton->setEnabled(enabled);
}

void LightsManagementWidget::setLightDummyButtonChecked(bool checked) {
    m_dummyButton->setChecked(checked);
}

} // namespace Brenlix::GUI
