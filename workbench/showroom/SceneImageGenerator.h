#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"
#include "globals/options/GraphicOptions.h"
#include "globals/options/OffscreenImage.h"

#include <QImage>
#include <QMap>
#include <QVariant>
#include <QVector>
#include <vector>

namespace Brenlix::BASE {
class Camera;
}

namespace Brenlix::NAVIGATION {
class Navigation;
}

namespace Brenlix::WORKBENCH {

struct CubeCamera;
class Environment;
class Project;
class WorkSpace;

/// Takes photos and 360-degree views of the active workspace's scene: in full quality, without selection and
/// light markers, and with the scene left as it was. Made for one job, on the thread of the user interface.
///
/// Sizes are in pixels; images come back smaller when the graphics card can't hold them. A null image or an
/// empty list means that none could be made.
class SceneImageGenerator {
public:
    using Settings = QMap<E_OffscreenValue, QVariant>;
    using Images = QVector<QImage>;

    explicit SceneImageGenerator(SmartPtr<Project> project); ///< keeps the navigation that is current now
    ~SceneImageGenerator();

    // What the user sees.

    /// At the size of the view, cut to the aspect ratio and enlarged to the least sizes of the settings.
    QImage getActiveNavigationCameraImage(E_OffscreenImage kind, Settings settings);
    /// In the proportions of the view; `size` is the longer side. The settings make no difference.
    QImage getActiveNavigationCameraImage(unsigned int size, E_OffscreenImage kind, Settings settings);
    QImage getActiveNavigationCameraImage(unsigned int width, unsigned int height, E_OffscreenImage kind,
                                          Settings settings);

    QImage getCameraImage(BASE::Camera* camera, unsigned int width, unsigned int height,
                          E_OffscreenImage kind, Settings settings);
    QImage getCameraImage(double aspectRatio, double x, double y, double z, double fieldOfView,
                          double directionX, double directionY, double directionZ, unsigned int width,
                          unsigned int height, E_OffscreenImage kind, Settings settings);

    // Six square images in the order of `E_CubeSide`.

    Images getCameraCubeMapImages(const CubeCamera& cube, unsigned int size, E_OffscreenImage kind,
                                  Settings settings);
    /// None from above.
    Images getActiveNavigationCameraCubeMapImages(unsigned int size, E_OffscreenImage kind,
                                                  Settings settings);
    /// At the place of an orthographic camera; none for one with perspective.
    Images getCameraCubeMapImage(BASE::Camera* camera, unsigned int size, E_OffscreenImage kind,
                                 Settings settings);
    Images getCameraCubeMapImagesFromPosition(const BASE::Vector3& position, unsigned int size,
                                              E_OffscreenImage kind, Settings settings);
    Images getCameraCubeMapImagesFromPosition(double x, double y, double z, unsigned int size,
                                              E_OffscreenImage kind, Settings settings);
    Images getCameraCubeMapImagesFromRoomCenter(unsigned int size, E_OffscreenImage kind, Settings settings);

private:
    /// What all images of one shot have in common.
    struct Order {
        unsigned int width;
        unsigned int height;
        E_OffscreenImage kind;
        Settings settings;
    };

    Images makeImageFromCameraSettings(std::vector<BASE::Camera> cameras, const Order& order, bool isCubeMap);

    SmartPtr<Project> m_project;
    SmartPtr<WorkSpace> m_workspace;
    SmartPtr<Environment>
        m_environment; ///< null, and no images, when the project or the workspace is missing
    NAVIGATION::Navigation* m_navigation = nullptr;
};

} // namespace Brenlix::WORKBENCH
