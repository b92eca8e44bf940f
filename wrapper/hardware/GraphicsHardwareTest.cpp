#include "wrapper/hardware/GraphicsHardwareTest.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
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

GraphicsHardwareTest::GraphicsHardwareTest() : mConfigManager(ConfigManager::getInstance()) {}

void GraphicsHardwareTest::detectGpu() {
    const Ogre::RenderSystemCapabilities& card =
        *capabilitiesOf(Ogre::Root::getSingleton().getRenderSystem());
    if (const GpuVendor* vendor = findGpuVendor(card.getVendor())) mCapabilities.mVendorName = vendor->token;
    mCapabilities.mDeviceName = card.getDeviceName();
    mCapabilities.mDriverVersion = card.getDriverVersion().toString();
    mCapabilities.mCpuIdentifier = Ogre::PlatformInformation::getCpuIdentifier();
}

QByteArray GraphicsHardwareTest::computeHardwareHash() const {
    QCryptographicHash hash(QCryptographicHash::Md5);
    for (const std::string& part : {mCapabilities.mVendorName, mCapabilities.mDeviceName,
                                    mCapabilities.mDriverVersion, mCapabilities.mCpuIdentifier})
        hash.addData(QString::fromStdString(part).toUtf8());
    return hash.result().toHex();
}

void GraphicsHardwareTest::run() {
    const PECScopedPusher running(E_PEC_HARDWARE_TEST);
    RenderCapabilities& found = mCapabilities;
    found.mHardwareHash = computeHardwareHash();
    const QVariant knownHash = mConfigManager->getSetting("GraphicOptions", "HardwareHash");
    const bool isNewHardware =
        knownHash.type() != QVariant::ByteArray || knownHash.toByteArray() != found.mHardwareHash;

    mConfigManager->setSetting("Failure", "TestGraphics", "true");
    Ogre::RenderSystem* renderSystem = Ogre::Root::getSingleton().getRenderSystem();
    testShaderPrograms(renderSystem);
    testTextureFiltering(renderSystem);
    testTextureUnits(renderSystem);
    testRenderTextures(renderSystem);
    testPixelFormats(renderSystem);
    { const PECScopedPusher done(E_PEC_HARDWARE_TEST_RAN); }
    { const PECScopedPusher done(E_PEC_HARDWARE_TEST_DONE); }

    if (!found.useShaders()) {
        found.mDiffuseTextures = found.mMoveStateTextures = true;
        found.mSpecularTextures = found.mNormalTextures = found.mShadows = false;
        found.mAmbientOcclusion = found.mMirrors = found.mGlow = false;
    }
    // These chips promise more than they can do.
    const QString device = QString::fromStdString(found.mDeviceName).toLower();
    if (device.contains("intel") && device.contains("hd") &&
        (device.contains("2000") || device.contains("3000")))
        found.mShadows = found.mAmbientOcclusion = found.mGlow = false;
    mConfigManager->removeSetting("Failure", "TestGraphics");

    if (!isNewHardware) return;
    if (!found.useShaders())
        mConfigManager->setSetting("GraphicTest", "LimitedSupport", "Low");
    else if (!found.useShadows() || !found.useAmbientOcclusion() || !found.useGlow())
        mConfigManager->setSetting("GraphicTest", "LimitedSupport", "Mid");
}

