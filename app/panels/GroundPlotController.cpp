#include "app/panels/GroundPlotController.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/CreateGroundPlotCmd.h"
#include "workbench/commands/TransformGroundPlotCmd.h"
#include "workbench/commands/importGroundPlot.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QDir>
#include <QFileDialog>
#include <QStandardPaths>
#include <cmath>

namespace Brenlix {

using COMMANDS::CreateGroundPlotCmd;
using WORKBENCH::WorkSpace;

void GroundPlotController::initGui() {
    connectJob(Actions::LOAD_IMAGE, [this] { load(); });
    connectJob(Actions::REMOVE_IMAGE, [this] { put({}); });
    connectJob(Actions::TURN_IMAGE_LEFT, [this] { turn(M_PI_2); });
    connectJob(Actions::TURN_IMAGE_RIGHT, [this] { turn(-M_PI_2); });
    m_folder = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
    if (!QFileInfo::exists(m_folder)) m_folder = QDir::homePath(); // else it would be taken for a file's name
}

void GroundPlotController::load() {
    const QString path =
        QFileDialog::getOpenFileName(windowManager().getMainWidget(), tr("Hintergrundbild laden"), m_folder,
                                     tr("Bilder") + " (*.png *.jpg *.jpeg *.bmp)");
    if (path.isEmpty()) return;
    m_folder = QFileInfo(path).path();

    const PECScopedPusher loading(E_PEC_LOAD_GROUND_PLOT);
    if (const QString name = COMMANDS::importGroundPlot(path); name.isEmpty() || !put(name))
        GUI::WindowManager::showMessageBox(
            tr("Hintergrundbild laden"),
            tr("Das Bild konnte nicht geladen werden. Bitte wählen Sie eine PNG-, JPEG- oder BMP-Datei."),
            E_LL_ERROR);
}

bool GroundPlotController::put(const QString& name) {
    const PECScopedPusher putting(E_PEC_SET_GROUND_PLOT_OPTION);
    auto command = std::make_unique<CreateGroundPlotCmd>(!name.isEmpty(), name.toStdString());
    connect(command.get(), &CreateGroundPlotCmd::groundPlotOptionChanged, this,
            [this](E_GroundPlotOption, const QVariant& shown) {
                enableImageActions(!shown.toString().isEmpty());
            });
    return command->isValid() && push(std::move(command));
}

void GroundPlotController::turn(double radians) {
    const PECScopedPusher turning(E_PEC_ROTATE_GROUND_PLOT);
    auto command = std::make_unique<COMMANDS::TransformGroundPlotCmd>(radians, false);
    if (command->isValid()) push(std::move(command));
}

bool GroundPlotController::push(std::unique_ptr<QUndoCommand> command) {
    return workSpace().getRedoUndoManager()->pushUndoCommand(std::move(command), 0);
}

void GroundPlotController::enableImageActions(bool hasImage) {
    for (const Actions::Id id : {Actions::REMOVE_IMAGE, Actions::MOVE_IMAGE, Actions::SCALE_IMAGE,
                                 Actions::TURN_IMAGE_LEFT, Actions::TURN_IMAGE_RIGHT})
        action(id)->setEnabled(hasImage);

    const WorkSpace::E_InputUsage tool = workSpace().getInputUsageHint();
    if (!hasImage && (tool == WorkSpace::E_IU_MOVE_GROUND_PLOT || tool == WorkSpace::E_IU_SCALE_GROUND_PLOT))
        workSpace().setInputUsageHint(WorkSpace::E_IU_CREATE_WALL_POINT);
}

} // namespace Brenlix
