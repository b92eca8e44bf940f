#include "toolbox/CollisionHandler.h"

#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "toolbox/Toolboxhelpers.h"

#include <utility>

namespace Brenlix::TOOLBOX {

namespace {

using Ids = std::vector<std::string>;

bool isListed(const Ids& ids, const std::string& id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

bool removeFirst(Ids& ids, const std::string& id) {
    const auto position = std::find(ids.begin(), ids.end(), id);
    if (position == ids.end()) return false;
    ids.erase(position);
    return true;
}

/// Empty for null; nothing is registered under that.
template<typename T>
std::string idOf(const SmartPtr<T>& object) {
    return object ? object->getObjectId() : std::string();
}

template<typename Shapes>
auto shapeById(const Shapes& shapes, const std::string& id) {
    const auto position = shapes.find(id);
    return position == shapes.end() ? nullptr : position->second.get();
}

void addPlanesOfType(const SmartPtr<MODEL::RoomStructure>& structure, MODEL::E_PlaneType type,
                     std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>>& planes) {
    if (!structure) return;
    const std::vector<SmartPtr<MODEL::Plane>> found = structure->getPlanesByType(type);
    planes.insert(found.begin(), found.end());
}

const MODEL::Wall* wallOf(const MODEL::Plane& plane) {
    return dynamic_cast<const MODEL::Wall*>(plane.getParent());
}

/// Whether `setupCDPlane` can build the plane.
bool hasShape(const SmartPtr<MODEL::Plane>& plane) {
    const SmartPtr<BASE::Geometry> geometry = plane ? plane->getGeometry() : nullptr;
    if (!geometry || geometry->getTriangleDataRef().getNumTriangles() == 0) return false;
    const MODEL::E_PlaneType type = plane->getPlaneType();
    return type == MODEL::E_PLANE_GROUND || type == MODEL::E_PLANE_BOTTOMCEILING ||
           Toolboxhelpers::getWallFaceSize(wallOf(*plane));
}

} // namespace

CollisionHandler* CollisionHandler::getInstance() {
    static auto* const instance = new CollisionHandler;
    return instance;
}

// Registration

bool CollisionHandler::addFloorplan(SmartPtr<MODEL::Floorplan> floorplan) {
    if (!floorplan) return false;

    const std::vector<Set<MODEL::Plane>> rooms = planesOfRooms(*floorplan);
    Set<MODEL::Object> placed;
    for (const Set<MODEL::Plane>& room : rooms)
        for (const SmartPtr<MODEL::Plane>& plane : room)
            getObjects(plane, placed);
    Set<MODEL::Object> objects;
    for (const SmartPtr<MODEL::Object>& object : placed)
        getObjects(object, objects);
    objects.insert(placed.begin(), placed.end());
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls())
        getBreakthroughObjects(wall, objects);

    bool allAdded = true;
    for (const SmartPtr<MODEL::Object>& object : objects)
        if (!addObject(object)) allAdded = false;

