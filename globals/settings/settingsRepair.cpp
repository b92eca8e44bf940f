#include "globals/settings/settingsRepair.h"

#include <QDataStream>
#include <QDateTime>
#include <QIODevice>
#include <QRegularExpression>
#include <QVariant>
#include <cctype>
#include <cstring>

namespace Brenlix {

namespace {

/// Takes the digits at `next`. What doesn't fit into a byte becomes a question mark.
char takeNumber(const char*& next, int base) {
    const QByteArray digits("0123456789abcdef", base);
    quint16 number = 0;
    for (int digit; (digit = digits.indexOf(char(std::tolower(quint8(*next))))) >= 0; ++next)
        number = quint16(number * base + digit);
    return number > 255 ? '?' : char(number);
}

/// The bytes that Qt reads from a line: without quotes and the blanks behind them, with escapes as in C.
QByteArray unescaped(const QByteArray& line) {
    static const QByteArray ESCAPES = R"(abfnrtv"?'\)", MEANINGS = "\a\b\f\n\r\t\v\"?'\\";
    QByteArray bytes;
    bool isQuoted = false;
    for (const char* next = line.constData(); next < line.constEnd();) { // a zero follows the end
        const char character = *next++;
        if (character == '"') {
            isQuoted = !isQuoted;
            if (!isQuoted) next += std::strspn(next, " \t");
        } else if (character != '\\') {
            bytes += character;
        } else if (*next >= '0' && *next <= '7') {
            bytes += takeNumber(next, 8);
        } else if (const char letter = *next++; letter == 'x' && std::isxdigit(quint8(*next))) {
            bytes += takeNumber(next, 16);
        } else if (const int known = ESCAPES.indexOf(letter); known >= 0) {
            bytes += MEANINGS[known];
        }
    }
    return bytes;
}

/// Of the types that settings have, those for which Qt makes no room in advance. By their numbers in a file.
bool isSingleValue(quint32 type) {
    constexpr quint32 OWN_TYPE = 127, FIRST_NUMBER = 129, LAST_NUMBER = 135; // from long to float
    return type <= QMetaType::QRegExp || type == QMetaType::QFont || type == QMetaType::QColor ||
           type == OWN_TYPE || (type >= FIRST_NUMBER && type <= LAST_NUMBER);
}

/// Reads over a stored `QVariant`, as far as it is sound. Lists are walked here, for Qt makes room first.
bool skipValue(QDataStream& stream, int depth) {
    constexpr int DEEPEST = 20;
    const qint64 start = stream.device()->pos();
    quint32 type = 0;
    if ((stream >> type).status() != QDataStream::Ok) return false;
    const bool hasKeys = type == QMetaType::QVariantMap || type == QMetaType::QVariantHash;
    if (!hasKeys && type != QMetaType::QVariantList && type != QMetaType::QStringList) {
        if (!isSingleValue(type)) return false;
        stream.device()->seek(start);
        QVariant value;
        // Qt crashes when it writes a date whose time zone it doesn't know.
        return (stream >> value).status() == QDataStream::Ok &&
               (type != QMetaType::QDateTime || value.toDateTime().isValid());
    }

    if (stream.version() >= QDataStream::Qt_4_2) stream.skipRawData(1); // whether it is null
    quint32 count = 0;
    stream >> count;
    for (QString text; count > 0 && stream.status() == QDataStream::Ok; --count) {
        if (type != QMetaType::QVariantList) stream >> text;
        if (type != QMetaType::QStringList && (depth == DEEPEST || !skipValue(stream, depth + 1)))
            return false;
    }
    return stream.status() == QDataStream::Ok;
}

bool isSound(const QByteArray& line) {
    if (!line.contains('@')) return true;
    static const QRegularExpression BINARY_VALUE(R"([=,]\s*@(Variant|DateTime)\()");
    const QByteArray bytes = unescaped(line);
    for (auto values = BINARY_VALUE.globalMatch(QLatin1String(bytes.constData(), bytes.size()));
         values.hasNext();) {
        const QRegularExpressionMatch value = values.next();
        QDataStream stream(bytes.mid(value.capturedEnd()));
        stream.setVersion(value.captured(1) == "Variant" ? QDataStream::Qt_4_0 : QDataStream::Qt_5_6);
        if (!skipValue(stream, 0)) return false;
    }
    return true;
}

} // namespace

QByteArray withoutDamagedValues(const QByteArray& settings) {
    QByteArrayList lines = settings.split('\n');
    lines.erase(std::remove_if(lines.begin(), lines.end(), std::not_fn(isSound)), lines.end());
    return lines.join('\n');
}

} // namespace Brenlix
