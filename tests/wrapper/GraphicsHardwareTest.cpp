#include "wrapper/hardware/GraphicsHardwareTest.h"
#include "globals/settings/ConfigManager.h"
#include "tests/support/OgreScene.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using WRAPPER::RenderCapabilities;

namespace {

/// The real card, which can be made to look like a weaker one.
struct HardwareTest : testing::Test, WRAPPER::GraphicsHardwareTest {
    HardwareTest() { setDriver(4, 5); }

    void setDriver(int major, int minor) {
        Ogre::DriverVersion version;
        version.major = major;
        version.minor = minor;
        card.setDriverVersion(version);
    }

    const RenderCapabilities& test() {
        m_capabilities = {};
        settings.removeSettingGroup("GraphicTest");
        detectGpu();
        run();
        EXPECT_FALSE(settings.hasSetting("Failure", "TestGraphics"));
        return m_capabilities;
    }

    QString limit() const { return settings.getSetting("GraphicTest", "LimitedSupport").toString(); }

    /// One letter for each feature that is on.
    QString features() const {
        constexpr std::pair<char, bool RenderCapabilities::*> letters[] = {
            {'d', &RenderCapabilities::m_diffuseTextures}, {'v', &RenderCapabilities::m_moveStateTextures},
            {'n', &RenderCapabilities::m_normalTextures},  {'g', &RenderCapabilities::m_glow},
            {'s', &RenderCapabilities::m_shadows},         {'a', &RenderCapabilities::m_ambientOcclusion},
            {'m', &RenderCapabilities::m_mirrors},         {'p', &RenderCapabilities::m_specularTextures},
        };
        QString on;
        for (const auto& [letter, feature] : letters)
            if (m_capabilities.*feature) on += letter;
        return on;
    }

    TESTS::OgreScene ogre;
    Ogre::RenderSystemCapabilities& card = const_cast<Ogre::RenderSystemCapabilities&>(
        *Ogre::Root::getSingleton().getRenderSystem()->getCapabilities());
    ConfigManager& settings = *ConfigManager::getInstance();
};

} // namespace

TEST_F(HardwareTest, FindsEverythingOnAFullCard) {
    EXPECT_TRUE(test().useShaders());
    EXPECT_TRUE(test().useRenderToTexture());
    EXPECT_EQ(features(), "dvngsamp");
    EXPECT_EQ(limit(), "");
}

TEST_F(HardwareTest, LeavesOutWhatTheTextureUnitsDontSufficeFor) {
    const std::pair<int, const char*> cases[] = {
        {11, "dvngsamp"}, {10, "dvngsam"}, {9, "dvngsa"}, {8, "dvngs"},
        {7, "dvng"},      {2, "dvng"},     {1, "dv"},     {0, ""},
    };
    for (const auto& [units, expected] : cases) {
        card.setNumTextureUnits(static_cast<Ogre::ushort>(units));
        test();
        EXPECT_EQ(features(), expected) << units;
        EXPECT_EQ(limit(), units < 9 ? "Mid" : "") << units;
    }
}

TEST_F(HardwareTest, KnowsWeakDriversAndCards) {
    struct Case {
        int major, minor;
        const char* device;
        const char* features;
        const char* limit;
    };
    const Case cases[] = {
        {3, 0, "card", "dvngsamp", ""},
        {2, 1, "card", "dvnsmp", "Mid"}, // no effects
        {2, 0, "card", "dv", "Low"},     // no programs
        {4, 5, "Mesa INTEL(R) HD Graphics 3000 (SNB)", "dvnmp", "Mid"},
        {4, 5, "Mesa INTEL(R) HD Graphics 4000", "dvngsamp", ""},
    };
    for (const Case& weak : cases) {
        setDriver(weak.major, weak.minor);
        card.setDeviceName(weak.device);
        test();
        EXPECT_EQ(features(), weak.features) << weak.major << '.' << weak.minor << ' ' << weak.device;
        EXPECT_EQ(limit(), weak.limit) << weak.major << '.' << weak.minor << ' ' << weak.device;
    }
}

TEST_F(HardwareTest, SaysNothingOfHardwareThatTheUserKnows) {
    card.setNumTextureUnits(8);
    settings.setSetting("GraphicOptions", "HardwareHash", test().getHardwareHash());
    EXPECT_EQ(limit(), "Mid");
    test();
    EXPECT_EQ(limit(), "");

    m_capabilities.m_vendorName = "GPU_INTEL";
    m_capabilities.m_deviceName = "card";
    m_capabilities.m_driverVersion = "4.5.0.0";
    m_capabilities.m_cpuIdentifier = "cpu";
    EXPECT_EQ(computeHardwareHash(), "e2c0df9b69208da693d292783da65003")
        << "stored settings are compared with it";
}

TEST_F(HardwareTest, NvidiaCardsNeedAProfileForPrograms) {
    card.setVendor(Ogre::GPU_NVIDIA);
    EXPECT_TRUE(test().useShaders());
    card.removeShaderProfile("glsl");
    for (const char* profile : {"vp20", "vp30", "vp40"})
        card.removeShaderProfile(profile);
    EXPECT_FALSE(test().useShaders());
}

TEST_F(HardwareTest, TakesTheShadowSettingsOfTheUser) {
    EXPECT_EQ(loadShadowSettings().getOmniLightShadowTextureSize(), 1024);
    settings.setSetting("GraphicOptions", "OmniLightShadowTextureSize", 512);
    settings.setSetting("GraphicOptions", "DirectionalLightShadowSampleOffset", 0.5);
    EXPECT_EQ(loadShadowSettings().getOmniLightShadowTextureSize(), 512);
    EXPECT_EQ(loadShadowSettings().getDirectionalLightShadowSampleOffset(), 0.5f);
    EXPECT_EQ(loadShadowSettings().getDirectionalLightShadowTextureSize(), 1024);
}
