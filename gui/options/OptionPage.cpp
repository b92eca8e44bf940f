#include "gui/options/OptionPage.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/NumberField.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

namespace Brenlix::GUI {

namespace {

constexpr int CAPTION_WIDTH = 200, HEADLINE_HEIGHT = 38, MARGIN = 28, GAP = 8;

} // namespace

OptionPage::OptionPage(QWidget* parent) : BaseWidget(parent), m_page(tightLayout<QVBoxLayout>(this)) {
    setObjectName("wid_option_set");
    setMaximumWidth(700);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    m_page->setContentsMargins(MARGIN, GAP, MARGIN, GAP);
}

void OptionPage::addSection(const char* headline) {
    m_page->addWidget(makeLabel("lbl_headline", headline, 0, HEADLINE_HEIGHT));
    auto* const section = makeNamed<BaseWidget>(this, "wid_option_section");
    section->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_page->addWidget(section);
    m_section = tightLayout<QVBoxLayout>(section);
    m_section->setContentsMargins(2 * GAP, GAP, 2 * GAP, GAP);
}

QLabel* OptionPage::addRow(const char* caption, std::initializer_list<QWidget*> controls) {
    constexpr int EMPTY_ROOM = 5;
    auto* const row = tightLayout<QHBoxLayout>();
    m_section->addLayout(row);
    QLabel* const label = makeLabel("lbl_property", caption, CAPTION_WIDTH, ROW_HEIGHT);
    row->addWidget(label);
    for (QWidget* const control : controls) {
        if (control)
            row->addWidget(control, 1);
        else
            row->addSpacing(EMPTY_ROOM);
    }
    row->addStretch();
    return label;
}

void OptionPage::addMainButtons() {
    m_page->addSpacing(2 * GAP);
    auto* const row = tightLayout<QHBoxLayout>();
    m_page->addLayout(row);
    m_page->addStretch();

    const auto addButton = [&](const char* name, auto signal) {
        auto* const button = makeNamed<PushButton>(this, name, 130, 32);
        connect(button, &PushButton::pressed, this, signal);
        row->addWidget(button);
        return button;
    };
    m_defaultsButton = addButton("btn_property", &OptionPage::resetSettingsToDefaults);
    row->addStretch();
    m_discardButton = addButton("btn_property", &OptionPage::resetChanges);
    row->addSpacing(GAP);
    m_applyButton = addButton("btn_property_highlighted", &OptionPage::saveChanges);
    updateLanguage();
}

bool OptionPage::hasChanges() const {
    return m_applyButton->isEnabled();
}

QLabel* OptionPage::makeLabel(const char* name, const char* text, int width, int height) {
    auto* const label = makeNamed<ElidedLabel>(this, name, width, height);
    return text ? withText(label, text) : label;
}

QLabel* OptionPage::makeDescription(const char* text) {
    return makeLabel("lbl_property_description", text, 0, ROW_HEIGHT);
}

NumberField* OptionPage::makeNumberField(int width, int maximum, const QString& unit) {
    auto* const field = makeNamed<NumberField>(this, "spn_property", width, ROW_HEIGHT);
    field->setDecimals(0);
    field->setRange(0, maximum);
    field->setUnitText(unit);
    return field;
}

void OptionPage::updateLanguage() {
    m_defaultsButton->setText(tr("Standard"));
    m_defaultsButton->setToolTip(tr("Standard wiederherstellen"));
    m_discardButton->setText(tr("Verwerfen"));
    m_discardButton->setToolTip(tr("Änderungen verwerfen"));
    m_applyButton->setText(tr("Übernehmen"));
    m_applyButton->setToolTip(tr("Änderungen übernehmen"));
}

} // namespace Brenlix::GUI
