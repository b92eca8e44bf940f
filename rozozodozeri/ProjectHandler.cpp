#include "rozozodozeri/ProjectHandler.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/filenames.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/transport/Request.h"

#include <QBuffer>
#include <QPainter>
#include <algorithm>

namespace Brenlix::ROZOZODOZERI {

namespace {

constexpr const char* FACES[] = {"front", "back", "left", "right", "top", "bottom"};
constexpr int PREVIEW_QUALITY = 90;

QUrl projectUrl(const QString& id) {
    return UrlManager::getInstance()->getUrl(UrlManager::E_UT_PROJECT, id);
}

QString projectIdIn(const Request& request) {
    return request.getResponse().firstChildElement("Project").attribute("id");
}

QByteArray toJpeg(const QImage& image, int quality) {
    QBuffer buffer;
    image.save(&buffer, "JPG", quality);
    return buffer.data();
}

bool areFaces(const QVector<QImage>& images) {
    return images.size() == int(std::size(FACES)) &&
           std::none_of(images.begin(), images.end(), std::mem_fn(&QImage::isNull));
}

/// One picture of all, which keeps each colour as it is.
QByteArray toPngInARow(const QVector<QImage>& images) {
    const QSize size = images.first().size();
    QImage row(size.width() * images.size(), size.height(), QImage::Format_RGB32);
    QPainter painter(&row);
    for (int i = 0; i < images.size(); ++i)
        painter.drawImage(i * size.width(), 0, images[i]);
    painter.end();
    QBuffer buffer;
    row.save(&buffer, "PNG");
    return buffer.data();
}

} // namespace

QString ProjectHandler::requestProjectId() const {
    const PECScopedPusher bracket(E_PEC_SAVE_REQUEST);
    Request request(Request::POST, QUrl(UrlManager::getInstance()->getUrl(UrlManager::E_UT_PROJECT)));
    if (!request.send()) return {};
    const QString id = projectIdIn(request);
    if (isPlainFileName(id) && id != "0") return id;
    request.reject("It names no project.");
    return {};
}

bool ProjectHandler::uploadProject(const Upload& upload, ProgressStep* step) const {
    const PECScopedPusher bracket(E_PEC_UPLOAD_PROJECT);
    Request request(Request::PUT, projectUrl(upload.id));
    request.addField("name", upload.name.toUtf8());
    request.addField("statistics", upload.statistics);
    if (!upload.preview.isNull()) request.addField("preview", toJpeg(upload.preview, PREVIEW_QUALITY));
    request.addField("project", upload.project);
    request.setProgressStep(step);
    return request.send() &&
           (projectIdIn(request) == upload.id || request.reject("It confirms another project."));
}

QByteArray ProjectHandler::downloadProject(const QString& id, ProgressStep* step) const {
    const PECScopedPusher bracket(E_PEC_DOWNLOAD_DATA);
    Request request(Request::GET, projectUrl(id));
    request.setProgressStep(step);
    if (request.fetch(XML_TYPE) && request.getBody().isEmpty()) request.reject("The project is empty.");
    return request.getBody();
}

User ProjectHandler::getProjectOwner(const QString& id) const {
    const PECScopedPusher bracket(E_PEC_PROJECT_OWNER);
    Request request(Request::GET, QUrl(projectUrl(id).toEncoded() + "/owner"), Request::QUIET);
    return request.send() ? User(request.getResponse().firstChildElement("User")) : User();
}

QUrl ProjectHandler::uploadShowroom(const QString& id, const QVector<QImage>& faces,
                                    const QVector<QImage>& indexImages, const QString& objectIdMap,
                                    ProgressStep* step) const {
    if (!areFaces(faces) || !areFaces(indexImages)) {
        logError("A 360-degree view needs six images of each kind.");
        return {};
    }
    const PECScopedPusher bracket(E_PEC_UPLOAD_CUBE_MAP);
    const UrlManager* urls = UrlManager::getInstance();
    Request request(Request::PUT, urls->getUrl(UrlManager::E_UT_SHOWROOM, id));
    const int quality = static_cast<int>(ConfigManager::getInstance()->getCubeMapImageQuality(E_OI_COLOR));
    for (int i = 0; i < faces.size(); ++i)
        request.addField(FACES[i], toJpeg(faces[i], quality));
    request.addField("index", toPngInARow(indexImages));
    request.addField("map", objectIdMap.toUtf8());
    request.setProgressStep(step);
    if (!request.send()) return {};

    const QString href = request.getResponse().firstChildElement("Page").attribute("href");
    const QUrl page = urls->getServerUrl().resolved(QUrl(href));
    if (!href.isEmpty() && urls->isOnServer(page)) return page;
    request.reject("It names no page of the server.");
    return {};
}

} // namespace Brenlix::ROZOZODOZERI
