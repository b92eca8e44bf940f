#pragma once

class QString;
class QXmlSchema;

namespace Brenlix::ROZOZODOZERI {

/// The way to the server's XML schemas. It holds nothing: make one for each use.
class XmlSchemaHandler {
public:
    /// The schema of that file name, fetched on first use and the cache's from then on; null when it can't be
    /// had. It fetches nothing itself, nor does a validator that is constructed from it: a schema has to
    /// stand alone, and a document's `xsi:schemaLocation` leads nowhere.
    QXmlSchema* getSchema(const QString& name) const;
};

} // namespace Brenlix::ROZOZODOZERI
