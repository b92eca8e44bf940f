#pragma once

#include <QException>
#include <string>

namespace Brenlix {

enum E_ExceptionType {
    E_ET_NOT_IMPLEMENTED = 1,
    E_ET_FATAL = 2,
    E_ET_MISSING_DATA = 3,
    E_ET_CALCULATION = 4,
    E_ET_UNEXPECTED_VALUE = 5,
    E_ET_OUT_OF_RANGE = 6,
    E_ET_UNDEFINED_ELEMENT = 7,
    E_ET_UNKNOWN = 8
};

/// The one exception type of the system. Thrown in a worker task, it arrives whole at the thread that
/// waits for the result.
class Exception : public QException {
public:
    /// A type that is none of `E_ExceptionType` becomes `E_ET_UNKNOWN`. With `exitApp` the application
    /// has to end once it has reported the exception.
    Exception(E_ExceptionType type, std::string description, bool exitApp);

    const char* what() const noexcept override; ///< a fixed text for each type
    void raise() const override { throw *this; }
    Exception* clone() const override { return new Exception(*this); }

    bool exitApp() const { return m_exitApp; }
    E_ExceptionType getExceptionType() const { return m_type; }
    const char* getDescription() const { return m_description.c_str(); }

    /// The place of the throw is not recorded: always empty and 0.
    const char* getFilename() const { return ""; }
    const char* getFunction() const { return ""; }
    unsigned int getLine() const { return 0; }

private:
    std::string m_description;
    bool m_exitApp;
    E_ExceptionType m_type;
};

} // namespace Brenlix
