#include "globals/units/decimalText.h"

#include <QRegularExpression>

namespace Brenlix {

std::optional<double> readDecimal(const QString& text, int decimals) {
    static const QRegularExpression NUMBER(R"(^\s*([-+]?(?:\d+[.,]?\d*|[.,]\d+))\s*$)"),
        THOUSANDS(R"(^[-+]?[1-9]\d{0,2}[.,]\d{3}$)");
    const QRegularExpressionMatch match = NUMBER.match(text);
    if (!match.hasMatch()) return {};
    QString number = match.captured(1).replace(',', '.');
    if (decimals == 0 && THOUSANDS.match(number).hasMatch()) number.remove('.');
    return number.toDouble();
}

std::optional<double> readFraction(const QString& text) {
    static const QRegularExpression FRACTION(R"(^\s*(\d+\s+)?(\d+)[/⁄]([1-9]\d*)\s*$)");
    const QRegularExpressionMatch match = FRACTION.match(text);
    if (!match.hasMatch()) return {};
    return match.captured(1).toDouble() + match.captured(2).toDouble() / match.captured(3).toDouble();
}

} // namespace Brenlix
