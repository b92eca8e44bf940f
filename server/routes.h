#pragma once

#include "server/Site.h"
#include "server/http/messages.h"

/// The requests that the server answers; PROTOCOL.md describes them.
namespace Brenlix::SERVER {

/// Binds handlers to paths.
class Router {
public:
    using Handler = void (*)(Site& site, const Request& request, Response& response);
    enum Access { ANYBODY, SIGNED_IN }; ///< of those who have the password

    Router(httplib::Server& server, Site& site) : m_server(server), m_site(site) {}

    /// The pattern is a regular expression; without a slash in front it lies below "/cl/". Paths arrive
    /// decoded, with any ".." and zero byte: a pattern lets through only what may become part of a file name.
    void get(const std::string& pattern, Handler handler, Access access = ANYBODY);
    void post(const std::string& pattern, Handler handler, Access access = ANYBODY);
    void put(const std::string& pattern, Handler handler, Access access = ANYBODY);

private:
    httplib::Server::Handler bind(Handler handler, Access access) const;

    httplib::Server& m_server;
    Site& m_site;
};

// Groups for the patterns
inline const std::string PROJECT_ID = std::string("(") + Storage::ID_PATTERN + ")";
inline const std::string CATALOG_ID = "([0-9]{1,10})";
inline const std::string FILE_NAME = "([A-Za-z0-9_][A-Za-z0-9_.-]{0,99})";

void addSessionRoutes(Router& router);
void addCatalogRoutes(Router& router);
void addProjectRoutes(Router& router);
void addPageRoutes(Router& router);

QString userElement(const Site& site); ///< `<User>`, signed in or out

} // namespace Brenlix::SERVER
