#pragma once

#include <QLocale>

#include <optional>

namespace Brenlix {

/// The language that numbers are written in: the program's own one is German, until another is chosen.
inline QLocale numberLocale() {
    const QLocale chosen;
    return chosen.language() == QLocale::C ? QLocale(QLocale::German) : chosen;
}

/// A number with the decimal sign of the language, and never in groups.
inline QString decimalText(double value, int decimals, const QLocale& language = QLocale()) {
    return QString::number(value, 'f', decimals).replace('.', language.decimalPoint());
}

/// The number that somebody has typed, with a comma or a point as the decimal sign. Where there are no
/// decimals, that sign parts thousands if exactly three digits follow.
std::optional<double> readDecimal(const QString& text, int decimals);

std::optional<double> readFraction(const QString& text); ///< as "6 1/2"

} // namespace Brenlix
