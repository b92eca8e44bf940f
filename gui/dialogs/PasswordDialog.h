#pragma once

#include "gui/frame/WindowDrag.h"
#include "rozozodozeri/ConnectionManager.h"

#include <QCheckBox>
#include <QDialog>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>

namespace Brenlix::GUI {

class PushButton;

/// Asks for the name and password that a proxy or a page wants; only a proxy can have a domain.
/// Meant to be shown without a frame, so it can be dragged by its top.
class PasswordDialog : public QDialog {
    Q_OBJECT

public:
    explicit PasswordDialog(ROZOZODOZERI::E_AuthenticationType type, QWidget* parent = nullptr,
                            Qt::WindowFlags flags = {});

    void setDescription(const QString& text) { m_description->setText(text); }
    void setUser(const QString& user); ///< one that isn't empty leaves the focus to the password
    void setPassword(const QString& password) { m_password->setText(password); }
    void setDomain(const QString& domain); ///< one that isn't empty is switched on
    void setDomainField(bool on) { m_domainGroup->setChecked(on); }
    void setSaveAuthentication(bool save) { m_save->setChecked(save); }

    QString getUser() const { return m_user->text(); }
    QString getPassword() const { return m_password->text(); }
    QString getDomain() const { return m_domain->text(); } ///< also while it is switched off
    bool hasDomain() const { return m_domainGroup->isChecked(); }
    bool saveAuthentication() const { return m_save->isChecked(); }

protected:
    virtual void updateLanguage();

    void changeEvent(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent*) override { m_drag.end(); }

private:
    QLabel *m_description, *m_userLabel, *m_passwordLabel, *m_domainLabel;
    QLineEdit *m_user, *m_password, *m_domain;
    QGroupBox* m_domainGroup;
    QCheckBox* m_save;
    PushButton *m_ok, *m_cancel;
    WindowDrag m_drag{this};
};

} // namespace Brenlix::GUI
