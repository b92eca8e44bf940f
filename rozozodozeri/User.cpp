#include "rozozodozeri/User.h"

#include <QDomElement>

namespace Brenlix::ROZOZODOZERI {

User::User(const QDomElement& element)
    : m_name(element.attribute("name").toStdString()),
      m_state(element.attribute("state").toInt() == E_US_LOGGED_IN ? E_US_LOGGED_IN : E_US_LOGGED_OUT),
      m_account(element.attribute("account") == "full" ? E_AC_FULL : E_AC_STANDARD) {}

bool User::operator==(const User& other) const {
    return m_name == other.m_name && m_state == other.m_state && m_account == other.m_account;
}

} // namespace Brenlix::ROZOZODOZERI
