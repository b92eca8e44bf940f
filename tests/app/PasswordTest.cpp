#include "app/server/ServerController.h"
#include "gui/dialogs/PasswordDialog.h"

#include <QApplication>
#include <QAuthenticator>
#include <QTimer>
#include <gtest/gtest.h>

using namespace Brenlix;

TEST(Passwords, TheDialogSaysWhyItComesBackAndKeepsTheName) {
    const ServerController controller(nullptr);
    QString name; // that the dialog came with
    const auto askFor = [&name](size_t requester, void (QDialog::*answer)()) {
        QString description;
        QTimer::singleShot(0, [&] {
            auto* const dialog = qobject_cast<GUI::PasswordDialog*>(QApplication::activeModalWidget());
            ASSERT_TRUE(dialog);
            description = dialog->findChild<QLabel*>()->text();
            name = dialog->getUser();
            dialog->setUser("anna");
            (dialog->*answer)();
        });
        QAuthenticator authenticator;
        Q_EMIT ROZOZODOZERI::ConnectionManager::getInstance()->requireAuthentication(
            ROZOZODOZERI::E_AT_PROXY, "Proxy", "proxy::1", &authenticator, requester, {});
        return description;
    };
    EXPECT_EQ(askFor(1, &QDialog::reject), "Proxy");
    EXPECT_EQ(askFor(1, &QDialog::accept), "Proxy") << "nothing was given";
    EXPECT_EQ(name, "");
    EXPECT_EQ(askFor(1, &QDialog::accept), "Benutzername oder Passwort ist falsch.\nProxy");
    EXPECT_EQ(name, "anna");
    EXPECT_EQ(askFor(2, &QDialog::accept), "Proxy");
    EXPECT_EQ(name, "");
}
