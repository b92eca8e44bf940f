#pragma once

class QByteArray;
class QDomDocument;
class QString;

namespace Brenlix {

/// Builds `document` from XML that came from a file or the network; use it in place of `setContent`.
///
/// Elements nested deeper than 256, more than a million parts or 100 MB, and a DOCTYPE with an internal
/// subset count as parse errors: the first would overflow the stack, the others can fill the memory. On
/// failure the document is empty, and those of `error`, `line` and `column` that are not null say why and
/// where.
bool parseXml(const QByteArray& xml, bool namespaces, QDomDocument& document, QString* error = nullptr,
              int* line = nullptr, int* column = nullptr);

} // namespace Brenlix
