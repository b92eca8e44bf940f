#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "model/BreakthroughObject.h"
#include "model/Wall.h"
#include "toolbox/Toolboxhelpers.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

/// Gives all vertices the normal of the first triangle; false when there is none.
bool computeNormals(const SmartPtr<BASE::Geometry>& geometry) {
    if (!geometry || geometry->getTriangleDataRef().getNumTriangles() == 0) return false;
    const BASE::Triangle first = geometry->getTriangleDataRef().getTriangle(0);
    std::vector<BASE::Vertex> vertices = geometry->getVertexDataRef().getVertices();
    const BASE::Vector3 normal = TOOLBOX::Toolboxhelpers::createNormal(
        vertices[first[0]].getPoint(), vertices[first[1]].getPoint(), vertices[first[2]].getPoint());
    for (BASE::Vertex& vertex : vertices)
        vertex.setNormal(normal);
    geometry->getVertexDataRef().setVertices(vertices);
    return true;
}

} // namespace

ModelReaderCur::Parent ModelReaderTo1_2::findOpeningObjectParent(const QDomElement& element, const char*) {
    return findPlane(element, "plane-name");
}

SmartPtr<Breakthrough> ModelReaderTo1_2::readBreakthrough(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Breakthrough>(element, "Found a breakthrough with the given name."))
        return *known;
    const SmartPtr<Plane> front = findPlane(element, "plane-name");
    if (!front) return nullptr;

    const SmartPtr<Breakthrough> opening =
        new Breakthrough(nullptr, front, findReference<Plane>(element.attribute("opposite-name")));
    readAttributeGroups(element, opening, true);
    if (!readNodeOf(element, *opening, m_vocabulary.openingInMessages) || !readReveals(element, opening))
        return discard(opening);

    const auto geometry = [&](const char* tag) {
        const QDomElement child = element.firstChildElement(tag);
        return child.isNull() ? nullptr : readGeometry(child);
    };
    opening->setGeometry(geometry("Geometry"));
    opening->setFrontHoleGeometry(geometry("Parent-Hole-Geometry"));
    opening->setBackHoleGeometry(geometry("Opposite-Hole-Geometry"));
    logStatus("Read the breakthrough successfully.");
    return opening;
}

bool ModelReaderTo1_2::readReveals(const QDomElement& element, const SmartPtr<Breakthrough>& opening) {
    const bool hasWrongNormals =
        ConfigManager::compareVersion(getClientVersion(), "1.1.0.0", 4) == E_VC_OLDER;
    for (const QDomElement& child : listedElements(element, "FillPlanes", "Plane")) {
        const SmartPtr<Plane> reveal = readPlane(child, opening);
        if (!needsOwner(reveal.get())) continue;
        opening->addFillPlane(reveal);
        if (hasWrongNormals && reveal->getPlaneType() == E_PLANE_INNERSIDEEXT &&
            !computeNormals(reveal->getGeometry()))
            return false;
    }
    return true;
}

/// They go to the plane's wall, unless a door or a window has them already.
void ModelReaderTo1_2::readPlaneOpenings(const QDomElement& element, const Plane& plane) {
    auto* const wall = dynamic_cast<Wall*>(plane.getParent());
    for (const QDomElement& child : listedElements(element, "Apertures", "Aperture")) {
        const SmartPtr<Breakthrough> opening = readBreakthrough(child);
        if (opening && !wall)
            logError("Could not add breakthrough to wall because the parent of the inner plane the "
                     "breakthrough was attached to in earlier versions is not a wall");
        else if (needsOwner(opening.get()))
            wall->addBreakthrough(opening);
    }
}

/// The one case of an opening in two lists: this is all that tells the converter where a strip was divided.
void ModelReaderTo1_2::listOpeningsBeside(const QDomElement& element, EndStrip& strip) const {
    for (const QDomElement& child : listedElements(element, "Apertures", "Aperture")) {
        const SmartPtr<Breakthrough> opening = findReference<Breakthrough>(child.attribute("name"));
        auto* const door = opening ? dynamic_cast<BreakthroughObject*>(opening->getParent()) : nullptr;
        if (door && strip.addBreakthrough(opening))
            door->setBreakthroughs(door->getBreakthroughs()); // so that its node stays below the door's
    }
}

} // namespace Brenlix::WORKBENCH
