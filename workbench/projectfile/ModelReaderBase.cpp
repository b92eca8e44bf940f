#include "workbench/projectfile/ModelReaderBase.h"

#include "base/registry/BaseRegistry.h"
#include "globals/guest.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "model/Floorplan.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "workbench/environment/Environment.h"
#include "wrapper/scene/objectState.h"

#include <QScopeGuard>
#include <set>

namespace Brenlix::WORKBENCH {

namespace {

bool fail(const QString& error) {
    logError(error);
    return false;
}

bool failWithout(const QString& element) {
    return fail("The given file is not a valid project file. The " + element + " element is missing.");
}

bool isOwnAutosave(const QDomElement& userElement) {
    const std::string user = userElement.text().toStdString();
    if (userElement.isNull() || isGuest(userElement.text())) return true;
    return user ==
           ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getName();
}

QDate toDate(const QString& text) {
    const QStringList parts = text.split('-');
    return parts.size() < 3 ? QDate() : QDate(parts[0].toInt(), parts[1].toInt(), parts[2].toInt());
}

void readGroupContent(const QDomElement& element, BASE::AttributeGroup& group) {
    using Reader = ModelReaderBase;
    for (const QDomElement& child : Reader::listedElements(element, "AttributeGroups", "AttributeGroup"))
        Reader::readNestedAttributeGroup(child, &group);
    for (const QDomElement& child : Reader::listedElements(element, "Attributes", "Attribute"))
        Reader::readAttribute(child, &group);
}

/// The child that holds one kind of an attribute's value; null when the flag of that kind says no.
QDomElement valueElement(const QDomElement& attribute, const QString& flag, const QString& tag) {
    return BaseXMLReader::readFlag(attribute, flag, true) ? attribute.firstChildElement(tag) : QDomElement();
}

} // namespace

ModelReaderBase::ModelReaderBase(const QByteArray& projectData, bool generateNames)
    : m_projectData(projectData), m_generateNames(generateNames) {}

ModelReaderBase::ModelReaderBase(const ModelReaderBase& other)
    : BaseXMLReader(), m_projectData(other.m_projectData), m_generateNames(other.m_generateNames),
      m_environment(other.m_environment), m_floorplan(other.m_floorplan), m_header(other.m_header),
      m_document(other.m_document) {}

ModelReaderBase::~ModelReaderBase() = default;

bool ModelReaderBase::read(bool isAutosave, const SmartPtr<MODEL::Floorplan>& floorplan,
                           const SmartPtr<Environment>& environment, bool) {
    if (floorplan) m_floorplan = floorplan;
    if (!m_floorplan) m_floorplan = new MODEL::Floorplan;
    m_environment = environment ? environment : new Environment;
    if (m_projectData.isEmpty()) return fail("Can't open the project data is empty: ");

    m_names.emplace();
    const auto forgetNames = qScopeGuard([this] { m_names.reset(); });
    try {
        if (m_document.isNull() && !openDocument(isAutosave)) return false;
        return readContent(m_document.documentElement());
    } catch (const std::exception& exception) {
        return fail(QString("An exception occured: ") + exception.what());
    } catch (...) {
        return fail("File could not be read correctly.");
    }
}

bool ModelReaderBase::openDocument(bool isAutosave) {
    QDomDocument document;
    const QString error = parse(m_projectData, document);
    if (!error.isEmpty()) return fail(error);

    const QDomElement root = document.documentElement();
    m_isForeign = isAutosave && !isOwnAutosave(root.firstChildElement("User"));
    if (m_isForeign) return fail("Can't load autosave because of wrong user.");
    if (!readHeader(root)) return false;

    const QDomElement floorplan = root.firstChildElement(getFloorplanTag());
    if (floorplan.isNull()) return failWithout("floorplan");
    m_header.projectName = floorplan.attribute("name");
    m_document = document;
    return true;
}

bool ModelReaderBase::readHeader(const QDomElement& root) {
    bool complete = true;
    const auto textOf = [&](const char* tag, const char* nameInMessage) {
        const QDomElement element = root.firstChildElement(tag);
        if (element.isNull()) complete = failWithout(nameInMessage);
        return element.text();
    };
    Header header;
    header.clientVersion = textOf("Client", "client");
    header.projectId = textOf("ProjectId", "id").toStdString();
    header.projectVersion = textOf("ProjectVersion", "version").toInt();
    header.created = toDate(textOf("Created", "creation"));
    header.modified = toDate(textOf("LastModified", "last modified"));
    if (!complete) return false;

    m_header = header;
    logStatus("Client Version: " + header.clientVersion.toStdString());
    logStatus("Project ID: " + header.projectId);
    logStatus("Project Version: " + std::to_string(header.projectVersion));
    logStatus("Created on: " + header.created.toString().toStdString());
    logStatus("Last Modified on: " + header.modified.toString().toStdString());
    return true;
}

QString ModelReaderBase::getFloorplanTag() const {
    const bool isOld = ConfigManager::compareVersion(m_header.clientVersion, CURRENT_FORMAT, 4) == E_VC_OLDER;
    return isOld ? "FootPrint" : "Floorplan";
}

bool ModelReaderBase::readContent(const QDomElement& root) {
    bool ok = true;
    for (const QDomElement& floorplan : childElements(root, getFloorplanTag()))
        ok = ok && readFloorplan(floorplan);

    const Elements environments = childElements(root, "Environment");
    if (environments.empty()) readEnvironment({});
    for (const QDomElement& environment : environments)
        ok = ok && readEnvironment(environment);

    for (const QDomElement& list : childElements(root, "CameraAdjustments")) {
        const Elements adjustments = childElements(list, "CameraAdjustment");
        if (adjustments.empty()) logError("At least one \"CameraAdjustment\" element is missing.");
        for (const QDomElement& adjustment : adjustments)
            ok = ok && readCameraAdjustment(adjustment);
    }
    return ok;
}

NameTable::Objects ModelReaderBase::findObjects(const QString& name) const {
    if (m_names) return m_names->find(name);
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObjectByName(name.toStdString());
    return object ? NameTable::Objects{object} : NameTable::Objects();
}

SmartPtr<BASE::BaseObject> ModelReaderBase::findObjectByName(const QDomElement& element,
                                                             const BASE::ClassRecord* type) const {
    for (const SmartPtr<BASE::BaseObject>& object : findObjects(element.attribute("name")))
        if (!type || object->getRTTI() == type) return object;
    return nullptr;
}

SmartPtr<BASE::BaseObject> ModelReaderBase::findParent(const QString& name) const {
    for (const SmartPtr<BASE::BaseObject>& object : findObjects(name))
        if (dynamic_cast<BASE::Node*>(object.get())) return object;
    return nullptr;
}

bool ModelReaderBase::reportKnown(const QDomElement& element, const std::string& error) {
    logError(error);
    const QString name = element.attribute("name");
    // The floor plan is named after the project, and takes no part in this.
    for (QDomElement outer = element.parentNode().toElement();
         !outer.isNull() && outer.tagName() != "Floorplan" && outer.tagName() != "FootPrint";
         outer = outer.parentNode().toElement())
        if (outer.attribute("name") == name) return fail("An element can't be a part of itself: " + name);
    return true;
}

void ModelReaderBase::readName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object) {
    BaseXMLReader::readName(element, object);
    if (object) enterName(element, object);
}

