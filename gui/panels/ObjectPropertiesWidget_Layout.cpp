#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/LengthField.h"
#include "gui/controls/ScrollColumn.h"
#include "gui/controls/SectionHeader.h"
#include "gui/panels/ObjectPropertiesWidget.h"
#include "gui/panels/propertyControls.h"

#include <QDial>
#include <QLineEdit>
#include <array>

namespace Brenlix::GUI {

namespace {

constexpr int STRIP_WIDTH = 240, AXIS_FIELD_WIDTH = 75, COMPASS_FIELD_WIDTH = 66, GAP = 10;

/// The controls of the three axes side by side, each in the middle of its third.
QLayout* makeThirds(const std::array<Cell, 3>& cells, QWidget* owner = nullptr) {
    const auto& [first, second, third] = cells;
    return makeRow({STRETCH, first, STRETCH, STRETCH, second, STRETCH, STRETCH, third, STRETCH}, owner);
}

/// As wide as the pictures that the skin puts behind the strips, so that fields and pictures meet.
BaseWidget* makeBody(QWidget* parent, std::initializer_list<Cell> rows) {
    auto* const body = new BaseWidget(parent);
    makeColumn(rows, body)->setContentsMargins(0, 0, ScrollColumn::CONTENT_WIDTH - STRIP_WIDTH, GAP);
    return body;
}

} // namespace

void ObjectPropertiesWidget::init() {
    setObjectName("wid_object_settings");
    setFixedWidth(ScrollColumn::WIDTH);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Expanding);

    BaseWidget* const size = makeSizeBody();
    m_rotationBody = makeRotationBody();
    m_positionBody = makePositionBody();
    BaseWidget* const properties = makePropertiesBody();
    new ScrollColumn(this, {5, makeHeader(size, QT_TR_NOOP("Größe")), m_notScaleable, size,     //
                            makeHeader(m_rotationBody, QT_TR_NOOP("Drehen")), m_rotationBody,   //
                            makeHeader(m_positionBody, QT_TR_NOOP("Position")), m_positionBody, //
                            makeHeader(properties, QT_TR_NOOP("Eigenschaften"), false), properties});
}

QWidget* ObjectPropertiesWidget::makeHeader(BaseWidget* body, const char* title, bool open) {
    auto* const header = new SectionHeader(this, body, open);
    connect(header, &SectionHeader::clicked, this, [this, header] { handleStopManipulation(header); });
    return withText(header, title);
}

QLayout* ObjectPropertiesWidget::makeResetRow(E_ObjectOption option, const char* caption) {
    const auto reset = [this, option] { Q_EMIT widgetSetOption(option, {}, {}); };
    PushButton* const button = makeChangeButton("btn_reset_property", reset);
    QLabel* const words = withText(makePropertyLabel(this), caption);
    button->setCaption(words);
    return makeRow({button, words});
}

// Size

BaseWidget* ObjectPropertiesWidget::makeSizeBody() {
    m_notScaleable =
        makeNamed<QLabel>(this, objectName() + "-lbl_not_scaleable", ScrollColumn::CONTENT_WIDTH, 109);
    withText(m_notScaleable, QT_TR_NOOP("Objekt kann nicht\n skaliert werden"))
        ->setAlignment(Qt::AlignCenter);
    m_notScaleable->hide();

    m_uniform = makeNamed<PushButton>(this, objectName() + "-btn_uniform", 25, 25);
    m_uniform->setCheckable(true);
    m_uniform->setChecked(true);
    auto* const strip = makeNamed<BaseWidget>(this, objectName() + "-wid_dim_desc", STRIP_WIDTH, 30);
    makeRow({m_uniform}, strip)->setAlignment(Qt::AlignHCenter | Qt::AlignTop);

    m_dimensionEditor =
        makeBody(this, {strip,
                        makeThirds({makeSizeColumn(E_AT_WIDTH, QT_TR_NOOP("Breite")),
                                    makeSizeColumn(E_AT_HEIGHT, QT_TR_NOOP("Höhe")),
                                    makeSizeColumn(E_AT_DEPTH, QT_TR_NOOP("Tiefe"))}),
                        makeResetRow(E_OO_RESET_SIZE, QT_TR_NOOP("Originalgröße wiederherstellen"))});

    // Whether an object can be scaled and whether the section is folded each hide a widget of their own.
    auto* const body = new BaseWidget(this);
    makeColumn({m_dimensionEditor}, body);
    return body;
}