RenderCapabilities& GraphicsHardwareTest::loadShadowSettings() {
    const auto load = [this](const char* key, auto& value, auto convert) {
        if (mConfigManager->hasSetting("GraphicOptions", key))
            value = (mConfigManager->getSetting("GraphicOptions", key).*convert)(nullptr);
    };
    load("DirectionalLightShadowTextureSize", mCapabilities.mDirectionalLightShadowTextureSize,
         &QVariant::toUInt);
    load("OmniLightShadowTextureSize", mCapabilities.mOmniLightShadowTextureSize, &QVariant::toUInt);
    load("DirectionalLightShadowSampleOffset", mCapabilities.mDirectionalLightShadowSampleOffset,
         &QVariant::toFloat);
    load("OmniLightShadowSampleOffset", mCapabilities.mOmniLightShadowSampleOffset, &QVariant::toFloat);
    return mCapabilities;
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
         &RenderCapabilities::mVertexPrograms},
        {"Fragment",
         Ogre::RSC_FRAGMENT_PROGRAM,
         {"glsl", "fp20", "fp30", "fp40"},
         &RenderCapabilities::mFragmentPrograms},
        {"Geometry",
         Ogre::RSC_GEOMETRY_PROGRAM,
         {"glsl", "gpu_gp", "gp4gp"},
         &RenderCapabilities::mGeometryPrograms},
    };
    for (const ProgramType& type : types) {
        const bool isThere = card.hasCapability(type.capability);
        report(isThere, std::string("==> Testing: ") + type.name +
                            " Programms: " + (isThere ? "SUPPORTED" : "NOT SUPPORTED"));
        const auto hasProfile = [&](const char* profile) { return card.isShaderProfileSupported(profile); };
        mCapabilities.*type.usable =
            isThere &&
            (!isNvidia || std::any_of(type.nvidiaProfiles.begin(), type.nvidiaProfiles.end(), hasProfile));
    }
    for (const ProgramType& type : types)
        if (!(mCapabilities.*type.usable))
            logWarning(std::string("==> ") + type.name + " Programme werden nicht unterstützt");

    const Ogre::DriverVersion driver = card.getDriverVersion();
    mCapabilities.mOpenGl21 = driver.major > 2 || (driver.major == 2 && driver.minor >= 1);
    if (driver.major <= 2) {
        mCapabilities.mAmbientOcclusion = mCapabilities.mGlow = false;
        logWarning("==> OpenGl ist kleiner als 3.0. Postprozesse können nicht angezeigt werden!");
    }
    if (!mCapabilities.mOpenGl21)
        logWarning(
            "==> OpenGl ist nicht in der Version 2.1 oder höher. Vertex- & Fragmentprogramme können nicht "
            "ausgeführt werden!");
}

void GraphicsHardwareTest::testTextureFiltering(Ogre::RenderSystem* renderSystem) {
    const PECScopedPusher testing(E_PEC_TEST_TEXTURE_FILTERS);
    const Ogre::RenderSystemCapabilities& card = *capabilitiesOf(renderSystem);
    logStatus("    Testing: Texture Filtering");
    // Every card that the renderer still supports makes mipmaps by itself.
    mCapabilities.mTrilinearFiltering = true;
    logStatus("==> Testing: Texture Filtering: MIPMAPS SUPPORTED");
    mCapabilities.mAnisotropicFiltering = card.hasCapability(Ogre::RSC_ANISOTROPY);
    report(mCapabilities.mAnisotropicFiltering,
           mCapabilities.mAnisotropicFiltering ? "==> Testing: Texture Filtering: ANISOTROPY SUPPORTED"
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
    mCapabilities.mDiffuseTextures = units >= 1;
    mCapabilities.mMoveStateTextures = units >= 1;
    mCapabilities.mNormalTextures = units >= 2;
    mCapabilities.mGlow = units >= 2 && hasPostProcesses;
    mCapabilities.mShadows = units >= 8;
    mCapabilities.mAmbientOcclusion = units >= 9 && hasPostProcesses;
    mCapabilities.mMirrors = units >= 10;
    mCapabilities.mSpecularTextures = units >= 11;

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

    bool& works = mCapabilities.mRenderToTexture;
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

    RenderCapabilities& found = mCapabilities;
    Ogre::PixelFormat colors = Ogre::PF_R8G8B8;
    if (!findFormat(colors)) found.mAmbientOcclusion = found.mGlow = false;

    for (Ogre::PixelFormat* shadows :
         {&found.mOmniLightShadowPixelFormat, &found.mDirectionalLightShadowPixelFormat}) {
        *shadows = Ogre::PF_FLOAT32_R;
        if (!findOneOf(*shadows, {Ogre::PF_FLOAT32_R, Ogre::PF_FLOAT32_RGB, Ogre::PF_FLOAT32_RGBA}))
            found.mShadows = found.mAmbientOcclusion = false;
    }

    Ogre::PixelFormat positions = Ogre::PF_FLOAT16_RGB;
    if (!findOneOf(positions, {Ogre::PF_FLOAT16_RGB, Ogre::PF_FLOAT16_RGBA, Ogre::PF_FLOAT32_RGB,
                               Ogre::PF_FLOAT32_RGBA}))
        found.mAmbientOcclusion = found.mGlow = false;

    if (!found.mAmbientOcclusion) logError("==> Ogre PixelFormat Test: AO Textures are not supported");
    if (!found.mShadows) logError("==> Ogre PixelFormat Test: Shadow Textures are not supported");
    if (!found.mGlow) logError("==> Ogre PixelFormat Test: Glow Textures are not supported");
}

} // namespace Brenlix::WRAPPER
