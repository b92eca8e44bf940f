#include "gui/dialogs/LauncherWin.h"

#include "gui/BaseWidget.h"
#include "gui/controls/layouts.h"
#include "rozozodozeri/WebWidget.h"

#include <QCheckBox>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QStackedWidget>

namespace Brenlix::GUI {

using ROZOZODOZERI::WebWidget;

namespace {

constexpr int GAP = 5;

QBoxLayout* addRow(QBoxLayout* page) {
    auto* const row = tightLayout<QHBoxLayout>();
    row->setSpacing(GAP);
    page->addLayout(row);
    return row;
}

void addWebView(QBoxLayout* page) {
    page->addWidget(new WebWidget(nullptr, false), 1);
}

void addProgress(QBoxLayout* page) {
    auto* const column = tightLayout<QVBoxLayout>();
    page->addLayout(column);
    column->addWidget(makeNamed<QLabel>(nullptr, {}, 0, 16));
    column->addWidget(makeNamed<QProgressBar>(nullptr, {}, 0, 30));
}

} // namespace

template<typename Slot>
QPushButton* LauncherWin::addButton(QBoxLayout* layout, const QString& text, Slot slot) {
    auto* const button = makeNamed<QPushButton>(nullptr, {}, 0, 50);
    button->setText(text);
    connect(button, &QPushButton::clicked, this, slot);
    layout->addWidget(button);
    return button;
}

LauncherWin::LauncherWin(QWidget* parent, Qt::WindowFlags flags)
    : QMainWindow(parent, flags), m_pages(new QStackedWidget(this)) {
    setFixedSize(800, 600);
    setCentralWidget(m_pages);

    QBoxLayout* const start = addPage();
    m_start = addButton(start, tr("START"), &LauncherWin::startPlanner);
    m_start->setFixedWidth(100);
    for (QBoxLayout* const page : {start, addPage()}) {
        addWebView(page);
        addProgress(page);
    }
    addInstallationPage();
    addUninstallPage();

    QBoxLayout* const maintenance = addPage();
    addWebView(maintenance);
    QBoxLayout* const choices = addRow(maintenance);
    addButton(choices, tr("Reparieren"), &LauncherWin::startRepair);
    addButton(choices, tr("Deinstallieren"), qOverload<>(&LauncherWin::startUninstall));
}

QBoxLayout* LauncherWin::addPage() {
    auto* const page = new BaseWidget;
    m_pages->addWidget(page);
    auto* const column = tightLayout<QVBoxLayout>(page);
    column->setSpacing(GAP);
    return column;
}

void LauncherWin::addInstallationPage() {
    QBoxLayout* const page = addPage();
    page->addStretch();
    QBoxLayout* const row = addRow(page);
    row->addWidget(m_installPath = makeNamed<QLineEdit>(nullptr, "edt_property", 0, 26));
    addButton(row, tr("Wählen"), [this] {
        const QString folder = QFileDialog::getExistingDirectory(
            this, tr("Installationspfad für brenlix wählen."), getInstallPath());
        if (!folder.isEmpty()) setInstallPath(folder);
    })->setFixedSize(80, 26);
    addButton(page, tr("Installieren"), [this] { Q_EMIT startInstallation(getInstallPath()); });
    page->addStretch();
}

void LauncherWin::addUninstallPage() {
    QBoxLayout* const page = addPage();
    page->addStretch();
    auto* const keepsData = new QCheckBox(tr("Persönliche Daten erhalten."));
    keepsData->setChecked(true);
    page->addWidget(keepsData);
    addButton(page, tr("Deinstallieren"),
              [this, keepsData] { Q_EMIT startUninstall(!keepsData->isChecked()); });
    page->addStretch();
}

void LauncherWin::setMode(E_DisplayMode mode) {
    m_pages->setCurrentIndex(mode - E_DM_START);
}

void LauncherWin::setProgress(unsigned int percent) {
    if (auto* const bar = m_pages->currentWidget()->findChild<QProgressBar*>()) bar->setValue(int(percent));
}

void LauncherWin::setStateMessage(const QString& text) {
    if (auto* const label = m_pages->currentWidget()->findChild<QLabel*>()) label->setText(text);
}

void LauncherWin::showWebPage(const QUrl& url) {
    if (auto* const view = m_pages->currentWidget()->findChild<WebWidget*>()) view->load(url);
}

void LauncherWin::setStartButtonEnabled(bool enabled) {
    m_start->setEnabled(enabled);
}

bool LauncherWin::isStartButtonEnabled() const {
    return m_start->isEnabled();
}

void LauncherWin::appendStartButtonText(const QString& suffix) {
    m_start->setText(tr("START") + suffix);
}

void LauncherWin::setInstallPath(const QString& path) {
    m_installPath->setText(path);
}

QString LauncherWin::getInstallPath() const {
    return m_installPath->text();
}

} // namespace Brenlix::GUI
