#include "workbench/projectfile/ModelWriter.h"

#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/logging.h"
#include "model/Floorplan.h"
#include "workbench/projectfile/DocumentWriter.h"
#include "workbench/projectfile/ProjectHeader.h"
#include "workbench/projectfile/schemas.h"
#include "workbench/projectfile/statistics.h"

namespace Brenlix::WORKBENCH {

namespace {

// Both answer what went wrong, or nothing.

QString check(const QByteArray& document) {
    const Validity validity = checkAgainstSchema(document, PROJECT_SCHEMA);
    if (validity == Validity::VALID) return {};
    return validity == Validity::INVALID ? "Project data are invalid."
                                         : "Schema could not be loaded from Server.";
}

QString archive(const QByteArray& document, const QString& fileName) {
    try {
        const QString key = passPhrase(PassPhrase::PROJECT_ARCHIVE);
        if (DataFileCreator().createArchivFromData({{ModelWriter::ARCHIVE_ENTRY, document}}, fileName, key))
            return {};
    } catch (const std::exception& exception) { // there is no pass phrase
        logError(exception.what());
    }
    return "The file could not be written.";
}

} // namespace

ModelWriter::ModelWriter(const QString& fileName, const std::string& projectId, bool validate,
                         const QDate& created, unsigned int projectVersion)
    : m_fileName(fileName), m_projectId(projectId), m_validate(validate), m_created(created),
      m_projectVersion(projectVersion) {}

ModelWriter::~ModelWriter() {
    if (!m_validate) getProjectData();
}

bool ModelWriter::writeFloorplan(const SmartPtr<MODEL::Floorplan>& floorplan, Environment* environment,
                                 bool) {
    if (!floorplan) {
        logError("Could not write floorplan because it's null.");
        return false;
    }
    const QString name =
        m_projectName.isEmpty() ? QString::fromStdString(floorplan->getName()) : m_projectName;
    const QByteArray document =
        DocumentWriter(floorplan).write({name, m_projectId, m_projectVersion, m_created}, environment);
    if (document.isEmpty()) return false;

    m_result = S_ProjectData(document, writeStatistics(floorplan));
    m_finished = false;
    return true;
}

ModelWriter::S_ProjectData ModelWriter::getProjectData() {
    if (m_finished || m_result.projectXml.isEmpty()) return m_result;
    m_finished = true;

    const QString problem = m_validate
                                ? check(m_result.projectXml)
                                : archive(m_result.projectXml + noteOfKnownStates(m_knownStates), m_fileName);
    if (!problem.isEmpty()) {
        m_result.error = true;
        m_result.message = "Write project failed. " + problem;
        logError(m_result.message);
    }
    return m_result;
}

} // namespace Brenlix::WORKBENCH
