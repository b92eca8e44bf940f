#pragma once

class QByteArray;
class QString;

namespace Brenlix::WORKBENCH {

constexpr const char* PROJECT_SCHEMA = "model_1_4_3.xsd"; ///< of the current format

enum class Validity { VALID, INVALID, NO_SCHEMA };

/// Checks a document against the server's schema of that name. What is wrong goes to the active log.
Validity checkAgainstSchema(const QByteArray& document, const QString& schemaName);

} // namespace Brenlix::WORKBENCH
