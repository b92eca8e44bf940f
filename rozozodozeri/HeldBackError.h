#pragma once

#include "rozozodozeri/ConnectionError.h"

#include <QScopedValueRollback>

namespace Brenlix::ROZOZODOZERI {

/// While it lives, an error of the server opens no box of its own: its owner tells it together with what has
/// failed because of it.
class HeldBackError {
public:
    /// False when nobody waits for it.
    static bool take(const ConnectionError& error);

    /// That message, and the reason if there is one.
    QString explain(const QString& message) const;
    bool isServerDead() const { return m_error.isServerDead(); }

private:
    static HeldBackError* s_current;

    const QScopedValueRollback<HeldBackError*> m_place{s_current, this};
    ConnectionError m_error;
};

} // namespace Brenlix::ROZOZODOZERI
