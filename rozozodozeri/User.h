#pragma once

#include <QMetaType>
#include <string>

class QDomElement;

namespace Brenlix::ROZOZODOZERI {

/// Somebody whom the server knows: the one who is signed in, or the owner of a project.
class User {
public:
    enum E_UserState : int { E_US_LOGGED_IN = 1, E_US_LOGGED_OUT = 2 };
    enum E_Account : int { E_AC_STANDARD = 1, E_AC_FULL = 2 }; ///< pictures of a standard one are watermarked

    User() = default;                          ///< nobody: without a name, signed out
    explicit User(const QDomElement& element); ///< from a `<User>`; nobody for a null element

    std::string getName() const { return m_name; } ///< UTF-8
    E_UserState getState() const { return m_state; }
    E_Account getAccount() const { return m_account; }

    bool operator==(const User& other) const;
    bool operator!=(const User& other) const { return !(*this == other); }

private:
    std::string m_name;
    E_UserState m_state = E_US_LOGGED_OUT;
    E_Account m_account = E_AC_STANDARD;
};

} // namespace Brenlix::ROZOZODOZERI

Q_DECLARE_METATYPE(Brenlix::ROZOZODOZERI::User::E_UserState)
