#include "base/registry/Group.h"
#include "base/registry/BaseRegistry.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

TEST(Group, KeepsEachObjectOnceAndInOrder) {
    const SmartPtr<Group> group(new Group), a(new Group), b(new Group), c(new Group);
    EXPECT_EQ(group->getObjectId(), "Group1");
    EXPECT_EQ(group->getName(), "Gruppe1");
    EXPECT_FALSE(group->addObject(nullptr));
    for (const SmartPtr<Group>& object : {a, b, c})
        EXPECT_TRUE(group->addObject(object));
    EXPECT_FALSE(group->addObject(a));
    EXPECT_EQ(group->getObjectCount(), 3);

    EXPECT_TRUE(group->removeObject(b));
    EXPECT_FALSE(group->removeObject(b));
    EXPECT_FALSE(group->isObjectInGroup(b));
    EXPECT_EQ((*group)[1], c);
    EXPECT_EQ((*group)[2], nullptr);
}

TEST(Group, FindsAndReleasesByIdAndName) {
    const SmartPtr<Group> group(new Group);
    group->addObject(new Group);
    group->addObject(new Group);
    EXPECT_EQ(group->getObjectById("Group2"), (*group)[0]);
    EXPECT_EQ(group->getObjectByName("Gruppe3"), (*group)[1]);
    EXPECT_EQ(group->getObjectById("Gruppe2"), nullptr);
    EXPECT_EQ(group->getObjectByName("Group2"), nullptr);
    EXPECT_FALSE(group->removeObjectById("Gruppe2"));
    EXPECT_TRUE(group->removeObjectById("Group2"));
    EXPECT_TRUE(group->removeObjectByName("Gruppe3"));
    EXPECT_EQ(BaseRegistry::getInstance()->getNumOfPooledObjects(), 1)
        << "the group held the last references";
}
