#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Ceiling.h"
#include "model/Floor.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Polygon.h"
#include "model/Room.h"
#include "model/RoomPart.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "workbench/progressSteps.h"
#include "workbench/projectfile/schemas.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

void describeProgress(const QString& description) {
    StateHandler::getInstance()->setProgressStepDescription(READ_FLOORPLAN_STEP, description);
}

void assignPlanes(const SmartPtr<Room>& room) {
    std::vector<SmartPtr<RoomStructure>> structures(room->getWalls().begin(), room->getWalls().end());
    structures.insert(structures.end(), {room->getGround(), room->getCeiling()});
    for (const SmartPtr<RoomStructure>& structure : structures)
        if (structure)
            for (const SmartPtr<Plane>& plane : structure->getPlanes())
                plane->setRoom(room);
}

void adoptPlanes(Room& room, const RoomStructure& structure) {
    for (const SmartPtr<Plane>& plane : structure.getPlanes())
        plane->setParent(&room);
}

} // namespace

ModelReaderCur::ModelReaderCur(const ModelReaderBase& headerReader) : ModelReaderBase(headerReader) {
    for (int type = E_PLANE_GROUND; type <= E_PLANE_INNERENDSTRIP; ++type)
        m_vocabulary.planeTypes.insert(E_PlaneTypeNames[type], E_PlaneType(type));
}

ModelReaderCur::~ModelReaderCur() = default;

bool ModelReaderCur::validate() {
    if (checkAgainstSchema(m_projectData, m_vocabulary.schema) == Validity::VALID) return true;
    logWarning("The file is invalid.");
    return false;
}

bool ModelReaderCur::readFloorplan(const QDomElement& element) {
    if (!isPresent(element) || !m_floorplan || !fetchMaterials(element)) return false;

    describeProgress(QObject::tr("Lese Projektinformationen."));
    readAttributeGroups(element, m_floorplan, false);
    readLights(element);
    describeProgress(QObject::tr("Lese Knoteninformationen."));
    if (!readNodeOf(element, *m_floorplan, m_vocabulary.floorplan)) return false;
    readLevels(element);
    if (!readWalls(element) || !readRooms(element)) {
        m_floorplan->clear();
        return false;
    }
    resolveLateReferences();
    finishNames(element);
    StateHandler::getInstance()->setProgressStepText(READ_FLOORPLAN_STEP, QObject::tr("Abgeschlossen"));
    StateHandler::getInstance()->setProgressStepState(READ_FLOORPLAN_STEP, ProgressStep::E_PGS_FINISHED);

    if (!loadObjects()) return false;
    for (const SmartPtr<Room>& room : m_floorplan->getRooms())
        assignPlanes(room);
    logStatus("Read floorplan successfully.");
    return true;
}

bool ModelReaderCur::fetchMaterials(const QDomElement& element) {
    const QDomNodeList materials = element.elementsByTagName("Material");
    for (int i = 0; i < materials.size() && !StateHandler::getInstance()->isAborted(); ++i) {
        SmartPtr<BASE::Material> material;
        if (MaterialFiles::isReference(materials.at(i).toElement()))
            readMaterial(materials.at(i).toElement(), material);
    }
    return !StateHandler::getInstance()->isAborted();
}

void ModelReaderCur::readLights(const QDomElement& element) {
    describeProgress(QObject::tr("Lese Lichter."));
    for (const QDomElement& child : listedElements(element, "Lights", "Light")) {
        const SmartPtr<BASE::Light> light = readLight(child);
        if (!light) logError("Can't read element Light in " + m_vocabulary.floorplan + " because it's NULL.");
        m_floorplan->addLight(light ? light : new BASE::Light);
    }
}

void ModelReaderCur::readLevels(const QDomElement& element) {
    describeProgress(QObject::tr("Lese Level."));
    for (const QDomElement& child : listedElements(element, "Levels", "Level"))
        m_floorplan->addLevel(readLevel(child));

    if (!element.hasAttribute("cur-level-name"))
        logWarning("A required attribute 'cur-level-name' is missing.");
    else if (const SmartPtr<Level> level = findLevel(element.attribute("cur-level-name")))
        m_floorplan->setCurBaseLevel(level);
    else
        logWarning("Level with the given name not found.");
}

