#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"

#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Wall.h"
#include "workbench/scene/lights.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

ModelReaderTo1_2::ModelReaderTo1_2(const ModelReaderBase& headerReader) : ModelReaderTo1_3_1(headerReader) {
    m_vocabulary.schema = "model.xsd";
    m_vocabulary.floorplan = "floorplan";
    m_vocabulary.openingInMessages = "Breakthrough";
    m_vocabulary.lightVisibility = "Visibilty";
    forgetPlaneTypes(E_PLANE_CAPFRONTENDSTRIP, E_PLANE_INNERENDSTRIP);
}

SmartPtr<BASE::Light> ModelReaderTo1_2::readLight(const QDomElement& element) {
    if (findObjectByName(element, BASE::Light::getRTTIst()))
        return refuse("Found a material with the given name.");
    const SmartPtr<BASE::Light> light = ModelReaderCur::readLight(element);
    if (!light) return nullptr;
    enterName(element, light);

    const QStringList earliestVersions = {"0.2.0.0", "0.1.3.0", "0.1.2.0"};
    if (earliestVersions.contains(getClientVersion())) presetAttenuation(*light);
    return light;
}

bool ModelReaderTo1_2::finishWall(const QDomElement& element, const SmartPtr<Wall>& wall) {
    const std::vector<SmartPtr<Plane>> inner = wall->getPlanesByType(E_PLANE_INNERWALL);
    const std::vector<SmartPtr<Plane>> outer = wall->getPlanesByType(E_PLANE_OUTERWALL);
    if (inner.empty() || outer.empty()) {
        logError("There is no inner plane or no outer plane of the wall");
        readWallStrips(element, nullptr);
        logError("There is no inner plane attached to the wall which was read");
        return true;
    }

    readWallStrips(element, inner.front().get());
    for (const SmartPtr<Object>& object : inner.front()->getObjects())
        if (auto* const cutter = dynamic_cast<BreakthroughObject*>(object.get()))
            for (const SmartPtr<Breakthrough>& opening : cutter->getBreakthroughs()) {
                opening->setBackPlane(outer.front());
                opening->setFrontPlane(inner.front());
            }
    return true;
}

void ModelReaderTo1_2::readWallStrips(const QDomElement& element, Plane* innerFace) {
    for (const QDomElement& child : listedElements(element, "EndStrips", "EndStrip")) {
        const SmartPtr<EndStrip> strip = readEndStrip(child);
        if (!needsOwner(strip.get())) continue;
        strip->setParent(innerFace);
        if (innerFace) innerFace->addEndStrip(strip);
        m_collectedEndStrips.push_back(strip);
    }
}

SmartPtr<EndStrip> ModelReaderTo1_2::readEndStrip(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<EndStrip>(element, "Found an endstrip with the given name."))
        return *known;
    if (!element.hasAttribute("wall-name"))
        return refuse("Can't read element because the parent wall name is missing.");

    const SmartPtr<EndStrip> strip = new EndStrip;
    if (!readRoomStructure(element, strip)) return discard(strip);
    listOpeningsBeside(element, *strip);
    logStatus("Read end strip successfully.");
    return strip;
}

std::vector<SmartPtr<EndStrip>> ModelReaderTo1_2::getGroundStrips(const Room&) {
    return std::exchange(m_collectedEndStrips, {});
}

void ModelReaderTo1_2::readPlaneContent(const QDomElement& element, const SmartPtr<Plane>& plane) {
    for (const QDomElement& child : listedElements(element, "Objects")) {
        const SmartPtr<Object> object = child.tagName() == "Object" ? readObject(child, plane, nullptr, false)
                                                                    : readOpeningObject(child, plane);
        if (needsOwner(object.get())) plane->addObject(object);
    }
    readPlaneOpenings(element, *plane);
}

} // namespace Brenlix::WORKBENCH
