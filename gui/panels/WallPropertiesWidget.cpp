#include "gui/panels/WallPropertiesWidget.h"

#include "globals/settings/PresetManager.h"
#include "gui/controls/LengthField.h"
#include "gui/panels/PositionFields.h"
#include "gui/panels/propertyControls.h"

#include <QButtonGroup>

namespace Brenlix::GUI {

WallPropertiesWidget::WallPropertiesWidget(QWidget* parent) : BasePropertiesWidget(parent) {
    makeColumn({makeReferenceRow(), makeAngleRow(), makeLengthRow(),
                m_position = new PositionFields(this, "lbl_wall_position"),
                makeStepRow(E_FO_CYCLE_WALL, QT_TR_NOOP("Vorherige"), QT_TR_NOOP("Nächste"))},
               this);
    connect(m_position, &PositionFields::positionEdited, this,
            [this](const QVector2D& position) { emitOption(E_FO_WALL_POSITION, {}, position); });

    setReferenceType(E_CER_CENTER);
    handleConstructionUnitChanged();
    connect(MeasurementManager::getInstance(), &MeasurementManager::constructionMeasurementUnitChanged, this,
            &WallPropertiesWidget::handleConstructionUnitChanged);
}

QLayout* WallPropertiesWidget::makeReferenceRow() {
    m_referenceButtons = new QButtonGroup(this);
    connect(m_referenceButtons, &QButtonGroup::idClicked, this, [this](int reference) {
        if (reference == m_referenceType) return;
        m_referenceType = E_ConstructEdgeReference(reference);
        emitOption(E_FO_WALL_REFERENCE, {}, reference);
    });
    const auto makeButton = [this](const char* name, E_ConstructEdgeReference reference) {
        auto* const button = makePictured<PushButton>(this, name);
        button->setCheckable(true);
        m_referenceButtons->addButton(button, reference);
        return button;
    };
    return makeRow({STRETCH, makeButton("btn_ref_left_wallpoint", E_CER_LEFT),
                    makeButton("btn_ref_wallcenter", E_CER_CENTER),
                    makeButton("btn_ref_right_wallpoint", E_CER_RIGHT), STRETCH});
}

QLayout* WallPropertiesWidget::makeAngleRow() {
    constexpr double TURN = 360;
    m_angle = makePropertyField<NumberField>(this);
    m_angle->setRange(-TURN, 2 * TURN);
    m_angle->setDecimals(1);
    m_angle->setSingleStep(0.5);
    m_angle->setUnitText("°");
    m_angle->setWrapping(true);
    connect(m_angle, qOverload<double>(&NumberField::valueChanged), this, [this](double typed) {
        const double angle = typed < 0 ? typed + TURN : typed >= TURN ? typed - TURN : typed;
        if (angle != typed) setAngle(angle);
        emitOption(E_FO_WALL_ANGLE, {}, angle);
    });

    QLabel* const range = makePropertyLabel(this, Qt::AlignRight);
    range->setText("0°-360°");
    return makeRow({makePictured<QLabel>(this, "lbl_wall_angle"), 10, m_angle, range, 5});
}

QLayout* WallPropertiesWidget::makeLengthRow() {
    const auto preset = [](E_PresetValue value) { return PresetManager::getPreset(value).toDouble(); };
    m_length = makePropertyField<LengthField>(this);
    m_length->setLengthRange(preset(E_PV_MIN_WALL_LENGTH),
                             preset(E_PV_MAX_CONSTRUCTION_X) - preset(E_PV_MIN_CONSTRUCTION_X));
    connect(m_length, &LengthField::lengthEdited, this,
            [this](double length) { emitOption(E_FO_WALL_LENGTH, {}, length); });

    m_lengthRange = makePropertyLabel(this, Qt::AlignRight);
    return makeRow({makePictured<QLabel>(this, "lbl_length_ruler"), 10, m_length, m_lengthRange, 5});
}

double WallPropertiesWidget::getAngle() const {
    return m_angle->value();
}

double WallPropertiesWidget::getLength() const {
    return m_length->value();
}

QVector2D WallPropertiesWidget::getRefPointPosition() const {
    return m_position->getShownPosition();
}

void WallPropertiesWidget::setAngle(double degrees) {
    m_angle->showValue(degrees);
}

void WallPropertiesWidget::setLength(double centimetres) {
    m_length->setLength(centimetres);
}

void WallPropertiesWidget::setRefPointPosition(const QVector2D& centimetres) {
    m_position->setPosition(centimetres);
}

void WallPropertiesWidget::setReferenceType(E_ConstructEdgeReference reference) {
    m_referenceType = reference;
    if (QAbstractButton* const button = m_referenceButtons->button(reference)) button->setChecked(true);
}

bool WallPropertiesWidget::handlesOption(int option) const {
    return option == E_FO_WALL_REFERENCE || hasOptionFramedSignalSystem(option);
}

bool WallPropertiesWidget::hasOptionFramedSignalSystem(int option) const {
    return option == E_FO_WALL_ANGLE || option == E_FO_WALL_LENGTH || option == E_FO_WALL_POSITION;
}

void WallPropertiesWidget::setOptionImpl(int option, const QString&, const QVariant& value) {
    if (option == E_FO_WALL_POSITION && value.userType() == QMetaType::QVector2D)
        setRefPointPosition(value.value<QVector2D>());
    if (!isNumber(value)) return;
    if (option == E_FO_WALL_ANGLE) setAngle(value.toDouble());
    if (option == E_FO_WALL_LENGTH) setLength(value.toDouble());
    if (option == E_FO_WALL_REFERENCE) setReferenceType(E_ConstructEdgeReference(value.toInt()));
}

void WallPropertiesWidget::handleConstructionUnitChanged() {
    const E_MeasurementUnit unit = MeasurementManager::getInstance()->getPrefferedConstructionUnit();
    m_length->setUnit(unit);
    m_position->setUnit(unit);
    WallPropertiesWidget::updateLanguage();
    emitOption(E_FO_UPDATE, {}, {});
}

void WallPropertiesWidget::updateLanguage() {
    m_lengthRange->setText(m_length->describeRange());
    m_referenceButtons->button(E_CER_LEFT)->setToolTip(tr("Vom linken Ende aus messen"));
    m_referenceButtons->button(E_CER_CENTER)->setToolTip(tr("Von der Mitte aus messen"));
    m_referenceButtons->button(E_CER_RIGHT)->setToolTip(tr("Vom rechten Ende aus messen"));
}

} // namespace Brenlix::GUI
