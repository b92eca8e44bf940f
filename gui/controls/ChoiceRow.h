#pragma once

#include "globals/options/EnumNames.h"
#include "gui/controls/SwitchRow.h"

class QComboBox;

namespace Brenlix::GUI {

/// A row of a panel: a caption, and a list to choose from beside it.
class ChoiceRow : public QWidget {
    Q_OBJECT

public:
    explicit ChoiceRow(QWidget* parent, int captionWidth = SwitchRow::CAPTION_WIDTH);

    QLabel* caption() const { return m_caption; }
    QComboBox* box() const { return m_box; }

    /// Makes the entries, or renames those that are there.
    void setNames(const EnumNames& names);

Q_SIGNALS:
    void chosen(int index); ///< by the user

private:
    QLabel* const m_caption;
    QComboBox* const m_box;
};

} // namespace Brenlix::GUI