bool ModelReaderCur::readWalls(const QDomElement& element) {
    describeProgress(QObject::tr("Lese Wandpunkte."));
    for (const QDomElement& child : listedElements(element, "WallPoints", "WallPoint"))
        m_floorplan->addWallPoint(readWallPoint(child));

    describeProgress(QObject::tr("Lese Wände."));
    for (const QDomElement& child : listedElements(element, "Walls", "Wall")) {
        const SmartPtr<Wall> wall = readWall(child);
        if (!wall) return false;
        m_floorplan->addWall(wall);
        for (const SmartPtr<Segment>& segment : wall->getSegments())
            segment->setParentWall(wall);
    }
    return true;
}

bool ModelReaderCur::readRooms(const QDomElement& element) {
    describeProgress(QObject::tr("Lese Räume."));
    for (const QDomElement& child : listedElements(element, "Rooms", "Room")) {
        const SmartPtr<Room> room = readRoom(child);
        if (!room) return false;
        m_floorplan->addRoom(room);
    }

    describeProgress(QObject::tr("Lese Ebenen."));
    for (const QDomElement& child : listedElements(element, "Floors", "Floor"))
        m_floorplan->addFloor(readFloor(child));
    return true;
}

void ModelReaderCur::resolveLateReferences() {
    for (const std::function<void()>& resolve : std::exchange(m_lateReferences, {}))
        resolve();
}

/// The construction keeps its two levels from one project to the next, so the registry counts as well.
SmartPtr<Level> ModelReaderCur::findLevel(const QString& name) const {
    if (const SmartPtr<Level> level = findReference<Level>(name)) return level;
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObjectByName(name.toStdString());
    return dynamic_cast<Level*>(object.get());
}

SmartPtr<Level> ModelReaderCur::readLevel(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;

    SmartPtr<Level> level = findLevel(element.attribute("name"));
    if (level) {
        logStatus("Found a level with the given name.");
        readAttributeGroups(element, level, false);
    } else {
        level = new Level;
        readAttributeGroups(element, level, true);
    }
    readLevelHeight(element, *level);
    logStatus("Read the level successfully.");
    return level;
}

void ModelReaderCur::readLevelHeight(const QDomElement& element, Level& level) {
    if (hasRequired(element, "height")) level.setHeight(toDouble(element.attribute("height")));
}

SmartPtr<Room> ModelReaderCur::readRoom(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Room>(element, "Found a room with the given name")) return *known;

    const SmartPtr<Room> room = new Room;
    readAttributeGroups(element, room, true);
    readDescriptions(element, *room);
    for (const QDomElement& name : listedElements(element, "Walls", "WallName"))
        room->addWall(findReference<Wall>(name.text()));
    for (const QDomElement& child : listedElements(element, "RoomParts", "RoomPart"))
        if (const SmartPtr<RoomPart> part = readRoomPart(child); room->addRoomPart(part)) part->setRoom(room);

    // Without one of these, all that stands or hangs on it would be lost unnoticed.
    const std::vector<SmartPtr<EndStrip>> strips = getGroundStrips(*room);
    if (const QDomElement child = element.firstChildElement("Ground"); !child.isNull()) {
        room->setGround(readGround(child));
        if (!room->getGround()) return discard(room);
        adoptPlanes(*room, *room->getGround());
        room->getGround()->setEndStrips(strips);
    }
    if (const QDomElement child = element.firstChildElement("Ceiling"); !child.isNull()) {
        room->setCeiling(readCeiling(child));
        if (!room->getCeiling()) return discard(room);
        adoptPlanes(*room, *room->getCeiling());
    }
    logStatus("Read room successfully.");
    return room;
}

std::vector<SmartPtr<EndStrip>> ModelReaderCur::getGroundStrips(const Room& room) {
    std::vector<SmartPtr<EndStrip>> strips;
    for (const SmartPtr<Wall>& wall : room.getWalls())
        for (const SmartPtr<Plane>& plane : wall->getPlanesByType(E_PLANE_INNERWALL))
            strips.insert(strips.end(), plane->getEndStrips().begin(), plane->getEndStrips().end());
    return strips;
}

SmartPtr<RoomPart> ModelReaderCur::readRoomPart(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<RoomPart>(element, "Found a room part with the given name."))
        return *known;

    const SmartPtr<RoomPart> part = new RoomPart;
    readAttributeGroups(element, part, true);
    readDescriptions(element, *part);
    if (const QDomElement child = element.firstChildElement("Polygon"); !child.isNull())
        part->setPolygon(readPolygon(child));
    return part;
}

