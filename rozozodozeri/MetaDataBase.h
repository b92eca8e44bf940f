#pragma once

#include "globals/options/ObjectOptions.h"
#include "rozozodozeri/Package.h"

#include <QString>
#include <vector>

namespace Brenlix::ROZOZODOZERI {

/// What the catalog says about one of its models or materials.
///
/// Those that the handlers give out never change and stay to the end of the program: any thread may read
/// them.
class MetaDataBase {
public:
    /// Whether it is a decimal number of at most 32 bits, without leading zeros.
    static bool isCatalogId(const QString& id);

    bool isValid() const { return m_valid; } ///< whether it was read completely
    QString getCatalogId() const { return m_id; }
    QString getCatalogName() const { return m_name; }
    int getVersion() const { return m_version; }
    const std::vector<E_ValidParent>& getValidParents() const { return m_parents; }
    bool isParentValid(E_ValidParent parent) const;
    const Package& getPackage() const { return m_package; }

protected:
    MetaDataBase() = default;
    MetaDataBase(const QDomElement& element, const char* tagName); ///< invalid with another tag name

    void require(bool condition) { m_valid = m_valid && condition; }

private:
    QString m_id;
    QString m_name;
    int m_version = 0;
    std::vector<E_ValidParent> m_parents;
    Package m_package;
    bool m_valid = false;
};

} // namespace Brenlix::ROZOZODOZERI
