#pragma once

#include <string>

namespace Brenlix::BASE {

/// A named value: a text, a number, both or neither. One that isn't writeable keeps what it was made with.
class Attribute {
public:
    Attribute() = default;
    explicit Attribute(const std::string& name) : m_name(name) {}
    Attribute(const std::string& name, const std::string& text, bool writeable);
    Attribute(const std::string& name, const double& number, bool writeable);
    Attribute(const std::string& name, const std::string& text, const double& number, bool writeable);

    const std::string& getName() const { return m_name; }
    const std::string& getTextValue() const { return m_text; }
    double getNumValue() const { return m_hasNumber ? m_number : 0.0; }
    bool hasTextValue() const { return m_hasText; }
    bool hasNumValue() const { return m_hasNumber; }
    bool isWriteable() const { return m_writeable; }

    void setTextValue(const std::string& text);
    void setNumValue(double number);
    void clearText();
    void clearNumValue();
    void clear();

    /// Numbers are equal when they differ by less than 1e-10; what isn't set is not compared.
    bool operator==(const Attribute& other) const;
    bool operator!=(const Attribute& other) const { return !(*this == other); }

private:
    std::string m_name;
    std::string m_text;
    double m_number = 0.0;
    bool m_writeable = true;
    bool m_hasNumber = false;
    bool m_hasText = false;
};

} // namespace Brenlix::BASE