SmartPtr<Ground> ModelReaderCur::readGround(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Ground>(element, "Found a ground with the given name.")) return *known;

    const SmartPtr<Ground> ground = new Ground;
    if (!readTopBottomStructure(element, ground)) return discard(ground);
    logStatus("Read ground successfully.");
    return ground;
}

SmartPtr<Ceiling> ModelReaderCur::readCeiling(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Ceiling>(element, "Found a ceiling with the given name.")) return *known;

    const SmartPtr<Ceiling> ceiling = new Ceiling;
    if (element.hasAttribute("thickness")) ceiling->setThickness(toDouble(element.attribute("thickness")));
    if (!readTopBottomStructure(element, ceiling)) return discard(ceiling);
    logStatus("Read ceiling successfully.");
    return ceiling;
}

bool ModelReaderCur::readTopBottomStructure(const QDomElement& element,
                                            const SmartPtr<TopBottomStructure>& structure) {
    if (!readRoomStructure(element, structure)) return false;

    structure->setLevel(findLevel(element.attribute("level-name")));
    structure->setLevelOffset(toDouble(element.attribute("level-offset")));
    structure->setConnectedEndStrips(readFlag(element, "connected-endstrips"));

    const QDomElement slope = element.firstChildElement("FallingDescription");
    structure->setFallingGradientAngle(toDouble(slope.attribute("angle")));
    structure->setFallingGradientDirectionAngle(toDouble(slope.attribute("direction")));
    structure->setFallingGradientPoint({toFloat(slope.attribute("x")), toFloat(slope.attribute("y"))});

    std::vector<SmartPtr<EndStrip>> strips;
    for (const QDomElement& name : listedElements(element, "EndStrips", "EndStripName"))
        if (const SmartPtr<EndStrip> strip = findReference<EndStrip>(name.text())) strips.push_back(strip);
    structure->setEndStrips(strips);
    return true;
}

SmartPtr<Floor> ModelReaderCur::readFloor(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Floor>(element, m_vocabulary.knownFloor)) return *known;
    if (!element.hasAttribute("bottom-level-name") || !element.hasAttribute("top-level-name"))
        return refuse("An required attribute is missing.");
    const SmartPtr<Level> bottom = findLevel(element.attribute("bottom-level-name"));
    const SmartPtr<Level> top = findLevel(element.attribute("top-level-name"));
    if (!bottom || !top) return refuse("At least one of the required Levels couldn't be found.");

    const SmartPtr<Floor> floor = new Floor;
    floor->setTopLevel(top);
    floor->setBottomLevel(bottom);
    readDescriptions(element, *floor);
    for (const QDomElement& name : listedElements(element, "ContourWalls", "WallName"))
        floor->addContourWall(findReference<Wall>(name.text()));
    for (const QDomElement& name : listedElements(element, "Rooms", "RoomName"))
        floor->addRoom(findReference<Room>(name.text()));

    std::vector<SmartPtr<BASE::Edge>> edges;
    for (const auto& [id, edge] : m_edges)
        edges.push_back(edge);
    floor->setAllEdges(edges);
    logStatus("Read floor successfully.");
    return floor;
}

bool ModelReaderCur::readNodeOf(const QDomElement& element, BASE::Node& node, const QString& owner) {
    const QDomElement child = element.firstChildElement("Node");
    if (child.isNull() || readNode(child, node)) return true;
    logError("Can't read element Node in " + owner + '.');
    return false;
}

void ModelReaderCur::readDescriptions(const QDomElement& element, DescriptionIds& ids) {
    for (const QDomElement& id : listedElements(element, "Descriptions", "DescriptionID"))
        ids.addDescriptionId(id.text().toUInt());
}

ModelReaderCur::Parent ModelReaderCur::findParentOf(const QDomElement& element, const QString& attribute,
                                                    const char* notFound) const {
    if (!hasRequired(element, attribute)) return nullptr;
    const Parent parent = findParent(element.attribute(attribute));
    return parent ? parent : refuse(notFound);
}

SmartPtr<Plane> ModelReaderCur::findPlane(const QDomElement& element, const QString& attribute) const {
    if (!hasRequired(element, attribute)) return nullptr;
    const SmartPtr<Plane> plane = findReference<Plane>(element.attribute(attribute));
    return plane ? plane : refuse("The required parent plane object couldn't be found.");
}

} // namespace Brenlix::WORKBENCH
