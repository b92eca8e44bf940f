#include "workbench/project/ProjectLoader.h"

#include "globals/ConfigManager.h"
#include "globals/Log.h"
#include "globals/LogManager.h"
#include "globals/StateHandler.h"
#include "globals/logging.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "workbench/WorkSpace.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/projectfile/ModelReaderCur.h"
#include "workbench/scene/ModelRegistry.h"

#include <optional>

namespace Brenlix::WORKBENCH {

namespace {

/// The reader for the files of all program versions below one.
struct Format {
    const char* olderThan; ///< null: the current format
    std::unique_ptr<ModelReaderBase> (*createReader)(const ModelReaderBase& headerReader);
    const char* error;
};

/// One step on the way from an old floor plan to the present structure. It answers the version that it has
/// reached, or nothing when it fails.
struct Conversion {
    const char* olderThan;
    std::optional<QString> (*convert)(const QString& version, const QString& fileVersion,
                                      const SmartPtr<MODEL::Floorplan>& floorplan);
    const char* error;
};

template<typename Reader>
std::unique_ptr<ModelReaderBase> create(const ModelReaderBase& headerReader) {
    return std::make_unique<Reader>(headerReader);
}

// Oldest first. A version whose row has no reader, or that needs a row without a converter, is refused.

const Format FORMATS[] = {
    {"1.3", nullptr, "Error while reading Project data (Version 1.3)"},
    {"1.4", nullptr, "Error while reading Project data (Version 1.3.1)"},
    {"1.4.3.3772", nullptr, "Error while reading Project data (Version 1.4.2)"},
    {nullptr, create<ModelReaderCur>, "Error while reading Project data (Version Current)"},
};

const Conversion CONVERSIONS[] = {
    {"1.1", nullptr, "Error while converting data to Version 1.1."},
    {"1.3", nullptr, "Error while converting data to Version 1.3.0"},
    {"1.3.1", nullptr, "Error while converting data to Version 1.3.1"},
    {"1.4", nullptr, "Error while converting data to Version 1.4"},
    {"1.4.3.3772", nullptr, "Error while converting data to Version 1.4.3"},
};

/// "1.4" is not older than "1.4.3", and neither is what is no version at all.
bool isOlder(const QString& version, const char* other) {
    constexpr unsigned short COMPONENTS = 4;
    return ConfigManager::compareVersion(version, other, COMPONENTS) == E_VC_OLDER;
}

const Format& formatOf(const QString& version) {
    return *std::find_if(std::begin(FORMATS), std::end(FORMATS), [&version](const Format& format) {
        return !format.olderThan || isOlder(version, format.olderThan);
    });
}

} // namespace

ProjectLoader::ProjectLoader(ConstructionSpace* constructionSpace, const QByteArray& data, bool isAutosave,
                             SmartPtr<MODEL::Floorplan> floorplan, SmartPtr<Environment> environment,
                             bool spare)
    : m_constructionSpace(constructionSpace), m_data(data), m_isAutosave(isAutosave), m_floorplan(floorplan),
      m_environment(environment), m_spare(spare) {}

ProjectLoader::~ProjectLoader() = default; // a log that ends is no longer the active one

bool ProjectLoader::fail(const QString& error) {
    m_error = error;
    return false;
}

bool ProjectLoader::loadProject() {
    m_log = std::make_unique<Log>("Load Project", false);
    LogManager::getInstance()->setActiveLog(m_log.get());

    StateHandler& progress = *StateHandler::getInstance();
    if (progress.wasAborted()) return fail("Aborted.");
    constexpr const char* STEP = "step_read_floorplan";
    progress.setProgressStepState(STEP, ProgressStep::E_PGS_ACTIVE);
    progress.setProgressStepDescription(STEP, tr("Prüfe Projekt."));
    progress.setProgressStepText(STEP, tr("Verarbeite Daten."));

    if (!readProject() || !convertProject()) return false;
    registerFloorplan();
    return rebuildConstruction();
}

bool ProjectLoader::readProject() {
    ModelReaderBase header(m_data, true);
    if (!header.read(m_isAutosave, m_floorplan, m_environment, m_spare))
        return fail("Error while reading basic Project data.");
    m_projectVersion = static_cast<unsigned int>(header.getProjectVersion());
    m_creationDate = header.getCreationDate();
    m_modificationDate = header.getModificationDate();
    m_projectId = header.getProjectId();
    m_projectName = header.getProjectName();
    m_fileClientVersion = m_readClientVersion = header.getClientVersion();

    const Format& format = formatOf(m_fileClientVersion);
    m_wasConverted = format.olderThan;
    if (!format.createReader) {
        logError("There is no reader for projects of version " + m_fileClientVersion + ".");
        return fail("Projects of version " + m_fileClientVersion + " are not supported.");
    }
    const std::unique_ptr<ModelReaderBase> reader = format.createReader(header);
    if (!reader->read(m_isAutosave, m_floorplan, m_environment, m_spare)) return fail(format.error);
    m_numLeftOut = static_cast<unsigned int>(reader->getNumMissingArticles());
    return true;
}

bool ProjectLoader::convertProject() {
    if (!m_wasConverted) return true;
    StateHandler& progress = *StateHandler::getInstance();
    constexpr const char* STEP = "step_konvert_project";
    if (ProgressStep* const step = progress.getStepData(STEP)) step->setVisible(true);
    progress.setProgressStepState(STEP, ProgressStep::E_PGS_ACTIVE);
    progress.setProgressStepText(STEP, tr("Verarbeite Daten."));

    for (const Conversion& conversion : CONVERSIONS) {
        if (!isOlder(m_readClientVersion, conversion.olderThan)) continue;
        const std::optional<QString> reached =
            conversion.convert ? conversion.convert(m_readClientVersion, m_fileClientVersion, m_floorplan)
                               : std::nullopt;
        if (!reached) return fail(conversion.error);
        m_readClientVersion = *reached;
    }
    progress.setProgressStepState(STEP, ProgressStep::E_PGS_FINISHED);
    return true;
}

void ProjectLoader::registerFloorplan() {
    if (const SmartPtr<WorkSpace> workspace = WorkSpace::getActiveWorkspace())
        workspace->getModelRegistry()->registerFromParser(MODEL::ModelParser(m_floorplan).parse());
}

bool ProjectLoader::rebuildConstruction() {
    const bool isSketch = m_floorplan->getRooms().empty();
    const SmartPtr<FLOORCONSTRUCT::FloorConstruct> construct = m_constructionSpace->getFloorConstruct();
    FLOORCONSTRUCT::Validator validator(construct);
    FLOORCONSTRUCT::FloorConstructBuilder builder(construct, m_floorplan, &validator, isSketch);
    m_constructionSpace->getGuiStateDelegate()->isSketchChanged(isSketch);
    return builder.build();
}

} // namespace Brenlix::WORKBENCH
