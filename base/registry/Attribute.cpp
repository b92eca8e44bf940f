#include "base/registry/Attribute.h"

#include <cmath>
#include <cstring>

namespace Brenlix::BASE {

namespace {

constexpr double EQUALITY_TOLERANCE = 1e-10;

/// Up to the first zero byte.
bool sameText(const std::string& a, const std::string& b) {
    return std::strcmp(a.c_str(), b.c_str()) == 0;
}

} // namespace

Attribute::Attribute(const std::string& name, const std::string& text, bool writeable)
    : m_name(name), m_text(text), m_writeable(writeable), m_hasText(true) {}

Attribute::Attribute(const std::string& name, const double& number, bool writeable)
    : m_name(name), m_number(number), m_writeable(writeable), m_hasNumber(true) {}

Attribute::Attribute(const std::string& name, const std::string& text, const double& number, bool writeable)
    : m_name(name), m_text(text), m_number(number), m_writeable(writeable), m_hasNumber(true),
      m_hasText(true) {}

void Attribute::setTextValue(const std::string& text) {
    if (!m_writeable) return;
    m_text = text;
    m_hasText = true;
}

void Attribute::setNumValue(double number) {
    if (!m_writeable) return;
    m_number = number;
    m_hasNumber = true;
}

void Attribute::clearText() {
    if (!m_writeable) return;
    m_text.clear();
    m_hasText = false;
}

void Attribute::clearNumValue() {
    if (!m_writeable) return;
    m_number = 0.0;
    m_hasNumber = false;
}

void Attribute::clear() {
    clearText();
    clearNumValue();
}

bool Attribute::operator==(const Attribute& other) const {
    if (m_writeable != other.m_writeable || m_hasNumber != other.m_hasNumber || m_hasText != other.m_hasText)
        return false;
    if (!sameText(m_name, other.m_name)) return false;
    if (m_hasNumber && !(std::abs(m_number - other.m_number) < EQUALITY_TOLERANCE)) return false;
    return !m_hasText || sameText(m_text, other.m_text);
}

} // namespace Brenlix::BASE
