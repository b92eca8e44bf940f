#pragma once

#include "globals/options/FloorplanOptions.h"
#include "gui/panels/BasePropertiesWidget.h"

#include <QVector2D>

class QButtonGroup;
class QLabel;

namespace Brenlix::GUI {

class LengthField;
class NumberField;
class PositionFields;

/// The selected wall: the point that it is measured from, its angle, length and place, and the way to its
/// neighbours.
class WallPropertiesWidget : public BasePropertiesWidget {
    Q_OBJECT

public:
    explicit WallPropertiesWidget(QWidget* parent);

    double getAngle() const;
    double getLength() const;              ///< as shown, in the construction unit
    QVector2D getRefPointPosition() const; ///< as shown, in the construction unit
    E_ConstructEdgeReference getReferenceType() const { return m_referenceType; }

    void setAngle(double degrees);
    void setLength(double centimetres);
    void setRefPointPosition(const QVector2D& centimetres);
    void setReferenceType(E_ConstructEdgeReference reference);

protected:
    bool handlesOption(int option) const override;
    bool hasOptionFramedSignalSystem(int option) const override;
    void setOptionImpl(int option, const QString& id, const QVariant& value) override;
    void updateLanguage() override;

protected Q_SLOTS:
    void handleConstructionUnitChanged();

private:
    QLayout* makeReferenceRow();
    QLayout* makeAngleRow();
    QLayout* makeLengthRow();

    QButtonGroup* m_referenceButtons;
    NumberField* m_angle;
    LengthField* m_length;
    QLabel* m_lengthRange;
    PositionFields* m_position;
    E_ConstructEdgeReference m_referenceType = E_CER_CENTER;
};

} // namespace Brenlix::GUI
