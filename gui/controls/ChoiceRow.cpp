#include "gui/controls/ChoiceRow.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/layouts.h"

#include <QComboBox>
#include <QStyledItemDelegate>

namespace Brenlix::GUI {

namespace {

constexpr int ROW_WIDTH = 240, GAP = 5;

} // namespace

ChoiceRow::ChoiceRow(QWidget* parent, int captionWidth)
    : QWidget(parent), m_caption(makeNamed<ElidedLabel>(this, "lbl_property_description", captionWidth, 26)),
      m_box(makeNamed<QComboBox>(this, "cbb_property", ROW_WIDTH - captionWidth - GAP, 26)) {
    m_box->setItemDelegate(new QStyledItemDelegate(m_box)); // the default one ignores the skin
    connect(m_box, qOverload<int>(&QComboBox::activated), this, &ChoiceRow::chosen);
    makeRow({m_caption, GAP, m_box, STRETCH}, this);
}

void ChoiceRow::setNames(const EnumNames& names) {
    for (int index = 0; index < int(names.size()); ++index) {
        if (index == m_box->count()) m_box->addItem({});
        m_box->setItemText(index, QString::fromStdString(names[size_t(index)]));
    }
}

} // namespace Brenlix::GUI
