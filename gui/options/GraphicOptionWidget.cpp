#include "gui/options/GraphicOptionWidget.h"

#include "gui/controls/NumberField.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <QSlider>

namespace Brenlix::GUI {

namespace {

void setSwitch(PushButton* button, bool available, bool checked) {
    button->setEnabled(available);
    button->setChecked(available && checked);
}

} // namespace

GraphicOptionWidget::GraphicOptionWidget(QWidget* parent) : OptionPage(parent) {
    using Page = GraphicOptionWidget;
    addQualitySection();

    addSection(QT_TR_NOOP("Verfügbare Optionen (Hardware + Darstellungs-Qualität)"));
    shadowIndicator = addIndicatorRow(QT_TR_NOOP("Schattenwurf"));
    interpolationIndicator =
        addIndicatorRow(QT_TR_NOOP("Interpolation"), interpolationValueLabel = makeDescription());
    moveTextureIndicator = addIndicatorRow(QT_TR_NOOP("Texturen bei Bewegung"));
    diffuseTextureIndicator = addIndicatorRow(QT_TR_NOOP("Diffuse Texturen"));
    specularTextureIndicator = addIndicatorRow(QT_TR_NOOP("Glanz Texturen"));
    normalTextureIndicator = addIndicatorRow(QT_TR_NOOP("Normalen Texturen"));
    glowTextureIndicator = addIndicatorRow(QT_TR_NOOP("Glühende Texturen"));

    addSection(QT_TR_NOOP("Erweiterte Einstellungen"));
    ambientOcclusionButton = addSwitchRow(
        QT_TR_NOOP("Ambient Occlusion"), QT_TR_NOOP("Umgebungsschattierung"), &Page::toggleAmbientOcclusions);
    glowButton = addSwitchRow(QT_TR_NOOP("Glühende Texturen"),
                              QT_TR_NOOP("Glüh-Effekt bei selbstleuchtenden Texturen"), &Page::toggleGlow);
    automaticRenderButton = addSwitchRow(QT_TR_NOOP("Automatisch Neuzeichnen"),
                                         QT_TR_NOOP("Die 3D-Szene wird automatisch neu gezeichnet"),
                                         &Page::toggleAutomaticRendering);
    addRow(QT_TR_NOOP("Zeit bis Neuzeichnen"), {reRenderTimeSpinBox = makeNumberField(70, 99999, "ms")});
    connect(reRenderTimeSpinBox, qOverload<double>(&NumberField::valueChanged), this,
            [this](double milliseconds) { Q_EMIT automaticRenderingTimeChanged(int(milliseconds)); });

    addMainButtons();
}

void GraphicOptionWidget::addQualitySection() {
    constexpr int VALUE_WIDTH = 40;
    const auto makeSlider = [this](const char* name, int maximum) {
        auto* const slider = makeNamed<QSlider>(this, name, 0, ROW_HEIGHT);
        slider->setOrientation(Qt::Horizontal);
        slider->setRange(0, maximum);
        slider->setPageStep(1);
        return slider;
    };
    addSection(QT_TR_NOOP("Darstellungs-Qualität"));
    qualitySlider = makeSlider("sld_graphic_quality", 2);
    addRow(QT_TR_NOOP("Grafik-Qualität"), {qualitySlider, makeNamed<QWidget>(this, {}, VALUE_WIDTH)});
    connect(qualitySlider, &QSlider::valueChanged, this, &GraphicOptionWidget::qualityChanged);

    antialiasingSlider = makeSlider("sld_antialiasing", 16);
    antialiasingValueLabel = makeDescription();
    antialiasingValueLabel->setFixedWidth(VALUE_WIDTH);
    antialiasingValueLabel->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    addRow(QT_TR_NOOP("Antialiasing (Kantenglättung)"), {antialiasingSlider, antialiasingValueLabel});
    connect(antialiasingSlider, &QSlider::valueChanged, this,
            &GraphicOptionWidget::handleAntialiasingValueChange);
}

QLabel* GraphicOptionWidget::addIndicatorRow(const char* caption, QLabel* description) {
    auto* const indicator = makeNamed<QLabel>(this, "lbl_on_off_option", 20, 20);
    if (description)
        addRow(caption, {indicator, makeNamed<QWidget>(this, {}, 30), description});
    else
        addRow(caption, {indicator});
    return indicator;
}

PushButton* GraphicOptionWidget::addSwitchRow(const char* caption, const char* description,
                                              void (GraphicOptionWidget::*signal)(bool)) {
    auto* const button = makeNamed<PushButton>(this, "btn_switch_toggle", 45, ROW_HEIGHT);
    button->setCheckable(true);
    button->setChecked(true);
    connect(button, &PushButton::clicked, this, signal);
    addRow(caption, {button, nullptr, makeDescription(description)});
    return button;
}

void GraphicOptionWidget::updateLanguage() {
    OptionPage::updateLanguage();
    showFiltering();
}

void GraphicOptionWidget::setGraphicQualitySlider(int quality) {
    const QSignalBlocker quiet(qualitySlider);
    qualitySlider->setValue(quality);
}

void GraphicOptionWidget::setAntialiasingSliderValues(const std::set<int>& values, int selected) {
    antialiasingValues.assign(values.begin(), values.end());
    const int position =
        values.count(selected) ? int(std::distance(values.begin(), values.find(selected))) : 0;
    const QSignalBlocker quietSlider(antialiasingSlider), quietPage(this);
    antialiasingSlider->setRange(0, std::max(0, int(values.size()) - 1));
    antialiasingSlider->setValue(position);
    handleAntialiasingValueChange(position);
}

void GraphicOptionWidget::setMaximumAntialiasing(int position) {
    antialiasingSlider->setMaximum(position);
}

void GraphicOptionWidget::handleAntialiasingValueChange(int position) {
    if (size_t(position) >= antialiasingValues.size()) return;
    const int samples = antialiasingValues[size_t(position)];
    antialiasingValueLabel->setText(QString::number(samples) + 'x');
    Q_EMIT antialiasingChanged(samples);
}

void GraphicOptionWidget::setAutomaticReRenderSlider(int milliseconds) {
    const QSignalBlocker quiet(reRenderTimeSpinBox);
    if (milliseconds >= 0 && milliseconds <= reRenderTimeSpinBox->maximum())
        reRenderTimeSpinBox->setValue(milliseconds);
}

void GraphicOptionWidget::setAutomaticRenderButton(bool checked) {
    automaticRenderButton->setChecked(checked);
}

void GraphicOptionWidget::setAmbientOcclusionButton(bool available, bool checked) {
    setSwitch(ambientOcclusionButton, available, checked);
}

void GraphicOptionWidget::setGlowButton(bool available, bool checked) {
    setSwitch(glowButton, available, checked);
}

void GraphicOptionWidget::setInterpolationLabelEnabled(E_GraphicTextureFiltering filtering) {
    if (filtering < E_GTF_NONE || filtering > E_GTF_ANISOTROPIC) return;
    m_filtering = filtering;
    showFiltering();
}

void GraphicOptionWidget::showFiltering() {
    const QString names[] = {{}, tr("Bilinear"), tr("Trilinear"), tr("Anisotrop")};
    interpolationIndicator->setEnabled(m_filtering != E_GTF_NONE);
    interpolationValueLabel->setText(names[m_filtering - E_GTF_NONE]);
}

void GraphicOptionWidget::setSaveChangesButtonEnable(bool enabled) {
    m_applyButton->setEnabled(enabled);
}

void GraphicOptionWidget::setResetButtonEnable(bool enabled) {
    m_discardButton->setEnabled(enabled);
}

void GraphicOptionWidget::setResetToDefaultsEnable(bool enabled) {
    m_defaultsButton->setEnabled(enabled);
}

} // namespace Brenlix::GUI
