#include "workbench/projectfile/DocumentWriter.h"

#include "base/math/BoundingBox3.h"
#include "base/scene/Light.h"
#include "globals/guest.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "model/Ceiling.h"
#include "model/EndStrip.h"
#include "model/Floor.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Polygon.h"
#include "model/Room.h"
#include "model/RoomPart.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/NameTable.h"
#include "workbench/projectfile/vocabulary.h"
#include "workbench/scene/Scene.h"

#include <QFile>
#include <cmath>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

/// Whether it has all that the reader asks of a wall.
bool isBuilt(const Wall& wall) {
    return wall.getStartPoint() && wall.getEndPoint() && wall.getBottomLevel() && wall.getTopLevel() &&
           wall.getBoundingBox() && !wall.getPlanesByType(E_PLANE_INNERWALL).empty() &&
           !wall.getPlanesByType(E_PLANE_OUTERWALL).empty();
}

/// A camera's values pass through the renderer, which changes their last digits.
double rounded(double value) {
    return std::round(value * 100.0) / 100.0;
}

/// Above -180, up to 180.
double roundedAngle(double degrees) {
    const double angle = rounded(std::remainder(degrees, 360.0));
    return angle == -180.0 ? 180.0 : angle;
}

std::vector<BASE::AttributeGroup> headingBesideDirection(const BASE::Light& light) {
    if (std::abs(light.getLatitude()) < 90.0f || light.getLongitude() == 0.0f) return {};
    BASE::AttributeGroup heading(HEADING);
    heading[HEADING_DEGREES].setNumValue(light.getLongitude());
    return {heading};
}

} // namespace

DocumentWriter::DocumentWriter(const SmartPtr<Floorplan>& floorplan) : m_floorplan(floorplan) {
    if (floorplan->existAttributeGroup(NameTable::REFUSED_NAMES))
        m_refusedNames = floorplan->getAttributeGroup(NameTable::REFUSED_NAMES);
}

DocumentWriter::~DocumentWriter() = default;

QByteArray DocumentWriter::write(const Header& header, const Environment* environment) {
    if (!collectParts()) return {};

    m_xml.writeStartDocument();
    m_xml.writeStartElement("Project");
    m_xml.writeDefaultNamespace("urn:brenlix:project");
    writeHeader(header);
    writeCameras();
    writeFloorplan(header.projectName);
    if (environment) writeEnvironment(*environment);
    m_xml.writeEndDocument();
    if (!m_xml.hasError()) return m_data;
    logError("Could not write the project's XML.");
    return {};
}

bool DocumentWriter::collectParts() {
    const auto include = [this](auto& list, const auto& object) {
        if (object && m_written.insert(object.get()).second) list.push_back(object);
    };
    for (const SmartPtr<Level>& level : m_floorplan->getLevels())
        include(m_levels, level);
    for (const SmartPtr<WallPoint>& point : m_floorplan->getWallPoints())
        include(m_wallPoints, point);
    for (const SmartPtr<Wall>& wall : m_floorplan->getWalls())
        if (wall && isBuilt(*wall)) include(m_walls, wall); // the others are still a sketch

    for (const SmartPtr<Room>& room : m_floorplan->getRooms()) {
        if (!room) continue;
        m_written.insert(room.get());
        m_roomsOfStructures[room->getGround().get()] = room;
        m_roomsOfStructures[room->getCeiling().get()] = room;
        for (const SmartPtr<Wall>& wall : room->getWalls()) {
            if (!wall || !isBuilt(*wall)) {
                logError("Could not write the room " + room->getName() + " because a wall is incomplete.");
                return false;
            }
            include(m_walls, wall);
            m_roomsOfStructures[wall.get()] = room;
        }
    }

    for (const SmartPtr<Wall>& wall : m_walls) {
        include(m_levels, wall->getBottomLevel());
        include(m_levels, wall->getTopLevel());
        include(m_wallPoints, wall->getStartPoint());
        include(m_wallPoints, wall->getEndPoint());
        for (const SmartPtr<BASE::Edge>& edge : wall->getOutlineEdges())
            m_edgeIds.emplace(edge.get(), m_edgeIds.size() + 1);
    }
    return true;
}

void DocumentWriter::writeHeader(const Header& header) {
    const std::string user =
        ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getName();
    const QDate today = ConfigManager::getInstance()->getCurrentServerTime().date();

    writeValue("Client", ConfigManager::getCurrentVersion(4));
    writeValue("User", user.empty() ? GUEST : user);
    writeValue("ProjectId", header.projectId);
    writeValue("ProjectVersion", header.projectVersion);
    writeValue("Created", (header.created.isValid() ? header.created : today).toString(Qt::ISODate));
    writeValue("LastModified", today.toString(Qt::ISODate));
}

