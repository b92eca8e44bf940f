#include "gui/panels/WallPointPropertiesWidget.h"

#include "globals/options/FloorplanOptions.h"
#include "gui/controls/layouts.h"
#include "gui/panels/PositionFields.h"

namespace Brenlix::GUI {

WallPointPropertiesWidget::WallPointPropertiesWidget(QWidget* parent)
    : BasePropertiesWidget(parent), m_position(new PositionFields(this, "lbl_position")) {
    makeColumn(
        {m_position, makeStepRow(E_FO_CYCLE_WALL_POINT, QT_TR_NOOP("Vorheriger"), QT_TR_NOOP("Nächster"))},
        this);
    connect(m_position, &PositionFields::positionEdited, this,
            [this](const QVector2D& position) { emitOption(E_FO_WALL_POINT_POSITION, {}, position); });

    handleConstructionUnitChanged();
    connect(MeasurementManager::getInstance(), &MeasurementManager::constructionMeasurementUnitChanged, this,
            &WallPointPropertiesWidget::handleConstructionUnitChanged);
}

QVector2D WallPointPropertiesWidget::getWallPointPosition() const {
    return m_position->getShownPosition();
}

void WallPointPropertiesWidget::setWallPointPosition(const QVector2D& centimetres) {
    m_position->setPosition(centimetres);
}

bool WallPointPropertiesWidget::handlesOption(int option) const {
    return option == E_FO_WALL_POINT_POSITION;
}

bool WallPointPropertiesWidget::hasOptionFramedSignalSystem(int option) const {
    return handlesOption(option);
}

void WallPointPropertiesWidget::setOptionImpl(int, const QString&, const QVariant& value) {
    if (value.userType() == QMetaType::QVector2D) setWallPointPosition(value.value<QVector2D>());
}

void WallPointPropertiesWidget::handleConstructionUnitChanged() {
    m_position->setUnit(MeasurementManager::getInstance()->getPrefferedConstructionUnit());
    emitOption(E_FO_UPDATE, {}, {});
}

} // namespace Brenlix::GUI
