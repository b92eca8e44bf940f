#include "model/ModelParser.h"

#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/EndStrip.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"

namespace Brenlix::MODEL {

ModelParser::ModelParser() = default;
ModelParser::ModelParser(const SmartPtr<Floorplan>& floorplan) : m_floorplans{floorplan} {}
ModelParser::ModelParser(const SmartPtr<Object>& object) : m_objects{object} {}
ModelParser::ModelParser(const SmartPtr<Plane>& plane) : m_planes{plane} {}
ModelParser::ModelParser(const std::vector<SmartPtr<Floorplan>>& floorplans)
    : m_floorplans(floorplans.begin(), floorplans.end()) {}
ModelParser::ModelParser(const std::vector<SmartPtr<Object>>& objects)
    : m_objects(objects.begin(), objects.end()) {}
ModelParser::ModelParser(const std::vector<SmartPtr<Plane>>& planes)
    : m_planes(planes.begin(), planes.end()) {}
ModelParser::ModelParser(const ModelParser&) = default;
ModelParser& ModelParser::operator=(const ModelParser&) = default;
ModelParser::~ModelParser() = default;

void ModelParser::addToParse(const SmartPtr<Floorplan>& floorplan) {
    if (floorplan) m_floorplans.insert(floorplan);
}

void ModelParser::addToParse(const SmartPtr<Object>& object) {
    if (object) m_objects.insert(object);
}

void ModelParser::addToParse(const SmartPtr<Plane>& plane) {
    if (plane) m_planes.insert(plane);
}

const ModelParser& ModelParser::parse() {
    clearResults();
    parseFloorplans();
    parsePlanes();
    parseObjects();
    return *this;
}

void ModelParser::clearResults() {
    m_foundObjects.clear();
    m_foundPlanes.clear();
}

void ModelParser::parseFloorplans() {
    for (const SmartPtr<Floorplan>& floorplan : m_floorplans)
        parseFloorplan(floorplan);
}

void ModelParser::parsePlanes() {
    for (const SmartPtr<Plane>& plane : m_planes)
        parsePlane(plane);
}

void ModelParser::parseObjects() {
    for (const SmartPtr<Object>& object : m_objects)
        parseObject(object);
}

void ModelParser::parseFloorplan(const SmartPtr<Floorplan>& floorplan) {
    if (!floorplan) return;

    Set<RoomStructure> structures;
    for (const SmartPtr<Room>& room : floorplan->getRooms()) {
        if (!room) continue;
        structures.insert(room->getWalls().begin(), room->getWalls().end());
        structures.insert(room->getCeiling());
        structures.insert(room->getGround());
    }
    structures.erase(nullptr);

    const auto addPlanes = [this](const std::vector<SmartPtr<Plane>>& planes) {
        for (const SmartPtr<Plane>& plane : planes)
            addToParse(plane);
    };
    const auto addReveals = [&addPlanes](const std::vector<SmartPtr<Breakthrough>>& breakthroughs) {
        for (const SmartPtr<Breakthrough>& breakthrough : breakthroughs)
            if (breakthrough) addPlanes(breakthrough->getFillPlanes());
    };
    for (const SmartPtr<RoomStructure>& structure : structures) {
        addPlanes(structure->getPlanes());
        addReveals(structure->getBreakthroughs());
        for (const SmartPtr<BreakthroughObject>& object : structure->getBreakthroughObjects()) {
            if (!object) continue;
            addToParse(SmartPtr<Object>(object));
            addReveals(object->getBreakthroughs());
        }
    }
}

void ModelParser::parsePlane(const SmartPtr<Plane>& plane) {
    // Insertion tells whether a plane is new: a damaged project may hang a strip below itself.
    if (!plane || !m_foundPlanes.insert(plane).second) return;
    for (const SmartPtr<Object>& object : plane->getObjects())
        addToParse(object);
    for (const SmartPtr<EndStrip>& strip : plane->getEndStrips())
        if (strip)
            for (const SmartPtr<Plane>& face : strip->getPlanes())
                parsePlane(face);
}

void ModelParser::parseObject(const SmartPtr<Object>& object) {
    if (!object || !m_foundObjects.insert(object).second) return;
    for (const SmartPtr<Object>& child : object->getObjects())
        parseObject(child);
}

} // namespace Brenlix::MODEL
