#include "tests/wrapper/MappingTest.h"
#include "widgets/ImageWidget.h"
#include "widgets/SceneTextWidget.h"
#include "widgets/ScreenImageWidget.h"
#include "widgets/ScreenTextWidget.h"
#include "widgets/WidgetFactory.h"
#include "wrapper/rendering/ImageRenderer.h"

#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>
#include <OgreTextAreaOverlayElement.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LabelMapping : public MappingTest {
protected:
    LabelMapping() {
        for (const SmartPtr<WIDGETS::ScreenTextWidget>& label : {title, note}) {
            label->setText("Höhe: 90°");
            label->setCharHeight(30);
            label->setTextColor({1.0f, 0.0f, 0.0f, 1.0f});
        }
    }

    template<typename T>
    static SmartPtr<T> create(WIDGETS::E_OverlayWidgetType type) {
        return static_cast<T*>(WIDGETS::WidgetFactory::getInstance()->createOverlayWidget(type).get());
    }
    Ogre::OverlayElement* find(const char* element, const WIDGETS::OverlayWidget& label) const {
        const std::string name = element + label.getObjectId();
        return overlays.hasOverlayElement(name) ? overlays.getOverlayElement(name) : nullptr;
    }
    Ogre::OverlayElement& panel(const WIDGETS::OverlayWidget& label) const {
        return *find("StyleOverlayElement_", label);
    }
    static std::array<float, 4> box(const Ogre::OverlayElement& element) {
        return {element.getLeft(), element.getTop(), element.getWidth(), element.getHeight()};
    }
    int numRedPixels() { return numRedPixels(ogre.picture()); }
    static int numRedPixels(const QImage& picture) {
        int number = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x) {
                const QColor color = picture.pixelColor(x, y);
                number += color.red() > 200 && color.green() < 50;
            }
        return number;
    }

    Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
    const SmartPtr<WIDGETS::ScreenTextWidget> title = create<WIDGETS::ScreenTextWidget>(
                                                  WIDGETS::E_OWT_SCREEN_TEXT),
                                              note = create<WIDGETS::ScreenTextWidget>(
                                                  WIDGETS::E_OWT_SCREEN_TEXT);
};

} // namespace

TEST_F(LabelMapping, ATextIsSeenFromTheFirstFrameOn) {
    ASSERT_TRUE(mapping.mapAndAddOverlayWidget(title, false, true, ""));
    const int numPixels = numRedPixels();
    ogre.save("text");
    EXPECT_GT(numPixels, 100);
    EXPECT_GT(title->getTextWidth(), 80.0f);

    title->setText("Höhe: 90° ±0,5 m²");
    EXPECT_TRUE(update.updateOverlayWidget(title, false, true, ""));
    EXPECT_GT(numRedPixels(), numPixels);
    ogre.save("longer");

    title->setTextVisible(false);
    EXPECT_TRUE(update.updateOverlayWidget(title, false, true, ""));
    EXPECT_EQ(numRedPixels(), 0);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LabelMapping, ATextIsAsWideAsItsPanel) {
    ogre.picture();
    title->setCharHeight(20);
    ASSERT_TRUE(mapping.mapAndAddOverlayWidget(title, false, true, ""));
    for (const char* text : {"HHHH", "H H H H H H", "Grundfläche: 25,3 m²"}) {
        title->setText(text);
        ASSERT_TRUE(update.updateOverlayWidget(title, false, true, ""));
        const QImage picture = ogre.picture();
        int rightmost = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                if (const QColor color = picture.pixelColor(x, y); color.red() > color.green() + 100)
                    rightmost = std::max(rightmost, x);
        const float right = panel(*title).getLeft() + title->getTextWidth();
        EXPECT_LT(rightmost, right) << text;
        EXPECT_GT(rightmost, right - 8) << text;
    }
}

TEST_F(LabelMapping, ATextGrowsWithTheLargerPictureOfAPlan) {
    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
    manager.initialize();
    manager.setSceneState(WALL_CONSTRUCTION_STATE);
    ASSERT_TRUE(mapping.mapAndAddOverlayWidget(title, false, true, ""));
    const int inWindow = numRedPixels();
    const QImage photo = manager.getImageRenderer()->getCameraImage(&ogre.camera, 960, 720, E_OI_COLOR, {});
    ogre.save(photo, "photo");
    EXPECT_NEAR(numRedPixels(photo), 9 * inWindow, 3 * inWindow);
    EXPECT_EQ(numRedPixels(), inWindow);
}