void DocumentWriter::writeCameras() {
    using namespace NAVIGATION;
    const Scene* const scene = Scene::getActive();
    if (!scene) return;

    const Element list(*this, "CameraAdjustments");
    for (const E_NavigationMetapher metapher : {E_NM_FLIGHT, E_NM_WALK, E_NM_SATELLITE}) {
        const AdjustmentSettings camera = metapher == E_NM_SATELLITE && scene->viewFromAbove
                                              ? *scene->viewFromAbove
                                              : NavigationHandler::getInstance()->getAdjustment(metapher);
        const Element element(*this, "CameraAdjustment");
        writeAttribute("metapher", METAPHER_NAMES[metapher - 1]);
        writeAttribute("pitch", rounded(camera.pitch));
        writeAttribute("yaw", roundedAngle(camera.yaw));
        writeAttribute("fov", rounded(camera.fieldOfView));
        writeAttribute("locked", camera.locked);
        writeAttribute("active", metapher == scene->lastNavigation);
        if (metapher == E_NM_SATELLITE) {
            writeAttribute("owidth", rounded(camera.orthographicWidth));
            writeAttribute("oheight", rounded(camera.orthographicHeight));
        }
        writeVector("Position", rounded(camera.x), rounded(camera.y), rounded(camera.z));
    }
}

void DocumentWriter::writeEnvironment(const Environment& environment) {
    const Element element(*this, "Environment");
    writeAttribute("EnvironmentId", environment.getEnvironmentId());
    writeAttribute("ambient-attenuation", environment.getAmbientAttenuation());

    const Element sun(*this, "Sun");
    writeValue("Temperatur", qRound(environment.getSunDiffuseTemperatur()));
    writeValue("PowerScale", environment.getSunPower());
    writeValue("Direction", environment.getSunPositon());
    writeValue("Visibility", environment.getSunVisibility());
}

void DocumentWriter::writeFloorplan(const QString& name) {
    const Element element(*this, "Floorplan");
    writeAttribute("name", name);
    if (isWritten(m_floorplan->getCurBaseLevel()))
        writeName("cur-level-name", *m_floorplan->getCurBaseLevel());
    writeAttributeGroups(*m_floorplan);
    writeChildren("Lights", m_floorplan->getLights(), [this](const auto& light) { writeLight(light); });
    writeNode(*m_floorplan);
    writeChildren("Levels", m_levels, [this](const Level& level) {
        const Element levelElement(*this, "Level");
        writeName("name", level);
        writeAttribute("height", level.getHeight());
        writeAttributeGroups(level);
    });
    writeChildren("WallPoints", m_wallPoints, [this](const WallPoint& point) { writeWallPoint(point); });
    writeChildren("Walls", m_walls, [this](const Wall& wall) { writeWall(wall); });
    writeChildren("Rooms", m_floorplan->getRooms(), [this](const Room& room) { writeRoom(room); });

    List<Floor> floors;
    for (const SmartPtr<Floor>& floor : m_floorplan->getFloors())
        if (floor && isWritten(floor->getBottomLevel()) && isWritten(floor->getTopLevel()))
            floors.push_back(floor);
    writeChildren("Floors", floors, [this](const Floor& floor) { writeFloor(floor); });
}

void DocumentWriter::writeLight(const BASE::Light& light) {
    const Element element(*this, "Light");
    writeName("name", light);
    writeAttributeGroups(light, headingBesideDirection(light));
    writeValue("Position", light.getPosition());
    writeEnumeration("LightType", E_LightTypeNames, light.getLightType());
    writeValue("LightIlluminant", static_cast<int>(light.getIlluminant()));
    writeValue("Temperatur", light.getTemperature());
    writeValue("FilterColor", light.getFilterColor());
    writeValue("FilterColorEnable", light.getFilterColorEnable());
    writeValue("CastShadow", light.getCastShadow());
    writeValue("PowerScale", light.getPowerScale());
    writeValue("InnerAngel", light.getInnerAngle());
    writeValue("OuterAngel", light.getOuterAngle());
    writeValue("Direction", light.getDirection());
    writeValue("SpecularColor", light.getSpecularFilterColor());
    writeValue("AttenuationConstant", light.getConstAttenuation());
    writeValue("AttenuationLinear", light.getLinearAttenuation());
    writeValue("AttenuationQuadratic", light.getQuadraticAttenuation());
    writeValue("Visibility", light.isVisible());
    if (const SmartPtr<BASE::Texture> image = light.getProjectiveTexture())
        writeTexture("ProjectiveTexture", *image,
                     toLowerFileName(QFile::decodeName(image->getFileName().c_str())), image->getPurpose());
    writeValue("AreaWidth", light.getWidth());
    writeValue("AreaHeight", light.getHeight());
    writeValue("IsVolume", light.isVolume());
    writeValue("VolumeDensity", light.getVolumeDensity());
    writeValue("ProjectionWidthAngle", light.getWidthAngle());
    writeValue("ProjectionHeightAngle", light.getHeightAngle());
    writeValue("Falloff", static_cast<int>(light.getFalloff()));
    writeValue("IlluminantPower", light.getIlluminantPower());
}

