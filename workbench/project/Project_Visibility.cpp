#include "workbench/project/Project.h"

#include "model/EndStrip.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "toolbox/ModelHelper.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using WRAPPER::UpdateMapping;

namespace {

/// Answers the planes that changed.
std::vector<SmartPtr<MODEL::Plane>> showTopPlanes(const MODEL::Floorplan& floorplan, bool visible) {
    std::vector<SmartPtr<MODEL::Plane>> changed;
    for (const SmartPtr<MODEL::Room>& room : floorplan.getRooms())
        for (const SmartPtr<MODEL::Wall>& wall : room->getWalls())
            for (const SmartPtr<MODEL::Plane>& plane : wall->getPlanesByType(MODEL::E_PLANE_TOPWALL)) {
                if (plane->getVisibility() == visible) continue;
                plane->setVisibility(visible);
                changed.push_back(plane);
            }
    return changed;
}

/// Answers the room; null unless there is exactly one.
SmartPtr<MODEL::Room> showEndStrips(const MODEL::Floorplan& floorplan, bool visible) {
    if (floorplan.getRooms().size() != 1) return nullptr;
    const SmartPtr<MODEL::Room> room = floorplan.getRooms().front();
    if (const SmartPtr<MODEL::Ground> ground = room->getGround())
        for (const SmartPtr<MODEL::EndStrip>& strip : ground->getEndStrips())
            if (strip) strip->setVisibility(visible);
    return room;
}

} // namespace

void Project::setOuterWallsVisible(bool visible) {
    // Also when the flag stays as it is: it may be older than the floor plan.
    m_outerWallsVisible = visible || m_overrideOuterWallsVisible;
    for (const auto& plane :
         TOOLBOX::ModelHelper::setFloorplanOuterWallsVisible(m_floorplan, m_outerWallsVisible))
        UpdateMapping::getInstance()->updatePlane(plane, false);
}

void Project::setOverrideOuterWallsVisible(bool always) {
    if (std::exchange(m_overrideOuterWallsVisible, always) != always) setOuterWallsVisible(always);
}

void Project::updateTopPlaneVisibility() {
    if (!m_floorplan) return;
    for (const SmartPtr<MODEL::Plane>& plane : showTopPlanes(*m_floorplan, m_topPlanesVisible))
        UpdateMapping::getInstance()->updatePlane(plane, true);
}

void Project::updateEndStripVisibility() {
    if (!m_floorplan) return;
    if (const SmartPtr<MODEL::Room> room = showEndStrips(*m_floorplan, m_endStripsVisible))
        UpdateMapping::getInstance()->updateRoom(room, true);
}

void Project::applyVisibilityBeforeMapping() {
    if (!m_floorplan) return;
    showTopPlanes(*m_floorplan, m_topPlanesVisible);
    showEndStrips(*m_floorplan, m_endStripsVisible);
}

} // namespace Brenlix::WORKBENCH
