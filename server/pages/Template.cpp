#include "server/pages/Template.h"

#include <QFile>
#include <QRegularExpression>
#include <stdexcept>

namespace Brenlix::SERVER {

namespace {

enum Kind : char { TEXT = 't', VALUE = 'v', EACH = '#', IF = '?', UNLESS = '^', END = '/', INCLUDE = '>' };

[[noreturn]] void fail(const QString& reason) {
    throw std::runtime_error(reason.toStdString());
}

bool isSet(const QVariant& value) {
    if (value.type() == QVariant::List) return !value.toList().isEmpty();
    return value.type() == QVariant::Bool ? value.toBool() : !value.toString().isEmpty();
}

} // namespace

struct Template::Scope {
    QVariant find(const QString& name) const {
        return values.contains(name) || !outer ? values.value(name) : outer->find(name);
    }

    QVariantHash values;
    const Scope* outer;
};

Template::Template(const QString& folder, const QString& name, Language language)
    : m_folder(folder), m_language(language), m_nodes(load(name)) {}

Template::Nodes Template::load(const QString& name) const {
    QFile file(m_folder + '/' + name + ".html");
    if (!file.open(QIODevice::ReadOnly)) fail("Could not read the template " + file.fileName() + '.');
    const QRegularExpression bilingual(R"(\[\[([^|]*)\|(.*?)\]\])",
                                       QRegularExpression::DotMatchesEverythingOption);
    int position = 0;
    return parse(QString::fromUtf8(file.readAll()).replace(bilingual, m_language == GERMAN ? "\\1" : "\\2"),
                 position, {});
}

/// Reads up to the end of `section`, or of the source when that is empty.
Template::Nodes Template::parse(const QString& source, int& position, const QString& section) const {
    Nodes nodes;
    for (;;) {
        const int begin = source.indexOf("{{", position);
        const int end = begin < 0 ? -1 : source.indexOf("}}", begin);
        nodes.push_back({TEXT, source.mid(position, end < 0 ? -1 : begin - position), {}});
        if (end < 0 && !section.isEmpty()) fail("The section \"" + section + "\" of a template has no end.");
        if (end < 0) return nodes;

        position = end + 2;
        const QString tag = source.mid(begin + 2, end - begin - 2);
        const QString name = tag.mid(1);
        switch (const char kind = tag.isEmpty() ? char(VALUE) : tag[0].toLatin1()) {
        case END:
            if (name != section) fail("The section \"" + name + "\" of a template has no beginning.");
            return nodes;
        case INCLUDE:
            for (Node& node : load(name))
                nodes.push_back(std::move(node));
            break;
        case EACH:
        case IF:
        case UNLESS:
            nodes.push_back({kind, name, parse(source, position, name)});
            break;
        default:
            nodes.push_back({VALUE, tag, {}});
        }
    }
}

QString Template::render(const QVariantHash& values) const {
    QString output;
    render(m_nodes, {values, nullptr}, output);
    return output;
}

void Template::render(const Nodes& nodes, const Scope& scope, QString& output) {
    for (const Node& node : nodes) {
        if (node.kind == TEXT) {
            output += node.text;
            continue;
        }
        const QVariant value = scope.find(node.text);
        if (node.kind == VALUE)
            output += value.toString().toHtmlEscaped().replace('\'', "&#39;");
        else if (node.kind == EACH)
            for (const QVariant& entry : value.toList())
                render(node.children, {entry.toHash(), &scope}, output);
        else if (isSet(value) == (node.kind == IF))
            render(node.children, scope, output);
    }
}

} // namespace Brenlix::SERVER
