#pragma once

#include "globals/options/GraphicOptions.h"
#include "gui/options/OptionPage.h"

#include <QLabel>
#include <set>

class QSlider;

namespace Brenlix::GUI {

/// The page for the quality of the picture, with lamps for what that quality switches on. It keeps no
/// option: the application fills it and hears of every change by the user. No setter emits a signal.
class GraphicOptionWidget : public OptionPage {
    Q_OBJECT

public:
    explicit GraphicOptionWidget(QWidget* parent = nullptr);

    void setGraphicQualitySlider(int quality); ///< 0 to 2

    /// The sample counts to choose from; the lowest is chosen when `selected` is none of them.
    void setAntialiasingSliderValues(const std::set<int>& values, int selected);
    void setMaximumAntialiasing(int position);

    void setAutomaticReRenderSlider(int milliseconds);
    void setAutomaticRenderButton(bool checked);
    void setAmbientOcclusionButton(bool available, bool checked);
    void setGlowButton(bool available, bool checked);

    void setShadowLabelEnabled(bool on) { m_shadowIndicator->setEnabled(on); }
    void setInterpolationLabelEnabled(E_GraphicTextureFiltering filtering);
    void setMoveTextureLabelEnabled(bool on) { m_moveTextureIndicator->setEnabled(on); }
    void setDiffuseTextureLabelEnabled(bool on) { m_diffuseTextureIndicator->setEnabled(on); }
    void setSpecularTextureLabelEnabled(bool on) { m_specularTextureIndicator->setEnabled(on); }
    void setNormalTextureLabelEnabled(bool on) { m_normalTextureIndicator->setEnabled(on); }
    void setGlowTextureLabelEnabled(bool on) { m_glowTextureIndicator->setEnabled(on); }

    void setSaveChangesButtonEnable(bool enabled);
    void setResetButtonEnable(bool enabled);
    void setResetToDefaultsEnable(bool enabled);

Q_SIGNALS:
    void qualityChanged(int quality);
    void antialiasingChanged(int aa_value); ///< samples per pixel
    void toggleAutomaticRendering(bool enable);
    void automaticRenderingTimeChanged(int time);
    void toggleAmbientOcclusions(bool enable);
    void toggleGlow(bool enable);

protected:
    void updateLanguage() override;

private:
    void addQualitySection();
    QLabel* addIndicatorRow(const char* caption, QLabel* description = nullptr);
    PushButton* addSwitchRow(const char* caption, const char* description,
                             void (GraphicOptionWidget::*signal)(bool));
    void handleAntialiasingValueChange(int position);
    void showFiltering();

    QSlider *m_qualitySlider, *m_antialiasingSlider;
    NumberField* m_reRenderTimeSpinBox;
    QLabel *m_antialiasingValueLabel, *m_interpolationValueLabel;
    QLabel *m_shadowIndicator, *m_interpolationIndicator, *m_moveTextureIndicator, *m_diffuseTextureIndicator;
    QLabel *m_specularTextureIndicator, *m_normalTextureIndicator, *m_glowTextureIndicator;
    PushButton *m_ambientOcclusionButton, *m_glowButton, *m_automaticRenderButton;
    std::vector<int> m_antialiasingValues; ///< of the slider's positions
    E_GraphicTextureFiltering m_filtering = E_GTF_NONE;
};

} // namespace Brenlix::GUI
