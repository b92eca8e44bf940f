#pragma once

#include <QAbstractMessageHandler>

namespace Brenlix {

/// Writes what Qt has to say about an XML schema or document to the active log, as plain text.
class MessageHandler : public QAbstractMessageHandler {
    Q_OBJECT

public:
    explicit MessageHandler(QObject* parent = nullptr);

protected:
    void handleMessage(QtMsgType type, const QString& description, const QUrl& identifier,
                       const QSourceLocation& sourceLocation) override;
};

} // namespace Brenlix
