#include "workbench/project/ProjectLoader.h"

#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Wall.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"
#include "workbench/progressSteps.h"
#include "workbench/projectfile/converters/ModelConverter_0_To_1_1.h"
#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"
#include "workbench/projectfile/converters/ModelConverter_1_3_1_To_1_4.h"
#include "workbench/projectfile/converters/ModelConverter_1_3_To_1_3_1.h"
#include "workbench/projectfile/converters/ModelConverter_1_4_To_1_4_3.h"
#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"
#include "workbench/scene/Scene.h"

#include <QMessageBox>

namespace Brenlix::WORKBENCH {

namespace {

/// The reader for the files of all program versions below one.
struct Format {
    const char* olderThan; ///< null: the current format
    std::unique_ptr<ModelReaderBase> (*createReader)(const ModelReaderBase& headerReader);
    const char* error;
};

/// One step on the way from an old floor plan to the present structure.
struct Conversion {
    const char* olderThan;
    std::unique_ptr<ModelConverterBase> (*createConverter)();
    const char* error;
};

template<typename Reader>
std::unique_ptr<ModelReaderBase> create(const ModelReaderBase& headerReader) {
    return std::make_unique<Reader>(headerReader);
}

template<typename Converter>
std::unique_ptr<ModelConverterBase> create() {
    return std::make_unique<Converter>();
}

// Oldest first.

const Format FORMATS[] = {
    {"1.3", create<ModelReaderTo1_2>, "Error while reading Project data (Version 1.3)"},
    {"1.4", create<ModelReaderTo1_3_1>, "Error while reading Project data (Version 1.3.1)"},
    {ModelReaderBase::CURRENT_FORMAT, create<ModelReaderTo1_4_2>,
     "Error while reading Project data (Version 1.4.2)"},
    {nullptr, create<ModelReaderCur>, "Error while reading Project data (Version Current)"},
};

const Conversion CONVERSIONS[] = {
    {"1.1", create<ModelConverter_0_To_1_1>, "Error while converting data to Version 1.1."},
    {"1.3", create<ModelConverter_1_1_To_1_3>, "Error while converting data to Version 1.3.0"},
    {"1.3.1", create<ModelConverter_1_3_To_1_3_1>, "Error while converting data to Version 1.3.1"},
    {"1.4", create<ModelConverter_1_3_1_To_1_4>, "Error while converting data to Version 1.4"},
    {ModelReaderBase::CURRENT_FORMAT, create<ModelConverter_1_4_To_1_4_3>,
     "Error while converting data to Version 1.4.3"},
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
    m_log = std::make_unique<Log>("Load Project", true);
    LogManager::getInstance()->setActiveLog(m_log.get());

    StateHandler& progress = *StateHandler::getInstance();
    if (progress.wasAborted()) return fail("Aborted.");
    progress.setProgressStepState(READ_FLOORPLAN_STEP, ProgressStep::E_PGS_ACTIVE);
    progress.setProgressStepDescription(READ_FLOORPLAN_STEP, tr("Prüfe Projekt."));
    progress.setProgressStepText(READ_FLOORPLAN_STEP, tr("Verarbeite Daten."));

    if (!readProject() || !convertProject()) return false;
    registerFloorplan();
    return rebuildConstruction();
}

bool ProjectLoader::readProject() {
    ModelReaderBase header(m_data, true);
    if (!header.read(m_isAutosave, m_floorplan, m_environment, m_spare)) {
        if (header.isForeign())
            QMessageBox::information(
                nullptr, QObject::tr("Zugriff verweigert!"),
                QObject::tr("Der letzte automatische Speicherstand stammt nicht von Ihnen."));
        return fail("Error while reading basic Project data.");
    }
    m_projectVersion = static_cast<unsigned int>(header.getProjectVersion());
    m_creationDate = header.getCreationDate();
    m_modificationDate = header.getModificationDate();
    m_projectId = header.getProjectId();
    m_projectName = header.getProjectName();
    m_fileClientVersion = m_readClientVersion = header.getClientVersion();

    const Format& format = formatOf(m_fileClientVersion);
    m_wasConverted = format.olderThan;
    const std::unique_ptr<ModelReaderBase> reader = format.createReader(header);
    if (!reader->read(m_isAutosave, m_floorplan, m_environment, m_spare)) return fail(format.error);
    m_numMissingArticles = reader->getNumMissingArticles();
    m_numLeftOut = reader->getNumLeftOut();
    return true;
}

bool ProjectLoader::convertProject() {
    if (!m_wasConverted) return true;
    StateHandler& progress = *StateHandler::getInstance();
    if (ProgressStep* const step = progress.getStepData(CONVERT_PROJECT_STEP)) step->setVisible(true);
    progress.setProgressStepState(CONVERT_PROJECT_STEP, ProgressStep::E_PGS_ACTIVE);
    progress.setProgressStepText(CONVERT_PROJECT_STEP, tr("Verarbeite Daten."));

    for (const Conversion& conversion : CONVERSIONS) {
        if (!isOlder(m_readClientVersion, conversion.olderThan)) continue;
        const std::unique_ptr<ModelConverterBase> converter = conversion.createConverter();
        if (!converter->execute(m_readClientVersion, m_fileClientVersion, m_floorplan))
            return fail(conversion.error);
        m_readClientVersion = converter->getToVersion();
    }
    for (const SmartPtr<MODEL::Wall>& wall : m_floorplan->getWalls())
        ModelReaderCur::removeStrayOpenings(*wall);
    progress.setProgressStepState(CONVERT_PROJECT_STEP, ProgressStep::E_PGS_FINISHED);
    return true;
}

void ProjectLoader::registerFloorplan() {
    if (Scene* const scene = Scene::getActive())
        scene->registry.registerFromParser(MODEL::ModelParser(m_floorplan).parse());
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
