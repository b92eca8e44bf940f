#include "base/materials/Texture.h"

#include "globals/SmartPtr.h"
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

TEST(Texture, TheConstructorSetsBothRepeatModes) {
    const SmartPtr<Texture> texture(new Texture("wood.jpg", E_TexturePurpose::DIFFUSE, E_TextureType::CUBE,
                                                E_TextureRepeatMode::WRAP, E_TextureFilterMode::TRILINEAR,
                                                4));
    EXPECT_EQ(texture->getUAdressingMode(), E_TextureRepeatMode::WRAP);
    EXPECT_EQ(texture->getVAdressingMode(), E_TextureRepeatMode::WRAP);
    EXPECT_EQ(texture->getType(), E_TextureType::CUBE);
    EXPECT_EQ(texture->getFilterMode(), E_TextureFilterMode::TRILINEAR);
    EXPECT_EQ(texture->getMipMapLevel(), 4);
    EXPECT_EQ(texture->getName(), "Textur1");
    EXPECT_EQ(texture->getObjectId(), "Texture1");
}

TEST(Texture, ScalesStayPositiveAndAnisotropyAtLeastOne) {
    const SmartPtr<Texture> texture(new Texture);
    texture->setUScale(0.5);
    texture->setUScale(0.0);
    texture->setVScale(-2.0);
    EXPECT_EQ(texture->getScale(), Vector2(0.5f, 1.0f));
    texture->setUVScale(Vector2(2.0f, 0.0f));
    EXPECT_EQ(texture->getScale(), Vector2(0.5f, 1.0f));
    texture->setUVScale(Vector2(2.0f, 3.0f));
    EXPECT_EQ(texture->getScale(), Vector2(2.0f, 3.0f));

    texture->setMaxAnisotropy(8);
    EXPECT_EQ(texture->getMaxAnisotrop(), 8);
    texture->setMaxAnisotropy(-3);
    EXPECT_EQ(texture->getMaxAnisotrop(), 1);
}