    for (const Set<MODEL::Plane>& room : rooms)
        for (const SmartPtr<MODEL::Plane>& plane : room)
            addPlane(plane, room);
    return allAdded;
}

bool CollisionHandler::addObject(SmartPtr<MODEL::Object> object) {
    const SmartPtr<BASE::Geometry> geometry = object ? object->getGeometry() : nullptr;
    const std::string id = idOf(object);
    if (!geometry || m_boxes.count(id)) return false;

    CDBox* const box = new CDBox;
    m_boxes[id].reset(box);
    box->objectId = id;
    setupCDBox(box, object, geometry);
    return true;
}

bool CollisionHandler::updateObject(SmartPtr<MODEL::Object> object) {
    CDBox* const box = shapeById(m_boxes, idOf(object));
    if (!box || !object->getGeometry()) return false;
    setupCDBox(box, object, object->getGeometry());
    return true;
}

bool CollisionHandler::removeObject(SmartPtr<MODEL::Object> object) {
    const auto position = m_boxes.find(idOf(object));
    if (position == m_boxes.end()) return false;

    for (Ids* ids : {&m_collidingObjectIds, &m_unCollidingObjectIds, &m_objectIgnoreList})
        removeFirst(*ids, position->first);
    m_boxPlaneCollidingMap.erase(position->second.get());
    m_boxes.erase(position);
    return true;
}

bool CollisionHandler::addPlane(SmartPtr<MODEL::Plane> plane) {
    if (!plane) return false;
    const BASE::Node* top = plane.get();
    while (top->getParentNode())
        top = top->getParentNode();
    const auto* floorplan = dynamic_cast<const MODEL::Floorplan*>(top);
    if (!floorplan) return false;

    bool isAdded = false;
    for (const Set<MODEL::Plane>& room : planesOfRooms(*floorplan))
        if (room.count(plane)) isAdded = addPlane(plane, room);
    return isAdded;
}

bool CollisionHandler::addPlane(SmartPtr<MODEL::Plane> plane, const Set<MODEL::Plane>& neighbours) {
    if (!hasShape(plane) || isListed(m_planeIgnoreList, plane->getObjectId())) return false;
    CDPlane& added = insertCDPlane(plane);
    setupCDPlane(&added, plane, plane->getGeometry());
    for (const SmartPtr<MODEL::Plane>& neighbour : neighbours)
        if (neighbour != plane) added.neighbours.insert(&insertCDPlane(neighbour));
    return true;
}

CDPlane& CollisionHandler::insertCDPlane(SmartPtr<MODEL::Plane> plane) {
    const std::string id = plane->getObjectId();
    std::unique_ptr<CDPlane>& entry = m_planes[id];
    if (!entry) {
        entry = std::make_unique<CDPlane>();
        entry->planeId = id;
    }
    return *entry;
}

bool CollisionHandler::updatePlane(SmartPtr<MODEL::Plane> plane) {
    CDPlane* const registered = shapeById(m_planes, idOf(plane));
    if (!registered || !hasShape(plane)) return false;
    setupCDPlane(registered, plane, plane->getGeometry());
    return true;
}

bool CollisionHandler::removePlane(SmartPtr<MODEL::Plane> plane) {
    const auto position = m_planes.find(idOf(plane));
    if (position == m_planes.end()) return false;

    for (Ids* ids : {&m_collidingPlaneIds, &m_unCollidingPlaneIds, &m_planeIgnoreList})
        removeFirst(*ids, position->first);
    CDPlane* const removed = position->second.get();
    for (const auto& [id, other] : m_planes)
        other->neighbours.erase(removed);
    const auto collisions = m_boxPlaneCollidingMap; // entries go while it is updated
    for (auto [box, planes] : collisions)
        if (planes.erase(removed)) updateBoxPlaneCollidingMap(box, planes);
    m_planes.erase(position);
    return true;
}

void CollisionHandler::forgetCollisions() {
    m_boxPlaneCollidingMap.clear();
    for (Ids* queue :
         {&m_collidingPlaneIds, &m_collidingObjectIds, &m_unCollidingPlaneIds, &m_unCollidingObjectIds})
        queue->clear();
}

void CollisionHandler::removeAllObjects() {
    forgetCollisions();
    m_objectIgnoreList.clear();
    m_boxes.clear();
}

void CollisionHandler::removeAllPlanes() {
    forgetCollisions();
    m_planeIgnoreList.clear();
    m_planes.clear();
}

void CollisionHandler::clear() {
    removeAllObjects();
    removeAllPlanes();
}

// What is in a floor plan

auto CollisionHandler::planesOfRooms(const MODEL::Floorplan& floorplan) -> std::vector<Set<MODEL::Plane>> {
    std::vector<Set<MODEL::Plane>> rooms;
    for (const SmartPtr<MODEL::Room>& room : floorplan.getRooms()) {
        if (!room) continue;
        Set<MODEL::Plane>& planes = rooms.emplace_back();
        getPlanes(room->getGround(), planes);
        getPlanes(room->getCeiling(), planes);
        for (const SmartPtr<MODEL::Wall>& wall : room->getWalls())
            getPlanes(wall, planes);
    }
    return rooms;
}

void CollisionHandler::getPlanes(SmartPtr<MODEL::Ceiling> ceiling, Set<MODEL::Plane>& planes) {
    addPlanesOfType(ceiling, MODEL::E_PLANE_BOTTOMCEILING, planes);
}

void CollisionHandler::getPlanes(SmartPtr<MODEL::Ground> ground, Set<MODEL::Plane>& planes) {
    addPlanesOfType(ground, MODEL::E_PLANE_GROUND, planes);
}

void CollisionHandler::getPlanes(SmartPtr<MODEL::Wall> wall, Set<MODEL::Plane>& planes) {
    addPlanesOfType(wall, MODEL::E_PLANE_INNERWALL, planes);
}

void CollisionHandler::getObjects(SmartPtr<MODEL::Plane> plane, Set<MODEL::Object>& objects) {
    if (!plane) return;
    for (const SmartPtr<MODEL::Object>& object : plane->getObjects())
        if (object) objects.insert(object);
}

void CollisionHandler::getObjects(SmartPtr<MODEL::Object> object, Set<MODEL::Object>& objects) {
    if (!object) return;
    // In a damaged project an object may stand on itself: whoever is listed has been walked.
    for (const SmartPtr<MODEL::Object>& child : object->getObjects())
        if (child && objects.insert(child).second) getObjects(child, objects);
}

void CollisionHandler::getBreakthroughObjects(SmartPtr<MODEL::Wall> wall, Set<MODEL::Object>& objects) {
    if (!wall) return;
    for (const SmartPtr<MODEL::BreakthroughObject>& opening : wall->getBreakthroughObjects())
        if (opening) objects.insert(opening);
}

// Look-up

CDBox* CollisionHandler::getCDBoxFromObject(SmartPtr<MODEL::Object> object) const {
    return getCDBoxFromObject(idOf(object));
}

CDBox* CollisionHandler::getCDBoxFromObject(const std::string& objectId) const {
    return isListed(m_objectIgnoreList, objectId) ? nullptr : shapeById(m_boxes, objectId);
}

CDPlane* CollisionHandler::getCDPlaneFromPlane(SmartPtr<MODEL::Plane> plane) const {
    return getCDPlaneFromPlane(idOf(plane));
}

CDPlane* CollisionHandler::getCDPlaneFromPlane(const std::string& planeId) const {
    return isListed(m_planeIgnoreList, planeId) ? nullptr : shapeById(m_planes, planeId);
}

std::vector<CDPlane*> CollisionHandler::planesAround(CDPlane& plane) const {
    std::vector<CDPlane*> planes(plane.neighbours.begin(), plane.neighbours.end());
    planes.push_back(&plane);
    const auto isAbsent = [this](const CDPlane* other) {
        const bool isBuilt = other->normal.squared() > 0;
        return !isBuilt || isListed(m_planeIgnoreList, other->planeId);
    };
    planes.erase(std::remove_if(planes.begin(), planes.end(), isAbsent), planes.end());
    return planes;
}

bool CollisionHandler::removeFromObjectIgnoreList(const std::string& id) {
    return removeFirst(m_objectIgnoreList, id);
}

bool CollisionHandler::removeFromPlaneIgnoreList(const std::string& id) {
    return removeFirst(m_planeIgnoreList, id);
}

// What collides

void CollisionHandler::updateBoxPlaneCollidingMap(CDBox* box, std::set<CDPlane*> planes) {
    const auto entry = m_boxPlaneCollidingMap.find(box);
    if (entry == m_boxPlaneCollidingMap.end()) return;

    const std::set<CDPlane*> before = std::exchange(entry->second, planes);
    for (CDPlane* plane : planes)
        if (!before.count(plane)) m_collidingPlaneIds.push_back(plane->planeId);
    for (CDPlane* plane : before)
        if (!planes.count(plane)) m_unCollidingPlaneIds.push_back(plane->planeId);
    if (before.empty() && !planes.empty()) m_collidingObjectIds.push_back(box->objectId);
    if (planes.empty()) {
        m_unCollidingObjectIds.push_back(box->objectId);
        m_boxPlaneCollidingMap.erase(entry);
    }
}

std::vector<std::string> CollisionHandler::getCollidingObjectIds() {
    return std::exchange(m_collidingObjectIds, {});
}

std::vector<std::string> CollisionHandler::getCollidingPlaneIds() {
    return m_lastCollidingPlanes = std::exchange(m_collidingPlaneIds, {});
}

std::vector<std::string> CollisionHandler::getUnCollidingObjectIds() {
    return std::exchange(m_unCollidingObjectIds, {});
}

std::vector<std::string> CollisionHandler::getUnCollidingPlaneIds() {
    return std::exchange(m_unCollidingPlaneIds, {});
}

std::vector<std::string> CollisionHandler::getCurrentCollidingObjectIds() const {
    std::set<std::string> ids;
    for (const auto& [box, planes] : m_boxPlaneCollidingMap)
        ids.insert(box->objectId);
    return Ids(ids.begin(), ids.end());
}

std::vector<std::string> CollisionHandler::getCurrentCollidingPlaneIds() const {
    std::set<std::string> ids;
    for (const auto& [box, planes] : m_boxPlaneCollidingMap)
        for (const CDPlane* plane : planes)
            ids.insert(plane->planeId);
    return Ids(ids.begin(), ids.end());
}

} // namespace Brenlix::TOOLBOX
