#pragma once

#include "rozozodozeri/MetaDataBase.h"

namespace Brenlix::ROZOZODOZERI {

/// What the catalog says about a material.
class MaterialMetaData : public MetaDataBase {
public:
    MaterialMetaData() = default;                          ///< invalid
    explicit MaterialMetaData(const QDomElement& element); ///< from a `<Material>`

    QString getLocalPath() const; ///< of its file in the material cache, "<id>.v<version>.vyc"
};

} // namespace Brenlix::ROZOZODOZERI
