#include "tests/wrapper/Rendering.h"

using namespace Brenlix;
using Options = QMap<E_GraphicOption, QVariant>;

struct GraphicOptions : TESTS::Rendering {
    bool runs(const char* effect) const {
        return Ogre::CompositorManager::getSingleton()
            .getCompositorChain(ogre.window.getViewport(0))
            ->getCompositor(effect)
            ->getEnabled();
    }
};

TEST_F(GraphicOptions, OnlyTakeFeaturesAway) {
    const E_GraphicOption features[] = {E_GO_SHADOW,           E_GO_MOVE_TEXTURE,   E_GO_DIFFUSE_TEXTURE,
                                        E_GO_SPECULAR_TEXTURE, E_GO_NORMAL_TEXTURE, E_GO_GLOW_TEXTURE,
                                        E_GO_AO_TEXTURE};
    for (const E_GraphicOption feature : features) {
        EXPECT_TRUE(manager.getGraphicOptions()[feature].toBool()) << feature;
        manager.setGraphicOptions({{feature, false}});
        EXPECT_FALSE(manager.getGraphicOptions()[feature].toBool()) << feature;
        manager.setGraphicOptions({{feature, true}});
        EXPECT_FALSE(manager.getGraphicOptions()[feature].toBool()) << feature;
    }
}

TEST_F(GraphicOptions, FilterTexturesFromNowOn) {
    Ogre::MaterialManager& materials = Ogre::MaterialManager::getSingleton();
    struct Case {
        QVariant option;
        int reported;
        Ogre::FilterOptions mipFilter;
        unsigned int anisotropy;
    };
    const Case cases[] = {
        {E_GTF_ANISOTROPIC, E_GTF_ANISOTROPIC, Ogre::FO_LINEAR, 8},
        {E_GTF_TRILINEAR, E_GTF_TRILINEAR, Ogre::FO_LINEAR, 0},
        {"no number", E_GTF_TRILINEAR, Ogre::FO_LINEAR, 0},
        {E_GTF_NONE, E_GTF_BILINEAR, Ogre::FO_POINT, 0},
    };
    for (const Case& filtering : cases) {
        manager.setGraphicOptions({{E_GO_INTERPOLATION, filtering.option}});
        EXPECT_EQ(manager.getGraphicOptions()[E_GO_INTERPOLATION], filtering.reported);
        EXPECT_EQ(materials.getDefaultTextureFiltering(Ogre::FT_MIP), filtering.mipFilter);
        EXPECT_EQ(materials.getDefaultAnisotropy(), filtering.anisotropy);
    }
}

TEST_F(GraphicOptions, SwitchEffectsOnAndOff) {
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}, {E_GO_GLOW_TEXTURE_ENABLE, true}});
    EXPECT_TRUE(runs("ssao_v3") && runs("glow"));
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, false}});
    EXPECT_FALSE(runs("ssao_v3") || runs("glow"));
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}});
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, false}, {E_GO_GLOW_TEXTURE_ENABLE, true}});
    EXPECT_TRUE(!runs("ssao_v3") && runs("glow"));

    // While the scene moves there are none.
    manager.setSceneState(MOVE_STATE);
    manager.setGraphicOptions({{E_GO_AO_TEXTURE_ENABLE, true}});
    EXPECT_FALSE(runs("ssao_v3") || runs("glow"));
    EXPECT_EQ(manager.getSceneState(), MOVE_STATE);
    manager.setSceneState(STILL_STATE);
    EXPECT_EQ(manager.getSceneState(), AO_STILL_STATE);
    EXPECT_TRUE(runs("ssao_v3") && runs("glow"));

    manager.setGraphicOptions({{E_GO_AO_TEXTURE, false}, {E_GO_GLOW_TEXTURE, false}});
    EXPECT_FALSE(runs("ssao_v3") || runs("glow")) << "although they ran";
    EXPECT_EQ(manager.getSceneState(), STILL_STATE);
}
