#include "gui/panels/PositionFields.h"

#include "globals/settings/PresetManager.h"
#include "gui/controls/LengthField.h"
#include "gui/panels/propertyControls.h"

namespace Brenlix::GUI {

namespace {

LengthField* makeCoordinate(QWidget* parent, E_PresetValue minimum, E_PresetValue maximum) {
    auto* const field = makePropertyField<LengthField>(parent);
    field->setLengthRange(PresetManager::getPreset(minimum).toDouble(),
                          PresetManager::getPreset(maximum).toDouble());
    return field;
}

} // namespace

PositionFields::PositionFields(QWidget* parent, const QString& icon)
    : BaseWidget(parent), m_x(makeCoordinate(this, E_PV_MIN_CONSTRUCTION_X, E_PV_MAX_CONSTRUCTION_X)),
      m_y(makeCoordinate(this, E_PV_MIN_CONSTRUCTION_Y, E_PV_MAX_CONSTRUCTION_Y)) {
    const auto axis = [this](const char* text) {
        return withText(makeNamed<QLabel>(this, "lbl_property_description", 10, PROPERTY_ROW_HEIGHT), text);
    };
    makeRow({makePictured<QLabel>(this, icon), axis(QT_TR_NOOP("x")), m_x, 10, axis(QT_TR_NOOP("y")), m_y,
             STRETCH},
            this);
    // The other coordinate goes out as it is, not as it is shown, or the corner would leave its line.
    for (LengthField* const field : {m_x, m_y})
        connect(field, &LengthField::lengthEdited, this, [this] {
            Q_EMIT positionEdited(QVector2D(float(m_x->getLength()), float(m_y->getLength())));
        });
}

void PositionFields::setUnit(E_MeasurementUnit unit) {
    m_x->setUnit(unit);
    m_y->setUnit(unit);
}

void PositionFields::setPosition(const QVector2D& centimetres) {
    m_x->setLength(centimetres.x());
    m_y->setLength(centimetres.y());
}

QVector2D PositionFields::getShownPosition() const {
    return {float(m_x->value()), float(m_y->value())};
}

} // namespace Brenlix::GUI
