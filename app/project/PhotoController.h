#pragma once

#include "app/BaseController.h"

#include <QImage>
#include <QUrl>

namespace Brenlix::PROJECTMANAGER {

class WorkSpaceManager;

/// Pictures of the project: photos in the user's folder, previews and 360-degree views on the server.
class PhotoController : public BaseController {
    Q_OBJECT

public:
    PhotoController(QObject* parent, WorkSpaceManager& projects);

    void initGui() override;

    static QImage takePreview(); ///< of what the user sees; null when it fails

private:
    static void savePhoto();
    void showPanorama();
    static void showPage(const QUrl& panorama);
    bool prepareForPanorama();
    static QUrl createPanorama(); ///< answers its page; empty when it fails

    WorkSpaceManager& m_projects;
};

} // namespace Brenlix::PROJECTMANAGER
