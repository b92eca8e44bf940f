#pragma once

#include "rozozodozeri/ModelMetaData.h"

namespace Brenlix {
class ProgressStep;
}

namespace Brenlix::ROZOZODOZERI {

/// The way to the models of the catalog and of the outside warehouse. It holds nothing: make one for each
/// use.
class ModelHandler {
public:
    /// Valid metadata that stays the cache's, or null. What is not cached is fetched, for 3 s at most, while
    /// the event loop runs without the user's input. A failure is remembered for 30 s.
    ModelMetaData* getModelMetaData(const QString& catalogId) const;
    ModelMetaData* getModelMetaData(const QUrl& url) const; ///< null unless it is a model's address
    void refreshModels() const; ///< fetches what is cached again, in the language that is chosen now

    /// Does nothing for null or invalid metadata, or when the file is there or on its way.
    void startDownloadModel(const ModelMetaData* metaData) const;
    bool isModelCurrentlyDonwloading(const QString& catalogId) const;
    void setModelDownloadProgressStep(const QString& catalogId, ProgressStep* step) const;

    /// Runs the event loop until the download has ended; `StateHandler::setAbort` ends it. False when it has
    /// failed; true at once when none runs.
    bool waitForModelDownload(const QString& catalogId) const;

    static QString getKMZPath(const QString& modelId); ///< "<id>.kmz" in the KMZ cache
    /// Answers where the file is or will be; empty when the id is no plain file name. Nothing is fetched when
    /// the settings name no warehouse.
    QString startDownloadKMZ(const QString& modelId) const;
    bool isKMZCurrentlyDonwloading(const QString& modelId) const;
    void setKMZDownloadProgressStep(const QString& modelId, ProgressStep* step) const;
    bool waitForKMZDownload(const QString& modelId) const;
};

} // namespace Brenlix::ROZOZODOZERI
