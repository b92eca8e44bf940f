#include "model/Object.h"
#include "tests/wrapper/MappingTest.h"
#include "widgets/LightWidget.h"
#include "widgets/WidgetFactory.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GuideMapping : public MappingTest {
protected:
    static SmartPtr<WIDGETS::Widget> create(WIDGETS::E_WidgetType type) {
        return WIDGETS::WidgetFactory::getInstance()->createWidget(type);
    }
    const Ogre::Node* parentOf(const SmartPtr<WIDGETS::Widget>& guide) const {
        return node(guide->getObjectId())->getParent();
    }

    const SmartPtr<WIDGETS::Widget> point = create(WIDGETS::E_WT_WALL_POINT),
                                    lamp = create(WIDGETS::E_WT_SPOT_LIGHT);
};

} // namespace

TEST_F(GuideMapping, GuidesAreShownWhereTheyHelp) {
    for (const bool rebuild : {true, false}) {
        EXPECT_TRUE(update.updateWidget(point, rebuild));
        EXPECT_TRUE(update.updateWidget(lamp, rebuild));
        EXPECT_EQ(parentOf(point), node("wall_construction_SceneNode"));
        EXPECT_EQ(parentOf(lamp), node("floorplan_SceneNode"));
    }
    for (const bool rebuild : {true, false}) {
        point->setVisibility(false);
        EXPECT_TRUE(update.updateWidget(point, rebuild));
        EXPECT_EQ(parentOf(point), nullptr);
        point->setVisibility(true);
        EXPECT_TRUE(update.updateWidget(point, false));
        EXPECT_EQ(parentOf(point), node("wall_construction_SceneNode"));
        EXPECT_TRUE(entity(*point)->getVisible());
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(GuideMapping, TheMarkerOfALightPointsWhereItShines) {
    for (const BASE::Vector3& direction : {BASE::Vector3(1, 0, 0), {0, -1, 0}, {0, 0, 1}}) {
        static_cast<WIDGETS::LightWidget&>(*lamp).setDirection(direction);
        lamp->setTranslation(BASE::Translation(4, 5, 6));
        for (const bool rebuild : {true, false}) {
            ASSERT_TRUE(update.updateWidget(lamp, rebuild));
            const Ogre::SceneNode& mapped = *node(lamp->getObjectId());
            EXPECT_TRUE((mapped.getOrientation() * Ogre::Vector3::NEGATIVE_UNIT_Z)
                            .positionEquals(WRAPPER::toOgre(direction)));
            EXPECT_EQ(mapped._getDerivedPosition(), Ogre::Vector3(4, 5, 6));
        }
    }
}

TEST_F(GuideMapping, RefusesGuidesWithoutAShape) {
    const SmartPtr<MODEL::Object> table = new MODEL::Object;
    const SmartPtr<WIDGETS::Widget> instance =
        WIDGETS::WidgetFactory::getInstance()->createInstanceWidget(WIDGETS::E_WT_WALL, table);
    EXPECT_FALSE(mapping.mapAndAddWidget(nullptr));
    EXPECT_FALSE(update.updateWidget(instance, true));
    EXPECT_TRUE(update.updateWidget(instance, false));
    const std::string error =
        "Could not map and add the given widget because widget or widget geometry is invalid.";
    EXPECT_THAT(messages(), ElementsAre(error, error, "The widget could not be readded."));
}
