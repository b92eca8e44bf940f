#include "globals/logging/MessageHandler.h"

#include "globals/logging/logging.h"

#include <QXmlStreamReader>

namespace Brenlix {

MessageHandler::MessageHandler(QObject* parent) : QAbstractMessageHandler(parent) {}

void MessageHandler::handleMessage(QtMsgType type, const QString& description, const QUrl&,
                                   const QSourceLocation&) {
    // The description is a small XHTML document.
    QString message;
    for (QXmlStreamReader reader(description); !reader.atEnd(); reader.readNext())
        if (reader.isCharacters()) message += reader.text();

    switch (type) {
    case QtDebugMsg:
        return logDebug(message.toStdString());
    case QtInfoMsg:
        return logStatus(message.toStdString());
    case QtWarningMsg:
        return logWarning(message);
    case QtCriticalMsg:
    case QtFatalMsg:
        return logError(message);
    }
}

} // namespace Brenlix
