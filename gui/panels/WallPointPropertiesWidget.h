#pragma once

#include "gui/panels/BasePropertiesWidget.h"

#include <QVector2D>

namespace Brenlix::GUI {

class PositionFields;

/// Where the selected wall point is, and the way to its neighbours.
class WallPointPropertiesWidget : public BasePropertiesWidget {
    Q_OBJECT

public:
    explicit WallPointPropertiesWidget(QWidget* parent);

    QVector2D getWallPointPosition() const; ///< as shown, in the construction unit
    void setWallPointPosition(const QVector2D& centimetres);

protected:
    bool handlesOption(int option) const override;
    bool hasOptionFramedSignalSystem(int option) const override;
    void setOptionImpl(int option, const QString& id, const QVariant& value) override;

protected Q_SLOTS:
    void handleConstructionUnitChanged();

private:
    PositionFields* const m_position;
};

} // namespace Brenlix::GUI
