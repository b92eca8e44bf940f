#include "wrapper/hardware/GraphicsHardwareTest.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "wrapper/hardware/GpuVendors.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <OgrePlatformInformation.h>
#include <QCryptographicHash>

namespace Brenlix::WRAPPER {

namespace {

const Ogre::RenderSystemCapabilities* capabilitiesOf(Ogre::RenderSystem* renderSystem) {
    const Ogre::RenderSystemCapabilities* card = renderSystem ? renderSystem->getCapabilities() : nullptr;
    if (!card) qFatal("failure: Render system capabilities not available.");
    return card;
}

void report(bool good, const std::string& message) {
    good ? logStatus(message) : logWarning(message);
}

} // namespace

GraphicsHardwareTest::GraphicsHardwareTest() : m_configManager(ConfigManager::getInstance()) {}

void GraphicsHardwareTest::detectGpu() {
    const Ogre::RenderSystemCapabilities& card =
        *capabilitiesOf(Ogre::Root::getSingleton().getRenderSystem());
    if (const GpuVendor* vendor = findGpuVendor(card.getVendor()))
        m_capabilities.m_vendorName = vendor->token;
    m_capabilities.m_deviceName = card.getDeviceName();
    m_capabilities.m_driverVersion = card.getDriverVersion().toString();
    m_capabilities.m_cpuIdentifier = Ogre::PlatformInformation::getCpuIdentifier();
}

QByteArray GraphicsHardwareTest::computeHardwareHash() const {
    QCryptographicHash hash(QCryptographicHash::Md5);
    for (const std::string& part : {m_capabilities.m_vendorName, m_capabilities.m_deviceName,
                                    m_capabilities.m_driverVersion, m_capabilities.m_cpuIdentifier})
        hash.addData(QString::fromStdString(part).toUtf8());
    return hash.result().toHex();
}

void GraphicsHardwareTest::run() {
    const PECScopedPusher running(E_PEC_HARDWARE_TEST);
    RenderCapabilities& found = m_capabilities;
    found.m_hardwareHash = computeHardwareHash();
    const QVariant knownHash = m_configManager->getSetting(GRAPHIC_SETTINGS, HARDWARE_HASH);
    const bool isNewHardware =
        knownHash.type() != QVariant::ByteArray || knownHash.toByteArray() != found.m_hardwareHash;

    m_configManager->setSetting(FAILURES, HARDWARE_TEST, "true");
    Ogre::RenderSystem* renderSystem = Ogre::Root::getSingleton().getRenderSystem();
    testShaderPrograms(renderSystem);
    testTextureFiltering(renderSystem);
    testTextureUnits(renderSystem);
    testRenderTextures(renderSystem);
    testPixelFormats(renderSystem);
    { const PECScopedPusher done(E_PEC_HARDWARE_TEST_RAN); }
    { const PECScopedPusher done(E_PEC_HARDWARE_TEST_DONE); }

    if (!found.useShaders()) {
        found.m_diffuseTextures = found.m_moveStateTextures = true;
        found.m_specularTextures = found.m_normalTextures = found.m_shadows = false;
        found.m_ambientOcclusion = found.m_mirrors = found.m_glow = false;
    }
    // These chips promise more than they can do.
    const QString device = QString::fromStdString(found.m_deviceName).toLower();
    if (device.contains("intel") && device.contains("hd") &&
        (device.contains("2000") || device.contains("3000")))
        found.m_shadows = found.m_ambientOcclusion = found.m_glow = false;
    m_configManager->removeSetting(FAILURES, HARDWARE_TEST);

    if (!isNewHardware) return;
    if (!found.useShaders())
        m_configManager->setSetting(HARDWARE_FINDINGS, LIMITED_SUPPORT, "Low");
    else if (!found.useShadows() || !found.useAmbientOcclusion() || !found.useGlow())
        m_configManager->setSetting(HARDWARE_FINDINGS, LIMITED_SUPPORT, "Mid");
}

RenderCapabilities& GraphicsHardwareTest::loadShadowSettings() {
    const auto load = [this](const char* key, auto& value, auto convert) {
        if (m_configManager->hasSetting(GRAPHIC_SETTINGS, key))
            value = (m_configManager->getSetting(GRAPHIC_SETTINGS, key).*convert)(nullptr);
    };
    load("DirectionalLightShadowTextureSize", m_capabilities.m_directionalLightShadowTextureSize,
         &QVariant::toUInt);
    load("OmniLightShadowTextureSize", m_capabilities.m_omniLightShadowTextureSize, &QVariant::toUInt);
    load("DirectionalLightShadowSampleOffset", m_capabilities.m_directionalLightShadowSampleOffset,
         &QVariant::toFloat);
    load("OmniLightShadowSampleOffset", m_capabilities.m_omniLightShadowSampleOffset, &QVariant::toFloat);
    return m_capabilities;
}

void GraphicsHardwareTest::testShaderPrograms(Ogre::RenderSystem* renderSystem) {
    const PECScopedPusher testing(E_PEC_TEST_SHADERS);
    const Ogre::RenderSystemCapabilities& card = *capabilitiesOf(renderSystem);
    const bool isNvidia = card.getVendor() == Ogre::GPU_NVIDIA;
    if (isNvidia) {
        logStatus("    Testing: ShaderProfiles");
        std::string profiles;
        for (const std::string& profile : card.getSupportedShaderProfiles())
            profiles += " " + profile;
        if (!profiles.empty()) logStatus("    Testing: ShaderProfiles: Supported Profiles: " + profiles);
    } else {
        logStatus("    Testing: ShaderProfiles: Supported Profiles: Test not Possible, card is not nvidia");
    }

    struct ProgramType {
        const char* name;
        Ogre::Capabilities capability;
        std::vector<const char*> nvidiaProfiles; ///< one of them has to be there; our programs are GLSL
        bool RenderCapabilities::*usable;
    };
    const ProgramType types[] = {
        {"Vertex",
         Ogre::RSC_VERTEX_PROGRAM,
         {"glsl", "vp20", "vp30", "vp40"},
         &RenderCapabilities::m_vertexPrograms},
        {"Fragment",
         Ogre::RSC_FRAGMENT_PROGRAM,
         {"glsl", "fp20", "fp30", "fp40"},
         &RenderCapabilities::m_fragmentPrograms},
        {"Geometry",
         Ogre::RSC_GEOMETRY_PROGRAM,
         {"glsl", "gpu_gp", "gp4gp"},
         &RenderCapabilities::m_geometryPrograms},
    };
    for (const ProgramType& type : types) {
        const bool isThere = card.hasCapability(type.capability);
        report(isThere, std::string("==> Testing: ") + type.name +
                            " Programms: " + (isThere ? "SUPPORTED" : "NOT SUPPORTED"));
        const auto hasProfile = [&](const char* profile) { return card.isShaderProfileSupported(profile); };
        m_capabilities.*type.usable =
            isThere &&
            (!isNvidia || std::any_of(type.nvidiaProfiles.begin(), type.nvidiaProfiles.end(), hasProfile));
    }
    for (const ProgramType& type : types)
        if (!(m_capabilities.*type.usable))
            logWarning(std::string("==> ") + type.name + " Programme werden nicht unterstützt");

    const Ogre::DriverVersion driver = card.getDriverVersion();
    m_capabilities.m_openGl21 = driver.major > 2 || (driver.major == 2 && driver.minor >= 1);
    if (driver.major <= 2) {
        m_capabilities.m_ambientOcclusion = m_capabilities.m_glow = false;
        logWarning("==> OpenGl ist kleiner als 3.0. Postprozesse können nicht angezeigt werden!");
    }
    if (!m_capabilities.m_openGl21)
        logWarning(
            "==> OpenGl ist nicht in der Version 2.1 oder höher. Vertex- & Fragmentprogramme können nicht "
            "ausgeführt werden!");
}

void GraphicsHardwareTest::testTextureFiltering(Ogre::RenderSystem* renderSystem) {
    const PECScopedPusher testing(E_PEC_TEST_TEXTURE_FILTERS);
    const Ogre::RenderSystemCapabilities& card = *capabilitiesOf(renderSystem);
    logStatus("    Testing: Texture Filtering");
    // Every card that the renderer still supports makes mipmaps by itself.
    m_capabilities.m_trilinearFiltering = true;
    logStatus("==> Testing: Texture Filtering: MIPMAPS SUPPORTED");
    m_capabilities.m_anisotropicFiltering = card.hasCapability(Ogre::RSC_ANISOTROPY);
    report(m_capabilities.m_anisotropicFiltering,
           m_capabilities.m_anisotropicFiltering
               ? "==> Testing: Texture Filtering: ANISOTROPY SUPPORTED"
               : "==> Testing: Texture Filtering: ANISOTROPY NOT SUPPORTED");
}

void GraphicsHardwareTest::testTextureUnits(Ogre::RenderSystem* renderSystem) {
    const PECScopedPusher testing(E_PEC_TEST_TEXTURE_UNITS);
    const Ogre::RenderSystemCapabilities& card = *capabilitiesOf(renderSystem);
    const int units = card.getNumTextureUnits();
    logStatus("    Testing: Texture Units");
    logStatus("==> Testing: Texture Units: " + std::to_string(units) + " Textures are available");
    logStatus("==> Testing: Texture Units: All Textures are supported");

    const bool hasPostProcesses = card.getDriverVersion().major > 2;
    m_capabilities.m_diffuseTextures = units >= 1;
    m_capabilities.m_moveStateTextures = units >= 1;
    m_capabilities.m_normalTextures = units >= 2;
    m_capabilities.m_glow = units >= 2 && hasPostProcesses;
    m_capabilities.m_shadows = units >= 8;
    m_capabilities.m_ambientOcclusion = units >= 9 && hasPostProcesses;
    m_capabilities.m_mirrors = units >= 10;
    m_capabilities.m_specularTextures = units >= 11;

    struct Shortage {
        int neededUnits;
        std::vector<const char*> missing;
    };
    const char* const mirror = "Mirror Textures are not supported";
    const char* const ambientOcclusion = "Ambient Occlusion  Textures are not supported";
    const char* const shadow = "Shadow Textures are not supported";
    const Shortage shortages[] = {
        {10, {mirror}},
        {9, {ambientOcclusion, mirror}},
        {8, {shadow, ambientOcclusion, mirror}},
        {2,
         {"Normal Textures are not supported", shadow, ambientOcclusion, mirror,
          "Glow Textures are not supported"}},
        {1, {"No Textures are supported"}},
    };
    for (const Shortage& shortage : shortages)
        if (units < shortage.neededUnits)
            for (const char* message : shortage.missing)
                logStatus(std::string("==> Testing: Texture Units: ") + message);
}

void GraphicsHardwareTest::testRenderTextures(Ogre::RenderSystem*) {
    const PECScopedPusher testing(E_PEC_TEST_RENDER_TEXTURES);
    logStatus("    Testing: Render Textures");
    Ogre::TextureManager* textures = Ogre::TextureManager::getSingletonPtr();
    if (!textures) qFatal("failure: Texture manager is invalid.");
    Ogre::SceneManager& scene = *Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER);

