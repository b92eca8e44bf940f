#include "globals/files/parseXml.h"

#include <QDomDocument>
#include <QXmlStreamReader>

namespace Brenlix {

namespace {

constexpr int DEEPEST_NESTING = 256;
constexpr int MOST_PARTS = 1'000'000;       ///< elements, their attributes, and what stands between them
constexpr int LARGEST_DOCUMENT = 100 << 20; ///< in bytes

bool hasInternalSubset(const QStringRef& doctype) {
    return doctype.chopped(1).trimmed().endsWith(']');
}

/// Reads to the end or to the first error, and keeps nothing.
void inspect(QXmlStreamReader& reader) {
    int depth = 0, numParts = 0;
    while (!reader.atEnd()) {
        const QXmlStreamReader::TokenType token = reader.readNext();
        numParts += 1 + reader.attributes().size();
        if (token == QXmlStreamReader::EndElement) --depth;
        if (token == QXmlStreamReader::StartElement && ++depth > DEEPEST_NESTING)
            reader.raiseError("Elements are nested too deeply.");
        if (numParts > MOST_PARTS) reader.raiseError("The document has too many parts.");
        if (token == QXmlStreamReader::DTD && hasInternalSubset(reader.text()))
            reader.raiseError("A document type with an internal subset is not allowed.");
    }
}

} // namespace

bool parseXml(const QByteArray& xml, bool namespaces, QDomDocument& document, QString* error, int* line,
              int* column) {
    QXmlStreamReader reader(xml);
    reader.setNamespaceProcessing(namespaces);
    if (xml.size() > LARGEST_DOCUMENT) reader.raiseError("The document is too large.");
    inspect(reader);
    if (reader.hasError()) {
        if (error) *error = reader.errorString();
        if (line) *line = static_cast<int>(reader.lineNumber());
        if (column) *column = static_cast<int>(reader.columnNumber());
    } else {
        QXmlStreamReader builder(xml);
        builder.setNamespaceProcessing(namespaces);
        if (document.setContent(&builder, namespaces, error, line, column)) return true;
    }
    document.clear();
    return false;
}

} // namespace Brenlix
