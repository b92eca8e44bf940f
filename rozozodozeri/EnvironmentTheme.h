#pragma once

#include "rozozodozeri/Package.h"

#include <QString>

namespace Brenlix::ROZOZODOZERI {

/// A sky and a ground that belong together, as the server offers them.
class EnvironmentTheme {
public:
    explicit EnvironmentTheme(const QDomElement& element); ///< from a `<Theme>`

    bool isValid() const { return m_valid; } ///< whether it was read completely, its package aside
    int getId() const { return m_id; }
    int getVersion() const { return m_version; }
    QString getName() const { return m_name; }
    bool hasNormal() const { return m_hasNormal; }        ///< whether the ground has a normal map
    double getGroundSize() const { return m_groundSize; } ///< in centimetres
    double getBaseSize() const { return m_baseSize; }     ///< of one tile of the ground, in centimetres
    const Package& getPackage() const { return m_package; }

    QString getLocalPath() const; ///< of its folder, "<id>v<version>", without a slash at the end

private:
    int m_id = 0;
    int m_version = 0;
    QString m_name;
    bool m_hasNormal = false;
    double m_groundSize = 0;
    double m_baseSize = 0;
    Package m_package;
    bool m_valid = false;
};

} // namespace Brenlix::ROZOZODOZERI
