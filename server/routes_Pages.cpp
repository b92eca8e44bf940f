#include "server/pages/Page.h"
#include "server/pages/lengths.h"
#include "server/routes.h"

#include <QLocale>

namespace Brenlix::SERVER {

namespace {

constexpr size_t PROJECTS_ON_PORTAL = 8;

QString dateText(const QDateTime& time, Language language) {
    const QDateTime local = time.toLocalTime();
    return language == GERMAN ? QLocale(QLocale::German).toString(local, "d. MMMM yyyy, HH:mm")
                              : QLocale(QLocale::English).toString(local, "d MMMM yyyy, HH:mm");
}

void addProjects(Page& page, const Site& site, size_t most) {
    if (!site.signedIn) return;
    const std::vector<Storage::ProjectInfo> projects = site.storage.listProjects();
    QVariantList cards;
    for (size_t i = 0; i < std::min(most, projects.size()); ++i)
        cards.append(QVariantHash{{"id", projects[i].id},
                                  {"name", projects[i].name},
                                  {"date", dateText(projects[i].saved, page.language())},
                                  {"hasPreview", projects[i].hasPreview},
                                  {"hasShowroom", projects[i].hasShowroom}});
    page.set("projects", cards).set("hasMore", projects.size() > most);
}

void showPortal(Site& site, const Request& request, Response& response) {
    Page page(site, matchOf(request) == "de" ? GERMAN : ENGLISH);
    addProjects(page, site, PROJECTS_ON_PORTAL);
    page.send("portal", response);
}

void showProjects(Site& site, const Request& request, Response& response) {
    Page page(site, request);
    addProjects(page, site, SIZE_MAX);
    page.send("projects", response);
}

template<Catalog::Kind KIND>
void showCatalog(Site& site, const Request& request, Response& response) {
    Page page(site, request);
    const QString address = originOf(request) + (KIND == Catalog::MODEL ? "/cl/model/" : "/cl/material/");
    QVariantList categories;
    for (const Catalog::Category& category : site.catalog.categories()) {
        if (category.kind != KIND) continue;
        QVariantList items;
        for (const Catalog::Item& item : site.catalog.items())
            if (item.kind == KIND && item.category == category.key)
                items.append(QVariantHash{
                    {"id", item.id}, {"name", item.name[page.language()]}, {"meta", address + item.id}});
        if (!items.isEmpty())
            categories.append(QVariantHash{{"name", category.name[page.language()]}, {"items", items}});
    }
    page.set("categories", categories).set("isModel", KIND == Catalog::MODEL).send("catalog", response);
}

template<Catalog::Kind KIND>
void showItem(Site& site, const Request& request, Response& response) {
    Page page(site, request);
    page.set("isModel", KIND == Catalog::MODEL).set("isAsked", !matchOf(request).isEmpty());
    const Catalog::Item* item = site.catalog.find(KIND, matchOf(request));
    // The user has merely selected something that is not from the catalog: no reason for an error box.
    if (!item) {
        page.set("ownModel", QString::fromStdString(request.get_param_value("name")));
        return page.send("item", response);
    }

    const QString unit = cookieOf(request, Site::UNITS_COOKIE).section('-', 1);
    const auto length = [&](int axis) { return lengthText(item->size[axis], unit, page.language()); };
    page.set("id", item->id).set("name", item->name[page.language()]).set("scaleable", item->scaleable);
    page.set("width", length(0)).set("height", length(1)).set("depth", length(2));
    page.set("isLamp", item->isLamp).set("isResized", request.has_param("resized"));
    for (const char* parent : {"ground", "wall", "ceiling"})
        page.set(parent, item->parents.contains(parent));
    page.send("item", response);
}

void showHelp(Site& site, const Request& request, Response& response) {
    Page(site, request).send("help", response);
}

void showModeHelp(Site& site, const Request& request, Response& response) {
    Page(site, request).set("mode" + matchOf(request), true).send("mode-help", response);
}

void showFeedback(Site& site, const Request& request, Response& response) {
    Page(site, request).send("feedback", response);
}

void thankForFeedback(Site& site, const Request& request, Response& response) {
    Page(site, request)
        .set("sent", true)
        .set("folder", site.storage.reportsFolder())
        .send("feedback", response);
}

void showProfile(Site& site, const Request& request, Response& response) {
    Page(site, request).set("folder", site.storage.projectsFolder()).send("profile", response);
}

void showShowroom(Site& site, const Request& request, Response& response) {
    const QString id = matchOf(request);
    Page page(site, request);
    if (site.signedIn && site.storage.hasShowroom(id))
        page.set("id", id).set("name", site.storage.describe(id).name);
    page.send("showroom", response);
}

} // namespace

void addPageRoutes(Router& router) {
    router.get("/(de|en)/", showPortal);
    router.get("projects", showProjects);
    router.get("models", showCatalog<Catalog::MODEL>);
    router.get("materials", showCatalog<Catalog::MATERIAL>);
    router.get("model_show_short/([^/]*)", showItem<Catalog::MODEL>);
    router.get("material_show_short/([^/]*)", showItem<Catalog::MATERIAL>);
    router.get("help", showHelp);
    router.get("help/([123])", showModeHelp);
    router.get("feedback", showFeedback);
    router.get("feedback/thanks", thankForFeedback);
    router.get("profile", showProfile);
    router.get("showroom/" + PROJECT_ID, showShowroom);
}

} // namespace Brenlix::SERVER
