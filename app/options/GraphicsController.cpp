#include "app/options/GraphicsController.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "gui/options/GraphicOptionWidget.h"
#include "gui/widgetNames.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "workbench/WorkSpace.h"

#include <QMessageBox>

namespace Brenlix {

using GUI::GraphicOptionWidget;
using RENDERHOST::OgreWidget;
using ROZOZODOZERI::ApplicationStateHandler;

namespace {

/// The hardware test leaves its findings in the settings, to be read once.
QString takeFinding(const char* group, const char* key) {
    const QString finding = ConfigManager::getInstance()->getSetting(group, key).toString();
    ConfigManager::getInstance()->removeSetting(group, key);
    return finding;
}

} // namespace

GraphicsController::GraphicsController(QObject* parent)
    : BaseController(parent), m_device(OgreWidget::getGraphicsInfo().device),
      m_standard(GraphicSettings::standardFor(m_device)) {
    const auto support =
        ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->getGraphicsSupport(m_device);
    if (support != ApplicationStateHandler::E_GS_FULL) {
        m_standard.limitTo(support == ApplicationStateHandler::E_GS_LIMITED ? GraphicSettings::MEDIUM
                                                                            : GraphicSettings::LOW);
        m_isListedAsLimited = !GraphicSettings::areStoredFor(m_device);
    }

    m_started = GraphicSettings::load(m_device, m_standard);
    if (!takeFinding(FAILURES, HARDWARE_TEST).isEmpty()) {
        logWarning(
            "The previous start ended in the test of the graphics hardware. Using the lowest quality.");
        m_started.limitTo(GraphicSettings::LOW);
    }
    for (GraphicSettings* const settings : {&m_standard, &m_started})
        settings->samples = OgreWidget::samplesOnOffer(settings->samples);
    m_started.store(m_device);
    OgreWidget::setSamples(m_started.samples);
}

void GraphicsController::applyOptions() const {
    QMap<E_GraphicOption, QVariant> options = m_started.getOptions();
    QVariant& samples = options[E_GO_OFFSCREEN_AA];
    samples = std::min(samples.toInt(), OgreWidget::getGraphicsInfo().mostSamples);
    workSpace().setGraphicOptions(options);
    ConfigManager::getInstance()->setSetting(GRAPHIC_SETTINGS, HARDWARE_HASH, workSpace().getHardwareHash());
}

void GraphicsController::showHint() const {
    const QString support = takeFinding(HARDWARE_FINDINGS, LIMITED_SUPPORT);
    if (support.isEmpty() && !m_isListedAsLimited) return;
    GUI::WindowManager::showMessageBox(tr("Grafikkarte"),
                                       (support == "Low"
                                            ? tr("Ihre Grafikkarte erlaubt nur eine einfache Darstellung.")
                                            : tr("Ihre Grafikkarte unterstützt nicht alle Effekte.")) +
                                           ' ' + tr("Ein neuerer Grafiktreiber kann helfen."),
                                       E_LL_WARNING);
}

// The page

template<typename Value>
void GraphicsController::follow(void (GraphicOptionWidget::*signal)(Value), Value GraphicSettings::*setting) {
    connect(m_page, signal, this, [this, setting](Value value) {
        m_edited.*setting = value;
        enableButtons(true);
    });
}

void GraphicsController::initGui() {
    m_page = new GraphicOptionWidget(windowManager().getMainWidget());
    m_page->hide();
    enableButtons(false);
    const auto showStored = [this] { edit(GraphicSettings::load(m_device, m_standard), false); };
    connect(action(Actions::GRAPHICS), &QAction::triggered, this, [this, showStored] {
        if (!m_page->hasChanges()) showStored();
        showMenuPage(GUI::GRAPHIC_OPTIONS, m_page);
    });

    follow(&GraphicOptionWidget::antialiasingChanged, &GraphicSettings::samples);
    follow(&GraphicOptionWidget::toggleAutomaticRendering, &GraphicSettings::becomesStill);
    follow(&GraphicOptionWidget::automaticRenderingTimeChanged, &GraphicSettings::quietInterval);
    follow(&GraphicOptionWidget::toggleAmbientOcclusions, &GraphicSettings::ambientOcclusion);
    follow(&GraphicOptionWidget::toggleGlow, &GraphicSettings::glow);
    connect(m_page, &GraphicOptionWidget::qualityChanged, this, [this](int quality) {
        m_edited.quality = GraphicSettings::Quality(quality);
        showFeatures();
        enableButtons(true);
    });
    connect(m_page, &GraphicOptionWidget::saveChanges, this, &GraphicsController::saveChanges);
    connect(m_page, &GraphicOptionWidget::resetChanges, this, showStored);
    connect(m_page, &GraphicOptionWidget::resetSettingsToDefaults, this, [this] {
        edit(m_standard, true);
        saveChanges();
    });
}

void GraphicsController::edit(const GraphicSettings& settings, bool isChange) {
    m_edited = settings;
    std::set<int> sampleCounts{0, settings.samples};
    for (const QString& count : workSpace().getGraphicOptions().value(E_GO_AA_LIST).toStringList())
        sampleCounts.insert(count.toInt());

    m_page->setGraphicQualitySlider(settings.quality);
    m_page->setAntialiasingSliderValues(sampleCounts, settings.samples);
    m_page->setAutomaticRenderButton(settings.becomesStill);
    m_page->setAutomaticReRenderSlider(settings.quietInterval);
    showFeatures();
    enableButtons(isChange);
}

void GraphicsController::showFeatures() {
    // Only for the quality in use does the renderer know what the hardware makes of it.
    const QMap<E_GraphicOption, QVariant> options =
        m_edited.quality == m_started.quality ? workSpace().getGraphicOptions() : m_edited.getOptions();
    const auto has = [&options](E_GraphicOption option) { return options.value(option).toBool(); };
    m_page->setShadowLabelEnabled(has(E_GO_SHADOW));
    m_page->setInterpolationLabelEnabled(
        E_GraphicTextureFiltering(options.value(E_GO_INTERPOLATION).toInt()));
    m_page->setMoveTextureLabelEnabled(has(E_GO_MOVE_TEXTURE));
    m_page->setDiffuseTextureLabelEnabled(has(E_GO_DIFFUSE_TEXTURE));
    m_page->setSpecularTextureLabelEnabled(has(E_GO_SPECULAR_TEXTURE));
    m_page->setNormalTextureLabelEnabled(has(E_GO_NORMAL_TEXTURE));
    m_page->setGlowTextureLabelEnabled(has(E_GO_GLOW_TEXTURE));
    m_page->setAmbientOcclusionButton(has(E_GO_AO_TEXTURE), m_edited.ambientOcclusion);
    m_page->setGlowButton(has(E_GO_GLOW_TEXTURE), m_edited.glow);
}

void GraphicsController::enableButtons(bool enabled) {
    m_page->setSaveChangesButtonEnable(enabled);
    m_page->setResetButtonEnable(enabled);
}

void GraphicsController::saveChanges() {
    const GraphicSettings stored = GraphicSettings::load(m_device, m_standard);
    m_edited.store(m_device);
    enableButtons(false);
    workSpace().setGraphicOptions(m_edited.getInstantOptions());
    showChange();

    // Who has said no once isn't asked again at every other change.
    if (!m_edited.needsRestartAfter(m_started) || !m_edited.needsRestartAfter(stored)) return;
    const auto answer = QMessageBox::question(
        m_page, tr("Neustart"),
        tr("Qualität und Kantenglättung ändern sich erst nach einem Neustart. Soll das Programm jetzt neu "
           "gestartet werden?"),
        QMessageBox::Yes | QMessageBox::No, QMessageBox::Yes);
    if (answer == QMessageBox::Yes) Q_EMIT restartRequested();
}

} // namespace Brenlix
