#include "server/pages/Page.h"
#include "server/pages/lengths.h"
#include "server/routes.h"
#include "server/xml.h"

namespace Brenlix::SERVER {

namespace {

void handshake(Site& site, const Request&, Response& response) {
    site.signedIn = true;
    respond(response, xmlElement("Time", {}, QDateTime::currentDateTimeUtc().toString(Qt::ISODate)) +
                          userElement(site));
}

template<bool SIGNED_IN>
void setUserState(Site& site, const Request&, Response& response) {
    site.signedIn = SIGNED_IN;
    respond(response, userElement(site));
}

void setUnits(Site&, const Request& request, Response& response) {
    const QString construction = fieldOf(request, "construction");
    const QString arrangement = fieldOf(request, "arrangement");
    if (!isUnit(construction) || !isUnit(arrangement))
        return refuse(response, BAD_REQUEST, "There is no such unit.");
    const QString cookie =
        QString("%1=%2-%3; Path=/; Max-Age=31536000").arg(Site::UNITS_COOKIE, construction, arrangement);
    response.set_header("Set-Cookie", cookie.toStdString());
    respond(response);
}

/// This server knows of no graphics card that is to be avoided.
void listHardware(Site&, const Request&, Response& response) {
    respond(response);
}

void storeReport(Site& site, const Request& request, Response& response) {
    const auto attribute = [&](const char* name) { return std::pair(name, QString(fieldOf(request, name))); };
    const QString kind = matchOf(request);
    if (kind == "close") return respond(response); // it tells nothing, and would push out what does
    if (kind == "feedback" && fieldOf(request, "text").trimmed().isEmpty())
        return Page(site, request).set("isEmpty", true).send("feedback", response);
    Storage::Files files;
    for (const auto& [field, file] :
         {std::pair("text", "text.txt"), {"logs", "logs.zip"}, {"project", "project.xml"}})
        if (const QByteArray content = fieldOf(request, field); !content.isEmpty())
            files.push_back({file, content});
    files.push_back(
        {"report.xml",
         xmlElement("Report", {{"kind", kind}, attribute("version"), attribute("os"), attribute("codes")})
             .toUtf8()});

    const QString failure = site.storage.storeReport(kind, files);
    if (!failure.isEmpty()) return refuse(response, NOT_STORED, failure);
    if (kind != "feedback") return respond(response);
    // The page of thanks may be loaded anew, which mustn't send this again.
    response.set_redirect("/cl/feedback/thanks", 303);
}

void sendAction(Site&, const Request& request, Response& response) {
    const QString action = xmlElement(
        "Action",
        {{"type", matchOf(request, 1)}, {"target", matchOf(request, 2)}, {"path", matchOf(request, 3)}});
    reply(response, xmlElement("Actions", {}, action).toUtf8(), "application/brenlix_action");
}

} // namespace

QString userElement(const Site& site) {
    return xmlElement("User",
                      {{"name", site.userName}, {"account", "full"}, {"state", site.signedIn ? "1" : "2"}});
}

void addSessionRoutes(Router& router) {
    router.post("handshake", handshake);
    router.post("login", setUserState<true>);
    router.post("logout", setUserState<false>);
    router.post("units", setUnits);
    router.get("hardware", listHardware);
    router.post("report/(crash|defect|close|feedback)", storeReport);
    router.get("action/([a-z]+)/([a-z]+)(?:/" + FILE_NAME + ")?", sendAction);
}

} // namespace Brenlix::SERVER
