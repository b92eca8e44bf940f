#pragma once

#include "globals/options/LightTypes.h"
#include "gui/controls/PushButton.h"

class QLabel;

namespace Brenlix::GUI {

/// One light in the list, with its name and its switch. It is checked while the light is selected.
class LightsManagementElement : public PushButton {
    Q_OBJECT
    Q_PROPERTY(bool oddRow MEMBER m_oddRow) // for the skin

public:
    LightsManagementElement(E_LightType type, QWidget* parent);

    void setLightName(const QString& name);
    void setSwitchChecked(bool on); ///< emits nothing
    bool isSwitchChecked() const;
    void setSelected(bool selected) { setChecked(selected); }
    void setOddRow(bool odd) { m_oddRow = odd; }

Q_SIGNALS:
    void lightSwitchToggleRequested(bool toogle);
    void lightNameChangeRequested(QString name);

protected:
    /// The second press would take the selection back that the first one has just made.
    void mouseDoubleClickEvent(QMouseEvent*) override {}

private:
    PushButton* const m_switch;
    QLabel* const m_name;
    bool m_oddRow = false;
};

} // namespace Brenlix::GUI