QLayout* ObjectPropertiesWidget::makeSizeColumn(E_AxisType axis, const char* title) {
    QLabel* const header = withText(makePropertyLabel(this, Qt::AlignHCenter), title);
    header->setFixedSize(AXIS_FIELD_WIDTH, 17);
    auto* const field = m_sizes[axis] = makePropertyField<LengthField>(this, AXIS_FIELD_WIDTH);
    connect(field, &LengthField::lengthEdited, this,
            [this, field, axis](double size) { edit(field, E_OO_SIZE, axis, size); });
    return makeColumn({header, field});
}

// Rotation

BaseWidget* ObjectPropertiesWidget::makeRotationBody() {
    auto* const dials = makeNamed<BaseWidget>(this, objectName() + "-wid_rot_dials", STRIP_WIDTH, 80);
    makeThirds({makeDial(E_RA_Z), makeDial(E_RA_Y), makeDial(E_RA_X)}, dials);
    return makeBody(
        this,
        {makeRow({makeAxisSwitch(E_RA_Z, "btn_toggle_z_axis", QT_TR_NOOP("Drehen")),
                  makeAxisSwitch(E_RA_Y, "btn_toggle_y_axis", QT_TR_NOOP("Kippen")),
                  makeAxisSwitch(E_RA_X, "btn_toggle_x_axis", QT_TR_NOOP("Rollen"))}),
         dials, makeThirds({makeRotationField(E_RA_Z), makeRotationField(E_RA_Y), makeRotationField(E_RA_X)}),
         makeResetRow(E_OO_RESET_ROTATION, QT_TR_NOOP("Alle Drehungen zurücksetzen"))});
}

QLayout* ObjectPropertiesWidget::makeAxisSwitch(E_RotAxisType axis, const char* name, const char* caption) {
    auto* const button = m_rotations[axis].allowed = makePictured<PushButton>(this, name);
    button->setCheckable(true);
    connect(button, &PushButton::clicked, this, [this, button, axis](bool allowed) {
        handleStopManipulation(button);
        Q_EMIT widgetSetOption(E_OO_ROTATION_AXIS, int(axis), allowed);
        setRotationAxisState(axis, allowed);
    });
    QLabel* const words = withText(makePropertyCaption(this, STRIP_WIDTH / 3 - button->width()), caption);
    button->setCaption(words);
    return makeRow({button, words});
}

QWidget* ObjectPropertiesWidget::makeDial(E_RotAxisType axis) {
    auto* const dial = m_rotations[axis].dial = makeNamed<QDial>(this, "dial_degree_property", 65, 65);
    dial->setWrapping(true);
    dial->setRange(0, 359);
    dial->setInvertedAppearance(axis == E_RA_Z); // it points where the object does, seen from above
    connect(dial, &QDial::valueChanged, this, [this, dial, axis](int degrees) {
        setCurrentRotation(degrees, axis);
        edit(dial, E_OO_ROTATION, axis, degrees);
    });
    return dial;
}

QWidget* ObjectPropertiesWidget::makeRotationField(E_RotAxisType axis) {
    auto* const field = m_rotations[axis].field = makePropertyField<NumberField>(this, AXIS_FIELD_WIDTH);
    field->setWrapping(true);
    field->setDecimals(1);
    field->setRange(0, 359.9);
    field->setSingleStep(0.5);
    field->setUnitText("°");
    connect(field, qOverload<double>(&NumberField::valueChanged), this, [this, field, axis](double degrees) {
        setCurrentRotation(degrees, axis);
        edit(field, E_OO_ROTATION, axis, degrees);
    });
    return field;
}

// Position

BaseWidget* ObjectPropertiesWidget::makePositionBody() {
    m_objectSize = makePropertyLabel(this, Qt::AlignRight);
    return makeBody(
        this, {m_parentPosition = makeParentPosition(),
               makeRow({withText(makePropertyCaption(this), QT_TR_NOOP("Benötigter Platz")), m_objectSize}),
               makePositionButtons(), m_parentDistance = makeParentDistance()});
}

