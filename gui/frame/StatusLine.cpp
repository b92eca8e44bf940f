#include "gui/frame/StatusLine.h"

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/layouts.h"
#include "gui/frame/MainMenu.h"

#include <QTextDocument>

namespace Brenlix::GUI {

namespace {

constexpr int STATUS_BAR_MARGINS = 5; ///< Qt's own, above and below together
constexpr int HEIGHT = MainMenu::TAB_ROW_HEIGHT - STATUS_BAR_MARGINS, ICON_WIDTH = 36;

QString iconName(E_StateType type) {
    constexpr const char* KINDS[] = {"none", "info", "done", "error", "abort", "undo", "redo", "wait"};
    return QString("main_menu-lbl_statusbar-") + KINDS[type - E_ST_NONE];
}

} // namespace

StatusLine::StatusLine(QWidget* parent)
    : BaseWidget(parent), m_icon(makeNamed<QLabel>(this, iconName(E_ST_NONE), ICON_WIDTH, HEIGHT)),
      m_headline(makeNamed<ElidedLabel>(this, "main_menu-lbl_statusbar_high", 0, HEIGHT)),
      m_description(makeNamed<ElidedLabel>(this, "main_menu-lbl_statusbar_desc", 0, HEIGHT)) {
    setObjectName("main_menu-wid_statusbar");
    setFixedHeight(HEIGHT);
    m_description->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed); // it yields to the headline
    m_description->setWordWrap(true);
    auto* const row = tightLayout<QHBoxLayout>(this);
    row->addWidget(m_icon);
    row->addWidget(m_headline);
    row->addWidget(m_description, 1);
}

void StatusLine::setMessage(E_StateType type, const QString& headline, const QString& description) {
    restyle(m_icon, iconName(type));
    m_headline->setText(headline);
    m_description->setText(description);
    setToolTip(Qt::mightBeRichText(description) ? Qt::convertFromPlainText(description) : description);
}

bool StatusLine::shows(const QString& headline, const QString& description) const {
    return m_headline->text() == headline && m_description->text() == description;
}

} // namespace Brenlix::GUI
