#include "manipulation/materials/BaseMaterialManipulator.h"

#include "globals/logging/logging.h"
#include "gui/WindowManager.h"
#include "model/Plane.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/MaterialHandler.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/projectfile/catalogMaterial.h"

#include <QFile>

namespace Brenlix::MANIPULATION {

using GUI::WindowManager;
using ROZOZODOZERI::HeldBackError;
using ROZOZODOZERI::MaterialMetaData;

namespace {

bool download(const MaterialMetaData& article, ProgressStep& step, const HeldBackError& reason) {
    if (QFile::exists(article.getLocalPath())) return true;
    step.setProgressStepDescription(QObject::tr("Material herunterladen."));
    const ROZOZODOZERI::MaterialHandler catalog;
    catalog.startDownloadMaterial(&article);
    catalog.setMaterialDownloadProgressStep(article.getCatalogId(), &step);
    catalog.waitForMaterialDownload(article.getCatalogId());
    if (QFile::exists(article.getLocalPath())) return true;

    logError("Could not find or download the material file");
    WindowManager::showMessageBox(GUI::WindowManager::tr("Downloadfehler"),
                                  reason.explain(GUI::WindowManager::tr(
                                      "Es ist ein Fehler beim herunterladen des Materials aufgetreten.")),
                                  E_LL_ERROR);
    return false;
}

SmartPtr<BASE::Material> read(const MaterialMetaData& article) {
    const SmartPtr<BASE::Material> material = WORKBENCH::fetchCatalogMaterial(article.getCatalogId());
    if (!material) {
        logError("An error occured while reading a material.");
        WindowManager::showMessageBox(GUI::WindowManager::tr("Materialfehler"),
                                      GUI::WindowManager::tr("Das Material konnte nicht erstellt werden."),
                                      E_LL_ERROR);
    } else if (!material->getCatalogName().empty()) {
        material->setBaseName(material->getCatalogName());
    }
    return material;
}

} // namespace

QString BaseMaterialManipulator::getManipulationName() const {
    return QObject::tr("Wand texturieren.");
}

SmartPtr<BASE::Material> BaseMaterialManipulator::loadMaterial(const MaterialMetaData& article) {
    const HeldBackError reason; // a download that has begun with the drag may fail at any moment
    WORKBENCH::ProgressProcess& process = m_guard.beginProcess(QObject::tr("Material laden"), false, false);
    const QPointer<ProgressStep> loading =
        process.addStep("step_load_object", ProgressStep::E_PGT_STEPS, QObject::tr("Lade Material."));
    const QPointer<ProgressStep> adding =
        process.addStep("step_add_to_scene", ProgressStep::E_PGT_TEXT, QObject::tr("Material hinzufügen."));
    loading->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    if (!m_guard.lock(true) || !loading || !download(article, *loading, reason)) return nullptr;

    if (loading) {
        loading->setProgressStepText({});
        loading->setProgressStepType(ProgressStep::E_PGT_TEXT);
        loading->setProgressStepDescription(QObject::tr("Lese Material."));
    }
    const SmartPtr<BASE::Material> material = read(article);
    if (material && loading && adding) {
        loading->setProgressStepState(ProgressStep::E_PGS_FINISHED);
        adding->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
        adding->setProgressStepDescription(QObject::tr("Zur Szene hinzufügen."));
    }
    return material;
}

void BaseMaterialManipulator::dress(const MODEL::Plane& plane, const SmartPtr<BASE::Material>& material) {
    auto command = std::make_unique<COMMANDS::ChangePlaneMaterialCmd>(plane.getObjectId(), material);
    if (command->isValid()) m_guard.push(std::move(command));
}

} // namespace Brenlix::MANIPULATION
