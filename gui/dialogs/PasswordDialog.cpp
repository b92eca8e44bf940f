#include "gui/dialogs/PasswordDialog.h"

#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <QMouseEvent>

namespace Brenlix::GUI {

namespace {

constexpr int MARGIN = 20, GAP = 8, ROW_HEIGHT = 28, BUTTON_WIDTH = 90, DRAGGABLE_HEIGHT = 25;

/// Not fixed in width: "Benutzername: " has to fit in every font.
QBoxLayout* makeRow(QWidget* parent, QLabel*& label, QLineEdit*& field) {
    auto* const row = tightLayout<QHBoxLayout>();
    row->addWidget(label = makeNamed<QLabel>(parent, {}, 0, ROW_HEIGHT));
    label->setMinimumWidth(std::max(100, label->fontMetrics().averageCharWidth() * 15));
    row->addWidget(field = makeNamed<QLineEdit>(parent, {}, 200, ROW_HEIGHT));
    field->installEventFilter(new InputFocusEventFilter(field));
    return row;
}

} // namespace

PasswordDialog::PasswordDialog(ROZOZODOZERI::E_AuthenticationType type, QWidget* parent,
                               Qt::WindowFlags flags)
    : QDialog(parent, flags) {
    setObjectName("wid_password_dialog");
    setModal(true);
    auto* const rows = new QVBoxLayout(this);
    rows->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    rows->setSpacing(GAP);
    rows->setSizeConstraint(QLayout::SetFixedSize);

    rows->addWidget(m_description = new QLabel(this));
    m_description->setTextFormat(Qt::PlainText);
    m_description->setWordWrap(true);
    rows->addLayout(makeRow(this, m_userLabel, m_user));
    rows->addLayout(makeRow(this, m_passwordLabel, m_password));
    m_password->setEchoMode(QLineEdit::Password);

    rows->addWidget(m_domainGroup = new QGroupBox(this));
    m_domainGroup->setLayout(makeRow(m_domainGroup, m_domainLabel, m_domain));
    m_domainGroup->setFlat(true);
    m_domainGroup->setCheckable(true);
    for (QWidget* const part : {static_cast<QWidget*>(m_domainLabel), static_cast<QWidget*>(m_domain)}) {
        connect(m_domainGroup, &QGroupBox::toggled, part, &QWidget::setVisible);
        // A window that grew would leap wherever the window manager has placed it without Qt's knowing.
        QSizePolicy policy = part->sizePolicy();
        policy.setRetainSizeWhenHidden(true);
        part->setSizePolicy(policy);
    }
    setDomainField(false);
    if (type == ROZOZODOZERI::E_AT_PAGE) m_domainGroup->hide();

    rows->addWidget(m_save = makeNamed<QCheckBox>(this, {}, 0, ROW_HEIGHT));

    auto* const buttons = tightLayout<QHBoxLayout>();
    rows->addLayout(buttons);
    buttons->addStretch();
    buttons->addWidget(m_ok = makeNamed<PushButton>(this, {}, BUTTON_WIDTH, ROW_HEIGHT));
    buttons->addSpacing(GAP);
    buttons->addWidget(m_cancel = makeNamed<PushButton>(this, {}, BUTTON_WIDTH, ROW_HEIGHT));
    connect(m_ok, &PushButton::pressed, this, &QDialog::accept);
    connect(m_cancel, &PushButton::pressed, this, &QDialog::reject);
    PasswordDialog::updateLanguage();
}

void PasswordDialog::setUser(const QString& user) {
    m_user->setText(user);
    (user.isEmpty() ? m_user : m_password)->setFocus();
}

void PasswordDialog::setDomain(const QString& domain) {
    if (!domain.isEmpty()) setDomainField(true);
    m_domain->setText(domain);
}

void PasswordDialog::updateLanguage() {
    m_save->setText(tr("Zugangsdaten speichern"));
    m_domainLabel->setText(tr("Domäne: "));
    m_domainGroup->setTitle(tr("Domäne verwenden"));
    m_userLabel->setText(tr("Benutzername: "));
    m_passwordLabel->setText(tr("Passwort: "));
    m_ok->setText(tr("OK"));
    m_cancel->setText(tr("Abbrechen"));
}

void PasswordDialog::changeEvent(QEvent* event) {
    if (event->type() == QEvent::LanguageChange)
        updateLanguage();
    else
        QDialog::changeEvent(event);
}

void PasswordDialog::mousePressEvent(QMouseEvent* event) {
    if (event->button() == Qt::LeftButton && event->y() < DRAGGABLE_HEIGHT)
        m_drag.begin(event->pos(), event->globalPos());
}

void PasswordDialog::mouseMoveEvent(QMouseEvent* event) {
    m_drag.follow(*event);
}

} // namespace Brenlix::GUI
