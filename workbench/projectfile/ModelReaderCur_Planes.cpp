#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/ExtrusionObject.h"
#include "model/Polygon.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/planeKinds.h"
#include "workbench/scene/StaticNames.h"

#include <QScopeGuard>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

/// Until the file tells. Of a board, faces that it tells nothing about stay hidden.
bool startsVisible(E_PlaneType type) {
    return kindOf(type).isSeenInRoom && type < E_PLANE_CAPFRONTENDSTRIP;
}

/// The top of a wall shows the cut through it, in the same way in all projects.
void coatAsWallTop(const SmartPtr<BASE::Geometry>& geometry) {
    const BASE::BaseObjectPtr standard =
        BASE::BaseRegistry::getInstance()->getObjectByName(DEFAULT_TOP_WALL_MATERIAL);
    if (const auto* const material = dynamic_cast<BASE::Material*>(standard.get()); material && geometry)
        geometry->setMaterialLayers({new BASE::MaterialLayer(material->createCopy(), 0)});
}

} // namespace

bool ModelReaderCur::readRoomStructure(const QDomElement& element, const SmartPtr<RoomStructure>& structure) {
    if (!isPresent(structure ? element : QDomElement())) return false;

    // A strip is a structure too, and is read in the middle of its wall.
    const auto restoreSplits = qScopeGuard([this, enclosing = std::exchange(m_pendingSplits, {})]() mutable {
        m_pendingSplits = std::move(enclosing);
    });

    readAttributeGroups(element, structure, true);
    structure->setGhost(readFlag(element, "ghost", structure->getGhost()));
    if (!readNodeOf(element, *structure, "Structure")) return false;

    for (const QDomElement& child : listedElements(element, "Planes", "Plane")) {
        const SmartPtr<Plane> plane = readPlane(child, structure);
        if (!plane) return false;
        if (needsOwner(plane.get())) structure->addPlane(plane);
    }
    for (const QDomElement& child : listedElements(element, m_vocabulary.opening + 's', m_vocabulary.opening))
        if (const SmartPtr<Breakthrough> opening = readBreakthrough(child); needsOwner(opening.get()))
            structure->addBreakthrough(opening);
    readStructureObjects(element, structure);
    resolveSplits(m_pendingSplits);
    return true;
}

void ModelReaderCur::readStructureObjects(const QDomElement& element,
                                          const SmartPtr<RoomStructure>& structure) {
    for (const QDomElement& child : listedElements(element, m_vocabulary.openingObject + 's')) {
        const SmartPtr<BreakthroughObject> object = readOpeningObject(child, nullptr);
        if (!needsOwner(object.get())) continue;
        object->setParent(structure.get()); // any other one could go before the object does
        structure->addBreakthroughObject(object);
    }
}

SmartPtr<Plane> ModelReaderCur::readPlane(const QDomElement& element, Parent parent) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Plane>(element, "Found a plane with the given name.")) return *known;
    if (!parent && !element.hasAttribute("parent-name"))
        return refuse("The required attribute 'parent-name' couldn't be found.");
    if (!parent) parent = findParent(element.attribute("parent-name"));
    if (!parent) return refuse("The required parent object couldn't be found.");
    if (!element.hasAttribute("type")) return refuse("The required attribute 'type' couldn't be found.");
    const auto type = m_vocabulary.planeTypes.constFind(element.attribute("type"));
    if (type == m_vocabulary.planeTypes.constEnd()) return refuse("Could not resolve the plane type.");

    const SmartPtr<Plane> plane = new Plane(parent, *type);
    plane->setVisibility(startsVisible(*type));
    plane->setArea(toDouble(element.attribute("area")));
    plane->setGhost(readFlag(element, "ghost"));
    if (element.hasAttribute("room-name"))
        m_lateReferences.push_back([this, plane, name = element.attribute("room-name")] {
            plane->setRoom(findReference<Room>(name));
        });
    readAttributeGroups(element, plane, true);
    if (!readNodeOf(element, *plane, "Plane")) return discard(plane);

    for (const QDomElement& child : listedElements(element, "TextureAreas", "TextureArea"))
        if (const SmartPtr<TextureArea> area = readTextureArea(child, plane); needsOwner(area.get()))
            plane->addTextureArea(area);
    readPlaneContent(element, plane);
    for (const QDomElement& child : listedElements(element, "ExtrusionObjects", "ExtrusionObject"))
        if (const SmartPtr<ExtrusionObject> solid = readExtrusionObject(child, plane);
            needsOwner(solid.get()))
            plane->addExtrusionObject(solid);
    readActionPoints(element, *plane);

    if (!readGeometryOf(element, *plane)) return discard(plane);
    if (*type == E_PLANE_TOPWALL) coatAsWallTop(plane->getGeometry());
    logStatus("Read plane successfully.");
    return plane;
}