    bool& works = m_capabilities.m_renderToTexture;
    works = true;
    const auto attempt = [&works](const std::string& failure, const std::string& unknown, const auto& step) {
        std::string reason;
        try {
            step();
            return;
        } catch (const Ogre::InvalidParametersException& exception) {
            reason = "Ogre::InvalidParametersException: " + exception.getFullDescription();
        } catch (const Ogre::Exception& exception) {
            reason = "Ogre::Exception: " + exception.getFullDescription();
        } catch (...) {
            reason = unknown;
        }
        works = false;
        logStatus("    Testing: Render Textures: " + failure + reason);
    };

    Ogre::TexturePtr texture;
    attempt("Can not Alloc Test Render Texture: Error: with ", "undefined Exception", [&] {
        texture = textures->createManual("capabilities_render_test", Ogre::RGN_DEFAULT, Ogre::TEX_TYPE_2D,
                                         100, 100, 0, Ogre::PF_R8G8B8A8, Ogre::TU_RENDERTARGET);
    });
    if (!texture) {
        works = false;
        logStatus("    Testing: Render Textures: Cant Generate Render Texture");
    } else {
        Ogre::RenderTarget* target = nullptr;
        Ogre::Camera* camera = nullptr;
        Ogre::Viewport* viewport = nullptr;
        attempt("Can not assign viewport to Render Texture: Error with ", "undefined Exception", [&] {
            target = texture->getBuffer()->getRenderTarget();
            camera = scene.createCamera("test_cam");
            viewport = target->addViewport(camera);
        });
        if (viewport)
            attempt("Can not Render to Render Texture: Error: with ",
                    "undefined Exception: ", [&] { target->_updateViewport(viewport, false); });
        attempt("Can not Unload Render Texture : Error: with ", "with undefined Exception", [&] {
            if (target) target->removeAllViewports();
            if (camera) scene.destroyCamera(camera);
            textures->remove(texture);
        });
    }
    report(works,
           works ? "==> Testing: Render Textures: SUPPORTED" : "==> Testing: Render Textures: NOT SUPPORTED");
}

