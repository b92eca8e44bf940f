#include "globals/files/WholeFile.h"

#include <cerrno>
#include <unistd.h>

namespace Brenlix {

bool WholeFile::commit() {
    if (!flush()) return false;
    // A disk in the network may say only now that it is full. What can't be synchronised at all is no
    // failure.
    if (fsync(handle()) != 0 && errno != EINVAL) {
        setErrorString(qt_error_string());
        return false;
    }
    return QSaveFile::commit();
}

bool WholeFile::store(const QByteArray& content, Permissions permissions) {
    return open(WriteOnly) && (!permissions || setPermissions(permissions)) &&
           write(content) == content.size() && commit();
}

} // namespace Brenlix
