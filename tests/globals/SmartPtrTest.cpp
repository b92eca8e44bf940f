#include "globals/SmartPtr.h"
#include "globals/SmartObject.h"

#include <gtest/gtest.h>
#include <thread>
#include <vector>

using namespace Brenlix;

namespace {

struct Link : SmartObject {
    explicit Link(int* deaths = nullptr) : deaths(deaths) {}
    ~Link() override {
        SmartPtr<Link> itself(this); // must neither count nor delete again
        if (deaths) ++*deaths;
    }
    SmartPtr<Link> next;
    int* deaths;
};

} // namespace

TEST(SmartPtr, LastHolderDeletesOnce) {
    int deaths = 0;
    {
        SmartPtr<Link> first(new Link(&deaths));
        SmartPtr<SmartObject> second = first;
        EXPECT_EQ(first->getRefCount(), 2);
        first = nullptr;
        EXPECT_EQ(deaths, 0);
    }
    EXPECT_EQ(deaths, 1);
}

TEST(SmartPtr, AssignmentKeepsWhatOnlyTheOldObjectHeld) {
    int deaths = 0;
    SmartPtr<Link> list(new Link(&deaths));
    list->next = new Link(&deaths);
    list = list->next;
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(list->getRefCount(), 1);
    list = list.get();
    EXPECT_EQ(deaths, 1);
}

TEST(SmartPtr, CopiesOfHeldObjectsStartWithoutHolders) {
    const SmartPtr<Link> held(new Link);
    const int alive = held->getObjCount();
    const SmartPtr<Link> copy(new Link(*held));
    EXPECT_EQ(copy->getRefCount(), 1);
    EXPECT_EQ(copy->getObjCount(), alive + 1);
    const SmartPtr<Link> second(copy);
    *held = *copy;
    EXPECT_EQ(held->getRefCount(), 1);
}

TEST(SmartPtr, ThreadsMayShareAnObject) {
    int deaths = 0;
    SmartPtr<Link> shared(new Link(&deaths));
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i)
        threads.emplace_back([shared] {
            for (int n = 0; n < 20000; ++n)
                SmartPtr<Link> holder(shared);
        });
    for (std::thread& thread : threads)
        thread.join();
    threads.clear();
    EXPECT_EQ(shared->getRefCount(), 1);
    shared = nullptr;
    EXPECT_EQ(deaths, 1);
}
