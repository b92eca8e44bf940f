#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/filenames.h"
#include "globals/logging/logging.h"
#include "model/Door.h"
#include "model/Window.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

/// An opening has one owner: the object that cut it takes it from a wall that has listed it too.
void giveOpening(BreakthroughObject& object, const SmartPtr<Breakthrough>& opening) {
    if (auto* const wall = dynamic_cast<RoomStructure*>(opening->getParentNode()))
        wall->removeBreakthrough(opening);
    if (opening->getParentNode()) return;
    opening->setParent(&object);
    object.addBreakthrough(opening);
}

} // namespace

SmartPtr<Object> ModelReaderCur::readObject(const QDomElement& element, Parent parent,
                                            SmartPtr<Object> object, bool loadNow) {
    if (!isPresent(element)) return nullptr;
    if (!object) {
        if (const auto known = findKnown<Object>(element, "Found an object with the given name."))
            return *known;
        const bool byPlane = element.hasAttribute("plane-name") || !element.hasAttribute("parent-name");
        if (!parent)
            parent = findParentOf(element, byPlane ? "plane-name" : "parent-name",
                                  "The required parent plane object couldn't be found.");
        if (!parent) return nullptr;
        object = new Object(parent);
    }

    readAttributeGroups(element, object, true);
    if (!readNodeOf(element, *object, "Object")) return discard(object);
    if (element.hasAttribute("catalogID")) object->setCatalogId(element.attribute("catalogID").toStdString());
    if (element.hasAttribute("catalog-name"))
        object->setCatalogName(element.attribute("catalog-name").toStdString());
    readDescriptions(element, *object);
    object->removeDescriptionId(0); // no id for an object

    const bool fromFile = readFlag(element, "fromfile", element.hasAttribute("filename"));
    if (fromFile && element.hasAttribute("filename")) {
        const QFileInfo stored(withSlashes(element.attribute("filename")));
        object->setFilename(QFile::encodeName(stored.fileName()).toStdString());
    }

    readActionPoints(element, *object);
    for (const QDomElement& child : listedElements(element, "Objects"))
        if (const SmartPtr<Object> carried = readNestedObject(child, object); needsOwner(carried.get()))
            object->addObject(carried);

    if (fromFile) {
        m_objectsToLoad.emplace_back(object, nullptr);
        if (loadNow) loadObjects();
    } else {
        readGeometryOf(element, *object);
    }
    logStatus("Read the object successfully.");
    return object;
}

SmartPtr<Object> ModelReaderCur::readNestedObject(const QDomElement& element, const SmartPtr<Object>& owner) {
    const SmartPtr<Object> object = element.tagName() == "Object"
                                        ? readObject(element, nullptr, nullptr, false)
                                        : readOpeningObject(element, nullptr);
    if (needsOwner(object.get())) object->setParent(owner.get()); // any other one could go before it does
    return object;
}

SmartPtr<BreakthroughObject> ModelReaderCur::readOpeningObject(const QDomElement& element,
                                                               const Parent& parent) {
    const QString tag = element.tagName();
    if (tag == "Window") return readWindow(element, parent);
    if (tag == "Door") return readDoor(element, parent);
    return tag == m_vocabulary.openingObject ? readBreakthroughObject(element, parent, nullptr) : nullptr;
}

ModelReaderCur::Parent ModelReaderCur::findOpeningObjectParent(const QDomElement& element,
                                                               const char* notFound) {
    return findParentOf(element, "parent-name", notFound);
}

template<typename Kind>
SmartPtr<Kind> ModelReaderCur::readDoorOrWindow(const QDomElement& element, Parent parent,
                                                const std::string& kind) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Kind>(element, "Found a " + kind + " with the given name."))
        return *known;
    if (!parent) parent = findOpeningObjectParent(element, "The required parent couldn't be found.");
    if (!parent) return nullptr;

    const SmartPtr<Kind> object = new Kind(parent);
    if (!readBreakthroughObject(element, parent, object))
        return refuse("The " + kind +
                      " could not be read because the breakthrough object structure could not be read "
                      "successfully.");
    logStatus("Read the " + kind + " successfully.");
    return object;
}

SmartPtr<Window> ModelReaderCur::readWindow(const QDomElement& element, const Parent& parent) {
    return readDoorOrWindow<Window>(element, parent, "window");
}

SmartPtr<Door> ModelReaderCur::readDoor(const QDomElement& element, const Parent& parent) {
    return readDoorOrWindow<Door>(element, parent, "door");
}

SmartPtr<BreakthroughObject> ModelReaderCur::readBreakthroughObject(const QDomElement& element, Parent parent,
                                                                    SmartPtr<BreakthroughObject> object) {
    if (!isPresent(element)) return nullptr;
    if (!object) {
        if (const auto known =
                findKnown<BreakthroughObject>(element, "Found a breakthrough object with the given name."))
            return *known;
        if (!parent)
            parent = findOpeningObjectParent(element, "The required parent object couldn't be found.");
        if (!parent) return nullptr;
        object = new BreakthroughObject(parent);
    }

    if (!readObject(element, parent, object, false))
        return refuse(
            "The breakthrough object could not be read because could not fill the object structure.");
    for (const QDomElement& child : listedElements(element, m_vocabulary.opening + 's', m_vocabulary.opening))
        if (const SmartPtr<Breakthrough> opening = readBreakthrough(child))
            giveOpening(*object, opening);
        else
            ++m_numLeftOut;
    logStatus("Read the breakthrough object successfully.");
    return object;
}

SmartPtr<Breakthrough> ModelReaderCur::readBreakthrough(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Breakthrough>(element, "Found a breakthrough with the given name."))
        return *known;
    const Parent parent =
        findParentOf(element, "parent-name", "The required parent plane couldn't be found.");
    const SmartPtr<Plane> front = parent ? findPlane(element, "front-name") : nullptr;
    if (!front) return nullptr;

    const SmartPtr<Breakthrough> opening =
        new Breakthrough(parent.get(), front, findReference<Plane>(element.attribute("back-name")));
    readAttributeGroups(element, opening, true);
    if (!readNodeOf(element, *opening, m_vocabulary.openingInMessages)) return discard(opening);
    for (const QDomElement& child : listedElements(element, "FillPlanes", "Plane"))
        if (const SmartPtr<Plane> reveal = readPlane(child, opening); needsOwner(reveal.get()))
            opening->addFillPlane(reveal);

    if (const QDomElement hole = element.firstChildElement("Front-Hole-Geometry"); !hole.isNull())
        opening->setFrontHoleGeometry(readGeometry(hole));
    if (const QDomElement hole = element.firstChildElement("Back-Hole-Geometry"); !hole.isNull())
        opening->setBackHoleGeometry(readGeometry(hole));
    logStatus("Read the breakthrough successfully.");
    return opening;
}

} // namespace Brenlix::WORKBENCH
