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
    m_shadowIndicator = addIndicatorRow(QT_TR_NOOP("Schattenwurf"));
    m_interpolationIndicator =
        addIndicatorRow(QT_TR_NOOP("Interpolation"), m_interpolationValueLabel = makeDescription());
    m_moveTextureIndicator = addIndicatorRow(QT_TR_NOOP("Texturen bei Bewegung"));
    m_diffuseTextureIndicator = addIndicatorRow(QT_TR_NOOP("Diffuse Texturen"));
    m_specularTextureIndicator = addIndicatorRow(QT_TR_NOOP("Glanz Texturen"));
    m_normalTextureIndicator = addIndicatorRow(QT_TR_NOOP("Normalen Texturen"));
    m_glowTextureIndicator = addIndicatorRow(QT_TR_NOOP("Glühende Texturen"));

    addSection(QT_TR_NOOP("Erweiterte Einstellungen"));
    m_ambientOcclusionButton = addSwitchRow(
        QT_TR_NOOP("Ambient Occlusion"), QT_TR_NOOP("Umgebungsschattierung"), &Page::toggleAmbientOcclusions);
    m_glowButton = addSwitchRow(QT_TR_NOOP("Glühende Texturen"),
                                QT_TR_NOOP("Glüh-Effekt bei selbstleuchtenden Texturen"), &Page::toggleGlow);
    m_automaticRenderButton = addSwitchRow(QT_TR_NOOP("Automatisch Neuzeichnen"),
                                           QT_TR_NOOP("Die 3D-Szene wird automatisch neu gezeichnet"),
                                           &Page::toggleAutomaticRendering);
    addRow(QT_TR_NOOP("Zeit bis Neuzeichnen"), {m_reRenderTimeSpinBox = makeNumberField(70, 99999, "ms")});
    connect(m_reRenderTimeSpinBox, qOverload<double>(&NumberField::valueChanged), this,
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
    m_qualitySlider = makeSlider("sld_graphic_quality", 2);
    addRow(QT_TR_NOOP("Grafik-Qualität"), {m_qualitySlider, makeNamed<QWidget>(this, {}, VALUE_WIDTH)});
    connect(m_qualitySlider, &QSlider::valueChanged, this, &GraphicOptionWidget::qualityChanged);

    m_antialiasingSlider = makeSlider("sld_antialiasing", 16);
    m_antialiasingValueLabel = makeDescription();
    m_antialiasingValueLabel->setFixedWidth(VALUE_WIDTH);
    m_antialiasingValueLabel->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    addRow(QT_TR_NOOP("Antialiasing (Kantenglättung)"), {m_antialiasingSlider, m_antialiasingValueLabel});
    connect(m_antialiasingSlider, &QSlider::valueChanged, this,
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
    QLabel* const words = makeDescription(description);
    button->setCaption(words);
    button->setCaption(addRow(caption, {button, nullptr, words}));
    return button;
}

void GraphicOptionWidget::updateLanguage() {
    OptionPage::updateLanguage();
    showFiltering();
}

void GraphicOptionWidget::setGraphicQualitySlider(int quality) {
    const QSignalBlocker quiet(m_qualitySlider);
    m_qualitySlider->setValue(quality);
}

void GraphicOptionWidget::setAntialiasingSliderValues(const std::set<int>& values, int selected) {
    m_antialiasingValues.assign(values.begin(), values.end());
    const int position =
        values.count(selected) ? int(std::distance(values.begin(), values.find(selected))) : 0;
    const QSignalBlocker quietSlider(m_antialiasingSlider), quietPage(this);
    m_antialiasingSlider->setRange(0, std::max(0, int(values.size()) - 1));
    m_antialiasingSlider->setEnabled(values.size() > 1);
    m_antialiasingSlider->setValue(position);
    handleAntialiasingValueChange(position);
}

void GraphicOptionWidget::setMaximumAntialiasing(int position) {
    m_antialiasingSlider->setMaximum(position);
}

void GraphicOptionWidget::handleAntialiasingValueChange(int position) {
    if (size_t(position) >= m_antialiasingValues.size()) return;
    const int samples = m_antialiasingValues[size_t(position)];
    m_antialiasingValueLabel->setText(QString::number(samples) + 'x');
    Q_EMIT antialiasingChanged(samples);
}

void GraphicOptionWidget::setAutomaticReRenderSlider(int milliseconds) {
    const QSignalBlocker quiet(m_reRenderTimeSpinBox);
    if (milliseconds >= 0 && milliseconds <= m_reRenderTimeSpinBox->maximum())
        m_reRenderTimeSpinBox->setValue(milliseconds);
}

void GraphicOptionWidget::setAutomaticRenderButton(bool checked) {
    m_automaticRenderButton->setChecked(checked);
}

void GraphicOptionWidget::setAmbientOcclusionButton(bool available, bool checked) {
    setSwitch(m_ambientOcclusionButton, available, checked);
}

void GraphicOptionWidget::setGlowButton(bool available, bool checked) {
    setSwitch(m_glowButton, available, checked);
}

void GraphicOptionWidget::setInterpolationLabelEnabled(E_GraphicTextureFiltering filtering) {
    if (filtering < E_GTF_NONE || filtering > E_GTF_ANISOTROPIC) return;
    m_filtering = filtering;
    showFiltering();
}

void GraphicOptionWidget::showFiltering() {
    const QString names[] = {{}, tr("Bilinear"), tr("Trilinear"), tr("Anisotrop")};
    m_interpolationIndicator->setEnabled(m_filtering != E_GTF_NONE);
    m_interpolationValueLabel->setText(names[m_filtering - E_GTF_NONE]);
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
