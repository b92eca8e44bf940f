#include "gui/panels/RoomPropertiesWidget.h"

#include "globals/options/FloorplanOptions.h"
#include "gui/controls/LengthField.h"
#include "gui/controls/SwitchRow.h"
#include "gui/panels/propertyControls.h"

namespace Brenlix::GUI {

namespace {

constexpr int CAPTION_WIDTH = 80;

} // namespace

RoomPropertiesWidget::RoomPropertiesWidget(QWidget* parent) : BasePropertiesWidget(parent) {
    makeColumn({makeLengthRow(m_height, E_FO_ROOM_HEIGHT, QT_TR_NOOP("Raumhöhe")),
                makeLengthRow(m_thickness, E_FO_WALL_THICKNESS, QT_TR_NOOP("Wandstärke")),
                makeBaseBoardRow()},
               this);

    handleArrangementUnitChanged();
    handleConstructionUnitChanged();
    const MeasurementManager* const measures = MeasurementManager::getInstance();
    connect(measures, &MeasurementManager::arrangementMeasurementUnitChanged, this,
            &RoomPropertiesWidget::handleArrangementUnitChanged);
    connect(measures, &MeasurementManager::constructionMeasurementUnitChanged, this,
            &RoomPropertiesWidget::handleConstructionUnitChanged);
}

QLayout* RoomPropertiesWidget::makeLengthRow(LengthRow& row, int option, const char* caption) {
    row.field = makePropertyField<LengthField>(this);
    row.range = makePropertyLabel(this, Qt::AlignRight);
    connect(row.field, &LengthField::lengthEdited, this,
            [this, option](double length) { emitOption(option, {}, length); });
    return makeRow({withText(makePropertyCaption(this, CAPTION_WIDTH), caption), row.field, row.range, 5});
}

QWidget* RoomPropertiesWidget::makeBaseBoardRow() {
    m_baseBoards = new SwitchRow(this, true, CAPTION_WIDTH);
    withText(m_baseBoards->caption(), QT_TR_NOOP("Sockelleisten"));
    connect(m_baseBoards, &SwitchRow::switched, this,
            [this](bool shown) { emitOption(E_FO_BASE_BOARDS_ENABLED, {}, shown); });
    return m_baseBoards;
}

void RoomPropertiesWidget::setRoomHeightBounds(double minimum, double maximum) {
    m_height.minimum = minimum;
    m_height.maximum = maximum;
    handleConstructionUnitChanged();
}

void RoomPropertiesWidget::setWallStrengthBounds(double minimum, double maximum) {
    m_thickness.minimum = minimum;
    m_thickness.maximum = maximum;
    handleArrangementUnitChanged();
}

double RoomPropertiesWidget::getDefaultRoomHeight() const {
    return m_height.field->getLength();
}

double RoomPropertiesWidget::getDefaultWallStrength() const {
    return m_thickness.field->getLength();
}

bool RoomPropertiesWidget::getDisplayEndStrips() const {
    return m_baseBoards->isOn();
}

void RoomPropertiesWidget::setDefaultRoomHeight(double height) {
    m_height.field->setLength(height);
}

void RoomPropertiesWidget::setDefaultWallStrength(double thickness) {
    m_thickness.field->setLength(thickness);
}

void RoomPropertiesWidget::setDisplayEndStrips(bool shown) {
    m_baseBoards->setOn(shown);
}

bool RoomPropertiesWidget::handlesOption(int option) const {
    return option == E_FO_ROOM_HEIGHT || option == E_FO_WALL_THICKNESS || option == E_FO_BASE_BOARDS_ENABLED;
}

bool RoomPropertiesWidget::hasOptionFramedSignalSystem(int option) const {
    return handlesOption(option);
}

void RoomPropertiesWidget::setOptionImpl(int option, const QString&, const QVariant& value) {
    if (option == E_FO_ROOM_HEIGHT && isNumber(value)) setDefaultRoomHeight(value.toDouble());
    if (option == E_FO_WALL_THICKNESS && isNumber(value)) setDefaultWallStrength(value.toDouble());
    if (option == E_FO_BASE_BOARDS_ENABLED) setDisplayEndStrips(value.toBool());
}

void RoomPropertiesWidget::handleConstructionUnitChanged() {
    refresh(m_height, MeasurementManager::getInstance()->getPrefferedConstructionUnit());
}

void RoomPropertiesWidget::handleArrangementUnitChanged() {
    refresh(m_thickness, MeasurementManager::getInstance()->getPrefferedArrangementUnit());
}

void RoomPropertiesWidget::refresh(const LengthRow& row, E_MeasurementUnit unit) {
    row.field->setUnit(unit);
    row.field->setLengthRange(row.minimum, row.maximum);
    RoomPropertiesWidget::updateLanguage();
    emitOption(E_FO_UPDATE, {}, {});
}

void RoomPropertiesWidget::updateLanguage() {
    for (const LengthRow* const row : {&m_height, &m_thickness})
        row->range->setText(row->field->describeRange());
}

} // namespace Brenlix::GUI
