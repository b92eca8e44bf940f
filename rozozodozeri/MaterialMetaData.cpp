#include "rozozodozeri/MaterialMetaData.h"

#include "globals/settings/ConfigManager.h"

namespace Brenlix::ROZOZODOZERI {

MaterialMetaData::MaterialMetaData(const QDomElement& element) : MetaDataBase(element, "Material") {}

QString MaterialMetaData::getLocalPath() const {
    return ConfigManager::getPath(E_PT_MATERIAL_CACHE) + getCatalogId() +
           QString(".v%1.vyc").arg(getVersion());
}

} // namespace Brenlix::ROZOZODOZERI
