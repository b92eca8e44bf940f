#include "globals/Exception.h"

namespace Brenlix {

Exception::Exception(E_ExceptionType type, std::string description, bool exitApp)
    : m_description(std::move(description)), m_exitApp(exitApp),
      m_type(type >= E_ET_NOT_IMPLEMENTED && type <= E_ET_UNKNOWN ? type : E_ET_UNKNOWN) {}

const char* Exception::what() const noexcept {
    switch (m_type) {
    case E_ET_NOT_IMPLEMENTED:
        return "A brenlix exception was caused because some content is not implemented yet.";
    case E_ET_FATAL:
        return "A fatal brenlix exception occurred.";
    case E_ET_MISSING_DATA:
        return "A brenlix missing data exception occured.";
    case E_ET_CALCULATION:
        return "A calculation caused a brenlix exception.";
    case E_ET_UNEXPECTED_VALUE:
        return "An unexpected value caused an brenlix exception.";
    case E_ET_OUT_OF_RANGE:
        return "A brenlix exception was caused by a value out of range.";
    case E_ET_UNDEFINED_ELEMENT:
        return "A brenlix exception was caused by an undefined element.";
    case E_ET_UNKNOWN:
        break;
    }
    return "An unknown brenlix exception occurred.";
}

} // namespace Brenlix
