#include "rozozodozeri/HeldBackError.h"

namespace Brenlix::ROZOZODOZERI {

HeldBackError* HeldBackError::s_current = nullptr;

bool HeldBackError::take(const ConnectionError& error) {
    if (s_current) s_current->m_error = error;
    return s_current;
}

QString HeldBackError::explain(const QString& message) const {
    return m_error ? message + "\n\n" + m_error.getText() : message;
}

} // namespace Brenlix::ROZOZODOZERI
