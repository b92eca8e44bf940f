#pragma once

#include "gui/BaseWidget.h"

class QBoxLayout;
class QLabel;

namespace Brenlix::GUI {

class NumberField;
class PushButton;

/// What the pages of options share: sections of rows with a caption each, and the three buttons below them.
/// Texts are handed over untranslated, marked by `QT_TR_NOOP`, and follow the language.
class OptionPage : public BaseWidget {
    Q_OBJECT

public:
    /// Whether the user has changed something that isn't applied yet.
    bool hasChanges() const;

Q_SIGNALS:
    void saveChanges();
    void resetChanges();
    void resetSettingsToDefaults();

protected:
    static constexpr int ROW_HEIGHT = 29;

    explicit OptionPage(QWidget* parent);

    void addSection(const char* headline);

    /// To the last section; null stands for empty room. What is left of the width goes to the controls that
    /// have no fixed one. Answers the caption.
    QLabel* addRow(const char* caption, std::initializer_list<QWidget*> controls);

    /// Ends the page.
    void addMainButtons();

    QLabel* makeDescription(const char* text = nullptr);
    NumberField* makeNumberField(int width, int maximum, const QString& unit);

    void updateLanguage() override;

    PushButton *m_defaultsButton = nullptr, *m_discardButton = nullptr, *m_applyButton = nullptr;

private:
    QLabel* makeLabel(const char* name, const char* text, int width, int height);

    QBoxLayout* const m_page;
    QBoxLayout* m_section = nullptr;
};

} // namespace Brenlix::GUI
