#pragma once

#include <QLocale>

namespace Brenlix {

/// A number as the user reads it: with the decimal sign of his language, and never in groups.
inline QString decimalText(double value, int decimals) {
    return QString::number(value, 'f', decimals).replace('.', QLocale().decimalPoint());
}

} // namespace Brenlix
