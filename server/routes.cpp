#include "server/routes.h"

namespace Brenlix::SERVER {

namespace {

std::string absolute(const std::string& pattern) {
    return pattern.front() == '/' ? pattern : "/cl/" + pattern;
}

} // namespace

void Router::get(const std::string& pattern, Handler handler, Access access) {
    m_server.Get(absolute(pattern), bind(handler, access));
}

void Router::post(const std::string& pattern, Handler handler, Access access) {
    m_server.Post(absolute(pattern), bind(handler, access));
}

void Router::put(const std::string& pattern, Handler handler, Access access) {
    m_server.Put(absolute(pattern), bind(handler, access));
}

httplib::Server::Handler Router::bind(Handler handler, Access access) const {
    return [&site = m_site, handler, access](const Request& request, Response& response) {
        if (access == SIGNED_IN && !site.signedIn) return refuse(response, FORBIDDEN, "Nobody is signed in.");
        handler(site, request, response);
    };
}

} // namespace Brenlix::SERVER
