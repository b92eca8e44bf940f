#include "gui/panels/ObjectPropertiesWidget.h"

#include "globals/units/decimalText.h"
#include "gui/controls/LengthField.h"
#include "gui/panels/propertyControls.h"

#include <QDial>
#include <QLabel>
#include <QLineEdit>
#include <cmath>

namespace Brenlix::GUI {

namespace {

constexpr int PAUSE_MS = 1000;

} // namespace

ObjectPropertiesWidget::ObjectPropertiesWidget(QWidget* parent) : BaseWidget(parent), m_gesture(PAUSE_MS) {
    connect(&m_gesture, &Gesture::started, this, &ObjectPropertiesWidget::changeStarted);
    connect(&m_gesture, &Gesture::finished, this, &ObjectPropertiesWidget::changeFinished);

    init();
    handleArrangementUnitChanged();
    connect(MeasurementManager::getInstance(), &MeasurementManager::arrangementMeasurementUnitChanged, this,
            &ObjectPropertiesWidget::handleArrangementUnitChanged);
}

// Size

void ObjectPropertiesWidget::setCurrentSize(const double& size, const E_AxisType& axis) {
    if (LengthField* const field = m_sizes.value(axis)) field->setLength(size);
}

unsigned int ObjectPropertiesWidget::getCurrentSize(const E_AxisType& axis) const {
    const LengthField* const field = m_sizes.value(axis);
    return field ? unsigned(field->getShownLength()) : 0;
}

void ObjectPropertiesWidget::setObjectScaleable(const bool& scaleable) {
    m_notScaleable->setHidden(scaleable);
    m_dimensionEditor->setHidden(!scaleable);
    enableDimensionWidget(scaleable);
}

void ObjectPropertiesWidget::setTransformUniform(const bool& uniform) {
    m_uniform->setChecked(uniform);
}

bool ObjectPropertiesWidget::transfromUniform() const {
    return m_uniform->isChecked();
}

void ObjectPropertiesWidget::enableDimensionWidget(const bool& enabled) {
    m_dimensionEditor->setEnabled(enabled);
}

// Rotation

void ObjectPropertiesWidget::setCurrentRotation(const double& degrees, const E_RotAxisType& axis) {
    const RotationControls controls = m_rotations.value(axis);
    if (!controls.field) return;
    constexpr long TENTHS_PER_TURN = 3600;
    const long tenths = (std::lround(degrees * 10) % TENTHS_PER_TURN + TENTHS_PER_TURN) % TENTHS_PER_TURN;
    controls.field->showValue(double(tenths) / 10);
    const QSignalBlocker quiet(controls.dial);
    controls.dial->setValue(int(tenths / 10));
}

int ObjectPropertiesWidget::getCurrentRotation(const E_RotAxisType& axis) const {
    const NumberField* const field = m_rotations.value(axis).field;
    return field ? int(field->value()) : 0;
}

void ObjectPropertiesWidget::setRotationAxisState(const E_RotAxisType& axis, const bool& enabled) {
    const RotationControls controls = m_rotations.value(axis);
    if (!controls.allowed) return;
    controls.allowed->setChecked(enabled);
    controls.dial->setEnabled(enabled);
    controls.field->setEnabled(enabled);
}

bool ObjectPropertiesWidget::getRotationAxisState(const E_RotAxisType& axis) const {
    const PushButton* const allowed = m_rotations.value(axis).allowed;
    return allowed && allowed->isChecked();
}

void ObjectPropertiesWidget::enableRotationWidget(const bool& enabled) {
    m_rotationBody->setEnabled(enabled);
}

// Position

void ObjectPropertiesWidget::setCurrentDistance(const double& distance, const E_DirectionType& direction) {
    if (LengthField* const field = m_distances.value(direction)) field->setLength(distance);
}

double ObjectPropertiesWidget::getCurrentDistance(const E_DirectionType& direction) const {
    const LengthField* const field = m_distances.value(direction);
    return field ? field->getShownLength() : -1;
}

void ObjectPropertiesWidget::setObjectSize(const double& first, const double& second) {
    m_objectSize->setText(describeArea(first, second));
}

void ObjectPropertiesWidget::setParentSize(const double& first, const double& second) {
    m_parentSize->setText(describeArea(first, second));
}

QString ObjectPropertiesWidget::describeArea(double first, double second) const {
    const MeasurementManager& measures = *MeasurementManager::getInstance();
    const auto number = [&](double length) {
        return decimalText(measures.toMeasurementUnit(E_MD_LINEAR, m_unit, length),
                           measures.getMeasurementUnitPrecision(E_MD_LINEAR, m_unit));
    };
    return number(first) + " x " + number(second) + ' ' +
           measures.getMeasurementUnitAbbrevation(E_MD_LINEAR, m_unit);
}

void ObjectPropertiesWidget::showDistance(const bool& shown) {
    m_parentDistance->setHidden(!shown);
}

void ObjectPropertiesWidget::showParentPosition(const bool& shown) {
    m_parentPosition->setHidden(!shown);
    for (QWidget* const button : qAsConst(m_alignButtons))
        button->setHidden(!shown);
}

void ObjectPropertiesWidget::setWallParent() {
    restyle(m_compass, objectName() + "-wid_wall_pos_edit");
}

void ObjectPropertiesWidget::setOtherParent() {
    restyle(m_compass, objectName() + "-wid_other_pos_edit");
}

void ObjectPropertiesWidget::enablePositionWidget(const bool& enabled) {
    m_positionBody->setEnabled(enabled);
}

// Properties

void ObjectPropertiesWidget::setCurrentObjectName(const QString& name) {
    if (name != m_name->text()) m_name->setText(name);
}

void ObjectPropertiesWidget::setParentName(const QString& name) {
    m_parentName->setText(name);
}

QString ObjectPropertiesWidget::getParentName() const {
    return m_parentName->text();
}

void ObjectPropertiesWidget::setChildObjects(const QString& text) {
    m_childObjects->setText(text);
}

// Edits

void ObjectPropertiesWidget::requestUpdate() {
    Q_EMIT widgetSetOption(E_OO_UPDATE, {}, {});
}

void ObjectPropertiesWidget::handleStopManipulation(QObject* control) {
    if (control != m_lastControl) m_gesture.finish();
    m_lastControl = control;
}

void ObjectPropertiesWidget::edit(QWidget* control, E_ObjectOption option, int which, const QVariant& value) {
    const bool hadFocus = control->hasFocus();
    handleStopManipulation(control);
    m_gesture.change(nullptr, [&] { Q_EMIT widgetSetOption(option, which, value); });
    // The application may have disabled the control for a moment, which takes the focus away.
    if (hadFocus) control->setFocus(Qt::OtherFocusReason);
}

PushButton* ObjectPropertiesWidget::makeChangeButton(const QString& name, const std::function<void()>& send) {
    auto* const button = makePictured<PushButton>(this, name);
    connect(button, &PushButton::pressed, this, [this, send] { m_gesture.once(send); });
    return button;
}

void ObjectPropertiesWidget::center(E_DirectionType direction, E_DirectionType opposite) {
    Q_EMIT widgetSetOption(
        E_OO_DISTANCE, int(direction),
        (m_distances.value(direction)->getLength() + m_distances.value(opposite)->getLength()) / 2);
}

void ObjectPropertiesWidget::handleArrangementUnitChanged() {
    constexpr double LIMIT = 10000; // in the unit, but no less than in centimetres
    const MeasurementManager& measures = *MeasurementManager::getInstance();
    m_unit = measures.getPrefferedArrangementUnit();
    const double limit = std::max(LIMIT, measures.fromMeasurementUnit(E_MD_LINEAR, m_unit, LIMIT));
    const auto setUp = [&](const auto& fields, double minimum) {
        for (LengthField* const field : fields) {
            field->setUnit(m_unit);
            field->setLengthRange(minimum, limit);
        }
    };
    setUp(m_sizes, 0);
    setUp(m_distances, -limit);
    requestUpdate();
}

} // namespace Brenlix::GUI
