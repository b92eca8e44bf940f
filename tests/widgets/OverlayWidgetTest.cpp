#include "widgets/ImageWidget.h"
#include "widgets/TextWidget.h"
#include "widgets/WidgetFactory.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;

namespace {

using LabelPtr = SmartPtr<OverlayWidget>;

LabelPtr makeLabel(E_OverlayWidgetType type = E_OWT_SCENE_IMAGE) {
    return WidgetFactory::getInstance()->createOverlayWidget(type);
}

} // namespace

TEST(OverlayWidget, EachTypeHasItsIdentityAndItsPlace) {
    struct Case {
        E_OverlayWidgetType type;
        std::string id;
        std::string name;
        std::string className;
        E_OverlayMediaType media;
        E_OverlayPrintType print;
    };
    const Case cases[] = {
        {E_OWT_SCREEN_TEXT, "ScreenTextWidget1", "Bildschirm-Text-Widget1", "ScreenTextWidget", E_OMT_TEXT,
         E_OPT_SCREEN},
        {E_OWT_SCREEN_IMAGE, "ScreenImageWidget1", "Szenen-Bild-Widget1", "ScreenImageWidget", E_OMT_IMAGE,
         E_OPT_SCREEN},
        {E_OWT_SCENE_TEXT, "SceneTextWidget1", "Szenen-Text-Widget1", "SceneTextWidget", E_OMT_TEXT,
         E_OPT_SCENE},
        {E_OWT_SCENE_IMAGE, "SceneImageWidget1", "Szenenbild-Widget1", "SceneImageWidget", E_OMT_IMAGE,
         E_OPT_SCENE},
        {E_OWT_ANGLE, "SceneTextWidget1", "Szenen-Text-Widget1", "AngleOverlayWidget", E_OMT_TEXT,
         E_OPT_SCENE},
        {E_OWT_WALL_LENGTH, "WallLengthOverlayWidget1", "Wand-Längen-Text-Widget1", "WallLengthOverlayWidget",
         E_OMT_TEXT, E_OPT_SCENE},
        {E_OWT_AREA, "AreaOverlayWidget1", "Flächen-Bildschirm-Text-Widget1", "AreaOverlayWidget", E_OMT_TEXT,
         E_OPT_SCREEN},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.className);
        const LabelPtr label = makeLabel(expected.type);
        EXPECT_EQ(label->getObjectId(), expected.id);
        EXPECT_EQ(label->getName(), expected.name);
        EXPECT_TRUE(label->isExactlyClass(expected.className));
        EXPECT_EQ(label->isDerivedFromClass("SceneOverlayWidget"), expected.print == E_OPT_SCENE);
        EXPECT_EQ(label->getOverlayWidgetType(), expected.type);
        EXPECT_EQ(label->getWidgetResourceType(), E_WRT_OWN_GEOMETRY);
        EXPECT_EQ(label->getMediaType(), expected.media);
        EXPECT_EQ(label->getPrintType(), expected.print);
        EXPECT_EQ(dynamic_cast<TextWidget*>(label.get()) != nullptr, expected.media == E_OMT_TEXT);
    }
    EXPECT_EQ(makeLabel(E_OverlayWidgetType(0)), nullptr);
    EXPECT_EQ(makeLabel(E_OverlayWidgetType(8)), nullptr);
}

TEST(OverlayWidget, HidingReachesOnlyTheChildrenThatFollow) {
    const LabelPtr label = makeLabel(), child = makeLabel(), grandchild = makeLabel();
    label->addChild(child);
    child->addChild(grandchild);
    grandchild->setDeriveParentVisibility(false);
    label->setVisible(false);
    EXPECT_FALSE(label->isVisible());
    EXPECT_FALSE(child->isVisible());
    EXPECT_TRUE(grandchild->isVisible());
}

TEST(OverlayWidget, HoldsEachChildOnceAndInOrder) {
    const LabelPtr label = makeLabel(), a = makeLabel(), b = makeLabel(), c = makeLabel();
    EXPECT_FALSE(label->addChild(label));
    EXPECT_FALSE(label->addChild(nullptr));
    for (const LabelPtr& child : {a, b, c})
        EXPECT_TRUE(label->addChild(child));
    EXPECT_FALSE(label->addChild(a));
    EXPECT_EQ(label->getNumChilds(), 3u);
    EXPECT_EQ(label->getChild(b->getObjectId()), b);
    EXPECT_EQ(label->getChild(3), nullptr);
    EXPECT_EQ(b->getParent(), label.get());

    EXPECT_TRUE(label->removeChild(b->getObjectId()));
    EXPECT_FALSE(label->removeChild(b->getObjectId()));
    EXPECT_FALSE(label->removeChild(2));
    EXPECT_EQ(b->getParent(), nullptr);
    EXPECT_EQ(label->getChild(1), c);

    label->setChilds({c, label, b});
    EXPECT_EQ(label->getChilds(), std::vector<LabelPtr>({c, b}));
    EXPECT_EQ(a->getParent(), nullptr);
    EXPECT_EQ(b->getParent(), label.get());
}

TEST(OverlayWidget, ChildrenOutliveTheirParent) {
    LabelPtr label = makeLabel(), other = makeLabel();
    const LabelPtr child = makeLabel(), moved = makeLabel();
    label->addChild(child);
    label->addChild(moved);
    other->addChild(moved);
    label = nullptr;
    EXPECT_EQ(child->getParent(), nullptr);
    EXPECT_EQ(moved->getParent(), other.get());
}

TEST(OverlayWidget, SizeIncludesTheFrame) {
    const LabelPtr label = makeLabel(E_OWT_SCREEN_IMAGE);
    auto& image = dynamic_cast<ImageWidget&>(*label);
    image.setWidth(64);
    image.setHeight(32);
    image.setBorderWidth(1);
    image.setMargin(2);
    image.setPadding(3);
    EXPECT_EQ(label->getWidth(), 76);
    EXPECT_EQ(label->getHeight(), 44);
    EXPECT_EQ(image.getWidth(), 64);
}

TEST(OverlayWidget, TextIsBuiltFromItsPatternAndArguments) {
    TextWidget text;
    text.setDynamicText("%0° / %1");
    EXPECT_EQ(text.getText(), "%0° / %1");
    text.setDynamicTextArguments({"45.00", "ü"});
    EXPECT_EQ(text.getText(), "45.00° / ü");
    text.setText("x");
    text.setDynamicText("%3%7");
    EXPECT_EQ(text.getText(), "45.00ü");
}

TEST(OverlayWidget, KeepsValuesInRange) {
    const LabelPtr label = makeLabel();
    label->setVisibility(-0.5);
    EXPECT_EQ(label->getVisibility(), 0.0);
    label->setVisibility(1.5);
    EXPECT_EQ(label->getVisibility(), 1.0);

    TextWidget text;
    text.setTextVisibility(-0.5);
    EXPECT_EQ(text.getTextVisibility(), 0.0);
    text.setBackgroundVisibility(1.5);
    EXPECT_EQ(text.getBackgroundVisibility(), 1.0);
    text.setCharHeight(18);
    text.setCharHeight(0);
    EXPECT_EQ(text.getCharHeight(), 18u);
}
