#pragma once

#include "globals/SmartPtr.h"

#include <QByteArray>
#include <QCoreApplication>
#include <QDate>
#include <QString>
#include <memory>
#include <string>

namespace Brenlix {
class Log;
}

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::WORKBENCH {

class ConstructionSpace;
class Environment;

/// Reads one project into a floor plan and an environment: with the reader for the program version that
/// wrote it, through the converters up to the present structure, into the model registry and the
/// construction.
///
/// From `loadProject` until the loader ends, the log "Load Project" is the active one. What a failed load has
/// filled in stays there for the caller to clear.
class ProjectLoader {
    Q_DECLARE_TR_FUNCTIONS(ProjectLoader)

public:
    /// An autosave has to belong to the current user. `spare` is only handed to the reader.
    ProjectLoader(ConstructionSpace* constructionSpace, const QByteArray& data, bool isAutosave,
                  SmartPtr<MODEL::Floorplan> floorplan, SmartPtr<Environment> environment, bool spare);
    ~ProjectLoader();
    ProjectLoader(const ProjectLoader&) = delete;
    ProjectLoader& operator=(const ProjectLoader&) = delete;

    bool loadProject(); ///< once

    QString getError() const { return m_error; } ///< empty when only the construction could not be rebuilt
    bool wasConverted() const { return m_wasConverted; }

    // What the file says about itself.
    QString getReadClientVersion() const { return m_readClientVersion; } ///< or the one it was converted to
    unsigned int getReadProjectVersion() const { return m_projectVersion; }
    QDate getReadCreationDate() const { return m_creationDate; }
    QDate getReadModificationDate() const { return m_modificationDate; }
    std::string getProjectId() const { return m_projectId; }
    QString getProjectName() const { return m_projectName; } ///< also when an object bears the same name

    // See `ModelReaderBase`.
    int getNumMissingArticles() const { return m_numMissingArticles; }
    int getNumLeftOut() const { return m_numLeftOut; }

protected:
    bool readProject();
    bool convertProject();
    void registerFloorplan();

private:
    bool rebuildConstruction();
    bool fail(const QString& error); ///< always false

    ConstructionSpace* const m_constructionSpace;
    const QByteArray m_data;
    const bool m_isAutosave;
    const SmartPtr<MODEL::Floorplan> m_floorplan;
    const SmartPtr<Environment> m_environment;
    const bool m_spare;

    std::unique_ptr<Log> m_log;
    QString m_error;
    bool m_wasConverted = false;
    QString m_fileClientVersion = "0.0.0.0";
    QString m_readClientVersion = "0.0.0.0";
    unsigned int m_projectVersion = 0;
    QDate m_creationDate;
    QDate m_modificationDate;
    std::string m_projectId = "-1";
    QString m_projectName;
    int m_numMissingArticles = 0;
    int m_numLeftOut = 0;
};

} // namespace Brenlix::WORKBENCH
