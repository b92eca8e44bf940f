#include "base/materials/Material.h"
#include "globals/settings/ConfigManager.h"
#include "tests/wrapper/MappingTest.h"
#include "widgets/ImageWidget.h"
#include "widgets/LightWidget.h"
#include "widgets/TextWidget.h"
#include "widgets/WidgetFactory.h"
#include "wrapper/materials/MaterialGenerator.h"

#include <OgreOverlay.h>
#include <OgreOverlayContainer.h>
#include <OgreOverlayManager.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WIDGETS;
using namespace Brenlix::WRAPPER;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GuideMaterials : public MappingTest {
protected:
    /// What a panel shows that fills the view.
    QColor drawn(const Ogre::MaterialPtr& material) {
        Ogre::OverlayManager& overlays = Ogre::OverlayManager::getSingleton();
        auto* const panel =
            static_cast<Ogre::OverlayContainer*>(overlays.createOverlayElement("Panel", "panel"));
        panel->setMaterial(material);
        Ogre::Overlay* const overlay = overlays.create("overlay");
        overlay->add2D(panel);
        overlay->show();
        const QColor colour = ogre.readPixel(100, 100);
        overlays.destroy(overlay);
        overlays.destroyOverlayElement(panel);
        return colour;
    }
};

} // namespace

TEST_F(GuideMaterials, FollowTheColourOfTheGuide) {
    const struct {
        E_WidgetType type;
        float opacity;
        Ogre::SceneBlendFactor behind;
    } cases[] = {
        {E_WT_WALL_POINT, 1.0f, Ogre::SBF_ZERO},
        {E_WT_WALL, 1.0f, Ogre::SBF_ZERO},
        {E_WT_BASE_BOARD, 1.0f, Ogre::SBF_ZERO},
        {E_WT_ROOM, 0.4f, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA},
        {E_WT_LINE, 0.4f, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA},
        {E_WT_SNAP_LINE, 0.4f, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.type);
        const SmartPtr<Widget> widget = WidgetFactory::getInstance()->createWidget(test.type);
        const SmartPtr<BASE::Geometry> shape = square(material({1.0f, 0.0f, 0.0f, 1.0f}));
        const Ogre::MaterialPtr drawn = MaterialGenerator(widget, true, shape).createWidgetMaterial();
        ASSERT_TRUE(drawn);
        shape->getMaterial(0)->setDiffuseColor({0.0f, 0.0f, 1.0f, 0.4f});
        EXPECT_TRUE(MaterialGenerator(widget, true, shape).updateWidgetMaterial());
        const Ogre::Pass& pass = *drawn->getTechnique(0)->getPass(0);
        EXPECT_EQ(pass.getDiffuse(), Ogre::ColourValue(0, 0, 1, test.opacity));
        EXPECT_EQ(pass.getDestBlendFactor(), test.behind);
    }
    EXPECT_FALSE(MaterialGenerator().createWidgetMaterial());
    EXPECT_FALSE(MaterialGenerator().updateWidgetMaterial());
}

TEST_F(GuideMaterials, OfALampShineInItsLatestColour) {
    const SmartPtr<Widget> widget = WidgetFactory::getInstance()->createWidget(E_WT_OMNI_LIGHT);
    auto& lamp = dynamic_cast<LightWidget&>(*widget);
    Ogre::MaterialPtr shown;
    for (const BASE::Color& color :
         {BASE::Color(1.0f, 0.0f, 0.0f, 1.0f), BASE::Color(0.0f, 1.0f, 0.0f, 1.0f)}) {
        lamp.setLightColor(color);
        shown = MaterialGenerator(widget, true, nullptr).createWidgetMaterial();
        std::vector<std::string> schemes;
        for (const Ogre::Technique* const technique : shown->getTechniques())
            schemes.push_back(technique->getSchemeName());
        EXPECT_THAT(schemes, ElementsAre("Default", "AO_STILL_STATE", "GLOW", "STILL_STATE", "GLOW",
                                         "MOVE_STATE", "GLOW"));
        const Ogre::ColourValue expected = toOgre(lamp.getWidgetColor());
        EXPECT_EQ(shown->getTechnique("MOVE_STATE")->getPass(0)->getSelfIllumination(),
                  Ogre::ColourValue(expected.r, expected.g, expected.b));
    }
}

TEST_F(GuideMaterials, OfLabelsShowTheirBackgroundOrImage) {
    const SmartPtr<OverlayWidget> label =
        WidgetFactory::getInstance()->createOverlayWidget(E_OWT_SCREEN_TEXT);
    auto& text = dynamic_cast<TextWidget&>(*label);
    text.setBackgroundColor({1.0f, 0.0f, 0.0f, 1.0f});
    for (const double opacity : {1.0, 0.6}) {
        text.setBackgroundVisibility(opacity);
        const Ogre::MaterialPtr material = MaterialGenerator().createOverlayMaterial(label, false);
        EXPECT_EQ(material->getNumTechniques(), 1);
        const int white = 255 - int(255 * opacity);
        EXPECT_EQ(drawn(material), QColor(255, white, white));
    }

    QImage green(4, 4, QImage::Format_RGB32);
    green.fill(Qt::green);
    green.save(ConfigManager::getPath(E_PT_DATA) + "Arrow.png");
    const SmartPtr<OverlayWidget> sign =
        WidgetFactory::getInstance()->createOverlayWidget(E_OWT_SCREEN_IMAGE);
    auto& image = dynamic_cast<ImageWidget&>(*sign);
    const SmartPtr<BASE::Texture> texture = new BASE::Texture;
    texture->setFileName("Arrow.png");
    image.setImage(texture);
    const Ogre::MaterialPtr shown = MaterialGenerator().createOverlayMaterial(sign, true);
    EXPECT_EQ(shown->getTechnique(0)->getPass(0)->getTextureUnitState(0)->getName(), "arrow.png");
    EXPECT_EQ(drawn(shown), QColor(Qt::green));
    EXPECT_THAT(messages(), IsEmpty());

    texture->setFileName("missing.png");
    EXPECT_EQ(MaterialGenerator().createOverlayMaterial(sign, true), shown);
    EXPECT_EQ(shown->getTechnique(0)->getPass(0)->getNumTextureUnitStates(), 0);
    EXPECT_EQ(messages().back(), "Could not generate Image from Overlay Image Widget: " + sign->getName() +
                                     " Texture: " + texture->getName());
    image.setImage(nullptr);
    EXPECT_TRUE(MaterialGenerator().createOverlayMaterial(sign, true));
}