QWidget* ObjectPropertiesWidget::makeParentPosition() {
    const auto field = [this](E_DirectionType direction) {
        return makeDistanceField(direction, COMPASS_FIELD_WIDTH);
    };
    m_compass = makeNamed<BaseWidget>(this, objectName() + "-wid_other_pos_edit", STRIP_WIDTH, 130);
    makeRow({18, field(E_DT_WEST), STRETCH,
             makeColumn({15, field(E_DT_NORTH), STRETCH, field(E_DT_SOUTH), 17}), STRETCH, field(E_DT_EAST),
             18},
            m_compass);

    m_parentSize = makePropertyLabel(this, Qt::AlignRight);
    auto* const area = new BaseWidget(this);
    makeColumn({makeRow({withText(makePropertyCaption(this), QT_TR_NOOP("Verfügbarer Platz")), m_parentSize}),
                m_compass},
               area);
    return area;
}

QLayout* ObjectPropertiesWidget::makePositionButtons() {
    const auto button = [this](const char* name, const char* toolTip, const std::function<void()>& send) {
        return withToolTip(makeChangeButton(objectName() + name, send), toolTip);
    };
    const auto snap = [this](E_DirectionType side) {
        return [this, side] { Q_EMIT widgetSetOption(E_OO_DISTANCE, int(side), 0); };
    };
    QBoxLayout* const row = makeRow({button("-btn_adjust_cam", QT_TR_NOOP("Kamera zum Objekt drehen"),
                                            [this] { Q_EMIT widgetSetOption(E_OO_CENTER_CAMERA, {}, {}); }),
                                     STRETCH});
    m_alignButtons = {button("-btn_maximize_y", QT_TR_NOOP("Vertikal zentrieren"),
                             [this] { center(E_DT_NORTH, E_DT_SOUTH); }),
                      button("-btn_maximize_x", QT_TR_NOOP("Horizontal zentrieren"),
                             [this] { center(E_DT_EAST, E_DT_WEST); }),
                      button("-btn_snap_north", QT_TR_NOOP("Oben ausrichten"), snap(E_DT_NORTH)),
                      button("-btn_snap_east", QT_TR_NOOP("Rechts ausrichten"), snap(E_DT_EAST)),
                      button("-btn_snap_south", QT_TR_NOOP("Unten ausrichten"), snap(E_DT_SOUTH)),
                      button("-btn_snap_west", QT_TR_NOOP("Links ausrichten"), snap(E_DT_WEST))};
    for (QWidget* const alignButton : qAsConst(m_alignButtons))
        row->addWidget(alignButton);
    return row;
}

QWidget* ObjectPropertiesWidget::makeParentDistance() {
    const auto reset = [this] { Q_EMIT widgetSetOption(E_OO_DISTANCE, int(E_DT_PARENT), 0); };
    auto* const area = new BaseWidget(this);
    makeColumn({makeNamed<QLabel>(this, "lbl_separator", 0, GAP),
                makeRow({withText(makePropertyCaption(this, 80), QT_TR_NOOP("Abstand")),
                         makeDistanceField(E_DT_PARENT, 80), STRETCH,
                         makeChangeButton("btn_reset_property", reset)})},
               area);
    return area;
}

QWidget* ObjectPropertiesWidget::makeDistanceField(E_DirectionType direction, int width) {
    auto* const field = m_distances[direction] = makePropertyField<LengthField>(this, width);
    connect(field, &LengthField::lengthEdited, this,
            [this, field, direction](double distance) { edit(field, E_OO_DISTANCE, direction, distance); });
    return field;
}

// Properties

BaseWidget* ObjectPropertiesWidget::makePropertiesBody() {
    m_name = makeNamed<QLineEdit>(this, "edt_property_hidden", 0, PROPERTY_ROW_HEIGHT);
    m_name->installEventFilter(new InputFocusEventFilter(m_name));
    // The gesture goes before the panel's fields, which lose the focus on their way out.
    connect(m_name, &QLineEdit::editingFinished, &m_gesture, [this] {
        handleStopManipulation(m_name);
        Q_EMIT widgetSetOption(E_OO_NAME, m_name->text(), {});
    });

    const auto row = [this](const char* caption, QWidget* value) {
        return makeRow({withText(makePropertyCaption(this, 100), caption), value});
    };
    return makeBody(this, {row(QT_TR_NOOP("Objektname"), m_name),
                           row(QT_TR_NOOP("Elternobjekt"), m_parentName = makePropertyLabel(this)),
                           row(QT_TR_NOOP("Kindobjekte"), m_childObjects = makePropertyLabel(this))});
}

} // namespace Brenlix::GUI
