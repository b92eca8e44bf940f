#pragma once

#include "globals/units/MeasurementManager.h"
#include "gui/BaseWidget.h"

#include <QVector2D>

namespace Brenlix::GUI {

class LengthField;

/// The row with the x and y of a point in the construction area.
class PositionFields : public BaseWidget {
    Q_OBJECT

public:
    /// `icon` is the skin's name for the picture in front.
    PositionFields(QWidget* parent, const QString& icon);

    void setUnit(E_MeasurementUnit unit);
    void setPosition(const QVector2D& centimetres);
    QVector2D getShownPosition() const; ///< in the unit

Q_SIGNALS:
    void positionEdited(const QVector2D& centimetres);

private:
    LengthField *const m_x, *const m_y;
};

} // namespace Brenlix::GUI
