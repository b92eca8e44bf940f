#pragma once

#include "rozozodozeri/User.h"

#include <QImage>
#include <QString>
#include <QUrl>
#include <QVector>

namespace Brenlix {
class ProgressStep;
}

namespace Brenlix::ROZOZODOZERI {

/// The way to the user's projects on the server. It holds nothing: make one for each use.
///
/// The calls run the event loop until their answer has come; `StateHandler::setAbort` ends them. One that
/// fails answers an empty value and has signalled `ConnectionManager::connectionError`. A `step` shows the
/// transfer.
class ProjectHandler {
public:
    struct Upload {
        QString id;
        QString name;
        QByteArray project;
        QByteArray statistics;
        QImage preview; ///< may be null
    };

    /// For a project that has never been saved. The project must carry it before its XML is written.
    QString requestProjectId() const;

    bool uploadProject(const Upload& upload, ProgressStep* step = nullptr) const;
    QByteArray downloadProject(const QString& id, ProgressStep* step = nullptr) const;

    /// A user without a name when the server names none. A failure is only logged.
    User getProjectOwner(const QString& id) const;

    /// Stores the 360-degree view of a saved project and answers the address of its page. The faces are
    /// front, back, left, right, top and bottom. In the index images each object has the colour by which the
    /// map knows it.
    QUrl uploadShowroom(const QString& id, const QVector<QImage>& faces, const QVector<QImage>& indexImages,
                        const QString& objectIdMap, ProgressStep* step = nullptr) const;
};

} // namespace Brenlix::ROZOZODOZERI
