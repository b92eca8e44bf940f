#pragma once

#include "conversion/StagedFiles.h"

#include <QByteArray>
#include <charconv>
#include <string_view>

namespace Brenlix::CONVERSION {

/// What is added to an OBJ or MTL file. Numbers have at most six digits, and a point whatever the user's
/// locale.
class ObjText {
public:
    ObjText(StagedFiles& files, const QString& name) : m_files(files), m_name(name) {}

    ObjText& operator<<(std::string_view text) {
        m_bytes.append(text.data(), static_cast<int>(text.size()));
        if (m_bytes.size() >= PORTION) flush();
        return *this;
    }
    ObjText& operator<<(size_t index) { return number(index); }
    ObjText& operator<<(double value) {
        constexpr int DIGITS = 6;
        return number(value + 0.0, std::chars_format::general, DIGITS); // adding zero turns -0 into 0
    }

    /// Writes what is left; false when anything since the beginning could not be written.
    bool flush() {
        m_isWritten = m_isWritten && m_files.append(m_name, m_bytes);
        m_bytes.clear();
        return m_isWritten;
    }

private:
    static constexpr int PORTION =
        1 << 20; ///< bytes; the text of a whole mesh can have a hundred times as many

    template<typename... Arguments>
    ObjText& number(Arguments... arguments) {
        char digits[32];
        const char* const end = std::to_chars(std::begin(digits), std::end(digits), arguments...).ptr;
        return *this << std::string_view(digits, static_cast<size_t>(end - digits));
    }

    StagedFiles& m_files;
    const QString m_name;
    QByteArray m_bytes;
    bool m_isWritten = true;
};

} // namespace Brenlix::CONVERSION
