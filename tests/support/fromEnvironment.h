#pragma once

#include <QtGlobal>

namespace Brenlix::TESTS {

/// What makes a run longer, or another one.
inline int fromEnvironment(const char* variable, int usual) {
    return qEnvironmentVariableIsSet(variable) ? qEnvironmentVariableIntValue(variable) : usual;
}

} // namespace Brenlix::TESTS
