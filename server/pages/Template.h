#pragma once

#include "server/Language.h"

#include <QVariantHash>
#include <vector>

namespace Brenlix::SERVER {

/// An HTML file with places for values. A value is always escaped; there is no way to insert markup.
///
///     [[Deutsch|English]]      the text in the page's language
///     {{name}}                 a value
///     {{#name}}...{{/name}}    once for each entry of a list, whose values go first
///     {{?name}}...{{/name}}    once if it is set: true, or a text or list that is not empty
///     {{^name}}...{{/name}}    once if it is not
///     {{>name}}                the file "name.html"
class Template {
public:
    /// Reads "name.html" of that folder. Throws `std::runtime_error` when a file is missing or malformed.
    Template(const QString& folder, const QString& name, Language language);

    QString render(const QVariantHash& values) const;

private:
    struct Node {
        char kind;    ///< the sign of a section, or one of two for text and values
        QString text; ///< or the name
        std::vector<Node> children;
    };
    using Nodes = std::vector<Node>;
    struct Scope;

    Nodes load(const QString& name) const;
    Nodes parse(const QString& source, int& position, const QString& section) const;
    static void render(const Nodes& nodes, const Scope& scope, QString& output);

    const QString m_folder;
    const Language m_language;
    const Nodes m_nodes;
};

} // namespace Brenlix::SERVER
