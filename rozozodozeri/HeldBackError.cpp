#include "rozozodozeri/HeldBackError.h"

namespace Brenlix::ROZOZODOZERI {

HeldBackError* HeldBackError::ms_current = nullptr;

bool HeldBackError::take(const ConnectionError& error) {
    if (ms_current) ms_current->m_error = error;
    return ms_current;
}

QString HeldBackError::explain(const QString& message) const {
    return m_error ? message + "\n\n" + m_error.getText() : message;
}

} // namespace Brenlix::ROZOZODOZERI
