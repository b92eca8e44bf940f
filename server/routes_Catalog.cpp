#include "server/routes.h"

#include <QFileInfo>

namespace Brenlix::SERVER {

namespace {

/// What `file/<name>` hands out, by the name's ending. The catalog's index and the templates are not among
/// it.
struct FileType {
    const char* suffix;
    const char* folder;
    const char* contentType;
};

constexpr FileType FILE_TYPES[] = {
    {"zip", "catalog/", "application/octet-stream"},
    {"png", "catalog/", "image/png"},
    {"css", "pages/", "text/css; charset=utf-8"},
    {"js", "pages/", "text/javascript; charset=utf-8"},
    {"svg", "pages/", "image/svg+xml"},
};

template<Catalog::Kind KIND>
void describeItem(Site& site, const Request& request, Response& response) {
    const Catalog::Item* item = site.catalog.find(KIND, matchOf(request));
    if (!item) return refuse(response, NOT_FOUND, "The catalog has no such item.");
    respond(response, item->metaData[languageOf(request)]);
}

void listThemes(Site& site, const Request& request, Response& response) {
    respond(response, site.catalog.themes(languageOf(request)));
}

void sendResource(Site& site, const Request& request, Response& response) {
    const QString name = matchOf(request);
    for (const FileType& type : FILE_TYPES)
        if (QFileInfo(name).suffix() == type.suffix)
            return sendFile(response, site.resource(type.folder + name), type.contentType);
    refuse(response, NOT_FOUND);
}

void sendSchema(Site& site, const Request& request, Response& response) {
    sendFile(response, site.resource("schemas/" + matchOf(request)), "application/xml");
}

} // namespace

void addCatalogRoutes(Router& router) {
    router.get("model/" + CATALOG_ID, describeItem<Catalog::MODEL>);
    router.get("material/" + CATALOG_ID, describeItem<Catalog::MATERIAL>);
    router.get("themes", listThemes);
    router.get("file/" + FILE_NAME, sendResource);
    router.get("schema/" + FILE_NAME, sendSchema);
}

} // namespace Brenlix::SERVER
