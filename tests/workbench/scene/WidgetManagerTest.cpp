#include "workbench/scene/WidgetManager.h"
#include "base/scene/Light.h"
#include "tests/support/Workbench.h"
#include "tests/support/printing.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/WallWidget.h"
#include "widgets/WidgetFactory.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "wrapper/labels/LabelElements.h"

#include <OgreOverlayContainer.h>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;
using namespace Brenlix::WORKBENCH;

namespace {

struct WidgetManagers : testing::Test, TESTS::Workbench {
    WidgetManager& widgets = *WidgetManager::getInstance();
    OverlayWidgetManager& overlays = *OverlayWidgetManager::getInstance();

    bool isInScene(const SmartPtr<Widget>& widget) { return ogre.scene.hasSceneNode(widget->getObjectId()); }

    static SmartPtr<BASE::Light> lightOf(E_LightType type) {
        const SmartPtr<BASE::Light> light = new BASE::Light;
        light->setLightType(type);
        return light;
    }
};

} // namespace

TEST_F(WidgetManagers, RemoveGuidesByClassOrTypeButNeverStaticOnes) {
    const auto wall = createGuide<Widget>(E_WT_WALL), line = createGuide<Widget>(E_WT_LINE);
    const auto preview = createGuide<Widget>(E_WT_WALL);
    EXPECT_TRUE(widgets.addWidget(wall, false) && widgets.addWidget(line, false) &&
                widgets.addWidget(preview, true));
    EXPECT_FALSE(widgets.getWidgetById(preview->getObjectId()));
    EXPECT_TRUE(widgets.getWidgetByName(preview->getName()) == preview);

    EXPECT_TRUE(widgets.removeAllWidgets({WallWidget::getRTTIst()}));
    EXPECT_TRUE(isInScene(wall) && !isInScene(line));
    widgets.removeAllWidgetsByType(E_WT_WALL);
    EXPECT_FALSE(widgets.removeWidget(wall));
    EXPECT_FALSE(widgets.removeWidget(preview));
    EXPECT_TRUE(!isInScene(wall) && isInScene(preview));
}

TEST_F(WidgetManagers, MarkPointAndSpotLights) {
    const SmartPtr<BASE::Light> bulb = lightOf(POINT), spot = lightOf(SPOT), sun = lightOf(DIRECTIONAL);
    bulb->setVisibility(false);
    spot->setPosition({1, 2, 3});
    spot->setDirection({1, 0, 0});
    widgets.createLightWidgets({bulb, spot, sun});
    EXPECT_FALSE(widgets.getLightWidgetFromLight(sun));
    EXPECT_FALSE(widgets.getLightWidgetFromLight(bulb)->hasState(E_WS_ACTIVE));

    const SmartPtr<LightWidget> marker = widgets.getLightWidgetFromLight(spot);
    EXPECT_TRUE(marker->hasState(E_WS_ACTIVE));
    EXPECT_EQ(marker->getTranslation().toVector3(), spot->getPosition());
    EXPECT_EQ(marker->getDirection(), spot->getDirection());
    EXPECT_EQ(widgets.getLightIdFromLightWidget(marker), spot->getObjectId());

    widgets.updateWidget(marker, false);
    const BASE::Color before = marker->getWidgetColor();
    spot->setTemperature(2000);
    widgets.updateWidget(marker, false);
    EXPECT_FALSE(marker->getWidgetColor() == before);

    EXPECT_TRUE(widgets.removeLightWidget(spot));
    EXPECT_FALSE(isInScene(marker) || widgets.getLightWidgetFromLight(spot));
    EXPECT_TRUE(widgets.getLightWidgetFromLight(bulb));

    marker->removeGeometry();
    EXPECT_FALSE(widgets.addLightWidget(marker, spot));
    EXPECT_FALSE(widgets.getLightWidgetFromLight(spot));
}

TEST_F(WidgetManagers, FindStaticOverlaysByNameAndKeepThemWhenCleared) {
    const auto angle = createOverlay<OverlayWidget>(E_OWT_ANGLE),
               text = createOverlay<OverlayWidget>(E_OWT_SCENE_TEXT);
    EXPECT_TRUE(overlays.addOverlayWidget(angle, false) && overlays.addOverlayWidget(text, false));
    EXPECT_FALSE(overlays.addOverlayWidget(angle, false));
    overlays.clear(false, {AngleOverlayWidget::getRTTIst()});
    EXPECT_FALSE(overlays.hasOverlayWidget(text) || WRAPPER::findPanel(text->getObjectId()));
    EXPECT_TRUE(overlays.removeOverlayWidget(angle->getObjectId()));
    EXPECT_FALSE(WRAPPER::findPanel(angle->getObjectId()));

    for (const std::string name :
         {"MoveOverlayWidget", "RotateOverlayWidget", "ScaleOverlayWidget", "ScalePermitedOverlayWidget"}) {
        SCOPED_TRACE(name);
        EXPECT_FALSE(overlays.removeOverlayWidget(name));
        const SmartPtr<OverlayWidget> gizmo = overlays.getOverlayWidgetById(name);
        ASSERT_TRUE(gizmo);
        const QImage without = ogre.picture();
        overlays.showOverlayWidget(name, true);
        EXPECT_NE(ogre.save(name.c_str()), without);
        overlays.showOverlayWidget(name, false);
        EXPECT_EQ(ogre.picture(), without);
    }
}
