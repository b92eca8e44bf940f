#include "globals/filenames.h"

namespace Brenlix {

bool isPlainFileName(const QString& name) {
    if (name.isEmpty() || name == "." || name == "..") return false;
    return !name.contains('/') && !name.contains('\\') && !name.contains(QChar::Null);
}

} // namespace Brenlix
