#pragma once

#include <QString>
#include <functional>

namespace Brenlix {

/// Where the operating system wants an application's files of one kind.
enum class PlatformLocation { DATA, CACHE, HOME, PICTURES, APPLICATIONS };

/// What Brenlix asks of the operating system beyond Qt. Every answer can be replaced, so that a test
/// can be on another system, or short of memory.
struct Platform {
    /// In bytes; 0 when the system does not tell.
    std::function<qint64()> totalMemory;
    std::function<qint64()> availableMemory;
    std::function<qint64()> workingSet; ///< resident memory of this process

    /// Which Windows this is, as `QSysInfo::WinVersion` numbers them; 0 elsewhere.
    std::function<int()> osVersionCode;

    std::function<QString(const char* name)> environment; ///< empty when the variable is absent
    std::function<QString()> installLocation;             ///< as the installer recorded it, or empty
    std::function<QString(PlatformLocation)> location;    ///< without a slash at the end

    /// Asks the user a yes-or-no question, such as whether files may be replaced: "no" is at hand.
    std::function<bool(const QString& title, const QString& text)> question;
};

/// The platform in use. Assign to its members to replace an answer.
Platform& platform();

} // namespace Brenlix
