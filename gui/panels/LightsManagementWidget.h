#pragma once

#include "gui/BaseWidget.h"

class QBoxLayout;

namespace Brenlix::GUI {

class LightsManagementElement;
class PushButton;

/// The upper half of the light panel: a row of buttons and the list. It knows nothing about the lights.
class LightsManagementWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit LightsManagementWidget(QWidget* parent = nullptr);

    void addLightElement(LightsManagementElement* entry, int place = -1); ///< -1: last
    void removeLightElement(LightsManagementElement* entry);              ///< the caller deletes it

    void setDeleteButtonEnabled(bool enabled);
    void setViewButtonsEnabled(bool enabled);      ///< the light objects and the camera
    void setLightDummyButtonChecked(bool checked); ///< a change is reported like the user's

Q_SIGNALS:
    void newPointLightRequested();
    void newSpotLightRequested();
    void deleteSelectedLightRequested();
    void toggleLightDummyRequested(bool show);
    void centerCameraToSelectedLightRequested();

private:
    PushButton* makeButton(const char* name, const char* toolTip,
                           void (LightsManagementWidget::*signal)() = {});

    PushButton *m_deleteButton, *m_dummyButton, *m_cameraButton;
    QBoxLayout* const m_entries;
};

} // namespace Brenlix::GUI
