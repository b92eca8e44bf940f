#include "tests/wrapper/MappingTest.h"
#include "widgets/SceneImageWidget.h"
#include "widgets/ScreenTextWidget.h"
#include "widgets/WidgetFactory.h"
#include "wrapper/labels/OverlayFrameListener.h"

#include <OgreOverlayElement.h>
#include <OgreOverlayManager.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;

namespace {

class LabelLayout : public TESTS::MappingTest {
protected:
    /// With the elements that the mapping makes for it.
    template<typename Widget>
    SmartPtr<Widget> create(E_OverlayWidgetType type, const char* elementType, const std::string& prefix) {
        const SmartPtr<OverlayWidget> widget = WidgetFactory::getInstance()->createOverlayWidget(type);
        overlays.createOverlayElement("BorderPanel", "StyleOverlayElement_" + widget->getObjectId());
        overlays.createOverlayElement(elementType, prefix + widget->getObjectId());
        return dynamic_cast<Widget*>(widget.get());
    }
    Ogre::OverlayElement& frame(const OverlayWidget& widget) const {
        return *overlays.getOverlayElement("StyleOverlayElement_" + widget.getObjectId());
    }
    /// Left, top, width and height in pixels.
    static std::vector<float> rectangle(const Ogre::OverlayElement& element) {
        std::vector<float> values;
        for (const float value :
             {element.getLeft(), element.getTop(), element.getWidth(), element.getHeight()})
            values.push_back(std::round(value));
        return values;
    }
    void layOut() { listener.preRenderTargetUpdate({&ogre.window}); }

    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    WRAPPER::OverlayFrameListener listener;
    const SmartPtr<SceneImageWidget> sign =
        create<SceneImageWidget>(E_OWT_SCENE_IMAGE, "Panel", "ImageOverlayElement_");
    const SmartPtr<ScreenTextWidget> title =
        create<ScreenTextWidget>(E_OWT_SCREEN_TEXT, "TextArea", "TextOverlayElement_");
};

} // namespace

TEST_F(LabelLayout, LabelsOfTheSceneFollowTheirPoints) {
    sign->setWidth(40);
    sign->setHeight(20);
    sign->setPosition({0, 0, -100});
    listener.addOverlay(sign);
    layOut();
    EXPECT_EQ(rectangle(frame(*sign)), (std::vector<float>{140, 110, 40, 20}));

    ogre.cameraNode.yaw(Ogre::Degree(180));
    layOut();
    EXPECT_FALSE(frame(*sign).isVisible()) << "behind the camera";
    ogre.cameraNode.yaw(Ogre::Degree(170));
    layOut();
    EXPECT_TRUE(frame(*sign).isVisible());
    EXPECT_GT(std::abs(frame(*sign).getLeft() - 140), 40);

    listener.removeOverlay(sign);
    ogre.cameraNode.yaw(Ogre::Degree(180));
    layOut();
    EXPECT_TRUE(frame(*sign).isVisible()) << "no longer followed";
}

TEST_F(LabelLayout, LabelsOfTheScreenKeepTheirPlace) {
    listener.addOverlay(title);
    listener.addOverlay(title);
    title->setBorderWidth(2);
    title->setPadding(3);
    layOut(); // measures the text
    title->setTextWidth(90);
    title->setTextHeight(10);
    const SmartPtr<SceneImageWidget> icon =
        create<SceneImageWidget>(E_OWT_SCENE_IMAGE, "Panel", "ImageOverlayElement_");
    icon->setParentPosition({7, 8});
    title->addChild(icon);
    title->setPosition({1, 1});
    layOut();
    EXPECT_EQ(rectangle(frame(*title)), (std::vector<float>{220, 220, 100, 20}));
    const Ogre::OverlayElement& text =
        *overlays.getOverlayElement("TextOverlayElement_" + title->getObjectId());
    EXPECT_EQ(rectangle(text), (std::vector<float>{5, 5, 90, 10}));
    EXPECT_EQ(frame(*icon).getLeft(), 7);
    EXPECT_EQ(frame(*icon).getTop(), 8);

    title->setPosition({0.5f, 0.5f});
    layOut();
    EXPECT_EQ(rectangle(frame(*title)), (std::vector<float>{110, 110, 100, 20}));
}

TEST_F(LabelLayout, TheFrameRateIsShownOnDemand) {
    const std::string before = title->getText();
    listener.postRenderTargetUpdate({&ogre.window});
    EXPECT_EQ(title->getText(), before);
    title->setName("STATIC_RENDER_DEBUG_OVERLAY");
    listener.addOverlay(title);
    ogre.picture();
    listener.postRenderTargetUpdate({&ogre.window});
    EXPECT_THAT(title->getText(),
                testing::MatchesRegex("TrisCount: [0-9]+\\. Avg\\. FPS: [0-9]+\\.[0-9][0-9]"));
    EXPECT_EQ(overlays.getOverlayElement("TextOverlayElement_" + title->getObjectId())->getCaption(),
              title->getText());
}
