#include "base/registry/BaseRegistry.h"

#include <QObject>
#include <gtest/gtest.h>
#include <thread>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

class Fence : public BaseObject {
    BRENLIX_OBJECT
public:
    Fence() { registerAs(QObject::tr("Zaun")); }
};
const ClassRecord Fence::ms_kRTTI("Fence", &BaseObject::ms_kRTTI);

class Gate : public Fence {
    BRENLIX_OBJECT
public:
    Gate() {
        idOfBase = getObjectId();
        registerAs(QObject::tr("Tor"));
    }
    std::string idOfBase;
};
const ClassRecord Gate::ms_kRTTI("Gate", &Fence::ms_kRTTI);

/// Its ids can be read as those of `Fence`: "Fence" 21 and "Fence2" 1 are both Fence21.
class Fence2 : public BaseObject {
    BRENLIX_OBJECT
public:
    Fence2() { registerAs(""); }
};
const ClassRecord Fence2::ms_kRTTI("Fence2", &BaseObject::ms_kRTTI);

BaseRegistry& registry() {
    return *BaseRegistry::getInstance();
}

template<typename T>
std::vector<SmartPtr<T>> make(int count) {
    std::vector<SmartPtr<T>> objects;
    for (int i = 0; i < count; ++i)
        objects.emplace_back(new T);
    return objects;
}

std::vector<std::string> namesOf(const std::vector<BaseObject*>& objects) {
    std::vector<std::string> names;
    for (const BaseObject* object : objects)
        names.push_back(object->getName());
    return names;
}

} // namespace

TEST(Registry, NumbersCountPerClassAndAreReused) {
    auto fences = make<Fence>(4);
    const SmartPtr<Gate> gate(new Gate);
    EXPECT_EQ(gate->idOfBase, "Fence5");
    EXPECT_EQ(gate->getObjectId(), "Gate1");
    EXPECT_EQ(gate->getName(), "Tor1");
    EXPECT_FALSE(registry().getObject("Fence5"));

    fences[2] = nullptr;
    fences[1] = nullptr;
    for (const char* id : {"Fence2", "Fence3", "Fence5"}) {
        fences.emplace_back(new Fence);
        EXPECT_EQ(fences.back()->getObjectId(), id);
    }
}

TEST(Registry, FindsObjectsByIdOnly) {
    const auto fences = make<Fence>(21);
    EXPECT_EQ(registry().getObject("Fence7"), fences[6]);
    EXPECT_EQ(fences[6]->getRefCount(), 1);
    const SmartPtr<Fence2> second(new Fence2);
    EXPECT_EQ(second->getObjectId(), "Fence21");
    EXPECT_EQ(registry().getObject("Fence21"), fences[20]) << "the shorter class name comes first";
    EXPECT_EQ(registry().getObjectByPair({"Fence2", 1}), second.get());
    for (const char* id :
         {"", "7", "Fence", "Fence0", "Fence07", "Fence22", "fence7", "Fence7 ", "Fence99999999999"})
        EXPECT_FALSE(registry().getObject(id)) << id;
}

TEST(Registry, ClashingNamesTakeTheClassNameAndTheNextNumber) {
    const auto gates = make<Gate>(3);
    EXPECT_TRUE(gates[0]->setName("Zaun1"));
    EXPECT_TRUE(gates[1]->setName("Fence2"));
    EXPECT_TRUE(gates[2]->setName("Fence3"));
    const SmartPtr<Fence> fence(new Fence);
    EXPECT_EQ(fence->getObjectId(), "Fence1");
    EXPECT_EQ(fence->getName(), "Fence4");

    EXPECT_TRUE(gates[2]->setName("Tor"));
    EXPECT_TRUE(fence->setBaseName("Zaun"));
    EXPECT_EQ(fence->getName(), "Fence3") << "a name that became free is taken again";
    EXPECT_TRUE(fence->setBaseName(""));
    EXPECT_EQ(fence->getName(), "Fence1");
}

TEST(Registry, NamesBelongToOneObject) {
    const auto fences = make<Fence>(2);
    EXPECT_FALSE(fences[0]->setName("Zaun2"));
    EXPECT_EQ(fences[0]->getName(), "Zaun1");
    EXPECT_TRUE(fences[0]->setName("Zaun1"));

    EXPECT_TRUE(fences[0]->setName(""));
    const SmartPtr<Fence> next(new Fence); // starts its life without a name
    EXPECT_EQ(registry().getObjectByName(""), fences[0]);
    EXPECT_EQ(registry().getNumOfPooledObjects(), 3);
}

