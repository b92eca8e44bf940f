#include "workbench/projectfile/BaseXMLReader.h"

#include "globals/files/parseXml.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"

namespace Brenlix::WORKBENCH {

namespace {

QString missing(const QString& attribute) {
    return QString("The required attribute '%1' is missing.").arg(attribute);
}

float readComponent(const QDomElement& element, const QString& name, const QString& otherName = {}) {
    if (element.hasAttribute(name)) return BaseXMLReader::toFloat(element.attribute(name));
    if (element.hasAttribute(otherName)) return BaseXMLReader::toFloat(element.attribute(otherName));
    logWarning(missing(name));
    return 0.0f;
}

} // namespace

void BaseXMLReader::readName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object) {
    if (element.isNull() || !object) return logError(NULL_ELEMENT);
    if (!element.hasAttribute("name")) return logWarning(missing("name"));

    const QString name = element.attribute("name");
    object->setName(name.toStdString());
    showProgress(name);
}

BASE::Color BaseXMLReader::readColor(const QDomElement& element) {
    if (!isPresent(element)) return {};
    return BASE::Color(toFloat(element.attribute("red")), toFloat(element.attribute("green")),
                       toFloat(element.attribute("blue")), toFloat(element.attribute("alpha", "1")));
}

BASE::Vector2 BaseXMLReader::readVector2(const QDomElement& element) {
    if (!isPresent(element)) return {};
    return {readComponent(element, QStringLiteral("x"), QStringLiteral("u")),
            readComponent(element, QStringLiteral("y"), QStringLiteral("v"))};
}

BASE::Vector3 BaseXMLReader::readVector3(const QDomElement& element) {
    if (!isPresent(element)) return {};
    const BASE::Vector2 first = readVector2(element);
    return {first.x(), first.y(), readComponent(element, QStringLiteral("z"))};
}

bool BaseXMLReader::readBool(const QDomElement& element) {
    const QString text = element.text().toLower();
    return text != "false" && text != "0";
}

bool BaseXMLReader::readFlag(const QDomElement& element, const QString& attribute, bool absent) {
    return element.hasAttribute(attribute) ? element.attribute(attribute).toInt() != 0 : absent;
}

double BaseXMLReader::toDouble(const QString& text) {
    const double number = text.toDouble();
    return isPlausible(number) ? number : 0.0;
}

float BaseXMLReader::toFloat(const QString& text) {
    const float number = text.toFloat();
    return isPlausible(number) ? number : 0.0f;
}

BaseXMLReader::Elements BaseXMLReader::childElements(const QDomElement& parent, const QString& tag) {
    Elements children;
    for (QDomElement child = parent.firstChildElement(tag); !child.isNull();
         child = child.nextSiblingElement(tag))
        children.push_back(child);
    return children;
}

BaseXMLReader::Elements BaseXMLReader::listedElements(const QDomElement& parent, const QString& container,
                                                      const QString& tag) {
    return childElements(parent.firstChildElement(container), tag);
}

bool BaseXMLReader::isPresent(const QDomElement& element) {
    if (element.isNull()) logError(NULL_ELEMENT);
    return !element.isNull();
}

bool BaseXMLReader::hasRequired(const QDomElement& element, const QString& attribute) {
    if (element.hasAttribute(attribute)) return true;
    logError(missing(attribute));
    return false;
}

void BaseXMLReader::showProgress(const QString& name) {
    ProgressStep* const step = StateHandler::getInstance()->getActiveStep();
    if (step && step->getStepType() == ProgressStep::E_PGT_TEXT)
        step->setProgressStepText(QObject::tr("Lese %1").arg(name));
}

QString BaseXMLReader::parse(const QByteArray& data, QDomDocument& document) {
    QString error;
    int line = 0, column = 0;
    if (parseXml(data, true, document, &error, &line, &column)) return {};
    return QString("Parse error at line %1, column %2:\n%3").arg(line).arg(column).arg(error);
}

} // namespace Brenlix::WORKBENCH
