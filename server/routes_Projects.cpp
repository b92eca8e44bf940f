#include "server/routes.h"
#include "server/xml.h"

#include <QXmlStreamReader>

namespace Brenlix::SERVER {

namespace {

constexpr const char* FACES[] = {"front", "back", "left", "right", "top", "bottom"};
constexpr int MAX_NAME_LENGTH = 255;

bool isWellFormed(const QByteArray& xml) {
    QXmlStreamReader reader(xml);
    while (!reader.atEnd())
        reader.readNext();
    return !reader.hasError();
}

void createId(Site&, const Request&, Response& response) {
    respond(response, xmlElement("Project", {{"id", Storage::createId()}}));
}

void storeProject(Site& site, const Request& request, Response& response) {
    const QString id = matchOf(request);
    const Storage::Project project{QString::fromUtf8(fieldOf(request, "name")).left(MAX_NAME_LENGTH),
                                   fieldOf(request, "project"), fieldOf(request, "statistics"),
                                   fieldOf(request, "preview")};
    if (!isWellFormed(project.xml))
        return refuse(response, BAD_REQUEST, "The project is not well-formed XML.");
    const QString failure = site.storage.storeProject(id, project);
    if (!failure.isEmpty()) return refuse(response, NOT_STORED, failure);
    respond(response, xmlElement("Project", {{"id", id}}));
}

void sendProject(Site& site, const Request& request, Response& response) {
    sendFile(response, site.storage.projectFile(matchOf(request)), "application/xml");
}

void sendPreview(Site& site, const Request& request, Response& response) {
    sendFile(response, site.storage.previewFile(matchOf(request)), "image/jpeg");
}

void nameOwner(Site& site, const Request& request, Response& response) {
    respond(response, site.storage.hasProject(matchOf(request)) ? userElement(site) : QString());
}

void storeShowroom(Site& site, const Request& request, Response& response) {
    const QString id = matchOf(request);
    if (!site.storage.hasProject(id)) return refuse(response, NOT_FOUND, "The project has not been saved.");
    const QByteArray index = fieldOf(request, "index");
    bool isComplete = !index.isEmpty();
    Storage::Files faces;
    for (const char* face : FACES) {
        faces.push_back({face, fieldOf(request, face)});
        isComplete &= !faces.back().content.isEmpty();
    }
    if (!isComplete) return refuse(response, BAD_REQUEST, "An image is missing.");
    const QString failure = site.storage.storeShowroom(id, faces, index, fieldOf(request, "map"));
    if (!failure.isEmpty()) return refuse(response, NOT_STORED, failure);
    respond(response, xmlElement("Page", {{"href", "/cl/showroom/" + id}}));
}

void sendFace(Site& site, const Request& request, Response& response) {
    sendFile(response, site.storage.faceFile(matchOf(request, 1), matchOf(request, 2)), "image/jpeg");
}

void sendIndex(Site& site, const Request& request, Response& response) {
    sendFile(response, site.storage.indexFile(matchOf(request)), "image/png");
}

/// The map is written as a script. As plain text no page can run it.
void sendMap(Site& site, const Request& request, Response& response) {
    sendFile(response, site.storage.mapFile(matchOf(request)), "text/plain; charset=utf-8");
}

} // namespace

void addProjectRoutes(Router& router) {
    router.post("project", createId, Router::SIGNED_IN);
    router.put("project/" + PROJECT_ID, storeProject, Router::SIGNED_IN);
    router.get("project/" + PROJECT_ID, sendProject, Router::SIGNED_IN);
    router.get("project/" + PROJECT_ID + "/preview", sendPreview, Router::SIGNED_IN);
    router.get("project/" + PROJECT_ID + "/owner", nameOwner, Router::SIGNED_IN);
    router.put("showroom/" + PROJECT_ID, storeShowroom, Router::SIGNED_IN);
    router.get("showroom/" + PROJECT_ID + "/index", sendIndex, Router::SIGNED_IN);
    router.get("showroom/" + PROJECT_ID + "/map", sendMap, Router::SIGNED_IN);
    router.get("showroom/" + PROJECT_ID + "/([a-z]+)", sendFace, Router::SIGNED_IN);
}

} // namespace Brenlix::SERVER
