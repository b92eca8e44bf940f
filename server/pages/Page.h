#pragma once

#include "server/http/messages.h"

#include <QVariantHash>

namespace Brenlix::SERVER {

struct Site;

/// A web page in the making: the values for its template. "user" and "signedIn" are set from the start, and
/// "visit" is another number each time. With that behind its address, a file belongs to this page alone:
/// WebKit has one page wait for what another is loading, and leaves it without when that one goes elsewhere.
class Page {
public:
    Page(const Site& site, Language language);
    Page(const Site& site, const Request& request); ///< in the language that it asks for

    Language language() const { return m_language; }
    Page& set(const QString& name, const QVariant& value);

    /// The template's name is set as well, as "at-name", for the navigation.
    void send(const QString& templateName, Response& response);

private:
    const QString m_folder;
    const Language m_language;
    QVariantHash m_values;
};

} // namespace Brenlix::SERVER
