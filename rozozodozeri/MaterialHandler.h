#pragma once

#include "rozozodozeri/MaterialMetaData.h"

namespace Brenlix {
class ProgressStep;
}

namespace Brenlix::ROZOZODOZERI {

/// The way to the materials of the catalog. Each operation behaves as its twin of `ModelHandler`.
class MaterialHandler {
public:
    MaterialMetaData* getMaterialMetaData(const QString& catalogId) const;
    MaterialMetaData* getMaterialMetaData(const QUrl& url) const;

    void startDownloadMaterial(const MaterialMetaData* metaData) const;
    bool isMaterialCurrentlyDonwloading(const QString& catalogId) const;
    void setMaterialDownloadProgressStep(const QString& catalogId, ProgressStep* step) const;
    bool waitForMaterialDownload(const QString& catalogId) const;
};

} // namespace Brenlix::ROZOZODOZERI
