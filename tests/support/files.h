#pragma once

#include <QFile>
#include <gtest/gtest.h>
#include <random>

namespace Brenlix::TESTS {

inline void writeFile(const QString& fileName, const QByteArray& content) {
    QFile file(fileName);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
}

inline QByteArray readFile(const QString& fileName) {
    QFile file(fileName);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

inline QByteArray noise(int size, unsigned seed = 1) {
    std::mt19937 random(seed);
    QByteArray data(size, 0);
    for (char& byte : data)
        byte = static_cast<char>(random());
    return data;
}

} // namespace Brenlix::TESTS
