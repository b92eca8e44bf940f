#include "tools/catalog/Line.h"

#include <QColor>
#include <QFile>
#include <QProcess>
#include <stdexcept>

namespace Brenlix::CATALOG {

std::vector<Line> Line::readFile(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) throw std::runtime_error("Can't read " + path.toStdString());

    std::vector<Line> lines;
    for (int number = 1; !file.atEnd(); ++number) {
        const QString text = QString::fromUtf8(file.readLine()).section(';', 0, 0);
        if (text.trimmed().isEmpty()) continue;
        if (lines.empty() || !text.front().isSpace())
            lines.emplace_back().m_place = QString("%1:%2").arg(path).arg(number);

        for (const QString& word : QProcess::splitCommand(text)) {
            if (word.contains('='))
                lines.back().m_options[word.section('=', 0, 0)] = word.section('=', 1);
            else
                lines.back().m_words << word;
        }
    }
    if (lines.empty()) throw std::runtime_error(path.toStdString() + " is empty");
    return lines;
}

QString Line::word(int index) const {
    if (index >= m_words.size()) fail("a word is missing");
    return m_words[index];
}

QVector3D Line::point(int index) const {
    const std::vector<float> values = numbers(index, 3);
    return {values[0], values[1], values[2]};
}

QString Line::text(const char* option, const QString& otherwise) const {
    return m_options.value(option, otherwise);
}

float Line::number(const char* option, float otherwise) const {
    return has(option) ? numbers(option, 1).front() : otherwise;
}

QVector3D Line::point(const char* option, const QVector3D& otherwise) const {
    if (!has(option)) return otherwise;
    const std::vector<float> values = numbers(option, 3);
    return {values[0], values[1], values[2]};
}

Colour Line::colour(const char* option) const {
    const QColor colour(text(option));
    if (!colour.isValid()) fail(QString("%1 is no colour").arg(option));
    return Colour(colour.red(), colour.green(), colour.blue()) / 255;
}

void Line::fail(const QString& reason) const {
    throw std::runtime_error((m_place + ": " + reason).toStdString());
}

std::vector<float> Line::split(const QString& text, size_t count) const {
    std::vector<float> values;
    for (const QString& part : QString(text).replace(':', ',').split(',')) {
        bool isNumber = false;
        values.push_back(part.toFloat(&isNumber));
        if (!isNumber) fail(QString("\"%1\" is no number").arg(part));
    }
    if (values.size() != count) fail(QString("\"%1\" must have %2 numbers").arg(text).arg(count));
    return values;
}

} // namespace Brenlix::CATALOG