TEST(Registry, ListsByClassAndByName) {
    const auto fences = make<Fence>(11);
    const SmartPtr<Gate> gate(new Gate);
    const SmartPtr<Fence2> other(new Fence2);

    EXPECT_EQ(namesOf(registry().getObjectsByRTTI(Fence::getRTTIst())).at(1), "Zaun2");
    EXPECT_EQ(registry().getObjectsByRTTI(Fence::getRTTIst()).size(), 11u);
    EXPECT_TRUE(registry().getObjectsByRTTI(BaseObject::getRTTIst()).empty());

    const auto derived = namesOf(registry().getObjectsDerivedFromRTTI(Fence::getRTTIst()));
    ASSERT_EQ(derived.size(), 12u);
    EXPECT_EQ(derived[0], "Tor1");
    EXPECT_EQ(derived[2], "Zaun10");
    EXPECT_EQ(registry().getObjectsDerivedFromRTTI(BaseObject::getRTTIst()),
              registry().getAllPooledObjects());

    EXPECT_EQ(registry().getObjectsContainingName("aun1").size(), 3u);
    EXPECT_EQ(registry().getObjectsContainingName("").size(), 13u);
}

TEST(Registry, ClassTestsFollowTheRecords) {
    const SmartPtr<Gate> gate(new Gate);
    EXPECT_TRUE(gate->isDerivedFromClass(Fence::getRTTIst()));
    EXPECT_TRUE(gate->isDerivedFromClass("BaseObject"));
    EXPECT_TRUE(gate->isExactlyClass("Gate"));
    EXPECT_FALSE(gate->isExactlyClass(Fence::getRTTIst()));
    EXPECT_FALSE(gate->isDerivedFromClass("Fence2"));
    EXPECT_FALSE(gate->isDerivedFromClass("Gat"));
    EXPECT_FALSE(gate->isDerivedFromClass(nullptr));
    EXPECT_EQ(gate->dynamicCast(Fence::getRTTIst()), gate.get());
    EXPECT_EQ(gate->dynamicCast(Fence2::getRTTIst()), nullptr);

    const auto records = *ClassRecord::s_classes;
    {
        const ClassRecord late("Late", Fence::getRTTIst());
        const ClassRecord copy(late);
        EXPECT_EQ(ClassRecord::getType("Late"), &late);
        EXPECT_EQ(ClassRecord::s_classes->size(), records.size() + 1);
    }
    EXPECT_EQ(*ClassRecord::s_classes, records);
}

TEST(Registry, ThreadsMayMakeAndDropObjects) {
    const auto kept = make<Gate>(10);
    std::vector<std::thread> threads;
    for (int i = 0; i < 6; ++i)
        threads.emplace_back([] {
            for (int round = 0; round < 50; ++round)
                for (const SmartPtr<Fence>& fence : make<Fence>(20)) {
                    ASSERT_EQ(registry().getObject(fence->getObjectId()), fence);
                    ASSERT_EQ(registry().getObjectByName(fence->getName()), fence);
                }
        });
    for (int round = 0; round < 200; ++round)
        ASSERT_EQ(registry().getObjectsDerivedFromRTTI(Gate::getRTTIst()).size(), kept.size());
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(registry().getNumOfPooledObjects(), 10);
    EXPECT_EQ(SmartPtr<Fence>(new Fence)->getObjectId(), "Fence1");
}

TEST(Registry, LookingUpNeverBringsBackTheDead) {
    std::atomic<bool> done{false};
    std::thread owner([&] {
        for (int i = 0; i < 20000; ++i) {
            const SmartPtr<Fence> fence(new Fence);
            fence->setName("shared");
        }
        done = true;
    });
    while (!done) {
        const SmartPtr<BaseObject> found = registry().getObjectByName("shared");
        EXPECT_TRUE(!found || found->isExactlyClass("Fence"));
    }
    owner.join();
    EXPECT_EQ(registry().getNumOfPooledObjects(), 0);
}

TEST(Registry, LookingUpLeavesWhatNobodyHoldsYetToItsMaker) {
    auto* const fence = new Fence;
    EXPECT_FALSE(registry().getObject(fence->getObjectId()));
    EXPECT_FALSE(registry().getObjectByName(fence->getName()));
    EXPECT_TRUE(registry().getObjectsContainingName("Zaun").empty());
    const SmartPtr<Fence> held(fence);
    EXPECT_EQ(registry().getObject(fence->getObjectId()), held);
}

TEST(Registry, SignalsCanCarryObjects) {
    EXPECT_NE(QMetaType::type("BASE::BaseObjectPtr"), int(QMetaType::UnknownType));
    EXPECT_EQ(QMetaType::type("BASE::BaseObjectPtr"), qMetaTypeId<BaseObjectPtr>());
}
