#pragma once

#include "base/registry/AttributeGroup.h"
#include "base/registry/BaseObject.h"

#include <QHash>
#include <QString>
#include <vector>

namespace Brenlix::WORKBENCH {

/// The objects that were made from one project file, by the names that they have there.
///
/// Default names are only numbers, so any guide or left-over in the process may bear a name of the file. The
/// references of a file are therefore resolved here and not in the registry.
class NameTable {
public:
    using Objects = std::vector<SmartPtr<BASE::BaseObject>>;

    /// A transient group of the floor plan. Its attributes are named like the objects that were refused
    /// their names of the file, and hold these for the next save.
    static constexpr const char* REFUSED_NAMES = "Refused_Names";

    /// An object with an empty name can't be found, but be taken out.
    void add(const QString& name, const SmartPtr<BASE::BaseObject>& object);

    /// The first one of each class that came under this name.
    Objects find(const QString& name) const { return m_byName.value(name); }

    /// Takes out the object and all that came after it, and answers them.
    Objects takeFrom(const SmartPtr<BASE::BaseObject>& object);

    BASE::AttributeGroup getRefusedNames() const;

private:
    struct Entry {
        QString name;
        SmartPtr<BASE::BaseObject> object;
    };

    std::vector<Entry> m_entries; ///< in the order of reading
    QHash<QString, Objects> m_byName;
};

} // namespace Brenlix::WORKBENCH
