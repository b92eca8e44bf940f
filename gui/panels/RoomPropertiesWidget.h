#pragma once

#include "globals/units/MeasurementManager.h"
#include "gui/panels/BasePropertiesWidget.h"

class QLabel;

namespace Brenlix::GUI {

class LengthField;
class SwitchRow;

/// What holds for the whole floor plan: room height, wall thickness and baseboards. Lengths are in
/// centimetres.
class RoomPropertiesWidget : public BasePropertiesWidget {
    Q_OBJECT

public:
    explicit RoomPropertiesWidget(QWidget* parent);

    void setRoomHeightBounds(double minimum, double maximum);
    void setMinRoomHeight(double minimum) { setRoomHeightBounds(minimum, m_height.maximum); }
    void setMaxRoomHeight(double maximum) { setRoomHeightBounds(m_height.minimum, maximum); }

    void setWallStrengthBounds(double minimum, double maximum);
    void setMinWallStrength(double minimum) { setWallStrengthBounds(minimum, m_thickness.maximum); }
    void setMaxWallStrength(double maximum) { setWallStrengthBounds(m_thickness.minimum, maximum); }

protected:
    double getDefaultRoomHeight() const;
    double getDefaultWallStrength() const;
    bool getDisplayEndStrips() const;
    void setDefaultRoomHeight(double height);
    void setDefaultWallStrength(double thickness);
    void setDisplayEndStrips(bool shown);

    bool handlesOption(int option) const override;
    bool hasOptionFramedSignalSystem(int option) const override;
    void setOptionImpl(int option, const QString& id, const QVariant& value) override;
    void updateLanguage() override;

protected Q_SLOTS:
    void handleConstructionUnitChanged();
    void handleArrangementUnitChanged();

private:
    struct LengthRow {
        LengthField* field = nullptr;
        QLabel* range = nullptr;
        double minimum = 0, maximum = 0;
    };

    QLayout* makeLengthRow(LengthRow& row, int option, const char* caption);
    QWidget* makeBaseBoardRow();
    void refresh(const LengthRow& row, E_MeasurementUnit unit);

    LengthRow m_height, m_thickness;
    SwitchRow* m_baseBoards;
};

} // namespace Brenlix::GUI