void DocumentWriter::writeRoom(const Room& room) {
    const Element element(*this, "Room");
    writeName("name", room);
    writeAttributeGroups(room);
    writeDescriptions(room);
    writeNames("Walls", "WallName", room.getWalls());
    writeChildren("RoomParts", room.getRoomParts(), [this](const RoomPart& part) {
        const Element partElement(*this, "RoomPart");
        writeName("name", part);
        writeAttributeGroups(part);
        writeDescriptions(part);
        writePolygon(part.getPolygon());
    });
    if (room.getGround()) writeTopBottomStructure("Ground", *room.getGround());
    if (room.getCeiling()) writeTopBottomStructure("Ceiling", *room.getCeiling());
}

void DocumentWriter::writeTopBottomStructure(const QString& tag, const TopBottomStructure& structure) {
    const auto* const ceiling = dynamic_cast<const MODEL::Ceiling*>(&structure);
    const Element element(*this, tag);
    if (isWritten(structure.getLevel())) writeName("level-name", *structure.getLevel());
    writeAttribute("level-offset", structure.getLevelOffset());
    writeAttribute("connected-endstrips", structure.getConnectedEndStrips());
    if (ceiling) writeAttribute("thickness", ceiling->getThickness());
    writeStructureAttributes(structure);
    writeStructureChildren(structure);
    {
        const Element slope(*this, "FallingDescription");
        writeAttribute("angle", structure.getFallingGradientAngle());
        writeAttribute("direction", structure.getFallingGradientDirectionAngle());
        writeAttribute("x", structure.getFallingGradientPoint().x());
        writeAttribute("y", structure.getFallingGradientPoint().y());
    }
    // A ground gets those of the room's walls from the reader.
    if (ceiling) writeNames("EndStrips", "EndStripName", structure.getEndStrips());
}

void DocumentWriter::writeFloor(const Floor& floor) {
    const Element element(*this, "Floor");
    writeName("bottom-level-name", *floor.getBottomLevel());
    writeName("top-level-name", *floor.getTopLevel());
    writeDescriptions(floor);
    writeNames("ContourWalls", "WallName", floor.getContourWalls());
    writeNames("Rooms", "RoomName", floor.getRooms());
}

void DocumentWriter::writeNode(const BASE::Node& node, bool hidden) {
    const BASE::Translation& translation = node.getTranslation();
    const BASE::Scaling& scaling = node.getScaling();
    BASE::Rotation rotation = node.getRotation();
    // Converting to the order that it has already would change the angles.
    if (rotation.getAxisOrder() != E_AO_YXY) rotation.convertToAxisOrder(E_AO_YXY);

    const Element element(*this, "Node");
    writeVector("Translation", translation.xTrans(), translation.yTrans(), translation.zTrans());
    writeVector("Rotation", rotation.firstRot(), rotation.secondRot(), rotation.thirdRot());
    writeVector("Scale", scaling.xScale(), scaling.yScale(), scaling.zScale());
    writeValue("Visibility", node.getVisibility() && !hidden);
}

void DocumentWriter::writeDescriptions(const DescriptionIds& ids) {
    writeList("Descriptions", ids.getDescriptionIds(),
              [this](unsigned int id) { writeValue("DescriptionID", id); });
}

QString DocumentWriter::nameOf(const BASE::BaseObject& object) {
    QString& name = m_objectNames[&object];
    if (name.isEmpty()) {
        const std::string& own = object.getName();
        const bool wasRefused = m_refusedNames.existAttribute(own);
        name = takeName(QString::fromStdString(wasRefused ? m_refusedNames[own].getTextValue() : own));
    }
    return name;
}

void DocumentWriter::writeName(const QString& attribute, const BASE::BaseObject& object) {
    m_xml.writeAttribute(attribute, nameOf(object));
}

} // namespace Brenlix::WORKBENCH
