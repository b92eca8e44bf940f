#include "base/materials/MaterialLayer.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

SmartPtr<Texture> textureOf(const std::string& fileName) {
    SmartPtr<Texture> texture(new Texture);
    texture->setFileName(fileName);
    return texture;
}

} // namespace

TEST(Material, NumbersAreCutToTheirRange) {
    const struct {
        void (Material::*set)(const double&);
        const double& (Material::*get)() const;
        double standard, lowest, highest;
    } cases[] = {
        {&Material::setShininess, &Material::getShininess, 32, 1, 128},
        {&Material::setRoughness, &Material::getRoughness, 0.5, 0, 1},
        {&Material::setDiffuseFactor, &Material::getDiffuseFactor, 1, 0, 1},
        {&Material::setSpecularFactor, &Material::getSpecularFactor, 1, 0, 1},
        {&Material::setNormalFactor, &Material::getNormalFactor, 1, 0, 1},
        {&Material::setDirtFactor, &Material::getDirtFactor, 1, 0, 1},
        {&Material::setEnvironmentFactor, &Material::getEnvironmentFactor, 1, 0, 1},
        {&Material::setMirroringFactor, &Material::getMirroringFactor, 1, 0, 1},
        {&Material::setFresnelFactor, &Material::getFresnelFactor, 0.5, -1, 1},
        {&Material::setAnisotropyFactor, &Material::getAnisotropyFactor, 1, 0, 1},
        {&Material::setRefractionIndex, &Material::getRefractionIndex, 1, 1, 4},
        {&Material::setTransparencyFactor, &Material::getTransparencyFactor, 1, 0, 1},
        {&Material::setGlowFactor, &Material::getGlowFactor, 0, 0, 1},
        {&Material::setTranslucentFactor, &Material::getTranslucentFactor, 1, 0, 1},
        {&Material::setSystemGlowFactor, &Material::getSystemGlowFactor, 0, 0, 1},
    };
    const SmartPtr<Material> material(new Material);
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        const auto& [set, get, standard, lowest, highest] = row;
        EXPECT_EQ((material.get()->*get)(), standard);
        for (const double value : {lowest, highest, (lowest + highest) / 2}) {
            (material.get()->*set)(value);
            EXPECT_EQ((material.get()->*get)(), value);
        }
        (material.get()->*set)(-1000);
        EXPECT_EQ((material.get()->*get)(), lowest);
        (material.get()->*set)(1000);
        EXPECT_EQ((material.get()->*get)(), highest);
    }
}

TEST(Material, SizesDirectionsAndColorsIgnoreWhatMakesNoSense) {
    const SmartPtr<Material> material(new Material);
    material->setThickness(2.0);
    material->setThickness(0.0);
    EXPECT_EQ(material->getThickness(), 2.0);

    material->setFixedBaseWidth(100.0);
    EXPECT_FALSE(material->useFixedBaseSize());
    material->setFixedBaseHeight(50.0);
    material->setFixedBaseHeight(-1.0);
    EXPECT_EQ(material->getFixedBaseHeight(), 50.0);
    EXPECT_TRUE(material->useFixedBaseSize());

    material->setMirrorNormal(Vector3(0.0f, 0.0f, 1e-6f));
    material->setMirrorNormal(Vector3());
    EXPECT_EQ(material->getMirrorNormal(), Vector3(0.0f, 0.0f, 1.0f));
    material->setAnisotropyVector(Vector2(0.0f, 3.0f));
    material->setAnisotropyVector(Vector2());
    EXPECT_EQ(material->getAnisotropVector(), Vector2(0.0f, 3.0f));

    const Color glass(0.5f, 0.5f, 0.5f, 0.1f);
    material->setGlowColor(glass);
    material->setTranslucentColor(glass);
    EXPECT_EQ(material->getGlowColor(), glass);
    EXPECT_EQ(material->getTranslucentColor(), Color(0.5f, 0.5f, 0.5f, 1.0f));
}

TEST(Material, FeaturesAreASet) {
    const SmartPtr<Material> material(new Material);
    material->addFeature(MIRRORING);
    material->addFeature(TRANSPARENT);
    EXPECT_EQ(material->getObjectFeatures(), MIRRORING | TRANSPARENT);
    material->removeFeatures(MIRRORING);
    EXPECT_FALSE(material->isMirroring());
    EXPECT_TRUE(material->isTransparent());
}

TEST(Material, CopiesShareTexturesButNotAttributes) {
    const SmartPtr<Material> material(new Material);
    material->setDiffuseTexture(textureOf("wood.jpg"));
    material->setShininess(7.0);
    material->getAttributeGroup("OgreRenderInformation");

    const SmartPtr<Material> copy = material->createCopy();
    const SmartPtr<Material> second = material->createCopy();
    EXPECT_EQ(copy->getDiffuseTexture(), material->getDiffuseTexture());
    EXPECT_EQ(copy->getShininess(), 7.0);
    EXPECT_EQ(copy->getAttributeGroupsCount(), 0u);
    EXPECT_EQ(copy->getName().rfind("Material_", 0), 0u);
    EXPECT_NE(second->getName(), copy->getName());

    material->setCatalogName("Eiche");
    EXPECT_EQ(material->createCopy()->getName().rfind("Eiche", 0), 0u);
}

TEST(Material, TexturesMoveToAnotherFolder) {
    const SmartPtr<Material> material(new Material);
    material->setDiffuseTexture(textureOf("D:/old/Gl\u00e4nzend.jpg"));
    material->setTranslucentTexture(textureOf("wood.jpg"));
    material->setTexturePath("/home/M\u00fcller/");
    EXPECT_EQ(material->getDiffuseTexture()->getFileName(), "/home/M\u00fcller/Gl\u00e4nzend.jpg");
    EXPECT_EQ(material->getTranslucentTexture()->getFileName(), "/home/M\u00fcller/wood.jpg");
}

TEST(MaterialLayer, LeavesTheMaterialWholeForItsOtherHolders) {
    const SmartPtr<Material> material(new Material);
    material->getAttributeGroup("OgreRenderInformation");
    SmartPtr<MaterialLayer> layer(new MaterialLayer(material, 1));
    const SmartPtr<MaterialLayer> copy = layer->createCopy();
    layer->clear();
    EXPECT_EQ(layer->getMaterial(), nullptr);
    EXPECT_EQ(layer->createCopy()->getMaterial(), nullptr);
    layer = new MaterialLayer(material, 0);
    layer = nullptr;
    EXPECT_TRUE(material->existAttributeGroup("OgreRenderInformation"));

    EXPECT_NE(copy->getMaterial(), material);
    EXPECT_EQ(copy->getTextureCoordinateIndex(), 1u);
}
