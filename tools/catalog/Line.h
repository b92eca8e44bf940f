#pragma once

#include <QHash>
#include <QStringList>
#include <QVector3D>
#include <vector>

namespace Brenlix::CATALOG {

/// Red, green and blue from 0 to 1.
using Colour = QVector3D;

/// One line of a description: words, then options of the form "name=value". An indented line continues the
/// one before it, and ";" begins a comment. Whatever can't be read throws, with the place in the file.
class Line {
public:
    static std::vector<Line> readFile(const QString& path);

    int wordCount() const { return m_words.size(); }
    QString word(int index) const;

    /// The numbers of a word such as "10,20,30" or "-400:400"; there must be `count` of them.
    std::vector<float> numbers(int index, size_t count) const { return split(word(index), count); }
    QVector3D point(int index) const;

    bool has(const char* option) const { return m_options.contains(option); }
    QString text(const char* option, const QString& otherwise = {}) const;
    float number(const char* option, float otherwise) const;
    std::vector<float> numbers(const char* option, size_t count) const { return split(text(option), count); }
    QVector3D point(const char* option, const QVector3D& otherwise = {}) const;
    Colour colour(const char* option) const;

    [[noreturn]] void fail(const QString& reason) const;

private:
    std::vector<float> split(const QString& text, size_t count) const;

    QString m_place;
    QStringList m_words;
    QHash<QString, QString> m_options;
};

} // namespace Brenlix::CATALOG