void GraphicsHardwareTest::testPixelFormats(Ogre::RenderSystem*) {
    const PECScopedPusher testing(E_PEC_TEST_PIXEL_FORMATS);
    Ogre::TextureManager* textures = Ogre::TextureManager::getSingletonPtr();
    if (!textures) qFatal("failure: Texture manager is invalid");

    const auto nativeFormat = [textures](Ogre::PixelFormat format) {
        return textures->getNativeFormat(Ogre::TEX_TYPE_2D, format, Ogre::TU_RENDERTARGET);
    };
    const auto notSupported = [](Ogre::PixelFormat format, const std::string& native) {
        return "PixelFormat: " + Ogre::PixelUtil::getFormatName(format) +
               " is not Supported , Native Format is " + native;
    };
    if (const Ogre::PixelFormat native = nativeFormat(Ogre::PF_R8G8B8A8); native != Ogre::PF_R8G8B8A8)
        logStatus(notSupported(Ogre::PF_R8G8B8A8, Ogre::PixelUtil::getFormatName(native)));

    /// Whether the card takes the format or another one, which then stands in `format`.
    const auto findFormat = [&](Ogre::PixelFormat& format) {
        const Ogre::PixelFormat wanted = format;
        const Ogre::PixelFormat native = nativeFormat(wanted);
        if (native == wanted) return true;
        if (native == Ogre::PF_A8R8G8B8) {
            logError(notSupported(wanted, "not defined"));
            return false;
        }
        logStatus(notSupported(wanted, Ogre::PixelUtil::getFormatName(native)));
        format = native;
        return true;
    };
    const auto findOneOf = [&](Ogre::PixelFormat& format, const std::set<Ogre::PixelFormat>& suitable) {
        if (!findFormat(format)) return false;
        if (suitable.count(format)) return true;
        logError("   -> Natives Format is not supported");
        return false;
    };

    RenderCapabilities& found = m_capabilities;
    Ogre::PixelFormat colors = Ogre::PF_R8G8B8;
    if (!findFormat(colors)) found.m_ambientOcclusion = found.m_glow = false;

    for (Ogre::PixelFormat* shadows :
         {&found.m_omniLightShadowPixelFormat, &found.m_directionalLightShadowPixelFormat}) {
        *shadows = Ogre::PF_FLOAT32_R;
        if (!findOneOf(*shadows, {Ogre::PF_FLOAT32_R, Ogre::PF_FLOAT32_RGB, Ogre::PF_FLOAT32_RGBA}))
            found.m_shadows = found.m_ambientOcclusion = false;
    }

    Ogre::PixelFormat positions = Ogre::PF_FLOAT16_RGB;
    if (!findOneOf(positions, {Ogre::PF_FLOAT16_RGB, Ogre::PF_FLOAT16_RGBA, Ogre::PF_FLOAT32_RGB,
                               Ogre::PF_FLOAT32_RGBA}))
        found.m_ambientOcclusion = found.m_glow = false;

    if (!found.m_ambientOcclusion) logError("==> Ogre PixelFormat Test: AO Textures are not supported");
    if (!found.m_shadows) logError("==> Ogre PixelFormat Test: Shadow Textures are not supported");
    if (!found.m_glow) logError("==> Ogre PixelFormat Test: Glow Textures are not supported");
}

} // namespace Brenlix::WRAPPER
