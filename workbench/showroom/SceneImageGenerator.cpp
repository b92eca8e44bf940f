#include "workbench/showroom/SceneImageGenerator.h"

#include "base/views/Camera.h"
#include "model/Object.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/Project.h"
#include "workbench/project/views.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/showroom/cubeCameras.h"
#include "wrapper/effects/AmbientOcclusionListener.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QScopeGuard>
#include <QtMath>

namespace Brenlix::WORKBENCH {

using Images = SceneImageGenerator::Images;

namespace {

QSize screenSize() {
    return WRAPPER::BackwardMapping::getInstance()->getDrawnSize();
}

/// The largest size of that ratio within the given one.
QSize getSizeFromAspectRatio(const QSize& size, double ratio) {
    if (!(ratio > 0.0)) return size;
    if (ratio > double(size.width()) / size.height()) return {size.width(), qRound(size.width() / ratio)};
    return {qRound(size.height() * ratio), size.height()};
}

/// Enlarges the size in its proportions until it reaches both minimums.
QSize getSizeFromMinimumSize(const QSize& size, unsigned int minWidth, unsigned int minHeight) {
    return size * std::max({1.0, double(minWidth) / size.width(), double(minHeight) / size.height()});
}

QSize getSizeFromOffscreenSettings(const QSize& size, const SceneImageGenerator::Settings& settings) {
    const QSize cut = getSizeFromAspectRatio(size, settings.value(E_OV_ASPECT_RATIO).toDouble());
    if (cut.isEmpty()) return cut;
    return getSizeFromMinimumSize(cut, settings.value(E_OV_MIN_WIDTH).toUInt(),
                                  settings.value(E_OV_MIN_HEIGHT).toUInt());
}

BASE::Vector3 vector(double x, double y, double z) {
    return BASE::Translation(x, y, z).toVector3();
}

// Each of these puts back what it changed when its result ends.

[[nodiscard]] auto hideSelection(Selection& selection) {
    const std::vector<SmartPtr<MODEL::Object>> selected = selection.getObjects();
    for (const SmartPtr<MODEL::Object>& object : selected)
        selection.deselect(object);
    return qScopeGuard([&selection, selected] {
        for (const SmartPtr<MODEL::Object>& object : selected)
            selection.select(object);
    });
}

[[nodiscard]] auto hideLightMarkers() {
    std::vector<SmartPtr<WIDGETS::Widget>> shown;
    for (const SmartPtr<WIDGETS::Widget>& marker : WidgetManager::getInstance()->getLightWidgets())
        if (marker->getVisibility()) shown.push_back(marker);
    const auto show = [shown](bool visible) {
        for (const SmartPtr<WIDGETS::Widget>& marker : shown) {
            marker->setVisibility(visible);
            WRAPPER::UpdateMapping::getInstance()->updateWidget(marker, false);
        }
    };
    show(false);
    return qScopeGuard([show] { show(true); });
}

} // namespace

SceneImageGenerator::SceneImageGenerator(SmartPtr<Project> project)
    : m_project(project), m_workspace(WorkSpace::getActiveWorkspace()) {
    if (!m_project || !m_workspace) return;
    m_environment = m_workspace->getScene().environment;
    if (m_environment) m_navigation = NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation();
}

SceneImageGenerator::~SceneImageGenerator() = default;

QImage SceneImageGenerator::getActiveNavigationCameraImage(E_OffscreenImage kind, Settings settings) {
    if (!m_navigation || screenSize().isEmpty()) return {};
    const QSize size = getSizeFromOffscreenSettings(screenSize(), settings);
    return getActiveNavigationCameraImage(size.width(), size.height(), kind, {});
}

QImage SceneImageGenerator::getActiveNavigationCameraImage(unsigned int size, E_OffscreenImage kind,
                                                           Settings) {
    if (!m_navigation || screenSize().isEmpty()) return {};
    const QSize screen = screenSize();
    const QSize scaled = screen * (double(size) / std::max(screen.width(), screen.height()));
    return getActiveNavigationCameraImage(scaled.width(), scaled.height(), kind, {});
}

QImage SceneImageGenerator::getActiveNavigationCameraImage(unsigned int width, unsigned int height,
                                                           E_OffscreenImage kind, Settings settings) {
    if (!m_navigation || height == 0) return {};
    BASE::Camera camera = viewOf(*m_navigation);
    camera.setAspectRatio(double(width) / height);
    return getCameraImage(&camera, width, height, kind, settings);
}

QImage SceneImageGenerator::getCameraImage(BASE::Camera* camera, unsigned int width, unsigned int height,
                                           E_OffscreenImage kind, Settings settings) {
    if (!camera) return {};
    return makeImageFromCameraSettings({*camera}, {width, height, kind, settings}, false).value(0);
}

QImage SceneImageGenerator::getCameraImage(double aspectRatio, double x, double y, double z,
                                           double fieldOfView, double directionX, double directionY,
                                           double directionZ, unsigned int width, unsigned int height,
                                           E_OffscreenImage kind, Settings settings) {
    BASE::Camera camera;
    camera.setAspectRatio(aspectRatio);
    camera.setPositon(vector(x, y, z));
    camera.setFieldOfView(fieldOfView);
    camera.setDirection(vector(directionX, directionY, directionZ));
    return getCameraImage(&camera, width, height, kind, settings);
}

Images SceneImageGenerator::getActiveNavigationCameraCubeMapImages(unsigned int size, E_OffscreenImage kind,
                                                                   Settings settings) {
    const std::optional<CubeCamera> cube = cubeCameraOf(m_navigation);
    return cube ? getCameraCubeMapImages(*cube, size, kind, settings) : Images();
}

Images SceneImageGenerator::getCameraCubeMapImage(BASE::Camera* camera, unsigned int size,
                                                  E_OffscreenImage kind, Settings settings) {
    if (!camera || !camera->isOrthographic()) return {};
    return getCameraCubeMapImagesFromPosition(camera->getPositon(), size, kind, settings);
}

Images SceneImageGenerator::getCameraCubeMapImagesFromPosition(const BASE::Vector3& position,
                                                               unsigned int size, E_OffscreenImage kind,
                                                               Settings settings) {
    return getCameraCubeMapImages({{}, position}, size, kind, settings);
}

Images SceneImageGenerator::getCameraCubeMapImagesFromPosition(double x, double y, double z,
                                                               unsigned int size, E_OffscreenImage kind,
                                                               Settings settings) {
    return getCameraCubeMapImagesFromPosition(vector(x, y, z), size, kind, settings);
}

Images SceneImageGenerator::getCameraCubeMapImagesFromRoomCenter(unsigned int size, E_OffscreenImage kind,
                                                                 Settings settings) {
    if (!m_environment) return {};
    return getCameraCubeMapImages(cubeCameraInRoom(), size, kind, settings);
}

Images SceneImageGenerator::getCameraCubeMapImages(const CubeCamera& cube, unsigned int size,
                                                   E_OffscreenImage kind, Settings settings) {
    // Ambient occlusion and halos depend on what lies around a point. Each face is drawn with its
    // surroundings, which are cut off then, or it would not fit the next one at their edge.
    constexpr double REACH = WRAPPER::AmbientOcclusionListener::REACH; // that of halos is smaller
    constexpr double BORDER = REACH / (1 - REACH);
    const unsigned int border = kind == E_OI_COLOR ? qRound(size * BORDER) : 0;
    const unsigned int drawn = size + 2 * border;
    const double fieldOfView = 2 * qRadiansToDegrees(std::atan(double(drawn) / size));

    const BASE::CameraCubeMap faces = cube.cubeMap();
    std::vector<BASE::Camera> cameras(faces.getCameraDirVectors().size());
    for (size_t face = 0; face < cameras.size(); ++face) {
        cameras[face].setAspectRatio(1.0);
        cameras[face].setFieldOfView(fieldOfView);
        cameras[face].setPositon(cube.position);
        cameras[face].setDirection(faces.getCameraDirVectors()[face]);
        cameras[face].setUp(faces.getCameraUpVectors()[face]);
    }
    Images images = makeImageFromCameraSettings(std::move(cameras), {drawn, drawn, kind, settings}, true);
    for (QImage& image : images) {
        const int cut = image.width() * border / drawn; // it may have come back smaller
        image = image.copy(image.rect().adjusted(cut, cut, -cut, -cut));
    }
    return images;
}

Images SceneImageGenerator::makeImageFromCameraSettings(std::vector<BASE::Camera> cameras, const Order& order,
                                                        bool isCubeMap) {
    if (!m_environment || order.width == 0 || order.height == 0) return {};

    // The state is read first and put back last: selecting and deselecting change it.
    const E_SceneState state = m_workspace->getScene().states.getSceneState();
    const bool keepsState = !isCubeMap && state == WALL_CONSTRUCTION_STATE; // who looks around is in the room
    const auto restoreState = qScopeGuard([&] {
        if (!keepsState) m_workspace->setSceneState(state);
    });
    const auto restoreMarkers = hideLightMarkers();
    const auto restoreSelection = hideSelection(m_workspace->getScene().selection);

    const auto restoreSurroundings = qScopeGuard([this, outerWalls = m_project->getOuterWallsVisible(),
                                                  satellite = m_environment->getSatelliteViewActive(),
                                                  sky = m_environment->getEnvironmentVisible()] {
        m_environment->setView(satellite, sky);
        m_project->setOuterWallsVisible(outerWalls);
    });
    if (isCubeMap) m_environment->setView(false, true);
    if (order.kind == E_OI_COLOR || order.kind == E_OI_ID)
        m_project->showOuterWallsTo(cameras.front()); // all stand in one place
    else if (isCubeMap)
        m_project->setOuterWallsVisible(true);

    if (!keepsState) m_workspace->setSceneState(AO_STILL_STATE);
    if (order.kind == E_OI_ID) m_workspace->getScene().registry.updateBaseObjectIndexColors();

    const WRAPPER::ImageRenderer& renderer =
        *WRAPPER::SceneRenderingManager::getInstance()->getImageRenderer();
    Images images;
    for (BASE::Camera& camera : cameras) {
        images << renderer.getCameraImage(&camera, order.width, order.height, order.kind, order.settings);
        if (images.back().isNull()) return {};
    }
    return images;
}

} // namespace Brenlix::WORKBENCH
