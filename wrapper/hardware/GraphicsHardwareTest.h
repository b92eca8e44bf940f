#pragma once

#include "wrapper/hardware/RenderCapabilities.h"

namespace Ogre {
class RenderSystem;
}

namespace Brenlix {
class ConfigManager;
}

namespace Brenlix::WRAPPER {

/// Finds out at the start what the graphics card and its driver can do.
///
/// Drivers are known to crash here. While the steps run, a marker stands in the settings, so that the next
/// start knows; and when the card is a new one with limited support, a word for the user is left there too.
class GraphicsHardwareTest {
public:
    GraphicsHardwareTest();

    void detectGpu();                         ///< names of card, driver and processor
    void run();                               ///< all steps
    RenderCapabilities& loadShadowSettings(); ///< the result of all that, with the user's shadow settings

    QByteArray computeHardwareHash() const;

    void testShaderPrograms(Ogre::RenderSystem* renderSystem);
    void testTextureFiltering(Ogre::RenderSystem* renderSystem);
    void testTextureUnits(Ogre::RenderSystem* renderSystem);
    void testRenderTextures(Ogre::RenderSystem* renderSystem);
    void testPixelFormats(Ogre::RenderSystem* renderSystem);

protected:
    RenderCapabilities m_capabilities;
    ConfigManager* m_configManager;
};

} // namespace Brenlix::WRAPPER
