#pragma once

#include <QDateTime>
#include <string>

namespace Brenlix {

/// Of the program's own log, which begins at that time.
inline std::string logNameAt(const QDateTime& time) {
    return "brenlix-3D_" + time.toString("yyyyMMddhhmmss").toStdString();
}

} // namespace Brenlix
