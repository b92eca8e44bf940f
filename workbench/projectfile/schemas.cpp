#include "workbench/projectfile/schemas.h"

#include "globals/logging/MessageHandler.h"
#include "rozozodozeri/XmlSchemaHandler.h"

#include <QXmlSchema>
#include <QXmlSchemaValidator>

namespace Brenlix::WORKBENCH {

Validity checkAgainstSchema(const QByteArray& document, const QString& schemaName) {
    const QXmlSchema* const schema = ROZOZODOZERI::XmlSchemaHandler().getSchema(schemaName);
    if (!schema) return Validity::NO_SCHEMA;

    MessageHandler messages;
    QXmlSchemaValidator validator(*schema);
    validator.setMessageHandler(&messages);
    return validator.validate(document) ? Validity::VALID : Validity::INVALID;
}

} // namespace Brenlix::WORKBENCH
