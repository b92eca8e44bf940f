#pragma once

#include "globals/SmartPtr.h"

#include <QByteArrayList>
#include <QDate>
#include <QString>
#include <string>

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::WORKBENCH {

class Environment;

/// Saves one project in the current format, which FORMAT.md describes: as an archive, or as a checked
/// document for the upload.
class ModelWriter {
public:
    static constexpr const char* ARCHIVE_ENTRY = "project_data"; ///< the document in an archive

    struct S_ProjectData {
        S_ProjectData(const QByteArray& projectXml = {}, const QByteArray& statisticsXml = {},
                      bool error = false, const QString& message = {})
            : error(error), message(message), projectXml(projectXml), statisticsXml(statisticsXml) {}

        bool error;
        QString message;
        QByteArray projectXml;
        QByteArray statisticsXml;
    };

    /// With `validate` the document is checked against the server's schema, and no file is written.
    ModelWriter(const QString& fileName, const std::string& projectId, bool validate, const QDate& created,
                unsigned int projectVersion);
    ~ModelWriter(); ///< writes the archive, if `getProjectData` hasn't

    /// Stored in place of the floor plan's name, which can't be the project's when an object has that.
    void setProjectName(const QString& name) { m_projectName = name; }

    /// For an archive, which says so behind the document.
    void setKnownStates(const QByteArrayList& states) { m_knownStates = states; }

    /// Makes the whole document. The environment may be null. The flag makes no difference.
    bool writeFloorplan(const SmartPtr<MODEL::Floorplan>& floorplan, Environment* environment, bool = false);

    /// The first call checks the document or writes the archive. When no floor plan was written, there is no
    /// document, and a file of that name stays as it is.
    S_ProjectData getProjectData();

    QByteArray getProjectStatistics() const { return m_result.statisticsXml; }

private:
    const QString m_fileName;
    const std::string m_projectId;
    const bool m_validate;
    const QDate m_created;
    const unsigned int m_projectVersion;
    QString m_projectName;
    QByteArrayList m_knownStates;
    S_ProjectData m_result;
    bool m_finished = false;
};

} // namespace Brenlix::WORKBENCH
