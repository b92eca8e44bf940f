#include "base/registry/BaseObject.h"
#include "base/registry/BaseRegistry.h"

#include <QObject>

namespace Brenlix::BASE {

const ClassRecord BaseObject::ms_kRTTI("BaseObject", nullptr);

// Queued signals look their arguments up by the text that stands in the signal's signature.
static const int s_signalArgument = qRegisterMetaType<BaseObjectPtr>("BASE::BaseObjectPtr");

BaseObject::BaseObject() {
    registerAs(QObject::tr("Basis-Objekt"));
}

BaseObject::~BaseObject() {
    BaseRegistry::getInstance()->removeObject(this);
}

std::string BaseObject::getObjectId() const {
    return m_id.first + std::to_string(m_id.second);
}

bool BaseObject::setName(const std::string& name) {
    return BaseRegistry::getInstance()->changeName(name, this);
}

bool BaseObject::setBaseName(const std::string& baseName) {
    return BaseRegistry::getInstance()->regenerateObjectNameAndUpdateRegistry(baseName, this);
}

bool BaseObject::isDerivedFromClass(const ClassRecord* record) const {
    return record && getRTTI()->isDerivedFrom(record);
}

bool BaseObject::isDerivedFromClass(std::string className) const {
    return isDerivedFromClass(ClassRecord::getType(className.c_str()));
}

bool BaseObject::isExactlyClass(const ClassRecord* record) const {
    return record == getRTTI();
}

bool BaseObject::isExactlyClass(std::string className) const {
    return isExactlyClass(ClassRecord::getType(className.c_str()));
}

void* BaseObject::dynamicCast(const ClassRecord* record) {
    return isDerivedFromClass(record) ? this : nullptr;
}

void BaseObject::registerAs(const QString& defaultName) {
    generateID();
    generateName(defaultName.toStdString());
}

bool BaseObject::generateID() {
    return BaseRegistry::getInstance()->regenerateObjectIdAndUpdateRegistry(this);
}

bool BaseObject::generateName(const std::string& baseName) {
    return setBaseName(baseName);
}

} // namespace Brenlix::BASE
