#include "workbench/project/Project.h"

#include "base/views/Camera.h"
#include "base/views/Filter.h"
#include "model/Floorplan.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/views.h"
#include "workbench/scene/modelQueries.h"
#include "wrapper/rendering/ImageRenderer.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QDateTime>

namespace Brenlix::WORKBENCH {

using NAVIGATION::NavigationHandler;
using WRAPPER::SceneRenderingManager;

namespace {

constexpr unsigned int PREVIEW_SIZE = 600; ///< pixels

BASE::Vector3 toBase(const QVector3D& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

QImage render(BASE::Camera* camera, unsigned int size) {
    return SceneRenderingManager::getInstance()->getImageRenderer()->getCameraImage(camera, size, size,
                                                                                    E_OI_COLOR, {});
}

} // namespace

BASE::Camera viewOf(const NAVIGATION::Navigation& navigation) {
    BASE::Camera camera(QByteArray::number(QDateTime::currentMSecsSinceEpoch()));
    camera.setOrthographic(navigation.getMetapher() == NAVIGATION::E_NM_SATELLITE);
    if (camera.isOrthographic())
        camera.setOrthographicSize(
            {navigation.getCameraOrthoSize().x(), navigation.getCameraOrthoSize().y()});
    else
        camera.setFieldOfView(navigation.getCameraFov());
    camera.setPositon(toBase(navigation.getCameraPosition()));
    camera.setDirection(toBase(navigation.getCameraDirection()));
    camera.setUp(toBase(navigation.getCameraUp()));
    return camera;
}

BASE::Camera* Project::getCamera(const QByteArray& id) const {
    for (BASE::Camera* const camera : m_cameras)
        if (camera->getId() == id) return camera;
    return nullptr;
}

bool Project::deleteCamera(int index) {
    BASE::Camera* const camera = getCamera(index);
    if (!camera) return false;
    if (camera == m_activeCamera) m_activeCamera = nullptr;
    m_cameras.remove(index);
    camera->removeAllFilter();
    delete camera;
    return true;
}

bool Project::deleteCamera(const QByteArray& id) {
    return deleteCamera(m_cameras.indexOf(getCamera(id)));
}

void Project::deleteAllCameras() {
    while (!m_cameras.isEmpty())
        deleteCamera(m_cameras.size() - 1);
}

bool Project::setCameraActive(const QByteArray& id) {
    BASE::Camera* const camera = getCamera(id);
    if (camera) m_activeCamera = camera;
    return camera;
}

void Project::setCameraOption(E_CameraOption option, const QByteArray& id, const QVariant& value) {
    if (m_cameras.isEmpty()) m_cameras.append(new BASE::Camera("0"));
    if (option != E_CO_ACTIVE) return;
    if (!value.toBool()) {
        m_workspace->setSceneState(AO_STILL_STATE);
        m_activeCamera = nullptr;
    } else if (setCameraActive(id)) {
        m_workspace->setSceneState(PHOTO_STATE);
    }
    SceneRenderingManager::getInstance()->triggerOneFrame();
}

void Project::handleFilterEvent(FilterEvent* event) {
    if (!m_activeCamera || !event) return;
    BASE::Filter* const filter = m_activeCamera->getAllFilter().value(event->getFilterIndex());
    if (!filter) return;
    filter->handleFilterEvent(event);
    SceneRenderingManager::getInstance()->triggerOneFrame();
}

bool Project::storeActiveNavigation() {
    const NAVIGATION::Navigation* const navigation = NavigationHandler::getInstance()->getCurrentNavigation();
    if (!navigation) return false;
    BASE::Camera camera = viewOf(*navigation);
    camera.setLastImage(render(&camera, PREVIEW_SIZE));
    if (!camera.hasImage()) return false;
    m_cameras.append(new BASE::Camera(camera));
    return true;
}

QMap<QByteArray, QImage> Project::getAllCameraImages(unsigned int size) {
    QMap<QByteArray, QImage> images;
    if (!m_workspace->getScene().environment) return images;
    for (BASE::Camera* const camera : getCameras()) {
        showSurroundings(camera->isOrthographic(), isCameraInsideFloorplan(camera, m_floorplan));
        images.insert(camera->getId(), render(camera, size));
    }
    const auto metapher = NavigationHandler::getInstance()->getCurrentNavigationMetapher();
    showSurroundings(metapher == NAVIGATION::E_NM_SATELLITE, isViewerInside());
    return images;
}

QMap<QByteArray, QImage> Project::getAllCameraPreviewImages() const {
    QMap<QByteArray, QImage> images;
    for (const BASE::Camera* const camera : m_cameras)
        images.insert(camera->getId(), camera->getLastImage());
    return images;
}

void Project::handleCameraPositionChanged(BASE::Vector3, NAVIGATION::E_NavigationMetapher metapher) {
    if (m_floorplan && m_workspace->getScene().environment)
        showSurroundings(metapher == NAVIGATION::E_NM_SATELLITE, isViewerInside());
}

void Project::showSurroundings(bool fromAbove, bool fromInside) {
    setOuterWallsVisible(fromInside);
    m_workspace->getScene().environment->setView(fromAbove, fromInside);
}

void Project::showOuterWallsTo(const BASE::Camera& viewer) {
    setOuterWallsVisible(isCameraInsideFloorplan(&viewer, m_floorplan));
}

bool Project::isViewerInside() const {
    NAVIGATION::Navigation* const navigation = NavigationHandler::getInstance()->getCurrentNavigation();
    return navigation && isNavigationInsideFloorplan(navigation, m_floorplan);
}

} // namespace Brenlix::WORKBENCH
