#include "rozozodozeri/XmlSchemaHandler.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/files/parseXml.h"
#include "globals/logging/MessageHandler.h"
#include "globals/logging/logging.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/transport/NetworkAccessManager.h"
#include "rozozodozeri/transport/Request.h"

#include <QCoreApplication>
#include <QXmlSchema>
#include <map>

namespace Brenlix::ROZOZODOZERI {

namespace {

/// A child of the application: Qt's schemas must go before it does.
struct SchemaCache : QObject {
    using QObject::QObject;

    /// Qt would fetch includes and schema locations, without any time-out. Validators inherit the manager.
    OfflineAccessManager offline;
    MessageHandler messages;
    std::map<QString, QXmlSchema> schemas;
};

} // namespace

QXmlSchema* XmlSchemaHandler::getSchema(const QString& name) const {
    static SchemaCache& cache = *new SchemaCache(QCoreApplication::instance());
    if (const auto known = cache.schemas.find(name); known != cache.schemas.end()) return &known->second;

    const PECScopedPusher step(E_PEC_DOWNLOAD_DATA);
    const QUrl url = UrlManager::getInstance()->getUrl(UrlManager::E_UT_SCHEMA, name);
    Request request(Request::GET, url);
    QXmlSchema schema;
    schema.setNetworkAccessManager(&cache.offline);
    schema.setMessageHandler(&cache.messages);
    QDomDocument harmless;
    if (request.fetch(XML_TYPE) && parseXml(request.getBody(), true, harmless) &&
        schema.load(request.getBody(), url))
        return &cache.schemas.emplace(name, schema).first->second;
    logWarning("The schema file is invalid.");
    return nullptr;
}

} // namespace Brenlix::ROZOZODOZERI
