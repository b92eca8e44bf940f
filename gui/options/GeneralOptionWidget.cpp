#include "gui/options/GeneralOptionWidget.h"

#include "globals/units/decimalText.h"
#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/NumberField.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <QComboBox>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QStyledItemDelegate>

namespace Brenlix::GUI {

namespace {

constexpr int AS_CONSTRUCTION = -1, MOST_MEGABYTES = 10000;

void selectQuietly(QComboBox* box, int data) {
    const QSignalBlocker quiet(box);
    box->setCurrentIndex(box->findData(data));
}

void setQuietly(QLineEdit* field, const QString& text) {
    const QSignalBlocker quiet(field);
    field->setText(text);
}

} // namespace

GeneralOptionWidget::GeneralOptionWidget(QWidget* parent) : OptionPage(parent) {
    using Page = GeneralOptionWidget;
    addSection(QT_TR_NOOP("Maßeinheiten"));
    m_constructionUnit = addUnitRow(QT_TR_NOOP("Grundriss"), false);
    m_arrangementUnit = addUnitRow(QT_TR_NOOP("Objekte"), true);

    addSection(QT_TR_NOOP("Cache für Web-Inhalte"));
    addRow(QT_TR_NOOP("Maximale Cache Größe"),
           {m_maxWebCacheSize = makeNumberField(80, MOST_MEGABYTES, "MB")});
    connect(m_maxWebCacheSize, &NumberField::textChanged, this, &Page::handleOptionChanged);
    m_webCacheSize = addCacheRow(QT_TR_NOOP("Browser"), QT_TR_NOOP("Cache löschen"), &Page::clearCache);
    m_cookiesSize = addCacheRow(QT_TR_NOOP("Cookies"), QT_TR_NOOP("Daten löschen"), &Page::clearCookies);
    m_autoCompletionSize = addCacheRow(QT_TR_NOOP("Autovervollständigung"), QT_TR_NOOP("Daten löschen"),
                                       &Page::clearAutoCompInfo);

    addSection(QT_TR_NOOP("Cache für Anwendungs-Daten"));
    m_modelsSize = addCacheRow(QT_TR_NOOP("Objekt-Daten"), QT_TR_NOOP("Objekte löschen"), &Page::clearModels);
    m_materialsSize =
        addCacheRow(QT_TR_NOOP("Textur-Daten"), QT_TR_NOOP("Texturen löschen"), &Page::clearMaterials);
    m_logsSize = addCacheRow(QT_TR_NOOP("Log-Dateien"), QT_TR_NOOP("Logdateien löschen"), &Page::clearLogs);
    m_appCachePath = addFolderRow(QT_TR_NOOP("Anwendungs-Cache"),
                                  QT_TR_NOOP("Verzeichnis zum Speichern der Daten für die Anwendung"));

    addSection(QT_TR_NOOP("Eigene Raumbilder"));
    m_screenshotPath = addFolderRow(QT_TR_NOOP("Bilder-Verzeichnis"),
                                    QT_TR_NOOP("Verzeichnis zum Speichern von Screenshots"));

    addMainButtons();
    setResetButtonEnabled(false);
}

QComboBox* GeneralOptionWidget::addUnitRow(const char* caption, bool mayFollow) {
    auto* const box = makeNamed<QComboBox>(this, "cbb_property", 135, ROW_HEIGHT);
    box->setItemDelegate(new QStyledItemDelegate(box)); // the usual one ignores the skin
    if (mayFollow) box->addItem({}, AS_CONSTRUCTION);
    MeasurementManager::getInstance()->fillMeasurementComboBox(box);
    connect(box, qOverload<int>(&QComboBox::currentIndexChanged), this,
            &GeneralOptionWidget::handleOptionChanged);
    addRow(caption, {box});
    return box;
}

PushButton* GeneralOptionWidget::makeRowButton(const char* name, const char* toolTip) {
    return withToolTip(makeNamed<PushButton>(this, name, 25, 25), toolTip);
}

QLabel* GeneralOptionWidget::addCacheRow(const char* caption, const char* toolTip,
                                         void (GeneralOptionWidget::*signal)()) {
    QLabel* const size = makeDescription();
    PushButton* const clear = makeRowButton("btn_clear", toolTip);
    connect(clear, &PushButton::pressed, this, signal);
    addRow(caption, {size, clear});
    return size;
}

QLineEdit* GeneralOptionWidget::addFolderRow(const char* caption, const char* dialogTitle) {
    auto* const field = makeNamed<QLineEdit>(this, "edt_property", 0, ROW_HEIGHT);
    field->installEventFilter(new InputFocusEventFilter(field));
    connect(field, &QLineEdit::textChanged, this, &GeneralOptionWidget::handleOptionChanged);

    PushButton* const choose = makeRowButton("btn_choose_directory", QT_TR_NOOP("Verzeichnis wählen"));
    connect(choose, &PushButton::pressed, this, [this, field, dialogTitle] {
        const QString folder = QFileDialog::getExistingDirectory(this, tr(dialogTitle), field->text());
        if (!folder.isEmpty()) field->setText(folder);
        handleOptionChanged();
    });
    addRow(caption, {field, choose});
    return field;
}

void GeneralOptionWidget::updateLanguage() {
    OptionPage::updateLanguage();
    m_arrangementUnit->setItemText(m_arrangementUnit->findData(AS_CONSTRUCTION), tr("wie Grundriss"));
    for (QComboBox* const box : {m_arrangementUnit, m_constructionUnit})
        MeasurementManager::getInstance()->updateMeasurementComboBoxLanguage(box);
    for (const auto& [label, bytes] : m_shownSizes)
        label->setText(formatSize(bytes));
}

void GeneralOptionWidget::handleOptionChanged() {
    setApplyButtonEnabled(true);
    setResetButtonEnabled(true);
}

void GeneralOptionWidget::setApplyButtonEnabled(bool enabled) {
    m_applyButton->setEnabled(enabled);
}

void GeneralOptionWidget::setResetButtonEnabled(bool enabled) {
    m_discardButton->setEnabled(enabled);
}

// The values

void GeneralOptionWidget::setConstructionUnit(E_MeasurementUnit unit) {
    selectQuietly(m_constructionUnit, unit);
}

void GeneralOptionWidget::setArrangementUnit(E_MeasurementUnit unit) {
    selectQuietly(m_arrangementUnit, unit == getConstructionUnit() ? AS_CONSTRUCTION : int(unit));
}

E_MeasurementUnit GeneralOptionWidget::getConstructionUnit() const {
    return E_MeasurementUnit(m_constructionUnit->currentData().toInt());
}

E_MeasurementUnit GeneralOptionWidget::getArrangementUnit() const {
    const int chosen = m_arrangementUnit->currentData().toInt();
    return chosen == AS_CONSTRUCTION ? getConstructionUnit() : E_MeasurementUnit(chosen);
}

void GeneralOptionWidget::setMaxWebCacheSize(unsigned int megabytes) {
    const QSignalBlocker quiet(m_maxWebCacheSize);
    m_maxWebCacheSize->setValue(megabytes);
}

unsigned int GeneralOptionWidget::getMaxWebCacheSize() const {
    return unsigned(m_maxWebCacheSize->value());
}

void GeneralOptionWidget::setScreenshotPath(const QString& path) {
    setQuietly(m_screenshotPath, path);
}

void GeneralOptionWidget::setAppCachePath(const QString& path) {
    setQuietly(m_appCachePath, path);
}

QString GeneralOptionWidget::getScreenshotPath() const {
    return m_screenshotPath->text();
}

QString GeneralOptionWidget::getAppCachePath() const {
    return m_appCachePath->text();
}

void GeneralOptionWidget::showSize(QLabel* label, unsigned int bytes) {
    m_shownSizes[label] = bytes;
    label->setText(formatSize(bytes));
}

QString GeneralOptionWidget::formatSize(unsigned int bytes) {
    constexpr const char* UNITS[] = {"Bytes", "KB", "MB", "GB"};
    const QString exact = numberLocale().toString(bytes) + " Bytes";
    if (bytes < 1000) return exact;
    size_t unit = 0;
    for (; bytes > 1024; bytes /= 1024)
        ++unit;
    return QString("%1 %2 (%3)").arg(bytes).arg(UNITS[unit], exact);
}

} // namespace Brenlix::GUI
