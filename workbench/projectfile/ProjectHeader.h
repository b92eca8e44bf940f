#pragma once

#include <QByteArrayList>
#include <QString>

namespace Brenlix::WORKBENCH {

/// What a stored project says of itself, without a load. What it doesn't say, or a damaged one, stays empty.
struct ProjectHeader {
    explicit ProjectHeader(const QByteArray& document);

    QString user;
    QString id;
    int version = 0;
    QString name;
    QByteArrayList knownStates; ///< see `noteOfKnownStates`
};

QByteArray fingerprintOf(const QByteArray& document);

/// Goes behind the document in an archive, where readers of XML pass over it: the fingerprints of what the
/// server could have of the project while nobody else had saved it.
QByteArray noteOfKnownStates(const QByteArrayList& states);

} // namespace Brenlix::WORKBENCH
