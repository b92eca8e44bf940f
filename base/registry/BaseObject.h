#pragma once

#include "base/registry/RTTI.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"

#include <QMetaType>
#include <string>
#include <utility>

/// Opens every class below `BaseObject`, as `Q_OBJECT` does for Qt's. The source file defines the record:
/// `const ClassRecord Light::ms_kRTTI("Light", &AttributedBaseObject::ms_kRTTI);`
#define BRENLIX_OBJECT                                                                                       \
public:                                                                                                      \
    static const ::Brenlix::BASE::ClassRecord ms_kRTTI;                                                      \
    static const ::Brenlix::BASE::ClassRecord* getRTTIst() {                                                 \
        return &ms_kRTTI;                                                                                    \
    }                                                                                                        \
    const ::Brenlix::BASE::ClassRecord* getRTTI() const override {                                           \
        return &ms_kRTTI;                                                                                    \
    }                                                                                                        \
                                                                                                             \
private:

namespace Brenlix::BASE {

/// Root of all scene and model objects. Each is known to the `BaseRegistry` by a class and a number that
/// nobody else has ("Wall3") and by a unique display name ("Wand3").
///
/// Every constructor of a derived class ends with `registerAs`, so that a finished object is registered
/// under its own class. Objects live on the heap, are held by `SmartPtr` and never copied.
class BaseObject : public SmartObject {
public:
    static const ClassRecord ms_kRTTI;
    static const ClassRecord* getRTTIst() { return &ms_kRTTI; }
    virtual const ClassRecord* getRTTI() const { return &ms_kRTTI; }

    ~BaseObject() override;
    BaseObject(const BaseObject&) = delete;
    BaseObject& operator=(const BaseObject&) = delete;

    std::string getObjectId() const; ///< class and number: "Wall3"

    const std::string& getName() const { return m_name; } ///< the display name, in UTF-8

    /// False when another object has this name; nothing changes then.
    bool setName(const std::string& name);

    /// Makes a new display name from this text and the object's number. An empty text stands for the class.
    bool setBaseName(const std::string& baseName);

    /// Whether the object is of this class or of one derived from it; false for an unknown class.
    bool isDerivedFromClass(const ClassRecord* record) const;
    bool isDerivedFromClass(std::string className) const;

    bool isExactlyClass(const ClassRecord* record) const;
    bool isExactlyClass(std::string className) const;

    /// The object's address when it is of this class or of one derived from it, else null.
    void* dynamicCast(const ClassRecord* record);

protected:
    BaseObject();

    /// Gives the object a number of the class whose constructor is running, and a display name made from
    /// that class's default: `registerAs(QObject::tr("Licht"))`.
    void registerAs(const QString& defaultName);

    bool generateID();
    bool generateName(const std::string& baseName);

private:
    friend class BaseRegistry;
    using IdPair = std::pair<std::string, unsigned int>;

    const IdPair& getIDPair() const { return m_id; }
    void setIDPair(const IdPair& id) { m_id = id; }

    std::string m_name;
    IdPair m_id{};                         ///< class name and number
    const ClassRecord* m_record = nullptr; ///< of the class that it is registered under
};

/// How signals and slots name a shared object.
using BaseObjectPtr = SmartPtr<BaseObject>;

} // namespace Brenlix::BASE

Q_DECLARE_METATYPE(Brenlix::BASE::BaseObjectPtr)
