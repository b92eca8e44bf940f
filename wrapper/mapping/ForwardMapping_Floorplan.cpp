#include "base/scene/Light.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Floorplan.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/MeshBuffers.h"
#include "wrapper/mapping/forEachChild.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QPointer>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

namespace {

/// Tells the user what is being built, on the step that is active when the floor plan begins.
class Progress {
public:
    void begin(unsigned int numTriangles) {
        m_step->setProgressStepDescription(QObject::tr("Erstelle Grundriss."));
        if (showsText()) {
            m_step->setProgressStepText(QObject::tr("%1 Polygone").arg(numTriangles));
            return;
        }
        if (m_step->getStepType() == ProgressStep::E_PGT_STEPS)
            m_step->setProgressStepText(QObject::tr("%v/%m Polygone"));
        m_step->setProgressBarSteps(numTriangles);
    }

    void next(const QString& text, size_t number, size_t count) {
        if (!m_step || StateHandler::getInstance()->wasAborted() || !m_step || !showsText()) return;
        m_step->setProgressStepDescription(text.arg(number).arg(count));
    }

    bool isShown() const { return m_step; }

private:
    bool showsText() const { return m_step->getStepType() == ProgressStep::E_PGT_TEXT; }

    /// Asking whether the user has aborted lets events run, and one of them may end the step.
    QPointer<ProgressStep> m_step = StateHandler::getInstance()->getActiveStep();
};

} // namespace

bool ForwardMapping::mapAndAddFloorplan(SmartPtr<MODEL::Floorplan> floorplan) {
    if (!floorplan) {
        logError("Could not map and add the given floorplan because floorplan or parent is invalid.");
        return false;
    }
    Progress progress;
    if (progress.isShown() && !floorplan->getWallPoints().empty()) progress.begin(getNumTriangles(floorplan));

    MeshBuffers buffers;
    const QScopedValueRollback<MeshBuffers*> sharing(m_buffers, &buffers);
    m_meshGroup = MESH_GROUP;
    Ogre::SceneNode* const node = mapAndAddNode(floorplan.get(), &m_layout.floorplan, floorplan);
    if (!node) {
        logError("Could not map and add the given floorplan because the creation of the ogre node failed.");
        return false;
    }

    const auto build = [&progress](const auto& elements, const QString& text, const char* warning, auto map) {
        size_t number = 0;
        return forEachChild(elements, warning, [&, count = elements.size()](const auto& element) {
            progress.next(text, ++number, count);
            return map(element);
        });
    };
    const bool lights = build(floorplan->getLights(), QObject::tr("Erstelle Licht %1/%2"),
                              "A light has not been mapped and added.",
                              [&](const auto& light) { return mapAndAddLight(light); });
    Walls mapped; // a room's walls are mostly those of the floor plan
    const bool walls = build(floorplan->getWalls(), QObject::tr("Erstelle Wand %1/%2"),
                             "A room structure has not been mapped and added.", [&](const auto& wall) {
                                 if (!mapAndAddRoomStructure(wall, node)) return false;
                                 mapped.insert(wall.get());
                                 return true;
                             });
    const bool rooms = build(floorplan->getRooms(), QObject::tr("Erstelle Raum %1/%2"),
                             "A room has not been mapped and added.",
                             [&](const auto& room) { return mapRoom(room, floorplan, mapped); });
    m_layout.root._update(true, false); // so that rays meet what was mapped before the next frame
    SceneRenderingManager::getInstance()->prepareShadows();
    return lights && walls && rooms;
}

} // namespace Brenlix::WRAPPER