TEST_F(LabelMapping, EverythingHasItsPlace) {
    ogre.picture(); // labels know the size of the view from the first frame on
    const SmartPtr<WIDGETS::ScreenImageWidget> image =
        create<WIDGETS::ScreenImageWidget>(WIDGETS::E_OWT_SCREEN_IMAGE);
    const SmartPtr<WIDGETS::SceneTextWidget> length =
        create<WIDGETS::SceneTextWidget>(WIDGETS::E_OWT_SCENE_TEXT);
    static_cast<WIDGETS::ImageWidget&>(*image).setWidth(60);
    static_cast<WIDGETS::ImageWidget&>(*image).setHeight(28);
    image->setMargin(5);
    image->setPadding(2);
    image->setBorderWidth(1);
    image->setPosition({0.5f, 0.5f});
    image->addChild(title);
    image->addChild(length);
    title->setParentPosition({10, 20});
    length->setParentPosition({10, 20});
    ASSERT_TRUE(mapping.mapAndAddOverlayWidget(image, false, true, ""));

    const auto expectPlaces = [&] {
        using Box = std::array<float, 4>;
        EXPECT_EQ(box(panel(*image)), (Box{0, 0, 76, 44}));
        EXPECT_EQ(box(*find("ImageOverlayElement_", *image)), (Box{8, 8, 76, 76}));
        EXPECT_EQ(box(panel(*title)), (Box{170, 140, title->getWidth(), title->getHeight()}));
        EXPECT_EQ(box(panel(*length)), (Box{170 - length->getWidth() / 2, 140 - length->getHeight() / 2,
                                            length->getWidth(), length->getHeight()}));
    };
    expectPlaces();
    EXPECT_TRUE(update.updateOverlayWidget(image, false, true, ""));
    expectPlaces();
}

TEST_F(LabelMapping, ChildrenAreShownByThemselves) {
    title->addChild(note);
    ASSERT_TRUE(mapping.mapAndAddOverlayWidget(title, false, true, ""));
    note->setVisible(false);
    EXPECT_TRUE(update.updateOverlayWidget(title, false, true, ""));
    EXPECT_TRUE(panel(*title).isVisible());
    EXPECT_FALSE(panel(*note).isVisible());

    const SmartPtr<WIDGETS::ScreenTextWidget> newNote =
        create<WIDGETS::ScreenTextWidget>(WIDGETS::E_OWT_SCREEN_TEXT);
    title->addChild(newNote);
    EXPECT_TRUE(update.updateOverlayWidget(title, false, true, ""));
    EXPECT_EQ(panel(*newNote).getParent(), &panel(*title));

    EXPECT_TRUE(mapping.removeOverlayWidget(note, false, title->getObjectId()));
    const auto& panels = static_cast<Ogre::OverlayContainer&>(panel(*title)).getChildren();
    EXPECT_THAT(panels, testing::SizeIs(2)); // the text and the other note
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LabelMapping, MappingAgainReplacesALabel) {
    title->addChild(note);
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(mapping.mapAndAddOverlayWidget(title, false, true, ""));
    EXPECT_GT(numRedPixels(), 100);
    EXPECT_TRUE(mapping.removeOverlayWidget(title, true, ""));
    EXPECT_EQ(numRedPixels(), 0);
    for (const WIDGETS::OverlayWidget* const label : {title.get(), note.get()}) {
        EXPECT_FALSE(find("StyleOverlayElement_", *label));
        EXPECT_FALSE(find("TextOverlayElement_", *label));
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LabelMapping, SaysWhatIsMissing) {
    const std::string id = title->getObjectId();
    EXPECT_FALSE(update.updateOverlayWidget(title, false, true, ""));
    EXPECT_FALSE(mapping.mapAndAddOverlayWidget(note, false, false, id));
    EXPECT_FALSE(mapping.mapAndAddOverlayWidget(nullptr, false, true, ""));
    EXPECT_FALSE(mapping.removeOverlayWidget(title, true, ""));
    EXPECT_THAT(messages(),
                ElementsAre("Could not find the parent overlay container: StyleOverlayElement_" + id,
                            "Could not map and add the given overlay widget because widget is null.",
                            "Could not remove overlay: Overlay_" + id + " because it does not exist",
                            "Could not remove overlay style element: StyleOverlayElement_" + id +
                                " because it does not exist"));
}
