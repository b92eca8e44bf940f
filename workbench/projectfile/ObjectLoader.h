#pragma once

#include "globals/SmartPtr.h"
#include "globals/progress/ProgressStep.h"

#include <QCoreApplication>
#include <QPointer>
#include <atomic>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Geometry;
}

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::ROZOZODOZERI {
class ModelMetaData;
}

namespace Brenlix::WORKBENCH {

class ModelLoadData;

/// Gives objects the geometry of their model files: at the size that the catalog names or else at a plausible
/// one, centred on the origin, and with a box as its low level of detail. Made for one job.
///
/// Metadata may be null everywhere; models of the user and of the warehouse have none.
class ObjectLoader {
    Q_DECLARE_TR_FUNCTIONS(ObjectLoader)

public:
    /// Waits for the downloads, then reads every model file once, all at the same time. Drives its own
    /// progress step. False when a model is missing or unreadable, whose objects then have no
    /// geometry, or when the user aborts, and none has.
    bool loadObjects(const std::vector<ModelLoadData*>& entries);

    /// Reads the file of one object, on this thread. Events run only while a damaged one is fetched again.
    bool loadGeometryFromFile(SmartPtr<MODEL::Object>& object, ROZOZODOZERI::ModelMetaData* metaData);

    /// Whether the object's model file is there, once a running download of it has ended. A file that is
    /// only found in a cache becomes the object's file.
    bool synchronizeModel(SmartPtr<MODEL::Object>& object, ROZOZODOZERI::ModelMetaData* metaData);

    /// Gives a door or window whose model is not to be had a plain panel that fills its opening. False for
    /// what has none.
    static bool fillOpening(MODEL::Object& object);

    /// Where a model of the user has its images. Without that folder they lie among those of all others.
    static QString getImageFolder(const QString& modelFile);

protected:
    /// Points the textures of the geometry and its children at the folder that came with the model file.
    static void remapTextureName(const SmartPtr<BASE::Geometry>& geometry, const std::string& fileName,
                                 const std::string& directoryName);

private:
    struct Job;

    /// All at the same time. Events run meanwhile, so that the user sees the progress and can abort it.
    void loadTogether(std::vector<Job>& jobs);
    void loadModel(Job& job); ///< on any thread; it touches nothing of the building
    static bool read(Job& job);
    /// Downloads a model of the catalog whose file was damaged, and has been removed for that. Events run
    /// meanwhile.
    static bool fetchAgain(const Job& job);

    void startProgress(unsigned int numEntries);
    void reportProgress();
    void finishProgress();

    std::atomic<unsigned int> m_numLoaded = 0;
    unsigned int m_numEntries = 0;
    QPointer<ProgressStep> m_step;
};

} // namespace Brenlix::WORKBENCH