void ModelReaderBase::enterName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object) {
    if (m_names) m_names->add(element.attribute("name"), object);
}

std::nullptr_t ModelReaderBase::refuse(const std::string& error) {
    logError(error);
    return nullptr;
}

std::nullptr_t ModelReaderBase::discard(const SmartPtr<BASE::AttributedBaseObject>& object) {
    std::set<const BASE::BaseObject*> gone{object.get()};
    if (m_names)
        for (const SmartPtr<BASE::BaseObject>& part : m_names->takeFrom(object))
            gone.insert(part.get());
    while (!m_objectsToLoad.empty() && gone.count(m_objectsToLoad.back().getObject().get()))
        m_objectsToLoad.pop_back();
    object->clear();
    return nullptr;
}

void ModelReaderBase::finishNames(const QDomElement& floorplanElement) {
    m_floorplan->removeAttributeGroup(NameTable::REFUSED_NAMES);
    if (m_names) {
        const BASE::AttributeGroup refused = m_names->getRefusedNames();
        if (refused.getAttributesCount() > 0) m_floorplan->addAttributeGroup(refused);
    }
    BaseXMLReader::readName(floorplanElement, m_floorplan);
}

void ModelReaderBase::readAttributeGroups(const QDomElement& element,
                                          const SmartPtr<BASE::AttributedBaseObject>& object, bool withName) {
    if (element.isNull() || !object) return logError(NULL_ELEMENT);
    if (withName) readName(element, object);
    for (const QDomElement& group : listedElements(element, "AttributeGroups", "AttributeGroup"))
        readAttributeGroup(group, object);
}

