#include "base/registry/AttributedBaseObject.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

TEST(Attribute, LockedOnesKeepTheirValue) {
    Attribute width("width", 2.5, false);
    width.setNumValue(3.0);
    width.setTextValue("wide");
    width.clear();
    EXPECT_EQ(width, Attribute("width", 2.5, false));

    Attribute open("open", "text", 7.0, true);
    open.clearNumValue();
    EXPECT_FALSE(open.hasNumValue());
    EXPECT_EQ(open.getNumValue(), 0.0);
    EXPECT_EQ(open, Attribute("open", "text", true));
}

TEST(Attribute, ComparesWhatIsSet) {
    const Attribute one("a", 1.0, true);
    EXPECT_EQ(one, Attribute("a", 1.0 + 1e-11, true));
    EXPECT_NE(one, Attribute("a", 1.0 + 1e-9, true));
    EXPECT_NE(one, Attribute("b", 1.0, true));
    EXPECT_NE(one, Attribute("a", 1.0, false));
    EXPECT_NE(one, Attribute("a", "", 1.0, true));
    EXPECT_NE(Attribute("a", "x", true), Attribute("a", "y", true));
}

TEST(AttributeGroup, LookingUpCreatesAndAddingNeverReplaces) {
    AttributeGroup group("distance");
    group["left"].setNumValue(12.0);
    EXPECT_FALSE(group.addAttribute(Attribute("left", 99.0, true)));
    EXPECT_EQ(group.getAttribute("left").getNumValue(), 12.0);

    group.getAttributeGroup("inner")["x"].setTextValue("deep");
    AttributeGroup copy(group);
    copy.getAttributeGroup("inner")["x"].setTextValue("changed");
    EXPECT_EQ(group.getAttributeGroup("inner")["x"].getTextValue(), "deep");

    EXPECT_TRUE(group.removeAttribute("left"));
    EXPECT_FALSE(group.removeAttribute("left"));
    EXPECT_EQ(group.getAttributesCount(), 0u);
    EXPECT_EQ(group.getAttributeGroupsCount(), 1u);
}

TEST(AttributeGroup, EntriesKeepTheNameTheyCameWith) {
    AttributeGroup group;
    group["old"] = Attribute("new", 1.0, true);
    EXPECT_TRUE(group.existAttribute("old"));
    EXPECT_FALSE(group.existAttribute("new"));
}

TEST(AttributedBaseObject, HoldsGroupsInByteOrder) {
    struct Thing : AttributedBaseObject {};
    const SmartPtr<Thing> thing(new Thing);
    AttributeGroup later("a");
    later["x"].setNumValue(2.0);
    thing->setAttributeGroups({AttributeGroup("b"), AttributeGroup("a"), AttributeGroup("B"), later});
    std::string names;
    for (const AttributeGroup& group : thing->getAllAttributeGroups())
        names += group.getName();
    EXPECT_EQ(names, "Bab");
    EXPECT_EQ((*thing)["a"]["x"].getNumValue(), 2.0);
    EXPECT_FALSE(thing->addAttributeGroup(AttributeGroup("a")));
    EXPECT_EQ(thing->getName(), "Attributiertes-Basis-Objekt1");
    thing->clear();
    EXPECT_EQ(thing->getAttributeGroupsCount(), 0u);
}
