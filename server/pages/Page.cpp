#include "server/pages/Page.h"

#include "server/Site.h"
#include "server/pages/Template.h"

#include <QRandomGenerator>

namespace Brenlix::SERVER {

Page::Page(const Site& site, Language language)
    : m_folder(site.resource("pages")),
      m_language(language), m_values{{"user", site.userName},
                                     {"signedIn", site.signedIn.load()},
                                     {"visit", QRandomGenerator::global()->generate()}} {}

Page::Page(const Site& site, const Request& request) : Page(site, languageOf(request)) {}

Page& Page::set(const QString& name, const QVariant& value) {
    m_values[name] = value;
    return *this;
}

void Page::send(const QString& templateName, Response& response) {
    set("at-" + templateName, true);
    reply(response, Template(m_folder, templateName, m_language).render(m_values).toUtf8(),
          "text/html; charset=utf-8");
}

} // namespace Brenlix::SERVER
