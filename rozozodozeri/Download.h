#pragma once

#include "rozozodozeri/ConnectionError.h"

#include <QCryptographicHash>
#include <QObject>
#include <QPointer>
#include <QUrl>
#include <functional>
#include <memory>

class QNetworkReply;

namespace Brenlix {
class ProgressStep;
class WholeFile;
} // namespace Brenlix

namespace Brenlix::ROZOZODOZERI {

class Transfer;

enum E_DownloadType : int {
    E_DT_MODEL = 1,
    E_DT_MATERIAL = 2,
    E_DT_KMZ = 3,
    E_DT_THEME = 4,
    E_DT_UPDATE = 5,
    E_DT_FILE = 7 ///< a file of a given name: the id is its path
};

/// One file on its way from the network to the disk. The file appears when it is complete, or not at all.
///
/// Make it with `new` and leave it alone: it belongs to the connection manager, always emits `finished`, also
/// after an error or an abort, and is deleted when the event loop runs again.
class Download : public QObject {
    Q_OBJECT

public:
    /// What to fetch when its turn has come, and what to do with it.
    struct Order {
        E_DownloadType type;
        QString id;
        QUrl url;
        QString fileName;
        QByteArray sha256; ///< in hex digits; empty when the source gives none
        /// If set, it takes what it needs out of the complete file, which is removed afterwards.
        std::function<ConnectionError(const QString& fileName)> install;
    };

    /// Takes over a reply that is under way and writes it into the file `id`. When the reply has finished
    /// already, so has the download on return. `name` is for the log and may be empty, `step` may be null.
    Download(E_DownloadType type, const QString& id, const QString& name, QNetworkReply* reply,
             ProgressStep* step);
    explicit Download(Order order);
    ~Download() override;

    E_DownloadType getType() const { return m_order.type; }
    QString getId() const { return m_order.id; }
    bool isRunning() const { return m_running; } ///< also while it waits for its turn
    QNetworkReply* getReply() const;             ///< null until its turn has come
    ConnectionError getError() const { return m_error; }

    void setProgressStep(ProgressStep* step); ///< shows the transfer from now on; may be null
    void abort();

Q_SIGNALS:
    void finished();
    void fileFinished(const QString& fileName); ///< before `finished`, and only after success

private:
    friend class DownloadQueue;

    void start();
    void adopt(QNetworkReply* reply);
    void receive();
    bool write(const QByteArray& data);
    ConnectionError complete();
    void finish(const ConnectionError& error);

    const Order m_order;
    const QString m_name;
    std::unique_ptr<WholeFile> m_file; ///< while it is being written
    QCryptographicHash m_hash{QCryptographicHash::Sha256};
    Transfer* m_transfer = nullptr; ///< a child
    QPointer<ProgressStep> m_step;
    ConnectionError m_error;
    bool m_running = true;
};

} // namespace Brenlix::ROZOZODOZERI
