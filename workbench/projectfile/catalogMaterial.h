#pragma once

#include "base/materials/Material.h"

namespace Brenlix::ROZOZODOZERI {
class MaterialMetaData;
}

namespace Brenlix::WORKBENCH {

/// A new material from its file in the cache; null when that is missing or can't be read.
SmartPtr<BASE::Material> readCatalogMaterial(const ROZOZODOZERI::MaterialMetaData& article);

/// A new material from its file in the cache, which is downloaded first if it is missing or damaged; events
/// run meanwhile. Null when the catalog doesn't know the id, or the file can't be had or read.
SmartPtr<BASE::Material> fetchCatalogMaterial(const QString& catalogId);

} // namespace Brenlix::WORKBENCH
