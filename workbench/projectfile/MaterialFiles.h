#pragma once

#include "base/materials/Material.h"

#include <QDomElement>
#include <QHash>
#include <QString>

namespace Brenlix {
class Log;
}

namespace Brenlix::WORKBENCH {

/// Finds, downloads and reads the files that materials with "from-file" refer to.
///
/// A project refers to few files very often: each is looked for and read only once.
class MaterialFiles {
public:
    static bool isReference(const QDomElement& materialElement);

    /// Replaces `material` by that of the file. False when that is not to be had: then it is plain white, but
    /// still says what it refers to. Errors go to `log`, if there is one.
    bool read(const QDomElement& element, SmartPtr<BASE::Material>& material, Log* log);

private:
    QHash<QString, SmartPtr<BASE::Material>> m_materials; ///< by catalog id or path; may be null
};

} // namespace Brenlix::WORKBENCH
