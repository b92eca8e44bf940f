#include "app/server/HeldBackError.h"

namespace Brenlix {

HeldBackError* HeldBackError::ms_current = nullptr;

bool HeldBackError::take(const ROZOZODOZERI::ConnectionError& error) {
    if (ms_current) ms_current->m_error = error;
    return ms_current;
}

QString HeldBackError::explain(const QString& message) const {
    return m_error ? message + "\n\n" + m_error.getText() : message;
}

} // namespace Brenlix