void ModelReaderBase::readAttributeGroup(const QDomElement& element,
                                         const SmartPtr<BASE::AttributedBaseObject>& object) {
    if (!isPresent(element)) return;
    if (!object) return logError("Can't read attribute group because the parent object is NULL.");
    if (!hasRequired(element, "name")) return;

    BASE::AttributeGroup group(element.attribute("name").toStdString());
    // It tells that the object was selected, which it is no more.
    if (group.getName() == WRAPPER::OBJECT_STATE) return;
    readGroupContent(element, group);
    logStatus("Read attribute group successfully.");
    object->removeAttributeGroup(group.getName());
    object->addAttributeGroup(group);
}

void ModelReaderBase::readNestedAttributeGroup(const QDomElement& element, BASE::AttributeGroup* parent) {
    if (!parent || !element.hasAttribute("name")) return;
    BASE::AttributeGroup group(element.attribute("name").toStdString());
    readGroupContent(element, group);
    parent->addAttributeGroup(group);
}

void ModelReaderBase::readAttribute(const QDomElement& element, BASE::AttributeGroup* group) {
    if (!isPresent(element)) return;
    if (!group) return logError("Can't read attribute group because the parent attribute group is NULL.");
    if (!hasRequired(element, "name")) return;

    const QDomElement textElement = valueElement(element, "text", "Text");
    const QDomElement numberElement = valueElement(element, "numerical", "Number");
    const bool hasText = readFlag(element, "text") || !textElement.isNull();
    const bool hasNumber = readFlag(element, "numerical") || !numberElement.isNull();
    const bool writeable = readFlag(element, "writeable", true);
    const std::string name = element.attribute("name").toStdString();
    const std::string text = textElement.text().toStdString();
    const double number = numberElement.text().toDouble(); // a distance may be infinite

    if (hasText && hasNumber)
        group->addAttribute(BASE::Attribute(name, text, number, writeable));
    else if (hasText)
        group->addAttribute(BASE::Attribute(name, text, writeable));
    else if (hasNumber)
        group->addAttribute(BASE::Attribute(name, number, writeable));
    else
        logError("Couldn't create an attribute from the read data.");
}

bool ModelReaderBase::readNode(const QDomElement& element, BASE::Node& node) {
    if (!isPresent(element)) return false;

    QDomElement child;
    const auto has = [&](const char* tag) { return !(child = element.firstChildElement(tag)).isNull(); };
    // In full precision, which a vector doesn't have.
    const auto value = [&](const char* axis) { return toDouble(child.attribute(axis)); };

    if (has("Translation")) node.setTranslation({value("x"), value("y"), value("z")});
    if (has("Rotation")) node.setRotation({E_AO_YXY, value("x"), value("y"), value("z")});
    if (has("Scale")) node.setScaling({value("x"), value("y"), value("z")});
    if (has("Visibility")) node.setVisibility(readBool(child));
    return true;
}

} // namespace Brenlix::WORKBENCH
