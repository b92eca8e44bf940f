#pragma once

#include <QByteArray>
#include <charconv>
#include <string_view>

namespace Brenlix::CONVERSION {

/// A piece of an OBJ or MTL file. Numbers have at most six digits, and a point whatever the user's locale.
class ObjText {
public:
    ObjText& operator<<(std::string_view text) {
        m_bytes.append(text.data(), static_cast<int>(text.size()));
        return *this;
    }
    ObjText& operator<<(size_t index) { return number(index); }
    ObjText& operator<<(double value) {
        constexpr int DIGITS = 6;
        return number(value + 0.0, std::chars_format::general, DIGITS); // adding zero turns -0 into 0
    }

    const QByteArray& bytes() const { return m_bytes; }

private:
    template<typename... Arguments>
    ObjText& number(Arguments... arguments) {
        char digits[32];
        const char* const end = std::to_chars(std::begin(digits), std::end(digits), arguments...).ptr;
        return *this << std::string_view(digits, static_cast<size_t>(end - digits));
    }

    QByteArray m_bytes;
};

} // namespace Brenlix::CONVERSION