void ModelReaderCur::readPlaneContent(const QDomElement& element, const SmartPtr<Plane>& plane) {
    for (const QDomElement& child : listedElements(element, "Objects", "Object"))
        if (const SmartPtr<Object> object = readObject(child, plane, nullptr, false);
            needsOwner(object.get()))
            plane->addObject(object);

    for (const QDomElement& child : listedElements(element, "EndStrips")) {
        SmartPtr<EndStrip> strip;
        if (child.tagName() == "BaseBoard") strip = readBaseBoard(child, plane);
        if (child.tagName() == "CoverStrip") strip = readCoverStrip(child, plane);
        if (needsOwner(strip.get())) plane->addEndStrip(strip);
    }

    m_pendingSplits.push_back({plane, listedElements(element, "BaseBoardSplits", "BaseBoardSplit"),
                               listedElements(element, "CoverStripSplits", "CoverStripSplit")});
}

SmartPtr<TextureArea> ModelReaderCur::readTextureArea(const QDomElement& element, Parent parent) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<TextureArea>(element, "Found a texture area with the given name."))
        return *known;
    if (!parent) parent = findPlane(element, "parent-plane-name");
    if (!parent) return nullptr;

    const SmartPtr<TextureArea> area = new TextureArea(parent);
    readAttributeGroups(element, area, true);
    if (!readNodeOf(element, *area, "TextureArea")) return discard(area);
    readDescriptions(element, *area);
    readActionPoints(element, *area);
    for (const QDomElement& child : listedElements(element, "TextureAreas", "TextureArea"))
        if (const SmartPtr<TextureArea> inner = readTextureArea(child, area); needsOwner(inner.get()))
            area->addTextureArea(inner);
    if (!readGeometryOf(element, *area)) return discard(area);

    // An area clears the layers that it lists when it goes, so they must be its own.
    for (const QDomElement& name : listedElements(element, "MaterialLayers", "MaterialLayerName")) {
        const SmartPtr<BASE::MaterialLayer> layer = findReference<BASE::MaterialLayer>(name.text());
        if (area->getGeometry() && isListed(area->getGeometry()->getAllMaterialLayer(), layer))
            area->addMaterialLayer(layer);
    }
    logStatus("Read texture area successfully.");
    return area;
}

SmartPtr<ExtrusionObject> ModelReaderCur::readExtrusionObject(const QDomElement& element,
                                                              SmartPtr<Plane> plane) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<ExtrusionObject>(element, "Found an extrusion with the given name."))
        return *known;
    if (!plane) plane = findPlane(element, "plane-name");
    if (!plane) return nullptr;

    const SmartPtr<ExtrusionObject> solid = new ExtrusionObject;
    solid->setParent(plane.get());
    readAttributeGroups(element, solid, true);
    solid->setDirection(readVector3(element.firstChildElement("Direction")));
    solid->setThickness(toDouble(element.attribute("thickness")));
    if (const QDomElement child = element.firstChildElement("Polygon"); !child.isNull())
        solid->setPolygon(readPolygon(child));
    if (!readNodeOf(element, *solid, "ExtrusionObject")) return discard(solid);
    for (const QDomElement& child : listedElements(element, "Planes", "Plane"))
        if (const SmartPtr<Plane> face = readPlane(child, solid); needsOwner(face.get()))
            solid->addPlane(face);
    logStatus("Read extrusion object successfully.");
    return solid;
}

} // namespace Brenlix::WORKBENCH
