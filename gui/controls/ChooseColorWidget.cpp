#include "gui/controls/ChooseColorWidget.h"

#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/SliderRow.h"
#include "gui/controls/layouts.h"

#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QRegularExpressionValidator>
#include <QSlider>

namespace Brenlix::GUI {

namespace {

constexpr int MAX_HUE = 359, MAX_PERCENT = 100, MAX_CHANNEL = 255;

int channelOf(const SliderRow* row) {
    return int(row->value()) * MAX_CHANNEL / MAX_PERCENT;
}

/// Rounded, so that the row's own colour comes back as the same percentage.
int percentOf(int channel) {
    return qRound(double(channel) * MAX_PERCENT / MAX_CHANNEL);
}

void showGradient(SliderRow* row, const QColor& left, const QColor& right) {
    row->slider()->setStyleSheet(QString("background: qlineargradient(x1: 0, x2: 1, stop: 0 %1, stop: 1 %2);")
                                     .arg(left.name(), right.name()));
}

} // namespace

ChooseColorWidget::ChooseColorWidget(QWidget* parent) : BaseWidget(parent) {
    setObjectName("wid_color_choose");
    connect(&m_gesture, &Gesture::started, this, &ChooseColorWidget::changeStarted);
    connect(&m_gesture, &Gesture::finished, this, &ChooseColorWidget::changeFinished);

    const QString own = objectName();
    m_hue = addRow(own + "-lbl_hue", own + "-sld_hue", MAX_HUE, "°", QT_TR_NOOP("Farbe"));
    m_saturation =
        addRow(own + "-lbl_saturation", "sld_gradient_bg", MAX_PERCENT, "%", QT_TR_NOOP("Sättigung"));
    m_value = addRow(own + "-lbl_value", "sld_gradient_bg", MAX_PERCENT, "%", QT_TR_NOOP("Helligkeit"));

    m_swatch = makeNamed<QLabel>(this, "lbl_color_preview", 30, 25);
    m_hex = makeNamed<QLineEdit>(this, "edt_property_hidden", 0, 26);
    m_hex->setValidator(
        new QRegularExpressionValidator(QRegularExpression("([#]{0,1}[0-9A-Fa-f]{3}){1,2}"), m_hex));
    m_hex->installEventFilter(new InputFocusEventFilter(m_hex));
    m_hex->installEventFilter(this);
    connect(m_hex, &QLineEdit::textEdited, this, &ChooseColorWidget::handleEditValueChanged);
    connect(m_hex, &QLineEdit::editingFinished, m_hex, [this] {
        if (m_hex->hasFocus()) m_hex->selectAll(); // for the next colour
    });

    makeColumn({m_hue, m_saturation, m_value, makeRow({m_swatch, 10, m_hex, STRETCH})}, this);
    setColor(Qt::white);
}

SliderRow* ChooseColorWidget::addRow(const QString& icon, const QString& slider, int maximum,
                                     const QString& suffix, const char* toolTip) {
    auto* const row = new SliderRow(
        this, m_gesture, {icon, slider, 0, maximum, suffix, SliderRow::Precision::WHOLE, maximum == MAX_HUE});
    withToolTip(row->icon(), toolTip);
    connect(row, &SliderRow::changed, this, &ChooseColorWidget::handleRowChanged);
    return row;
}

void ChooseColorWidget::setColor(QColor color) {
    showInRows(color);
    refreshStyles(color);
    showCode(color);
}

QColor ChooseColorWidget::colorOfRows() const {
    return QColor::fromHsv(int(m_hue->value()), channelOf(m_saturation), channelOf(m_value));
}

void ChooseColorWidget::handleRowChanged() {
    const QColor color = colorOfRows();
    Q_EMIT colorChanged(color);
    refreshStyles(color);
    showCode(color);
}

void ChooseColorWidget::handleEditValueChanged(const QString& text) {
    const QColor color(text.contains('#') ? text : '#' + text);
    if (!color.isValid()) return;
    m_gesture.change(m_hex, [&] {
        m_validText = text;
        showInRows(color);
        Q_EMIT colorChanged(color);
        refreshStyles(color);
    });
}

void ChooseColorWidget::showInRows(const QColor& color) {
    m_hue->setValue(color.hsvHue()); // -1 for grey, which the row shows as 0
    m_saturation->setValue(percentOf(color.hsvSaturation()));
    m_value->setValue(percentOf(color.value()));
}

void ChooseColorWidget::showCode(const QColor& color) {
    const bool isSelected = m_hex->hasSelectedText() && m_hex->selectedText() == m_hex->text();
    m_hex->setText(m_validText = color.name());
    if (isSelected) m_hex->selectAll(); // it has just been entered, and undone
}

void ChooseColorWidget::refreshStyles(const QColor& color) {
    const int hue = int(m_hue->value()), saturation = channelOf(m_saturation), value = channelOf(m_value);
    showGradient(m_saturation, QColor::fromHsv(hue, 0, value), QColor::fromHsv(hue, MAX_CHANNEL, value));
    showGradient(m_value, QColor::fromHsv(hue, saturation, 0), QColor::fromHsv(hue, saturation, MAX_CHANNEL));
    m_swatch->setStyleSheet("background-color: " + color.name() + ";");
}

bool ChooseColorWidget::eventFilter(QObject*, QEvent* event) {
    const bool isReturn = event->type() == QEvent::KeyPress &&
                          static_cast<QKeyEvent*>(event)->matches(QKeySequence::InsertParagraphSeparator);
    if ((isReturn || event->type() == QEvent::FocusOut) && m_hex->text() != m_validText)
        m_hex->setText(m_validText);
    return false;
}

} // namespace Brenlix::GUI
