#pragma once

#include "base/materials/Material.h"

#include <QDomElement>
#include <QHash>
#include <QSet>
#include <QString>

namespace Brenlix {
class Log;
}

namespace Brenlix::ROZOZODOZERI {
class MaterialMetaData;
}

namespace Brenlix::WORKBENCH {

/// Finds, downloads and reads the files that materials with "from-file" refer to.
///
/// A project refers to few files very often: each article is asked for and each file read only once.
class MaterialFiles {
public:
    enum class Result {
        READ,
        NOT_IN_CATALOG, ///< the material is blank, but still says what it refers to
        NO_FILE,        ///< the material is null
        UNREADABLE      ///< the material has only got the file name
    };

    static bool isReference(const QDomElement& materialElement);

    /// Replaces `material`, which must not be null, by that of the file. Errors go to `log`, if there is one.
    Result read(const QDomElement& element, SmartPtr<BASE::Material>& material, Log* log);

private:
    ROZOZODOZERI::MaterialMetaData* getMetaData(const QString& catalogId); ///< valid ones, or null

    QHash<QString, ROZOZODOZERI::MaterialMetaData*> m_metaData; ///< by catalog id; not owned
    QHash<QString, SmartPtr<BASE::Material>> m_materials;       ///< by path; null for an unreadable file
    QSet<QString> m_downloads;                                  ///< the paths for which one was tried
};

} // namespace Brenlix::WORKBENCH
